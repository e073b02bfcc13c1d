/*
 * Splits GAME_DATA, or the built-in list when that is unset, at its colons, keeping the order and
 * dropping empty entries; an empty GAME_DATA gives no roots.
 */
#include "engine/data/PackagedRoots.h"

#include <cstdlib>

namespace engine {

std::vector<std::string> PackagedRoots() {
    const char* chosen = std::getenv("GAME_DATA");
    std::string_view paths = chosen ? chosen : PACKAGED_ROOTS;
    std::vector<std::string> roots;
    while (!paths.empty()) {
        const auto end = std::min(paths.find(':'), paths.size());
        if (end > 0) roots.emplace_back(paths.substr(0, end));
        paths.remove_prefix(std::min(end + 1, paths.size()));
    }
    return roots;
}

}  // namespace engine
