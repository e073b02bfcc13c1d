// A few commands for the terminal: with --developer, lines on standard input are run here, and the replies go to the
// log. They are a set of their own, and reach nothing of the console. The game listens on no port.
#pragma once
#include <string>

#include "devtools/Room.h"

namespace devtools {

class GMCommands {
public:
    static void Run(const std::string& line);  // one that is unknown is answered with the list
    static void Reply(const std::string& text);
};

}  // namespace devtools
