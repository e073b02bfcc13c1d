// How a lost run may go on.
#pragma once
#include "config/Room.h"

namespace config {

// An offer for players who hold many diamonds.
struct HighValueUserConfig {
    bool isActive = false;
    int minDiamond = 500;
    static void Describe(TypeBuilder<HighValueUserConfig>& t);
};

struct RevivePackageConfig {
    std::string type;
    int song_fail_count = 2;
    int revive_count = 2;
    bool for_revive_user = false;
    static void Describe(TypeBuilder<RevivePackageConfig>& t);
};

struct ReviveTutorialConfig {
    bool enable = true;
    int freeReviveAmount = 0;
    static void Describe(TypeBuilder<ReviveTutorialConfig>& t);
};

// Beginning anew as a choice beside going on.
struct RestartReviveConfig {
    bool enable = false;
    int revive_count_per_song_start = 0;
    static void Describe(TypeBuilder<RestartReviveConfig>& t);
};

struct ReviveUIConfig {
    std::string color;
    bool overlay = false;
    bool tap_hint = false;
    bool new_ui = false;
    static void Describe(TypeBuilder<ReviveUIConfig>& t);
};

// How the revive screen looks.
struct ReviveUI {
    bool IsGreenColor = false;
    bool IsOverlay = false;
    bool IsShowTapHint = false;
    bool IsNewUI = false;
};

}  // namespace config
