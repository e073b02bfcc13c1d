// Books the run that has just ended, from what Counter and the session hold, and ends that session. Whatever ends a run
// does it this way, once: the result screen, the result card at home, and FinishedPass when neither has come. Only
// duels are booked by their own results (battle/results/). Who wants to hear of all other runs subscribes to
// SongResultProcessedSignal, or is called here.
#pragma once
#include "app/SignalBus.h"
#include "app/SongResult.h"
#include "gameplay/core/Counter.h"
#include "results/ISongResultProcessor.h"
#include "results/Room.h"
#include "songs/ConfigSongDataItem.h"

namespace results {

struct SongBooking {
    // Without a processor the run is booked as its play mode asks. Wallet and levels hear of it only if there is a bus.
    static SongBooking Run(const Ref<ISongResultProcessor>& processor, const Ref<app::SignalBus>& signalBus,
                           float accuracy = gameplay::Counter::Accuracy());
    // Tells analytics that the player has asked for the song again from its result.
    static void LogReplay(const Shared<songs::ConfigSongDataItem>& song);

    Shared<songs::ConfigSongDataItem> song;
    app::SongResultContext run;
    app::SongResultProcessedData booked;

private:
    void Book(const Ref<ISongResultProcessor>& processor, const Ref<app::SignalBus>& signalBus);
    void BookWeekly();
    static void EndSession();
};

}  // namespace results
