// The language and the region that the device is set to.
#pragma once
#include <string>
#include <string_view>

namespace engine {

struct Locale {
    std::string language = "en";  // in lower case
    std::string region = "US";    // in upper case

    std::string Tag() const { return language + "-" + region; }

    static Locale Current() { return Read(OfSystem()); }
    // "de_DE.UTF-8" and the like; "" when nothing is set.
    static std::string OfSystem();
    // What names no language and region, as "C" does, is American English.
    static Locale Read(std::string_view name);
};

}  // namespace engine
