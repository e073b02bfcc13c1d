/*
 * Keeps one day of quests in memory and in a saved file, and replaces it when the date or the
 * group changes. GetDailyQuest is the gate: it loads or creates the day, refreshes it and writes
 * it if needed, and the queries for quest and status, reports and claims pass through it. Reports
 * only mark the day as changed, while a claim is written at once. The reward getters read the day
 * in memory without looking at the date.
 */
#include "player/quests/DailyQuestService.h"

#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Settings.h"
#include "player/SavedRecord.h"

namespace player {

using config::ConfigManager;

namespace {

constexpr auto QuestFile = "QuestService";
constexpr auto DayCountKey = "quest_day_count";

bool IsCounted(const QuestElementModel& quest) {
    using enum config::DAILYQUEST_PARAM;
    // Kinds outside this list are logged when a day is created, since no progress is expected for
    // them. The list has to grow with the kinds that the game reports.
    return std::ranges::any_of(std::array{FINISH_SONG, HEADPHONE, HIT_PERFECT, SCORE, STAR_SONG},
                               [&](auto kind) { return quest.Measures(kind); });
}

void CountOneDay() {
    Settings::SetInt(DayCountKey, Settings::GetInt(DayCountKey) + 1);
    Settings::Flush();
}

}  // namespace

void AB_DailyQuestOption::Describe(TypeBuilder<AB_DailyQuestOption>& t) {
    using O = AB_DailyQuestOption;
    t.Fields<&O::quest_url, &O::dailyquest_session, &O::dailyquest_timeeachsession>();
}

// ---- the day

Shared<DailyQuestModel> DailyQuestService::GetDailyQuest() {
    if (!isInit || !ConfigManager::Instance()->configDailyQuest) return nullptr;
    if (!dailyQuest) Load();
    // Refreshing follows loading because the file may hold an earlier day. Saving comes last, so a
    // day created by either step is written in the same call.
    RefreshDailyQuest();
    Save();
    return dailyQuest;
}

void DailyQuestService::Load() {
    ReadSavedText(QuestFile, [&](const std::string& text) {
        const auto day = ReadRecord<DailyQuestModel>(text, {.allOrNothing = true});
        // The ticks are checked before the day is accepted, because RefreshDailyQuest turns them
        // into a DateTime, which has a limited range.
        if (day && day->time_start >= 0 && day->time_start <= DateTime::Latest().Ticks())
            dailyQuest = MakeShared<DailyQuestModel>(*day);
        else
            Log::Error("Super Bug DailyMission decode");
        return dailyQuest != nullptr;
    });
    // With no usable file the player starts on a fresh day.
    if (!dailyQuest) CreateDailyQuestModel();
}

std::string DailyQuestService::GroupOfToday() const {
    // The counted mode walks through the weekday groups by the stored counter, whatever the
    // calendar says: a counter of 9 gives index 2, Wednesday's group.
    return IsActiveABTestSong() ? DailyQuestModel::GetDayGroupByIndex(Settings::GetInt(DayCountKey))
                                : DailyQuestModel::GetDayGroupByDateTime(DateTime::Now());
}

void DailyQuestService::CreateDailyQuestModel() {
    dailyQuest = MakeShared<DailyQuestModel>();
    dailyQuest->day_of_week = GroupOfToday();
    dailyQuest->time_start = DateTime::Now().Ticks();
    // The table is used unchecked, so callers must have passed GetDailyQuest's test for it.
    for (const auto& row : ConfigManager::Instance()->configDailyQuest->GetQuestsByDay(dailyQuest->day_of_week)) {
        dailyQuest->quest_data.push_back(
            {.id = row->id,
             .status = row->levelUnlock > 0 ? DailyQuestStatus::Lock : DailyQuestStatus::Running,
             .level = row->levelUnlock});
        // Measures looks the row up by id, so the quest has to be in the list with its id before
        // this test.
        if (!IsCounted(dailyQuest->quest_data.back()))
            Log::Error(Format("Daily quest {0} can't be finished: nothing counts {1}", row->id, row->paramEffect));
    }
    isNeedSave = true;
}

void DailyQuestService::RefreshDailyQuest() {
    const bool isSameDay = DateTime::FromTicks(dailyQuest->time_start).DayOfYear() == DateTime::Now().DayOfYear();
    // The counter moves before GroupOfToday is asked below, so the new day gets the next group.
    // The new day's time_start is now, which keeps a second call on the same date from counting
    // again.
    if (!isSameDay && IsActiveABTestSong()) CountOneDay();
    // The group can also differ within one day, when the counted mode is switched on or off. The
    // quests are then replaced together with their progress.
    if (!isSameDay || dailyQuest->day_of_week != GroupOfToday()) CreateDailyQuestModel();
}

std::optional<QuestElementModel> DailyQuestService::GetCurrentQuest() {
    const auto day = GetDailyQuest();
    if (!day || day->quest_data.empty()) return {};
    const auto running = std::ranges::find(day->quest_data, DailyQuestStatus::Running, &QuestElementModel::status);
    if (running != day->quest_data.end()) return *running;
    // With nothing running, the last quest is shown once its level has been reached, so a
    // completed day still has a quest to display. The result is a copy, and changing it does not
    // change the day.
    if (day->currentLevelQuest >= day->quest_data.back().level) return day->quest_data.back();
    return {};
}

std::optional<DailyQuestStatus> DailyQuestService::GetQuestStatus() {
    const auto day = GetDailyQuest();
    return day ? std::optional(day->status) : std::nullopt;
}

// ---- progress and rewards

void DailyQuestService::ReportDailyQuest(const std::vector<ReportQuestModel>& questReport, bool newSession) {
    if (questReport.empty()) return;
    if (newSession)
        reportQuestInOneSession = 0;
    else if (reportQuestInOneSession >= ConfigManager::Instance()->configs->limmitReportQuestInOneSession)
        return;
    const auto current = GetCurrentQuest();
    if (!current) return;
    // GetCurrentQuest gave a copy, so the stored quest is looked up by its id. It was taken from
    // this same day, and Find therefore has a result.
    auto& quest = *dailyQuest->Find(current->id);
    const auto report = std::ranges::find_if(questReport, [&](const auto& one) { return quest.Measures(one.param); });
    if (report == questReport.end() || !quest.SetValueData(report->value)) return;
    // The quest was fed directly, so the day has not yet seen the change. The reference stays
    // good, since ReloadStatus changes states and adds no quests.
    dailyQuest->ReloadStatus();
    isNeedSave = true;
    if (quest.IsDone()) ++reportQuestInOneSession;
}

bool DailyQuestService::OnClaim(int questId) {
    const auto day = GetDailyQuest();
    auto* quest = day ? day->Find(questId) : nullptr;
    if (!quest || quest->status != DailyQuestStatus::Finished) return false;
    quest->status = DailyQuestStatus::Claimed;
    // The claim is written before true is returned, so the caller pays only after the claim has
    // been handed to the file.
    ForceSave();
    return true;
}

Shared<config::ConfigDailyQuestItem> DailyQuestService::RowOf(int questId) const {
    // The day is not refreshed here, so asking for a reward cannot replace the quests. An unknown
    // id or a lost row pays 0.
    const auto* quest = dailyQuest ? dailyQuest->Find(questId) : nullptr;
    return quest ? quest->Row() : nullptr;
}

int DailyQuestService::GetRubyReward(int questId) const {
    const auto row = RowOf(questId);
    return row ? row->rubyReward : 0;
}

int DailyQuestService::GetExpReward(int questId) const {
    const auto row = RowOf(questId);
    return row ? row->expReward : 0;
}

void DailyQuestService::ResetSession() {
    isNewCompleted = false;
    reportQuestInOneSession = 0;
}

// ---- the file

void DailyQuestService::Save() {
    if (isNeedSave) ForceSave();
}

void DailyQuestService::ForceSave() {
    // Before Init nothing is written, and isNeedSave stays set for a later Save.
    if (!isInit || !dailyQuest) return;
    WriteSaved(*dailyQuest, QuestFile);
    isNeedSave = false;
}

void DailyQuestService::SetNewData(Shared<DailyQuestModel> quest) {
    // A null day is not written. The next GetDailyQuest then loads the file again.
    dailyQuest = std::move(quest);
    ForceSave();
}

// ---- the counted mode

bool DailyQuestService::IsActiveABTestSong() const {
    const auto& global = ConfigManager::Instance()->configsFrb->globalConfig;
    return config::AbtestController::IsIn(config::ABName::AB_DAILY_QUEST_SONG) || (global && global->enable_questsongs);
}

Shared<AB_DailyQuestOption> DailyQuestService::GetDailyQuestConfig(bool reload) {
    if (*configDailyQuestABTest && !reload) return *configDailyQuestABTest;
    const auto text = config::AbtestController::Instance()->GetDataOptionAb(config::ABName::AB_DAILY_QUEST_SONG);
    // An empty option gives null even if one was read before. Text that cannot be read leaves the
    // earlier option in place.
    if (text.empty()) return nullptr;
    if (const auto read = ReadRecord<AB_DailyQuestOption>(text))
        configDailyQuestABTest = MakeShared<AB_DailyQuestOption>(*read);
    return *configDailyQuestABTest;
}

// ---- for developers

void DailyQuestService::GMResetDailyQuest() {
    using enum config::DAILYQUEST_PARAM;
    // The current quest takes the first entry it measures, so one call moves one quest at most.
    // Passing true lifts the session limit.
    ReportDailyQuest({{STAR_SONG, 6}, {HIT_PERFECT, 50}, {SCORE, 1001}, {HEADPHONE, 2}, {BATTLE_WIN, 1}}, true);
}

void DailyQuestService::NextDayQuestSong() {
    // This call also makes sure that the table is there, which CreateDailyQuestModel needs.
    // Outside the counted mode the group stays that of today, and only the progress starts again.
    if (!GetDailyQuest()) return;
    CountOneDay();
    CreateDailyQuestModel();
    ForceSave();
}

}  // namespace player
