// What the player has reached in a song whose result is still to come: they are asked whether to play on, or do so.
// The result forgets it. Whoever leaves the song for another place, and a game that was killed, at its next start, book
// it instead; it then counts like any other.
#pragma once
#include "player/Room.h"

namespace player {

struct FinishedPass {
    int song = 0;
    std::string lykId;
    int star = 0, crown = 0, score = 0;
    float accuracy = 0;                              // percent
    int notes = 0;                                   // tapped; they are the experience
    int perfect = 0;                                 // of them, for the day's quest
    int coins = 0;                                   // collected on the board
    int diamonds = 0;                                // likewise
    bool isWeekly = false, isSongChallenge = false;  // challenges have records of their own

    static void KeepCurrent();   // from session and Counter
    void Keep() const;           // in place of the one before
    static bool IsKept();        // its result is still to be booked
    static void Forget();        // the result is booked
    static bool BookLeftOver();  // false when there is none

    static void Describe(TypeBuilder<FinishedPass>& t);

private:
    void Resume() const;
};

}  // namespace player
