/*
 * Turns the rows of the reward table into the song records that the rest of the game works with,
 * and narrows them to the player's country. The sorted list, the favourites and the search by id
 * all start from Offered, whereas SummarySongID takes the whole table, wherever the player is. A
 * row makes its song on the first request and hands out that same object afterwards, so favourites
 * and summary work from one song.
 */
#include "songs/catalogue/ConfigSpecialSong.h"

#include "config/ConfigManager.h"
#include "config/device/GeoLocationManager.h"
#include "engine/base/Text.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongDataSummary.h"

namespace songs {

void ConfigSpecialSongItem::Describe(TypeBuilder<ConfigSpecialSongItem>& t) {
    using C = ConfigSpecialSongItem;
    t.Fields<&C::index, &C::id, &C::name, &C::author, &C::type, &C::value, &C::country, &C::isLocal, &C::versionMidi,
             &C::versionMP3, &C::midiURL, &C::mp3URL, &C::previewURL, &C::isCrypto, &C::speedIncreaseLoop,
             &C::songTrackClip, &C::songTrackSpeed, &C::beginDistanceBySecond, &C::startDistance, &C::category,
             &C::actionPhase, &C::isChangePitch, &C::coverURL, &C::lykID>();
}

Shared<ConfigSongDataItem> ConfigSpecialSongItem::GetSongItem() {
    // A change to the row's fields after the first call no longer reaches the song.
    if (songItemModel) return songItemModel;
    songItemModel = MakeShared<ConfigSongDataItem>();
    auto& song = *songItemModel;
    song.indexInList = index;
    song.id = id;
    song.songName = name;
    song.singerName = author;
    song.types_Str = type;
    song._isLocal = isLocal;
    song.versionNoteData = float(versionMidi);
    song.versionAudioFile = float(versionMP3);
    song.urlNoteData = midiURL;
    // The table has a single audio link, which fills both audio fields of the song.
    song.urlAudioFile = song.urlAudioFile2 = mp3URL;
    song.urlPreview = previewURL;
    song.isCrypto = isCrypto;
    song.gameSpeedIncrease = speedIncreaseLoop;
    song.str_SongClip = songTrackClip;
    song.str_SongSpeed = songTrackSpeed;
    song.beginDistanceBySecond = float(beginDistanceBySecond);
    song.addExtraDistance = float(startDistance);
    song.Category = category;
    song.ActionPhase = actionPhase;
    song.isChangePitch = isChangePitch;
    song.coverUrl = coverURL;
    song.lykID = lykID;
    return songItemModel;
}

bool ConfigSpecialSongItem::SongIsContry(std::string_view code) const {
    // Looks for the code anywhere in the text: "us;vn" holds "vn" at position 3. Letter case
    // counts and Offered passes the code in lower case, so codes in the table must be in lower
    // case, too. A blank country offers the song nowhere.
    return country == "all" || (!country.empty() && country.find(code) != std::string::npos);
}

ConfigSpecialSong::Rows ConfigSpecialSong::Offered() const {
    const auto country = Lower(config::GeoLocationManager::Instance()->GetCountryCode());
    Rows offered;
    std::ranges::copy_if(records, std::back_inserter(offered),
                         [&](const Row& song) { return song->SongIsContry(country); });
    return offered;
}

const ConfigSpecialSong::Rows& ConfigSpecialSong::GetSongSpecialDataItems() {
    // Kept from the first call on, with the country that was known then.
    if (!sorted_list) {
        sorted_list = Offered();
        // Stable, so rows with the same index stay in table order.
        std::ranges::stable_sort(*sorted_list, {}, [](const Row& song) { return song->index; });
    }
    return *sorted_list;
}

std::vector<Shared<ConfigSongDataItem>> ConfigSpecialSong::GetFavoriteSongs() {
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    std::vector<Shared<ConfigSongDataItem>> songs;
    for (const auto& offered : Offered())
        if (const auto song = offered->GetSongItem(); profile->IsFavorite(song->GetCorrectSongId()))
            songs.push_back(song);
    return songs;
}

ConfigSpecialSong::Row ConfigSpecialSong::GetSongDataById(int id) {
    // Goes through the offered songs and not through the index by id, so that a song of another
    // country gives null.
    for (const auto& song : Offered())
        if (song->id == id) return song;
    return nullptr;
}

void ConfigSpecialSong::SummarySongID() {
    auto& summary = config::ConfigManager::Instance()->ConfigSongDataSummary->listSongDataSimple;
    for (const auto& song : records)
        summary.Set(song->id, ConfigSongDataSimple(*song->GetSongItem(), SongConfigType::Special));
}

}  // namespace songs
