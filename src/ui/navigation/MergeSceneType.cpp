/*
 * Lists the tabs for the type description of MergeSceneType; a tab added to the enum belongs here
 * too.
 */
#include "ui/navigation/MergeSceneType.h"

namespace navigation {

void Describe(EnumBuilder<MergeSceneType>& e) {
    using enum MergeSceneType;
    e.Values<NONE, SHOP, SONGLIST, SOCIAL, SETTING, LEADERBOARD, LVRANKING, CHALLENGE, ONLINE, SEARCH, DISCOVERY, HOME,
             QUEST, COSMETIC_SHOP, PROFILE, BATTLE_MODE, LEVEL_JOURNEY>();
}

}  // namespace navigation
