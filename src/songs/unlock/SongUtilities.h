// Whether the player may play a song, and how one becomes his.
#pragma once
#include "app/SignalBus.h"
#include "player/profile/SongRecords.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Room.h"

namespace songs {

class SongUtilities {
public:
    using Song = Shared<ConfigSongDataItem>;

    static bool IsSongUnlock(const Song& song);
    static bool IsOpenForGood(const Song& song);  // so not the song of the day
    // Not one that was only tried, nor the song of a day that is over. It may be a copy that counts as open.
    static bool MayBePlayedAgain(const Song& played);
    // Or for a video, where the game has no wallet.
    static bool IsForCoins(const ConfigSongDataItem& song) { return song.levelUnlock == -1 || song.levelUnlock == -3; }
    static bool IsOwnedByPlayer(const Song& song);  // a record exists
    // Saved at once; with a bus, whoever listens hears of it.
    static void UnlockSong(const Song& song, player::UNLOCK_METHOD method, std::string unlockMethod,
                           Ref<app::SignalBus> bus = {});
};

}  // namespace songs
