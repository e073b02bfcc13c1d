// What the player has reached in a song whose result is still to come: they are asked whether to play on, or do so.
// A game that is killed then books it at its next start, where it counts like any other.
#pragma once
#include "app/SignalBus.h"
#include "player/Room.h"

namespace player {

struct FinishedPass {
    int song = 0;
    std::string lykId;
    int star = 0, crown = 0, score = 0;
    float accuracy = 0;       // percent
    int notes = 0;            // tapped; they are the experience
    int perfect = 0;          // of them, for the day's quest
    int coins = 0;            // collected on the board
    int diamonds = 0;         // likewise
    bool isWeekly = false;    // played for the weekly challenge, which has a record of its own
    bool isTutorial = false;  // the first song, which pays more
    int plays = 0;            // of this song that were booked before; Keep counts them

    void Keep();           // in place of the one before
    static void Forget();  // the result is booked
    // Wallet, levels and quests hear of it as of any other result; the first two only if there is a bus.
    static void BookLeftOver(const Ref<app::SignalBus>& signalBus = {});

    static void Describe(TypeBuilder<FinishedPass>& t);

private:
    std::string Key() const { return song >= 1 ? ToText(song) : lykId; }
    int BookedPlays() const;
};

}  // namespace player
