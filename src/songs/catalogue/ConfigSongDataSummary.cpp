/*
 * Finds the full row of a song from its id alone. A small entry for each id names the source that
 * entered it, and GetSongDataItem uses this to ask the right catalogue or album for the row. A
 * second table lists the ids of each source, so that one source can be withdrawn as a whole. Both
 * tables must change together, or a withdrawn source would leave entries behind.
 */
#include "songs/catalogue/ConfigSongDataSummary.h"

#include <unordered_set>

#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "engine/base/Text.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"

namespace songs {

// A copy of the moment: if the row changes its type later, as in SwapFirstSongs, the entry does
// not follow. The genre is lowered because ListSongDataByGenre compares it exactly.
ConfigSongDataSimple::ConfigSongDataSimple(ConfigSongDataItem& song, SongConfigType source)
    : ID(song.id),
      songName(song.songName),
      singerName(song.singerName),
      genre(Lower(song.genre)),
      songUnlockType(song.Types_S()),
      songConfigType(source),
      singerID(song.artistId),
      lykId(song.lykID),
      countryCode(song.country) {}

ConfigSongDataSummary::Song ConfigSongDataSummary::GetSongDataItem(int id) {
    const auto* entry = listSongDataSimple.Find(id);
    if (!entry) return nullptr;
    const auto holder = config::ConfigManager::Instance();
    // A catalogue that is not loaded gives no song, just like one that has lost it.
    const auto from = [&](const config::ConfigManager::Catalogue& catalogue) {
        return catalogue ? catalogue->GetSongDataItemById(id) : nullptr;
    };
    switch (entry->songConfigType) {
        case SongConfigType::Main:
            return from(holder->configSongData());
        case SongConfigType::Genre:
            return from(holder->ConfigGenreSong());
        case SongConfigType::Online:
            return from(holder->ConfigOnlineSong());
        case SongConfigType::SongShard:
            return from(holder->ConfigSongShard());
        case SongConfigType::Amazon:
            return SongOfAmazon(id);
        default:
            app::LogV2::Log("SongConfigType is not define: " + ToText(entry->songConfigType));
            return nullptr;
    }
}

// Reads the album's songs as they stand and does not fetch them, so an album whose ChildSongItems
// are still empty gives none.
ConfigSongDataSummary::Song ConfigSongDataSummary::SongOfAmazon(int id) {
    constexpr int amazonAlbum = 100001;
    const auto& albums = config::ConfigManager::Instance()->configSongPack;
    const auto album = albums ? albums->GetPackById(amazonAlbum) : nullptr;
    if (!album) {
        app::LogV2::Log("album for amazon not exist");
        return nullptr;
    }
    const auto& songs = album->ChildSongItems;
    const auto song = std::ranges::find_if(songs, [&](const Song& song) { return song->id == id; });
    return song == songs.end() ? nullptr : *song;
}

bool ConfigSongDataSummary::isSongAvailable(int id) {
    const auto* entry = listSongDataSimple.Find(id);
    if (!entry) return false;
    static constexpr SongTypes ofAlbums[] = {SongTypes::PACK, SongTypes::PACK_POPULAR, SongTypes::PACK_POPULAR_NOR,
                                             SongTypes::AMAZON_PRIME};
    const auto& albums = config::ConfigManager::Instance()->configSongPack;
    // Without a pack table nothing can be checked, and the song counts as available. Otherwise
    // only the four types above need a pack that lists them.
    return !albums || !std::ranges::count(ofAlbums, entry->songUnlockType) || albums->GetPackContanSongId(ToText(id));
}

// An empty list is not available. Each id must lead to a row, not just to an entry.
bool ConfigSongDataSummary::CheckSonglistAvailable(const std::vector<int>& ids) {
    return !ids.empty() && std::ranges::all_of(ids, [&](int id) { return bool(GetSongDataItem(id)); });
}

void ConfigSongDataSummary::CleanSongType(SongConfigType source) {
    const auto* ids = TotalIDConfig.Find(source);
    if (!ids) return;
    app::LogV2::Log("Remove count = " + ToText(ids->size()));
    // Copied into a set before anything is removed, so that each entry is tested without a walk
    // through the whole list.
    const std::unordered_set<int> removed(ids->begin(), ids->end());
    listSongDataSimple.RemoveIf([&](int id) { return removed.contains(id); });
    TotalIDConfig.Remove(source);
}

std::vector<ConfigSongDataSummary::Song> ConfigSongDataSummary::ListSongDataByGenre(std::string_view genre,
                                                                                    SongConfigType source) {
    std::vector<Song> songs;
    // The whole genre text must be equal, and entries whose row can no longer be found are left
    // out.
    for (const auto& [id, entry] : listSongDataSimple)
        if (entry.genre == genre && (source == SongConfigType::None || entry.songConfigType == source))
            if (const auto song = GetSongDataItem(id)) songs.push_back(song);
    return songs;
}

void ConfigSongDataSummary::SetIgnoreLyk(const std::vector<int>& ids) {
    for (const int id : ids)
        if (auto* song = listSongDataSimple.Find(id)) song->ignoreLyk = true;
}

// An id that was never entered counts as using it.
bool ConfigSongDataSummary::IsUsingLyk(int id) const {
    const auto* song = listSongDataSimple.Find(id);
    return !song || !song->ignoreLyk;
}

void ConfigSongDataSummary::RemoveSongFromMainList(int songId) {
    listSongDataSimple.Remove(songId);
    std::erase(TotalIDConfig[SongConfigType::Main], songId);
}

void ConfigSongDataSummary::ClearData() {
    listSongDataSimple.Clear();
    TotalIDConfig.Clear();
}

}  // namespace songs
