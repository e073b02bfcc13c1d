// One day's quests as they are saved. They open level by level: the next when none of the present level runs any more.
// What each asks for and pays stands in its row of ConfigDailyQuest.
#pragma once
#include "config/tables/ConfigDailyQuest.h"
#include "engine/base/DateTime.h"
#include "player/Room.h"

namespace player {

enum class DailyQuestStatus : int { Running = 0, Finished = 1, Claimed = 2, Lock = 3 };
void Describe(EnumBuilder<DailyQuestStatus>& e);

struct ReportQuestModel {
    config::DAILYQUEST_PARAM param{};
    int value = 0;
};

struct QuestElementModel {
    int id = 0;
    int value = 0;
    DailyQuestStatus status = DailyQuestStatus::Running;
    int level = 0;     // at which it opens
    std::string data;  // of the quest for different songs: the ids of those played, joined by ","

    Shared<config::ConfigDailyQuestItem> Row() const;  // none when the table has lost it
    bool Measures(config::DAILYQUEST_PARAM param) const;
    bool IsDone() const { return status == DailyQuestStatus::Finished || status == DailyQuestStatus::Claimed; }
    bool SetValueData(int valueData);  // answers whether anything has changed
    void UnlockNextlevel(int levelUnlock);
    static void Describe(TypeBuilder<QuestElementModel>& t);
};

struct DailyQuestModel {
    std::string day_of_week;  // the group: "MONDAY"
    int64_t time_start = 0;   // ticks, on the device's clock
    DailyQuestStatus status = DailyQuestStatus::Running;
    std::vector<QuestElementModel> quest_data;
    int currentLevelQuest = 0;

    static std::string GetDayGroupByDateTime(DateTime time);
    static std::string GetDayGroupByIndex(int index);  // 0 is Monday

    bool SetValueData(config::DAILYQUEST_PARAM param, int valueData);
    void ReloadStatus();
    void UnLockNextLevel();
    bool IsCompletedCurrentLevel() const;
    bool IsClaimedAllQuest() const;
    int CountGifts() const;  // of finished quests, still to be claimed
    QuestElementModel* Find(int questId);
    static void Describe(TypeBuilder<DailyQuestModel>& t);
};

}  // namespace player
