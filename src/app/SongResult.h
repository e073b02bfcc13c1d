// What a run has brought: the numbers that the result screen hands to whoever books them, and what comes back.
#pragma once
#include "app/Room.h"

namespace app {

struct SongResultContext {
    std::string SongId;
    int Score = 0;
    float ScoreMultiplier = 1;
    int Star = 0;
    int Crown = 0;
    int NoteTappedCount = 0;
    float Accuracy = 0;  // percent
    static void Describe(TypeBuilder<SongResultContext>& t);
};

struct SongResultProcessedData {
    bool IsNewHigh = false;
    int FinalScore = 0;
    float Accuracy = 0;
    int RepeatedStarCount = 0;  // before the run
    int NewStarCount = 0;       // gained over that
    int RepeatedCrownCount = 0;
    int NewCrownCount = 0;
    static void Describe(TypeBuilder<SongResultProcessedData>& t);
};

}  // namespace app
