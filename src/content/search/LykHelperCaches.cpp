// The songs that searches have found, the files in which they are kept, and the checks of rights.
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "content/LykHelper.h"
#include "content/client/GameService.h"
#include "content/client/LykSDK.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongDataSummary.h"
#include "ui/navigation/SceneManager.h"

namespace content {

using app::LogV2;
using assets::FileUtilities;
using config::ConfigManager;

namespace {

// The first three are file names and the last is a key in Settings. What a device has stored is
// found again by these words alone, so changing one leaves the old data behind.
constexpr auto CACHE_SEARCH_SONG = "cache_search_song", CACHE_DISCOVERY_SONG = "cache_discovery_song",
               CACHE_FILTERD = "cache_filtered_song", nextWindowSetting = "start_cache";

// A file that cannot be read leaves the value as it is.
template <class T>
void ReadCacheFile(const char* name, T& value, bool isEncoded = false) {
    if (!FileUtilities::IsFileExist(name)) return;
    const auto text = FileUtilities::LoadFile(name).value_or("");
    // A file that is empty or holds no readable record is logged. A missing file, as on a first
    // start, has already returned above without a line in the log.
    auto read = text.empty() ? std::nullopt : ReadRecord<T>(isEncoded ? FileUtilities::DecodeData(text) : text);
    if (!read) return LogV2::LogError(std::string("data null: ") + name);
    value = std::move(*read);
}

LykHelper::Song CatalogueRow(int id, const std::string& lykId) {
    const auto& catalogue = ConfigManager::Instance()->configSongData();
    return catalogue ? catalogue->GetSongDataItemById(id, lykId) : nullptr;
}

// Screens have made their lists from the new catalogue before its rights were known.
void AnnounceRemovedSongs() {
    const auto player = player::PlayerDataService::Instance();
    if (player->GetPlayerData()) player->BuildCacheCategoryPosition();
    app::MessageBus::Announce(app::MessageBusType::SongListChanged);
}

}  // namespace

// ---- found songs

LykHelper::Song LykHelper::GetSongDataFromCache(int id, Text lykId) {
    if (id <= 0 && lykId.empty()) return nullptr;
    if (const auto song = CatalogueRow(id, lykId)) return song;
    // The table has one key per song, but a caller may know the song by its other id, so the rows
    // are walked and either id may match. An id below 1 or an empty lykId takes no part, or it
    // could match rows that lack that id too.
    for (const auto& [key, row] : *cacheSearchSong)
        if ((id > 0 && key == ToText(id)) || (!lykId.empty() && row->lykID == lykId)) return row;
    return nullptr;
}

LykHelper::Song LykHelper::GetSongDataFromSimple(const songs::ConfigSongDataSimple& simple) {
    // The key must be built as GetCorrectSongId builds it when CheckSongSearchForCache stores the
    // row: song 902 is under "902", and a song without a number is under its lykId.
    return cacheSearchSong->Get(simple.ID < 1 ? simple.lykId : ToText(simple.ID));
}

void LykHelper::CheckSongSearchForCache(const Songs& rows) {
    for (const auto& row : rows) {
        // A row of the catalogue is not stored a second time, because GetSongDataFromCache asks
        // the catalogue before this table.
        if (CatalogueRow(row->id, row->lykID)) continue;
        cacheSearchSong->Set(row->GetCorrectSongId(), row);
        needSaveSearch = true;
    }
}

void LykHelper::CheckSongSearchDiscovery(const Songs& rows, Text keyword) {
    auto& keys = cacheDiscovery[keyword];
    CheckSongSearchForCache(rows);
    for (const auto& row : rows) {
        // A keyword lists a key once, in the order of finding, so the same song given twice adds
        // one key and one reason to save.
        if (std::ranges::count(keys, row->GetCorrectSongId())) continue;
        keys.push_back(row->GetCorrectSongId());
        needSaveDiscovery = true;
    }
}

LykHelper::Songs LykHelper::GetSongsForDiscovery(Text keyword) {
    auto* keys = cacheDiscovery.Find(keyword);
    if (!keys) return {};
    // The lists hold keys while the rows live in cacheSearchSong, from which FilterOfflineSuccess
    // can remove them. Keys without a row are dropped first, so that the loop below finds a row
    // for each key.
    if (std::erase_if(*keys, [](Text key) { return !cacheSearchSong->Has(key); })) needSaveDiscovery = true;
    Songs rows;
    for (const auto& key : *keys) rows.push_back(cacheSearchSong->Get(key));
    return rows;
}

void LykHelper::LoadCacheSearch() {
    // The flag must agree with SaveCacheSearch, which encodes this file and writes the discovery
    // file as plain text.
    ReadCacheFile(CACHE_SEARCH_SONG, *cacheSearchSong, true);
    // The loop walks a copy because Remove changes the table itself. Empty rows have to go, since
    // GetSongDataFromCache and FilterOfflineCache read lykID from a row without checking it.
    for (const auto read = *cacheSearchSong; const auto& [key, row] : read)
        if (!row) cacheSearchSong->Remove(key);
    ReadCacheFile(CACHE_DISCOVERY_SONG, cacheDiscovery);
    // A second load reads the files again but does not start a second saving loop.
    if (!std::exchange(isSaving, true)) RunRoutine(SaveAgainAndAgain());
}

Routine LykHelper::SaveAgainAndAgain() {
    for (;;) {
        // The wait comes first, so songs found just after loading reach the files some ten seconds
        // later.
        co_await Seconds(10);
        Guarded([this] { SaveCacheSearch(); });
    }
}

void LykHelper::SaveCacheSearch() {
    const auto isInSong = [] {
        const auto screens = navigation::SceneManager::Instance();
        return screens && ToText(screens->CurrentScene).find("GamePlay") != std::string::npos;
    };
    // While the scene's name contains "GamePlay" neither file is written. The flags stay set, and
    // a later round saves what has gathered.
    if (needSaveSearch && !isInSong()) {
        const auto text = FileUtilities::EncodeData(WriteRecord(*cacheSearchSong));
        // An empty result from SaveFile keeps the flag up, so the next round tries again.
        needSaveSearch = FileUtilities::SaveFile(text, CACHE_SEARCH_SONG).empty();
    }
    if (needSaveDiscovery && !isInSong())
        needSaveDiscovery = FileUtilities::SaveFile(WriteRecord(cacheDiscovery), CACHE_DISCOVERY_SONG).empty();
    GetCacheSongData().SaveData();
}

// ---- the rights of the main list

void LykHelper::FilterMainSongList() {
    // Every request would fail at once, and the list be emptied for no fault of its songs.
    if (!Sdk()->GameService().HasAccessKey()) return FallbackIfEncounterException();

    std::vector<std::vector<std::string>> batches;
    if (const auto& catalogue = ConfigManager::Instance()->configSongData())
        for (const auto& row : *catalogue) {
            // Rows without a lykID cannot be asked about and stay in the list. An id already in
            // the table is not asked for again.
            if (IsBlank(row->lykID) || filterTable.Has(row->lykID)) continue;
            filterTable.Set(row->lykID, row);
            // A new batch begins when the last one is full: with a LIMIT of 100, 230 songs make
            // batches of 100, 100 and 30.
            if (batches.empty() || batches.back().size() == LIMIT) batches.emplace_back();
            batches.back().push_back(row->lykID);
        }
    // The whole number is counted before the first request goes out, so an early answer cannot
    // bring the counter to 0 while batches are still to be sent. With no batches no answer would
    // come, so the filter finishes here.
    filterCounter += int(batches.size());
    if (filterCounter == 0) FinishFilter();
    for (const auto& batch : batches)
        Sdk()->CheckLicenseByIds(batch, {this, &LykHelper::FilterError}, {this, &LykHelper::FilterSuccess});
}

void LykHelper::FilterSuccess(const LicenseCheckResponse& reply) {
    // The reply names the songs that may stay. They leave filterTable, and what remains there
    // after the last answer is taken off the main list.
    for (const auto& id : reply.data)
        if (!filterTable.Remove(id)) LogV2::LogError("xxx lyk id dont exist in table: " + id);
    CheckFilter();
}

void LykHelper::FilterError(std::string error) {
    LogV2::LogError("filter main list error: " + error);
    CheckFilter();
}

void LykHelper::CheckFilter() {
    // Both success and failure count as an answer. The test for more than 0 ignores answers that
    // arrive after FallbackIfEncounterException has set the counter to 0.
    if (filterCounter > 0 && --filterCounter == 0) FinishFilter();
}

void LykHelper::FinishFilter() {
    if (std::exchange(FilterFinished, true)) return;
    const auto holder = ConfigManager::Instance();
    std::vector<int> ids;
    for (const auto& [lykId, row] : filterTable) {
        if (holder->configSongData()) holder->configSongData()->RemoveFromIndex(row);
        holder->ConfigSongDataSummary->RemoveSongFromMainList(row->id);
        // FilterWhenOffline finds its rows by number, so a song without one cannot be written to
        // the file.
        if (row->id >= 1) ids.push_back(row->id);
    }
    FileUtilities::SaveFile(WriteRecord(ids), CACHE_FILTERD);
    if (!std::exchange(filterTable, {}).IsEmpty()) AnnounceRemovedSongs();
}

void LykHelper::FilterWhenOffline() {
    FilterFinished = true;
    const auto holder = ConfigManager::Instance();
    const auto& catalogue = holder->configSongData();
    std::vector<int> ids;
    ReadCacheFile(CACHE_FILTERD, ids);
    for (const int id : ids) {
        const auto row = catalogue ? catalogue->GetSongDataItemById(id) : nullptr;
        if (!row) continue;
        // This takes the song off the list, yet GetSongDataItemById still finds it. After
        // RemoveFromIndex in FinishFilter it does not.
        catalogue->RemoveFromList(row);
        holder->ConfigSongDataSummary->RemoveSongFromMainList(id);
    }
    if (!ids.empty()) AnnounceRemovedSongs();
}

void LykHelper::FallbackIfEncounterException() {
    filterCounter = 0;
    FilterWhenOffline();
}

// ---- the rights of found songs

void LykHelper::FilterOfflineCache() {
    const int count = int(cacheSearchSong->Count());
    // The saved start may lie beyond the end of a cache that has shrunk since, so it is clamped.
    // With 250 songs the windows are 0 to 100, 100 to 200 and 200 to 250.
    const int start = std::clamp(Settings::GetInt(nextWindowSetting), 0, count), end = std::min(start + LIMIT, count);
    std::vector<std::string> ids;
    for (int place = start; place < end; ++place) {
        const auto& [key, row] = cacheSearchSong->At(place);
        ids.push_back(row->lykID);
        filterOffline.Set(row->lykID, key);
    }
    // The next start is stored before the answer is known, so a failed window is not asked again
    // until the round comes back to it. Reaching the end starts over at 0.
    Settings::SetInt(nextWindowSetting, end == count ? 0 : end);
    if (ids.empty()) return;
    auto search = Sdk()->SearchSong_ByIds(ids);
    search.Limit(LIMIT).ExtraFields(FIELD_EXTRA).OnError({this, &LykHelper::FilterOfflineError});
    search.OnSuccess({this, &LykHelper::FilterOfflineSuccess}).Run();
}

void LykHelper::FilterOfflineSuccess(const SearchSongResponse& reply) {
    for (const auto& song : reply.data) filterOffline.Remove(song.id);
    for (const auto& [lykId, key] : filterOffline) cacheSearchSong->Remove(key);
}

void LykHelper::FilterOfflineError(std::string error) { LogV2::LogError("filter offline error: " + error); }

}  // namespace content
