// The rankings of friends, of the world and of single songs.
// Stub: nothing is asked for; this is what AllSongRanking needs of it.
#pragma once
#include "app/Singletons.h"
#include "rankings/songs/RankingRecords.h"

namespace rankings {

class LevelRankingService : public app::MonoSingleton<LevelRankingService> {
public:
    bool IsInit() const { return bool(playerMe); }

    Shared<OnePlayerRankingData> playerMe;
};

}  // namespace rankings
