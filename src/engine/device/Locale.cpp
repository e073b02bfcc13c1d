/*
 * Reads language and region from the environment; the first variable that is set and not empty
 * wins.
 */
#include "engine/device/Locale.h"

#include <cstdlib>

#include "engine/base/Text.h"

namespace engine {

std::string Locale::OfSystem() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(variable); value && *value) return value;
    return {};
}

Locale Locale::Read(std::string_view name) {
    // "de_DE.UTF-8" is cut to "de_DE" and gives "de" and "DE"; "C" has one part and gives the
    // defaults.
    const auto parts = Split(name.substr(0, name.find_first_of(".@")), '_');
    if (parts.size() < 2 || parts.front().empty() || parts.back().empty()) return {};
    return {Lower(parts.front()), Upper(parts.back())};
}

}  // namespace engine
