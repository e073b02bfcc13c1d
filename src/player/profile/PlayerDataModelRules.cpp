// Faces of what turns results into records, experience and levels: a result only raises its record.
#include "player/profile/PlayerDataModel.h"

namespace player {

int PlayerDataModel::Level() const { return level; }
int PlayerDataModel::LevelNew() const { return levelNew; }
int PlayerDataModel::NextLevelXP() const { return 50; }
void PlayerDataModel::MigrateToNewLevelSystem() { IsMigrated = true; }

UpdateSongDataResult PlayerDataModel::UpdateSongDataScore(int id, int crown, int star, int score, bool isWatchRewarded,
                                                          const std::string& lykId) {
    auto& record = SongData()[id >= 1 ? ToText(id) : lykId];
    if (!record) {
        record = MakeShared<PlayerSongModel>();
        record->id = id;
        record->lykId = lykId;
    }
    UpdateSongDataResult result{.RepeatedStar = record->star, .RepeatedCrown = record->crown};
    result.NewStar = std::max(star - record->star, 0);
    result.NewCrown = std::max(crown - record->crown, 0);
    result.IsNewHighScore = score > record->score || result.NewStar || result.NewCrown;
    record->star += result.NewStar;
    record->crown += result.NewCrown;
    record->score = std::max(record->score, score);
    record->isWatchRewarded = isWatchRewarded;
    if (result.IsNewHighScore) NeedSave();
    return result;
}

int PlayerDataModel::GetTotalStar() {
    int total = 0;
    for (const auto& [key, record] : SongData()) total += std::clamp(record->star, 0, 3);
    return total;
}

int PlayerDataModel::GetTotalCrown() {
    int total = 0;
    for (const auto& [key, record] : SongData()) total += std::clamp(record->crown, 0, 3);
    return total;
}

float PlayerDataModel::GetTotalScore() {
    float total = 0;
    for (const auto& [key, record] : SongData()) total += float(std::max(record->score, 0));
    return total;
}

int PlayerDataModel::GetTotalUniqueSongPlayed() {
    int total = 0;
    for (const auto& [key, record] : SongData()) total += record->score > 0;
    return total;
}

int64_t PlayerDataModel::GetTotalRanking() { return GetTotalCrown() * 10000 + 100; }

}  // namespace player
