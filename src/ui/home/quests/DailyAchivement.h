// The sheet with the quests of the day, a row for each. It makes way when one of them starts a song.
#pragma once
#include "ui/home/quests/AchivementItem.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class DailyAchivement : public navigation::SVView {
public:
    void OnSet(const Value& data) override;
    void OnAfterShow() override;
    void OnCreate() override;
    static void Describe(TypeBuilder<DailyAchivement>& t);

private:
    void ShowQuests();
    Routine FollowDay();
    void OnClaimQuest(const app::Message&) { ShowQuests(); }

    Ref<AchivementItem> rowTemplate;
    Ref<SceneObject> rowsParent;
    std::vector<Ref<AchivementItem>> rows;
    Shared<player::DailyQuestModel> shownDay;
    RoutineHandle following;
};

}  // namespace home
