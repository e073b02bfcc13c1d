// How far a daily quest has come, as its row and the door at home show it.
#pragma once
#include "player/quests/DailyQuestModel.h"
#include "ui/home/Room.h"

namespace home {

struct QuestProgress {
    int value = 0;
    int target = 0;

    static QuestProgress Of(const player::QuestElementModel& model, const config::ConfigDailyQuestItem& quest) {
        const bool isCounted = quest.GetTypeShowUI() != config::TYPESHOWUI::ONE;
        const int target = isCounted ? quest.paramValue : 1;
        if (model.IsDone()) return {target, target};
        return {isCounted && model.status == player::DailyQuestStatus::Running ? model.value : 0, target};
    }
    float Fill() const { return target == 0 ? 0 : std::clamp(float(value) / float(target), 0.0f, 1.0f); }
};

}  // namespace home
