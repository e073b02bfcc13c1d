// Whether the player is asked to choose a look before a song. Only those who are drawn into one of three tests are,
// and only for songs in the default look.
#pragma once
#include "config/Room.h"
#include "config/remote/CorGlobalConfig.h"
#include "engine/base/Static.h"

namespace config {

class ConfigABThemeSelection {
public:
    static bool RunSelectionTheme();
    static bool RunSelectionThemeV2();  // from a number of songs on, or from a level
    static bool RunSelectionThemeTiles();

    // The JSON of the player's option in each test, or "".
    static std::string RunSelectionThemeData();
    static std::string RunSelectionThemeV2Data();
    static std::string RunSelectionThemeTilesData();

    static bool HasInternet();
    static bool RunOnlySongListAndThemeDefault();

    // Found lazily, when first asked for; later changes of the configuration do not count.
    static const SelectionThemeV2Config& configTheme();

    static inline Static<std::string> EventFromTheme;  // the place of the video that opens a look
    static constexpr const char* themePlayedName = "DEFAULT";
};

}  // namespace config
