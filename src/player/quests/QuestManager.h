// Counts what the player does for the quests of his current pack. Missions are switched off, so it counts nothing.
#pragma once
#include "app/Singletons.h"
#include "player/quests/Quest.h"

namespace player {

class QuestManager : public app::MonoSingleton<QuestManager> {
public:
    bool isChanged = false;  // since the player last saw them

    void CountQuest(QuestType, int, bool = true) {}
    void CheckQuestForArtist(std::string_view) {}
    void ClaimReward(std::string_view) {}
    static void Describe(TypeBuilder<QuestManager>& t) { t.Base<MonoSingleton>(); }
};

}  // namespace player
