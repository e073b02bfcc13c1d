// The quests of the day. A booked run is reported to the one that is current; a finished one is claimed here and paid
// by who claims it. The day follows the calendar, or in the counted mode the days on which the game was opened, and is
// kept in a file of its own. Before Init, and until the table of quests is loaded, there is no day.
#pragma once
#include "app/Singletons.h"
#include "player/quests/DailyQuestModel.h"

namespace player {

struct AB_DailyQuestOption {
    std::string quest_url;
    int dailyquest_session = 0;
    std::vector<int> dailyquest_timeeachsession;
    static void Describe(TypeBuilder<AB_DailyQuestOption>& t);
};

class DailyQuestService : public app::plain::Singleton<DailyQuestService> {
public:
    static inline Static<int> timeEachSession;
    static inline Static<int> songPlayedEachSession;
    bool isNewCompleted = false;  // a quest was finished since the song began

    void Init() { isInit = true; }
    // Each looks at the date first: yesterday's quests are dropped.
    Shared<DailyQuestModel> GetDailyQuest();
    std::optional<QuestElementModel> GetCurrentQuest();
    std::optional<DailyQuestStatus> GetQuestStatus();

    // Only the first entry that the current quest measures counts. Save writes what has changed.
    void ReportDailyQuest(const std::vector<ReportQuestModel>& questReport, bool newSession);
    bool OnClaim(int questId);  // true once for each finished quest
    int GetRubyReward(int questId) const;
    int GetExpReward(int questId) const;
    void ResetSession();

    void Save();
    void ForceSave();
    void SetNewData(Shared<DailyQuestModel> quest);

    bool IsActiveABTestSong() const;  // the counted mode
    static Shared<AB_DailyQuestOption> GetDailyQuestConfig(bool reload);

    // For developers.
    void GMResetDailyQuest();
    void NextDayQuestSong();

private:
    void Load();
    void CreateDailyQuestModel();
    void RefreshDailyQuest();
    std::string GroupOfToday() const;
    Shared<config::ConfigDailyQuestItem> RowOf(int questId) const;

    static inline Static<Shared<AB_DailyQuestOption>> configDailyQuestABTest;
    Shared<DailyQuestModel> dailyQuest;
    bool isNeedSave = false;
    bool isInit = false;
    int reportQuestInOneSession = 0;  // quests finished since the song began
};

}  // namespace player
