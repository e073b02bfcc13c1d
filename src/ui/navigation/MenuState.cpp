/*
 * Lists the members of the three menu enums for their type descriptions; a member added in the
 * header belongs here too.
 */
#include "ui/navigation/MenuState.h"

namespace navigation {

void Describe(EnumBuilder<MainMenuState>& e) {
    using enum MainMenuState;
    e.Values<HideAll, ShowTopBar, ShowBottomBar, ShowAll, None, HideTopBar>();
}

void Describe(EnumBuilder<PosCache>& e) {
    using enum PosCache;
    e.Values<LEFT, CENTER, RIGHT, TOP, BOTTOM>();
}

void Describe(EnumBuilder<SceneLocationForAnalytics>& e) {
    using enum SceneLocationForAnalytics;
    // Numbers come from the enum, so its gaps stay: battle_mode is 12, though shop before it is 9.
    e.Values<home, discovery, result, loading, gameplay, revive, setting, login, leaderboard, shop, battle_mode,
             profile, mission, app_shortcuts, song_challenge_mission, level_journey>();
}

}  // namespace navigation
