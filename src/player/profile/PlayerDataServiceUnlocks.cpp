// Songs and packs that are bought, unlocked or won.
#include "config/ConfigManager.h"
#include "config/RewardItems.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "player/session/LogActionService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"

namespace player {

// Records the song without asking whether it is owned, so an earlier time is replaced; BuySong is
// the way in that checks first. The profile is only marked as changed here, and writing it is left
// to the caller.
void PlayerDataService::Own(const std::string& songId, DateTime since) {
    GetPlayerData()->song_buy.Set(songId, since.Ticks());
    GetPlayerData()->NeedSave();
}

// ---- songs

bool PlayerDataService::IsSongPurchased(const Song& song) { return song && IsSongPurchased(song->IdToString()); }

// A negative price means that the song is not for sale. A price of 0 passes with any balance that
// is not negative.
bool PlayerDataService::CanBuySong(const Song& song) {
    return song && song->priceRuby >= 0 && GetRuby() >= song->priceRuby && !IsSongPurchased(song);
}

bool PlayerDataService::BuySong(const Song& song) {
    if (!CanBuySong(song)) return false;
    // CanBuySong has already ruled out an owned song, so the answer of this call is not needed.
    BuySong(song->IdToString());
    AddRuby(-song->priceRuby);
    LogActionService::Instance()->logRubySpent(song->priceRuby, RubySpendType::To_Purchase_Song);
    return true;
}

// Gives the song without taking rubies. False means that the id was empty or the song was owned
// before, and then nothing has changed.
bool PlayerDataService::BuySong(const std::string& songId) {
    if (songId.empty() || IsSongPurchased(songId)) return false;
    Own(songId, GlobalService::Instance()->GetCurrentTimeServer());
    return true;
}

// Writes the profile at once, but only if the song is new to the player.
void PlayerDataService::UnlockSong(const Song& song) {
    if (song && BuySong(song->IdToString())) ForceSave(true);
}

// True also for a song that was owned before; only a null song gives false. No shards are taken
// here.
bool PlayerDataService::UnlockWithShard(const Song& song) {
    UnlockSong(song);
    return bool(song);
}

// Only songs with a price above 0 count, so those won or given for free do not make a buyer. Owned
// ids that the catalogue no longer has are skipped.
bool PlayerDataService::IsSongBought() {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    return catalogue && std::ranges::any_of(GetPlayerData()->song_buy, [&](const auto& owned) {
               const auto song = catalogue->GetSongDataItemById(owned.first);
               return song && song->priceRuby > 0;
           });
}

bool PlayerDataService::IsSongUnlock(const Song& song) {
    const auto record = GetSongData(song);
    // The record alone is not enough: it has to come from a video or carry an unlock method, and
    // the row must be at levelUnlock -1.
    return record && song->levelUnlock == -1 && (record->IsAdReward() || record->unlockMethod > 0);
}

// ---- packs

bool PlayerDataService::BuySongPack(const Pack& pack) {
    // BuySongPackByET stands last because it already hands over the pack; it may run only when the
    // price is known to be covered.
    if (!pack || pack->priceDiamond < 0 || GetRuby() < pack->priceDiamond || !BuySongPackByET(pack)) return false;
    AddRuby(-pack->priceDiamond);
    return true;
}

// Gives the pack without taking rubies. Songs that were owned before are recorded again with the
// present time.
bool PlayerDataService::BuySongPackByET(const Pack& pack) {
    if (!pack || IsBoughtPack(pack->id)) return false;
    GetPlayerData()->songpack_buy.Set(ToText(pack->id), GlobalService::Instance()->GetCurrentTimeServer().Ticks());
    for (const auto& id : pack->SongIDs()) Own(id, DateTime::Now());
    GetPlayerData()->NeedSave();
    return true;
}

// Asks for the songs and not for the pack's own record, so a player who got each song singly has
// the pack too.
bool PlayerDataService::CheckSongPackBought(const Pack& pack) {
    return pack && std::ranges::all_of(pack->SongIDs(), [this](const std::string& id) { return IsSongPurchased(id); });
}

// ---- lists of items

void PlayerDataService::UpdatePlayerData(const std::vector<Shared<config::ItemBaseData>>& items, bool isFirstBuy) {
    using config::ItemType;
    for (const auto& item : items) {
        // Consumable items come with the first purchase only, so a list can be given again without
        // paying its coins twice.
        if (!item || (item->Consumable && !isFirstBuy)) continue;
        const auto& type = item->ItemType;
        if (type == ItemType::COIN) AddCoin(item->Value);
        if (type == ItemType::DIAMOND) AddRuby(item->Value);
        if (type == ItemType::GACHA_KEY) AddGachaKey(item->Value);
        // Both the class and the type have to fit, since the list of ids exists only in
        // ItemSongData.
        if (const auto songs = item.As<config::ItemSongData>(); songs && type == ItemType::UNLOCK_SONG)
            for (const auto& id : songs->SongList) BuySong(id);
        if (const auto exp = item.As<config::ItemExpData>(); exp && type == ItemType::EXP)
            exp->result = GetPlayerData()->AddExpLevel(exp->Value, exp->NeedForce, exp->IsX2);
        if (type == ItemType::UNLOCK_SONGPACK) GrantPack(item->Value);
    }
}

// Works also for a pack that is already recorded: it gets a new time, and BuySong adds the songs
// still lacking while the others keep theirs. An unknown id changes nothing.
void PlayerDataService::GrantPack(int packId) {
    const auto& packs = config::ConfigManager::Instance()->configSongPack;
    const auto pack = packs ? packs->GetPackById(packId) : nullptr;
    if (!pack) return;
    GetPlayerData()->songpack_buy.Set(ToText(packId), DateTime::Now().Ticks());
    GetPlayerData()->NeedSave();
    for (const auto& id : pack->SongIDs()) BuySong(id);
}

}  // namespace player
