// The quests of each group of days.
#pragma once
#include "config/tables/GConfigDataTable.h"

namespace config {

// What a quest may ask for. Play counts only FINISH_SONG, HEADPHONE, HIT_PERFECT, SCORE and STAR_SONG: a day with
// another one can't be finished.
enum class DAILYQUEST_PARAM {
    PLAY_STAR,
    FINISH_SONG,
    COMBO,
    SONG_RATE,
    HEADPHONE,
    HIT_PERFECT,
    SCORE,
    STAR_SONG,
    BATTLE_WIN,
    PLAY_SONG_DIFFERENT,
    PLAY_SONG_STAR,
};
void Describe(EnumBuilder<DAILYQUEST_PARAM>& e);
enum class TYPEPARAM { COMPARE, ADD, GREATER_OR_EQUAL };
enum class TYPESHOWUI { NONE, ONE, NUMBER };

struct ConfigDailyQuestItem {
    std::string dayGroup;
    int id = 0;
    std::string description, paramEffect;
    int paramValue = 0;
    std::string typeParam, typeShowUI;
    int rubyReward = 0, expReward = 0, levelUnlock = 0;
    std::string customData;

    TYPEPARAM GetTypeParam() const;
    TYPESHOWUI GetTypeShowUI() const;
    DAILYQUEST_PARAM GetQuestType() const;  // throws std::invalid_argument for a name that is none
    static void Describe(TypeBuilder<ConfigDailyQuestItem>& t);
};

class ConfigDailyQuest : public GConfigDataTable<ConfigDailyQuestItem> {
public:
    ConfigDailyQuest() : GConfigDataTable("ConfigDailyQuest") {}

    Row GetQuestItemById(int id) const { return FindRecordByIndex<&ConfigDailyQuestItem::id>(id); }
    Rows GetQuestsByDay(const std::string& dayGroup) const;  // those that open first come first

private:
    void OnDataLoaded() override { RebuildIndexFields<&ConfigDailyQuestItem::id, &ConfigDailyQuestItem::dayGroup>(); }
};

}  // namespace config
