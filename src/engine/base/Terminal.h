// Which lines of the log the terminal shows. A player's gets errors and the few warnings that concern him; all the rest
// is for --developer and for tests. Listeners of the log hear everything either way.
#pragma once
#include <string_view>

namespace engine {

class Terminal {
public:
    static void ShowAll(bool all);
    // Log::Warning, of something that a player notices or can mend.
    static void WarnPlayer(std::string_view text);
};

}  // namespace engine
