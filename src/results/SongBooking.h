// Books the run that has just ended, from what Counter holds, and ends its session. The result screen and the result
// card at home both do it this way, once for each run.
#pragma once
#include "app/SignalBus.h"
#include "app/SongResult.h"
#include "results/ISongResultProcessor.h"
#include "results/Room.h"
#include "songs/ConfigSongDataItem.h"

namespace results {

struct SongBooking {
    // Without a processor nothing is written into the records; the bus may be none, too.
    static SongBooking Run(const Ref<ISongResultProcessor>& processor, const Ref<app::SignalBus>& signalBus);
    // What a booked run brings: coins, experience and progress in the day's quest. Counter still holds it.
    static void Reward(const app::SongResultContext& run, const app::SongResultProcessedData& booked, bool isTutorial,
                       const Ref<app::SignalBus>& signalBus);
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
