// The levels of a player: what each takes, and what it brings.
#pragma once
#include "config/tables/GConfigDataTable.h"

namespace config {

struct ConfigUserLevelItem {
    int level = 0;
    int expTotal = 0;
    int expNextToLevelUp = 0;
    int rewardCoin = 0;
    int rewardRuby = 0;
    std::string rewardSong;
    int maxTurn = 15;
    static void Describe(TypeBuilder<ConfigUserLevelItem>& t);
};

class ConfigUserLevel : public GConfigDataTable<ConfigUserLevelItem> {
public:
    ConfigUserLevel() : GConfigDataTable("ConfigUserLevel") {}

    Row GetConfigUserByLevel(int level) const { return FindRecordByIndex<&ConfigUserLevelItem::level>(level); }
    int GetMaxLevelInConfig() const;  // 0 for an empty table

private:
    void OnDataLoaded() override { RebuildIndexField<&ConfigUserLevelItem::level>(); }
};

}  // namespace config
