// What the player has reached in a song whose result is still to come: they are asked whether to play on, or do so.
// A game that is killed then books it at its next start.
#pragma once
#include "player/Room.h"

namespace player {

struct FinishedPass {
    int song = 0;
    std::string lykId;
    int star = 0, crown = 0, score = 0;
    float accuracy = 0;  // percent

    void Keep() const;     // in place of the one before
    static void Forget();  // the result is booked; unless the profile could not be saved with it
    static void BookLeftOver();

    static void Describe(TypeBuilder<FinishedPass>& t);
};

}  // namespace player
