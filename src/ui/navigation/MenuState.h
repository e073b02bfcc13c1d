// Which bars of the menu show, where a panel stands, and where the player is in the eyes of analytics.
#pragma once
#include "ui/navigation/Room.h"

namespace navigation {

enum class MainMenuState : int {
    HideAll = 0,
    ShowTopBar = 1,
    ShowBottomBar = 2,
    ShowAll = 3,
    None = 4,
    HideTopBar = 5,
};
void Describe(EnumBuilder<MainMenuState>& e);

enum class PosCache : int { LEFT = 0, CENTER = 1, RIGHT = 2, TOP = 3, BOTTOM = 4 };
void Describe(EnumBuilder<PosCache>& e);

enum class SceneLocationForAnalytics : int {
    home = 0,
    discovery = 1,
    result = 2,
    loading = 3,
    gameplay = 4,
    revive = 5,
    setting = 6,
    login = 7,
    leaderboard = 8,
    shop = 9,
    battle_mode = 12,
    profile = 13,
    mission = 15,
    app_shortcuts = 16,
    song_challenge_mission = 17,
    level_journey = 18,
};
void Describe(EnumBuilder<SceneLocationForAnalytics>& e);

}  // namespace navigation
