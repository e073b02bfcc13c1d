/*
 * Stores a count for each kind of notification and tells listeners when one is set. CheckNotifi
 * derives some counts from settings, the daily reward or the level rewards and passes them to
 * SetNotifi, the one place that writes DataNotifi. A family's total is summed from its stored
 * members when it is needed.
 */
#include "social/badges/NotificationsManager.h"

#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/tables/RewardTables.h"
#include "engine/base/Format.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"

namespace social {

using player::PlayerDataService;

REGISTER_COMPONENT(NotificationsManager);

void Describe(EnumBuilder<NotificationType>& e) {
    using enum NotificationType;
    e.Values<SONG_LIST, SOCIAL, G1_playSong, G2_dailyReward, G1_levelUpReward, G2_onlineMode, G2_leaderBoard,
             G2_treasureHunt, quest_popular>();
}

bool NotificationsManager::IsPartOf(NotificationType kind, NotificationType total) {
    using enum NotificationType;
    // The family is read from the enumerator's name, so renaming one can move it. SONG_LIST and
    // SOCIAL contain neither mark, so a total never counts itself.
    return (total == SONG_LIST || total == SOCIAL) &&
           ToText(kind).find(total == SOCIAL ? "G2" : "G1") != std::string::npos;
}

int NotificationsManager::Total(NotificationType total) const {
    int sum = 0;
    for (const auto& [kind, count] : DataNotifi)
        if (IsPartOf(kind, total)) sum += count;
    return sum;
}

void NotificationsManager::SetNotifi(NotificationType type, int count) {
    using enum NotificationType;
    _NotifiChange.Raise(type, count);
    DataNotifi[type] = count;
    // The count is stored before the total is summed. With G2_dailyReward at 1 and no other G2
    // count, setting G2_leaderBoard to 1 raises (G2_leaderBoard, 1) and then (SOCIAL, 2).
    const auto total = IsPartOf(type, SONG_LIST) ? SONG_LIST : SOCIAL;
    _NotifiChange.Raise(total, Total(total));
}

int NotificationsManager::CountNotifi(NotificationType type) const {
    const auto stored = DataNotifi.find(type);
    // An ordinary kind that was never set gives 0, because Total finds no members for it;
    // SONG_LIST and SOCIAL give their sums.
    return stored != DataNotifi.end() ? stored->second : Total(type);
}

void NotificationsManager::CheckNotifi(NotificationType type) {
    using config::GameConst;
    switch (type) {
        case NotificationType::G2_dailyReward:
            return CheckDailyreward();
        case NotificationType::G1_levelUpReward:
            return CheckClampRewardCount();
        case NotificationType::G2_onlineMode:
            // A missing setting reads as 1, so the kind counts as waiting until the setting is 0
            // or less.
            return SetNotifi(type, Settings::GetInt(GameConst::PLAY_ONLINE_MODE, 1) > 0);
        case NotificationType::G2_leaderBoard:
            return SetNotifi(type, Settings::GetInt(GameConst::VIEW_LEADERBOARD, 1) > 0);
        default:
            return;
    }
}

void NotificationsManager::CheckDailyreward() {
    const auto service = PlayerDataService::Instance();
    service->ResetDailyRewardState();
    const bool isClaimed = service->GetUserDailyReward()->claimed;
    app::LogV2::Log(std::string("CheckDailyreward ") + (isClaimed ? "True" : "False"));
    SetNotifi(NotificationType::G2_dailyReward, isClaimed ? 0 : 1);
}

void NotificationsManager::CheckClampRewardCount() {
    const auto rewards = config::ConfigManager::Instance()->config_level_reward;
    const int level = PlayerDataService::Instance()->GetPlayerData()->Level();
    SetNotifi(NotificationType::G1_levelUpReward, rewards ? rewards->GetTotalRewardUnlocked(level) : 0);
}

}  // namespace social
