// Pays each booked result into the wallet: for the song if a lamp was hit, then for what was collected on the board. It
// hears of the result before the level service and any screen do.
#pragma once
#include "app/SignalBus.h"
#include "engine/scene/Container.h"
#include "player/Room.h"

namespace app {
struct SongResultProcessedSignal;
}

namespace player {

class SongResultCoinReward : public Tracked {
public:
    static constexpr const char* ForSong = "song_result";  // the reasons of its two changes
    static constexpr const char* ForBoard = "coin_collected";

    SongResultCoinReward(Ref<app::SignalBus> signalBus, Ref<Container> resolver);
    static int BoardCoins();      // those collected, and those in its boxes
    static int TakeBoardCoins();  // the boxes are then empty
    static void Describe(TypeBuilder<SongResultCoinReward>& t);

private:
    void OnSongResultProcessed(const app::SongResultProcessedSignal& signal);

    Ref<app::SignalBus> _signalBus;
    Ref<Container> _resolver;
};

}  // namespace player
