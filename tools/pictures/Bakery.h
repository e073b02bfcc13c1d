// Bakes the game's art: what data/art/atlases.json names goes to OUT/atlases and to single PNG
// files. Whether a group is baked again, its sources decide (and this program): their mark is kept
// in the folder MARKS, never taken from what was made.
#pragma once
#include <string>
#include <vector>

namespace pictures {

// Gives the names of the groups that were baked. Throws Fault; a fault in several sources is told for each.
std::vector<std::string> BakeAll(const std::string& art, const std::string& out, const std::string& marks);

}  // namespace pictures
