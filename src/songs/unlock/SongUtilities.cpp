/*
 * Answers whether a song is open, and books an unlock. IsOpenForGood weighs records, purchases,
 * albums and the level; IsSongUnlock adds what is open only for a time, and MayBePlayedAgain asks
 * it about the catalogue's own row.
 */
#include "songs/unlock/SongUtilities.h"

#include "app/signals/ProjectSignals.h"
#include "config/ConfigManager.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"

namespace songs {

using player::GlobalService;
using player::PlayerDataService;

// The song table names no albums, and one may have got more songs since the player bought it.
static bool IsInBoughtAlbum(const ConfigSongDataItem& song) {
    const auto isBought = [](int album) { return PlayerDataService::Instance()->IsBoughtPack(album); };
    // The song's own pack is asked first, which spares the search through all albums.
    if (isBought(song.packid)) return true;
    const auto& albums = config::ConfigManager::Instance()->configSongPack;
    return albums && std::ranges::any_of(albums->GetAllPacks(), [&](const auto& album) {
               return isBought(album->id) && std::ranges::count(album->SongIDs(), song.IdToString()) > 0;
           });
}

bool SongUtilities::IsSongUnlock(const Song& song) {
    if (!song) return false;
    if (GlobalService::Instance()->IsSongOfTheDay("", song->id)) return true;
    return (song->IsSongRecommend && song->IsSetFreeUnlock) || IsOpenForGood(song);
}

bool SongUtilities::IsOpenForGood(const Song& song) {
    if (!song) return false;
    const auto service = PlayerDataService::Instance();
    const auto record = service->GetSongData(song);
    // A recorded unlock or a purchase counts before any rule of levelUnlock.
    if ((record && record->unlockMethod > 0) || service->IsSongPurchased(song)) return true;
    // These two open only by the record or purchase checked above.
    if (song->levelUnlock == -4 || song->levelUnlock == -5) return false;
    if (song->levelUnlock == -2) return IsInBoughtAlbum(*song);
    // Other negative values, such as -1, need a record with an ad reward.
    if (song->levelUnlock < 0) return record && record->IsAdReward();
    // From 0 up the value is a level, reached inclusively: 12 opens at level 12.
    return service->GetPlayerData()->LevelNew() >= song->levelUnlock;
}

// A song without a catalogue row may be played again, and an imported one is not even looked up,
// so its id cannot meet a row by chance. The song must not be null.
bool SongUtilities::MayBePlayedAgain(const Song& played) {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    const bool isListed = catalogue && played->typeData != ItemSongType::LOCAL_SONG;
    const auto row = isListed ? catalogue->GetSongDataItemById(played->id) : nullptr;
    return !row || IsSongUnlock(row);
}

bool SongUtilities::IsOwnedByPlayer(const Song& song) { return bool(PlayerDataService::Instance()->GetSongData(song)); }

void SongUtilities::UnlockSong(const Song& song, player::UNLOCK_METHOD method, std::string unlockMethod,
                               Ref<app::SignalBus> bus) {
    const auto service = PlayerDataService::Instance();
    // The record is set and the save asked for before the signal, so that listeners already find
    // the song open. Without a bus the unlock is booked silently.
    service->GetPlayerData()->SetUnlockMethod(song, method, std::move(unlockMethod));
    service->ForceSave(true);
    if (bus) bus->Fire(app::SongUnlockSignal{song->GetCorrectSongId()});
}

}  // namespace songs
