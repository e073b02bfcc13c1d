// How a practice player gets through a song: every note in time, without bonuses, until he falls at a drawn place.
// Times are seconds from the start of the music.
#pragma once
#include <vector>

#include "engine/base/Random.h"
#include "standin/Room.h"

namespace standin {

class PracticeRun {
public:
    PracticeRun() = default;
    // Skills 0, 1 and 2 fall in the second quarter of the first pass, in its second half, and in the second pass.
    PracticeRun(int songId, int skill, RandomSource& random);

    int ScoreAt(double seconds) const;

    double fallsAt = 0;

private:
    struct Hit {
        double time;
        int total;
    };
    std::vector<Hit> hits;
};

}  // namespace standin
