// The tabs of the home shell, and what it takes to go to one: SceneManager and messages hand NavigateData on until the
// tab that it names opens its path.
#pragma once
#include "engine/base/Event.h"
#include "ui/navigation/Room.h"

namespace navigation {

enum class MergeSceneType : int {
    NONE = 0,
    SHOP = 1,
    SONGLIST = 2,
    SOCIAL = 3,
    SETTING = 4,
    LEADERBOARD = 5,
    LVRANKING = 6,
    CHALLENGE = 7,
    ONLINE = 8,
    SEARCH = 9,
    DISCOVERY = 10,
    HOME = 11,
    QUEST = 12,
    COSMETIC_SHOP = 13,
    PROFILE = 14,
    BATTLE_MODE = 15,
    LEVEL_JOURNEY = 16,
};
void Describe(EnumBuilder<MergeSceneType>& e);

struct NavigateData {
    MergeSceneType mergeScene = MergeSceneType::NONE;
    std::vector<std::string> paths;  // "ARTIST", "17"
    Callback<> onSuccess;
    Callback<> onFail;
};

}  // namespace navigation
