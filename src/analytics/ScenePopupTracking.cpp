#include "analytics/ScenePopupTracking.h"

#include "engine/base/Static.h"

namespace analytics {

namespace {

Static<std::string> currentScene;
Static<std::vector<std::string>> currentPopups;  // the oldest first

constexpr std::pair<std::string_view, std::string_view> StandardNames[] = {
    {"AcceptTermsChatPopUp", "batlle_chat_terms"},
    {"BattleRankingSeasonAvatarPopup", "avatar_change"},
    {"ChooseLanguagePopUp", "language"},
    {"DISCOVERY", "discover"},
    {"FeedbackPopup", "feedback"},
    {"GamePlay", "ap"},
    {"HOME", "home"},
    {"ingamepopup", "ingame_popup"},
    {"introscene", "splash"},
    {"LeaderboardPopup", "leaderboard"},
    {"Lobby", "battle_room_in"},
    {"LoginMessagePopup", "facebook_login_request"},
    {"MergeSceneUI_3", "home_scene"},
    {"MessageOnlinePopup", "batlle_message"},
    {"MessagePopup", "message_popup"},
    {"Onboarding", "demographic_survey"},
    {"ONLINE", "battle"},
    {"OnlineSelectSongPopup", "battle_song_in"},
    {"ProfileOnlinePopup", "battle_user_profile"},
    {"QUEST", "mission"},
    {"QuestInfo", "mission_info_first_shown"},
    {"ResultUI", "result"},
    {"RewardSongPopup", "mission_song_reward"},
    {"RoomPlayer", "battle_room_list"},
    {"search", "search"},
    {"see_all 3crown", "discover.3crown_all"},
    {"see_all albums", "discover.album_all"},
    {"see_all artists", "discover.artist_all"},
    {"see_all genres", "discover.genre_all"},
    {"see_all online", "discover.battle_all"},
    {"see_all popular song", "discover.popular_song_all"},
    {"see_all recently play", "discover.recently_play_all"},
    {"settings", "setting"},
    {"ShopPopup", "header_shop"},
    {"SpecialThankPopup", "special_thanks"},
    {"SplashScreen", "loading"},
    {"TournamentRewardPopup", "mission_booster_reward"},
    {"UserProfilerPopup", "user_profile"},
};

bool IsSeeAll(const std::string& name) {
    return name.find("discover.") != std::string::npos && name.find("_all") != std::string::npos;
}

}  // namespace

std::string ScenePopupTracking::StandardizeName(const std::string& name) {
    for (const auto& [reported, standard] : StandardNames)
        if (reported == name) return std::string(standard);
    return name;
}

void ScenePopupTracking::StoreCurrentScene(const std::string& sceneName) { currentScene = StandardizeName(sceneName); }

void ScenePopupTracking::StoreCurrentPopup(const std::string& popupName) {
    const auto name = StandardizeName(popupName);
    const bool isToast = name == "QuestNoti";
    if (!isToast && !std::ranges::count(*currentPopups, name)) currentPopups->push_back(name);
}

void ScenePopupTracking::RemoveCurrentPopup(const std::string& popupName) {
    const auto name = StandardizeName(popupName);
    if (!IsSeeAll(name)) std::erase_if(*currentPopups, IsSeeAll);
    std::erase(*currentPopups, name);
}

std::string ScenePopupTracking::GetCurrentScenePopup() {
    return currentPopups->empty() ? *currentScene : currentPopups->back();
}

}  // namespace analytics
