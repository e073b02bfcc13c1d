// Missions: a pack of three quests at a time, kept in the profile. Gameplay and home report to it. The first packs are
// packaged, later ones are drawn from the templates of the remote config.
//
// Missions are switched off (config/ForcedMissions.h), and until they are on nothing here counts. A pack becomes
// current when the profile has been synchronised, or by InitQuest; nothing replaces a completed one.
#pragma once
#include "app/Message.h"
#include "app/Singletons.h"
#include "player/quests/Quest.h"

namespace player {

class QuestManager : public app::MonoSingleton<QuestManager> {
public:
    struct MissionTemplate {
        int mission = 0;          // a QuestType
        std::vector<int> values;  // targets to draw from
        static void Describe(TypeBuilder<MissionTemplate>& t);
    };
    struct RewardTemplate {
        std::vector<int> rewards, values;  // kind and quantity for each quest in turn
        int percent = 0;                   // its weight
        static void Describe(TypeBuilder<RewardTemplate>& t);
    };

    bool isChanged = false;  // since the player last saw them

    static bool IsOn();
    const Shared<QuestPack>& ListPlayerQuests() const { return listPlayerQuests; }  // may be none

    // Adds to the count, or else raises it to the amount.
    void CountQuest(QuestType questType, int amount, bool increamental = true);
    void CheckQuestForArtist(std::string_view artistId);
    void ClaimReward(std::string_view) {}  // packs pay nothing
    void OpenMissionRewardPopup(const std::vector<QuestReward>& rewards);

    void InitQuest();
    void UpdateNewQuestPack();
    Shared<QuestPack> GenRandomQuestPack(int cycle);

    void OnCreate() override;
    static void Describe(TypeBuilder<QuestManager>& t) { t.Base<MonoSingleton>(); }

private:
    bool IsCounting() const;
    void OnUserDataChanged(const app::Message&);
    void ReadQuestData();
    void ReadTemplateData();
    void Pick();
    void PickArtists();
    void FixQuestNull();
    Quest* First(QuestType type) const;
    static Quest MakeQuestFromTemplate(const MissionTemplate& t, int cycle);
    int GetRandomWeightedIndexForReward(int count) const;

    Shared<QuestPack> listPlayerQuests;
    std::vector<QuestPack> questPacks;
    std::vector<MissionTemplate> template1, template2;
    std::vector<RewardTemplate> rewardsTemplate;
    bool isRead = false;  // the tables, which only players with missions need
};

}  // namespace player
