// How the seats of lobby and waiting panel write a player's name.
#pragma once
#include <string>

namespace battle {

// A name of one long word may go on in a second line, where it has a seam if possible: "User#" "8527464541".
std::string InTwoLines(std::string name);

}  // namespace battle
