// What a finished run pays: a base, a little for each star that the song had already, more for each new one. The
// tutorial pays the price of one song. It counts with the values that the currency flag had when it was made.
#pragma once
#include "app/SongResult.h"
#include "config/flags/EventFlags.h"
#include "player/Room.h"

namespace player {

class SongResultCoinCalculator : public Tracked {
public:
    SongResultCoinCalculator();

    int Calcuate(const app::SongResultProcessedData& context) const;
    int CalculateResultCoinReward(const app::SongResultProcessedData& context) const;
    int CalculateTutorialCoinReward() const { return _coinConfig.SongCoinCost; }

private:
    config::BeatCoinConfig _coinConfig;
};

}  // namespace player
