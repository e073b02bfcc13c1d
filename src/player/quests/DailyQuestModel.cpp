/*
 * Moves a day's quests from running to finished and opens the next level when the present one has
 * nothing running. A value enters through the day or directly through one quest. The quest checks
 * it against its table row, and ReloadStatus then settles levels and the state of the whole day.
 * Whoever feeds a quest directly has to call ReloadStatus afterwards.
 */
#include "player/quests/DailyQuestModel.h"

#include "config/ConfigManager.h"
#include "engine/base/Text.h"
#include "player/quests/DailyQuestService.h"

namespace player {

void Describe(EnumBuilder<DailyQuestStatus>& e) {
    using enum DailyQuestStatus;
    e.Values<Running, Finished, Claimed, Lock>();
}

// ---- a quest

void QuestElementModel::Describe(TypeBuilder<QuestElementModel>& t) {
    using Q = QuestElementModel;
    t.Fields<&Q::id, &Q::value, &Q::status, &Q::level, &Q::data>();
}

Shared<config::ConfigDailyQuestItem> QuestElementModel::Row() const {
    const auto& table = config::ConfigManager::Instance()->configDailyQuest;
    return table ? table->GetQuestItemById(id) : nullptr;
}

bool QuestElementModel::Measures(config::DAILYQUEST_PARAM param) const {
    const auto row = Row();
    // The table names its kind as text, which is matched in upper case against the enum's names. A
    // quest without a row measures nothing.
    return row && TypeOf<config::DAILYQUEST_PARAM>().NumberOf(Upper(row->paramEffect)) == static_cast<int>(param);
}

bool QuestElementModel::SetValueData(int valueData) {
    const auto row = Row();
    if (status != DailyQuestStatus::Running || !row) return false;
    const auto type = row->GetTypeParam();
    // ADD sums up the reports, while COMPARE keeps the best one: with 500 stored, a report of 400
    // changes nothing and 600 replaces it.
    const bool changes = type == config::TYPEPARAM::ADD || (type == config::TYPEPARAM::COMPARE && valueData > value);
    if (changes) value = type == config::TYPEPARAM::ADD ? value + valueData : valueData;
    // The check runs even when the value did not change, so a quest already at its target still
    // finishes. With a target of 3 and 2 stored, ADD 2 leaves 4: the surplus is kept.
    if (value < row->paramValue) return changes;
    status = DailyQuestStatus::Finished;
    DailyQuestService::Instance()->isNewCompleted = true;
    return true;
}

void QuestElementModel::UnlockNextlevel(int levelUnlock) {
    if (levelUnlock == level) status = DailyQuestStatus::Running;
}

// ---- the day

void DailyQuestModel::Describe(TypeBuilder<DailyQuestModel>& t) {
    using D = DailyQuestModel;
    t.Fields<&D::day_of_week, &D::time_start, &D::status, &D::quest_data, &D::currentLevelQuest>();
}

std::string DailyQuestModel::GetDayGroupByDateTime(DateTime time) { return Upper(ToText(time.DayOfWeek())); }

std::string DailyQuestModel::GetDayGroupByIndex(int index) {
    // Weekday counts Monday as 1, hence the shift: index 0 gives 1, 6 gives 0 and 8 gives 2. A
    // negative remainder is raised to 0, which is Monday.
    return Upper(ToText(static_cast<Weekday>((std::max(index % 7, 0) + 1) % 7)));
}

bool DailyQuestModel::SetValueData(config::DAILYQUEST_PARAM param, int valueData) {
    if (status != DailyQuestStatus::Running) return false;
    bool changed = false;
    for (auto& quest : quest_data) {
        if (!quest.Measures(param) || !quest.SetValueData(valueData)) continue;
        changed = true;
        // This can open a level in the middle of the loop, so a quest further down the list may
        // take the same value in the same call.
        ReloadStatus();
    }
    return changed;
}

void DailyQuestModel::ReloadStatus() {
    if (status != DailyQuestStatus::Running) return;
    // Opening comes before the check below. Locked quests are not done either, so the day stays
    // running while one is left.
    UnLockNextLevel();
    if (std::ranges::all_of(quest_data, &QuestElementModel::IsDone)) status = DailyQuestStatus::Finished;
}

void DailyQuestModel::UnLockNextLevel() {
    if (!IsCompletedCurrentLevel()) return;
    ++currentLevelQuest;
    for (auto& quest : quest_data) quest.UnlockNextlevel(currentLevelQuest);
}

bool DailyQuestModel::IsCompletedCurrentLevel() const {
    return std::ranges::none_of(quest_data, [&](const QuestElementModel& quest) {
        return quest.level == currentLevelQuest && quest.status == DailyQuestStatus::Running;
    });
}

bool DailyQuestModel::IsClaimedAllQuest() const {
    return std::ranges::all_of(quest_data, [](const auto& quest) { return quest.status == DailyQuestStatus::Claimed; });
}

int DailyQuestModel::CountGifts() const {
    return static_cast<int>(std::ranges::count(quest_data, DailyQuestStatus::Finished, &QuestElementModel::status));
}

QuestElementModel* DailyQuestModel::Find(int questId) {
    // The pointer leads into quest_data and holds only until that vector is changed in size or
    // replaced.
    const auto found = std::ranges::find(quest_data, questId, &QuestElementModel::id);
    return found == quest_data.end() ? nullptr : &*found;
}

}  // namespace player
