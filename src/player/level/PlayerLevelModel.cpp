/*
 * Keeps the level record in memory and writes it out whole after each change made here.
 */
#include "player/level/PlayerLevelModel.h"

#include "player/SavedRecord.h"

namespace player {

void PlayerLevelSaveData::Describe(TypeBuilder<PlayerLevelSaveData>& t) {
    using D = PlayerLevelSaveData;
    t.Fields<&D::PlayerLevel, &D::CurrentExp, &D::AccumulatedExp, &D::MilestoneRewardsClaimed,
             &D::MilestoneRewardsCached>();
}

// With no readable file the record keeps its defaults, level 0 and empty lists.
PlayerLevelModel::PlayerLevelModel() : data(LoadSaved<PlayerLevelSaveData>(SAVE_FILE_NAME)) {}

uint32_t PlayerLevelModel::AddExp(uint32_t exp) {
    // Raises no level: the returned sum may exceed the level's threshold, which is left to the
    // caller.
    data.CurrentExp += exp;
    data.AccumulatedExp += exp;
    Save();
    return data.CurrentExp;
}

void PlayerLevelModel::ModifyPlayerLevel(int newLevel, uint32_t newExp) {
    data.PlayerLevel = newLevel;
    // Replaces only the experience inside the level; the accumulated total stays.
    data.CurrentExp = newExp;
    Save();
}

void PlayerLevelModel::Clear() {
    data.Reset();
    Save();
}

void PlayerLevelModel::Save() { WriteSaved(data, SAVE_FILE_NAME); }

}  // namespace player
