// The folders that hold what the game is packaged with, in the order in which a file is looked for:
// first what the tools have built, then data/ itself, so that an edited scene needs no build, then data/text,
// whose tables are asked for by their bare names.
// GAME_DATA names others, parted by colons.
#pragma once
#include <string>
#include <vector>

namespace engine {

std::vector<std::string> PackagedRoots();

}  // namespace engine
