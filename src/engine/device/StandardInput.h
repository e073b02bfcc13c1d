// Lines that are typed into the terminal while the game runs. Nothing is read unless the game was started with
// --developer, and nobody waits for a line.
#pragma once
#include <string>
#include <vector>

namespace engine {

class StandardInput {
public:
    static void Listen(int file);  // 0 is the terminal's; tests give a pipe
    static std::vector<std::string> TakeLines();
};

}  // namespace engine
