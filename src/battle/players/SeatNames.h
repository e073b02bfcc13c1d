// How the seats of lobby and waiting panel write a player's name.
#pragma once
#include <string>

namespace battle {

// A name of one long word, as the game gives them to new players, may go on in a second line: "User#" "8527464541".
std::string InTwoLines(std::string name);

}  // namespace battle
