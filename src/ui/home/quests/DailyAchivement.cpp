/*
 * Lists the quests of the current day and keeps the list up to date while the popup is shown.
 * Setting the popup's data, a claim and a change of day all end in ShowQuests, which fills the
 * rows from the service's present state.
 */
#include "ui/home/quests/DailyAchivement.h"

#include "app/MessageBus.h"
#include "player/quests/DailyQuestService.h"

namespace home {

REGISTER_COMPONENT(DailyAchivement);

void DailyAchivement::Describe(TypeBuilder<DailyAchivement>& t) {
    t.Base<SVView>();
    t.Fields<&DailyAchivement::rowTemplate, &DailyAchivement::rowsParent>();
}

void DailyAchivement::OnCreate() {
    app::MessageBus::Subscribe(app::MessageBusType::OnClaimQuest, {this, &DailyAchivement::OnClaimQuest});
}

void DailyAchivement::OnSet(const Value& data) {
    SVView::OnSet(data);
    ShowQuests();
}

// OnSet comes while a popup that is opened again is still hidden, and runs no routines.
void DailyAchivement::OnAfterShow() {
    SVView::OnAfterShow();
    // A popup that is opened again may still have the routine of the last time, so that one is
    // stopped and two never poll side by side.
    following.Stop();
    following = RunRoutine(FollowDay());
}

// Midnight brings new quests without a message.
Routine DailyAchivement::FollowDay() {
    for (;; co_await Seconds(1))
        if (player::DailyQuestService::Instance()->GetDailyQuest() != shownDay) ShowQuests();
}

void DailyAchivement::ShowQuests() {
    const auto day = shownDay = player::DailyQuestService::Instance()->GetDailyQuest();
    const size_t count = day ? day->quest_data.size() : 0;
    // Rows are only added and then reused, so the closing handler is attached once to each. With
    // five rows and three quests the last two are hidden, and without a day all of them are.
    while (rows.size() < count) {
        rows.push_back(Instantiate(rowTemplate, rowsParent));
        rows.back()->OnTrainingQuest.Add(this, [this] { OnClose(); });
    }
    bool isOneLit = false;
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i]->Object()->SetActive(i < count);
        if (i >= count) continue;
        const auto& quest = day->quest_data[i];
        rows[i]->ResetUI(quest, int(i));
        // The exchange returns the old flag, so only the first finished quest gets true. For
        // claimed, finished, finished the second row is lit and the third is not.
        if (quest.status == player::DailyQuestStatus::Finished) rows[i]->SetLit(!std::exchange(isOneLit, true));
    }
}

}  // namespace home
