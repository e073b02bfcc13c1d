// The folders that hold what the game is packaged with, in the order in which a file is looked for:
// first what the tools have built, then data/ itself, so that an edited scene needs no build, then data/text,
// whose tables are asked for by their bare names.
// GAME_DATA names others, parted by colons.
#pragma once
#include <string>
#include <vector>

namespace engine {

std::vector<std::string> PackagedRoots();

// An unpacked pack: these files of the folder count as packaged from now on, behind all that are. So a pack brings new
// names and never replaces a file; Files::PackagedBelow does not list them. Tests begin without any.
void AddPackagedRoot(const std::string& folder, const std::vector<std::string>& names);

}  // namespace engine
