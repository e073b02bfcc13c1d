#include "songs/catalogue/ConfigSongDataSummary.h"

#include "engine/base/Text.h"

namespace songs {

ConfigSongDataSimple::ConfigSongDataSimple(ConfigSongDataItem& song)
    : ID(song.id),
      songName(song.songName),
      singerName(song.singerName),
      genre(Lower(song.genre)),
      songUnlockType(song.Types_S()),
      singerID(song.artistId),
      lykId(song.lykID),
      countryCode(song.country) {}

ConfigSongDataSummary::Song ConfigSongDataSummary::GetSongDataItem(int) { return nullptr; }
bool ConfigSongDataSummary::isSongAvailable(int id) { return listSongDataSimple.Has(id); }

bool ConfigSongDataSummary::CheckSonglistAvailable(const std::vector<int>& ids) {
    return !ids.empty() && std::ranges::all_of(ids, [&](int id) { return bool(GetSongDataItem(id)); });
}

void ConfigSongDataSummary::CleanSongType(SongConfigType source) {
    for (const int id : TotalIDConfig.Get(source)) listSongDataSimple.Remove(id);
    TotalIDConfig.Remove(source);
}

std::vector<ConfigSongDataSummary::Song> ConfigSongDataSummary::ListSongDataByGenre(std::string_view, SongConfigType) {
    return {};
}

void ConfigSongDataSummary::SetIgnoreLyk(const std::vector<int>& ids) {
    for (const int id : ids)
        if (auto* song = listSongDataSimple.Find(id)) song->ignoreLyk = true;
}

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
