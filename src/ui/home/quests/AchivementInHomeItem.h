// The door to the daily quests at home. Its badge counts those that can be claimed, and once all are it is gone until
// midnight. It can also show the current quest: each of those labels is optional. For the quest that asks for
// headphones it looks out.
#pragma once
#include "app/Message.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "player/quests/DailyQuestModel.h"
#include "ui/home/Room.h"

namespace home {

class AchivementInHomeItem : public Component {
public:
    void ResetQuest();
    void ShowPopUpQuest();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<AchivementInHomeItem>& t);

private:
    void OnClaimQuest(const app::Message&) { ResetQuest(); }
    Routine CheckHeadset();
    Routine FollowDay();
    Task<> HideUntilTomorrow();

    Ref<Label> title, expText, rubyText, progressText;
    Ref<Slider> progressFill;
    Ref<SceneObject> notification;
    Ref<Label> notificationCount;
    RoutineHandle headsetCheck;
    Shared<player::DailyQuestModel> shownDay;
};

}  // namespace home
