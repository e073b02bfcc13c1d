/*
 * Makes catalogue rows out of the content service's records. Both conversions begin with
 * RowOfRecord, which finds the song in the main catalogue or builds a new row, and then set the
 * genre. When RVD is not in use, a row without a cover may take one from cacheGenre, so that list
 * has to be filled before covers can be found.
 */
#include "content/rows/SongRowConverter.h"

#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/RVDConfig.h"
#include "config/tables/ArtistTables.h"
#include "content/LykHelper.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "songs/catalogue/ConfigSongData.h"

namespace content {

using app::LogV2;
using config::ConfigManager;

using songs::ConfigSongDataItem;

namespace {

struct RecordRow {
    Shared<ConfigSongDataItem> row;
    bool isNew = false;
};

RecordRow RowOfRecord(const SongData& record) {
    Dictionary<std::string, std::string> parameters;
    std::vector<std::string> cells;
    for (const auto& parameter : record.song_params) {
        if (parameter == SongParam()) continue;  // null in the answer
        if (parameters.Has(parameter.key)) throw std::invalid_argument("song parameter given twice: " + parameter.key);
        parameters.Set(parameter.key, parameter.value);
        // The values keep the order of the record, because ReadData gets them as cells without
        // their keys.
        cells.push_back(parameter.value);
    }
    // A record without this key gets the id 0; a value that is no number throws.
    const auto id = ParseInt(parameters.Get(std::string(ConfigSongDataItem::SONG_KX_ID), "0"));
    if (!id) throw std::invalid_argument("the id of song " + record.id + " is no number");

    const auto catalogue = *ConfigSongDataItem::cacheSongMainList;
    auto row = catalogue ? catalogue->GetSongDataItemById(*id, record.id) : nullptr;
    const bool isNew = !row;
    if (isNew) {
        row = MakeShared<ConfigSongDataItem>();
        row->ReadData(cells);
        row->lykID = record.id;
        row->songName = record.name;
        std::vector<std::string> names;
        for (const auto& artist : record.artists) names.push_back(artist.name);
        row->singerName = (record.version == LykHelper::ORIGINAL ? "" : LykHelper::ORIGINAL_BY) +
                          Join(names, LykHelper::SEPERATOR_ARTIST);
    }
    // Applies to a row of the catalogue too, so converting a record can change the shared row.
    if (const auto* playlist = parameters.Find(std::string(ConfigSongDataItem::RECOMMEND_PLAYLIST_KEY)))
        row->reco_playlist_global_v1 = *playlist;
    return {row, isNew};
}

// The ids follow the order of GetSortedArtist, not that of the record. Artists are matched by
// lykId, but their own id is written.
std::string ArtistIdsOfRecord(const SongData& record) {
    std::vector<std::string> ids;
    if (const auto known = ConfigManager::Instance()->configArtistDiscovery)
        for (const auto& artist : known->GetSortedArtist())
            if (std::ranges::count(record.artists, artist->lykId, &Artist::id)) ids.push_back(artist->id);
    return Join(ids, ",");
}

std::string LengthNoteOfRecord(const SongData& record) {
    const auto service = config::RVDConfig::GetCurrentConfig();
    const bool isFull = record.length == LykHelper::FULL;
    // Only the length named in the configuration is noted: with short set there, a full song gets
    // no note.
    if (!service || !service->enable || !EqualIgnoringCase(service->songLengthToDisplay, isFull ? "full" : "short"))
        return {};
    return " " + Localization::Get(isFull ? LykHelper::FULL_VERSION : LykHelper::SHORT_VERSION);
}

}  // namespace

Shared<ConfigSongDataItem> SongRowConverter::FromSongData(const SongData& record) {
    const auto [row, isNew] = RowOfRecord(record);
    if (!record.genres.empty()) row->genre = record.genres.front();
    // A known row has its name already; going on would append the length note again at each
    // conversion.
    if (!isNew) return row;
    row->artistId = ArtistIdsOfRecord(record);
    row->songName += LengthNoteOfRecord(record);
    if (!*LykHelper::UseRVD) CheckValidSongCover(row, row->genre);
    return row;
}

Shared<ConfigSongDataItem> SongRowConverter::ConvertFromLykDataForGenre(const SongData& record,
                                                                        const std::string& genre) {
    const auto row = RowOfRecord(record).row;
    row->genre = genre;
    if (!*LykHelper::UseRVD) CheckValidSongCover(row, genre);
    return row;
}

void SongRowConverter::CheckValidSongCover(const Shared<ConfigSongDataItem>& row) {
    if (!row || !IsBlank(row->coverUrl)) return;
    // The other overload returns at once when a cover is there, so the first genre that gives one
    // wins and the rest change nothing.
    for (const auto& genre : Split(Replace(row->genre, ";", ","), ','))
        CheckValidSongCover(row, std::string(Trim(genre)));
}

void SongRowConverter::CheckValidSongCover(const Shared<ConfigSongDataItem>& row, const std::string& genre) {
    if (!IsBlank(row->coverUrl) || IsBlank(genre)) return;
    // The first entry of that genre decides, without regard to case, and sets both the cover and
    // the square one. If no entry fits, the row stays as it was.
    for (const auto& entry : *cacheGenre) {
        if (!EqualIgnoringCase(entry->genre, genre)) continue;
        LogV2::Log("coverUrl: " + row->coverUrl + ", genre: " + entry->songCover);
        row->coverUrl = entry->songCover;
        row->squareCover = entry->iconPath;
        return;
    }
}

}  // namespace content
