// In a run that was begun from the daily quests, tells the player as soon as it has fulfilled the current one. It books
// nothing: that is done with the result.
#pragma once
#include "config/tables/ConfigDailyQuest.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"
#include "player/quests/DailyQuestModel.h"

namespace gameplay {

struct OnTileHit_PointerDownArgs;

class DailyQuestReporter : public Component {
public:
    Event<const player::QuestElementModel&> OnQuestCompleted;
    Ref<SceneObject> questCompletedAnim;
    std::vector<Ref<SceneObject>> activeEffects;  // it makes way for these

    void OnEnable() override { Listen(true); }
    void OnDisable() override { Listen(false); }
    static void Describe(TypeBuilder<DailyQuestReporter>& t);

private:
    void Listen(bool on);
    void OnGameSetUp();
    void PrepareQuest();
    void OnScoreChange(int score);
    void OnStarChange(int star, bool manualPlay);
    void OnTileHit(const OnTileHit_PointerDownArgs& args);
    void Check(int value, config::DAILYQUEST_PARAM kind);
    Routine ShowCompleted();

    std::optional<player::QuestElementModel> currentQuest;
    int remainValue = 0;  // what this run has to reach
    bool hasCompleted = false;
    bool isLowered = false;
};

}  // namespace gameplay
