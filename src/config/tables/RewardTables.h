// What levels and login days bring.
#pragma once
#include "config/tables/GConfigDataTable.h"

namespace config {

struct ConfigLevelRewardModel {
    int level = 0, diamond = 0, coin = 0, song = 0, continue_item = 0;
    static void Describe(TypeBuilder<ConfigLevelRewardModel>& t);
};

class ConfigLevelReward : public GConfigDataTable<ConfigLevelRewardModel> {
public:
    ConfigLevelReward() : GConfigDataTable("ConfigLevelReward") {}

    Row GetLevelRewardByLevel(int level) const { return FindRecordByIndex<&ConfigLevelRewardModel::level>(level); }
    int GetTotalRByLevel(int lvl) const;        // rows up to this level
    int GetTotalRewardUnlocked(int lvl) const;  // those of them that wait to be claimed
    // The row at which the list of rewards opens: so many claimed ones before the player's level stay in view as the
    // setting cacheLevelItemRewardShow says. The largest number when it says none.
    int GetIndexBycacheLevelItemRewardShow(int lvl) const;
    std::vector<int> GetDataLevel() const;
    int GetDistanBetweenLevel(int targetLevel, int otherLevel) const;
    bool GetABTestActiveLevelReward() const { return true; }

private:
    void OnDataLoaded() override {
        RebuildIndexFields<&ConfigLevelRewardModel::level, &ConfigLevelRewardModel::diamond>();
    }
};

struct ConfigDailyRewardModel {
    int day = 0, coin = 0, diamond = 0, song = 0, hightlight = 0, continue_item = 0;
    bool IsHighlighted() const { return hightlight > 0; }
    bool HasSong() const { return song > 0; }
    bool HasDiamonds() const { return diamond > 0; }
    bool HasCoins() const { return coin > 0 && coin < 100; }
    bool HasManyCoins() const { return coin >= 100; }
    static void Describe(TypeBuilder<ConfigDailyRewardModel>& t);
};

class ConfigDailyReward : public GConfigDataTable<ConfigDailyRewardModel> {
public:
    ConfigDailyReward() : GConfigDataTable("ConfigDailyReward") {}

    Row GetDailyRewardWithDay(int day) const { return FindRecordByIndex<&ConfigDailyRewardModel::day>(day); }
    const Rows& GetTotalReward() const { return records; }

private:
    void OnDataLoaded() override { RebuildIndexField<&ConfigDailyRewardModel::day>(); }
};

}  // namespace config
