// How many things of each kind wait for the player, for the badges of the older menus. Kinds form two families by their
// names, "G1" and "G2"; SONG_LIST and SOCIAL stand for the totals of these. Nothing is saved.
#pragma once
#include "app/Singletons.h"
#include "social/Room.h"

namespace social {

enum class NotificationType : int {
    SONG_LIST = 0,
    SOCIAL = 1,
    G1_playSong = 2,
    G2_dailyReward = 3,
    G1_levelUpReward = 4,
    G2_onlineMode = 5,
    G2_leaderBoard = 6,
    G2_treasureHunt = 7,
    quest_popular = 8,
};
void Describe(EnumBuilder<NotificationType>& e);

class NotificationsManager : public app::MonoSingleton<NotificationsManager> {
public:
    // Listeners hear of the kind, then of a family's total: of G2's unless the kind is of G1.
    void SetNotifi(NotificationType type, int count);
    int CountNotifi(NotificationType type) const;
    // Counts a kind anew, if it is one that can be told from the game's state.
    void CheckNotifi(NotificationType type);
    // Whether `total` stands for a family, and the kind belongs to it.
    static bool IsPartOf(NotificationType kind, NotificationType total);

    Event<NotificationType, int> _NotifiChange;

    static void Describe(TypeBuilder<NotificationsManager>& t) { t.Base<MonoSingleton>(); }

private:
    int Total(NotificationType total) const;
    void CheckDailyreward();
    void CheckClampRewardCount();

    std::map<NotificationType, int> DataNotifi;
};

}  // namespace social
