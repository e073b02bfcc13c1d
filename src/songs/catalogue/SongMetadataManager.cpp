/*
 * Tries the remote table first and the packaged one after it. LoadSongMetadata builds the link and
 * decides whether a remote attempt is made; LoadRemote gives Read to TableLink::Ask as the judge
 * of the text that arrives. Read parses and validates it, and leaves its verdict in a Reading that
 * LoadRemote shares. A null from LoadRemote leads on to LoadPackaged, which throws rather than
 * return null.
 */
#include "songs/catalogue/SongMetadataManager.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/kit/TSVParser.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Log.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/task/Worker.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/SongDataItemDTO.h"
#include "songs/catalogue/SongListValidation.h"

namespace songs {

using assets::FileLoader;

namespace {

// The other song is never found.
void WarnOfRepeatedId(ConfigSongData& songs) {
    for (const auto& song : songs.records) {
        const auto first = songs.GetSongDataItemById(song->id);
        // A song that the lookup by its own ID does not return shares that ID with another. The
        // search ends at the first such pair, so a table gives one warning at most.
        if (first == song) continue;
        return Log::Warning(
            Format("The ID {0} has two songs in song-metadata: {1}, {2}", song->id, first->songName, song->songName));
    }
}

}  // namespace

Task<Shared<ConfigSongData>> SongMetadataManager::LoadSongMetadata() {
    TableLink link{
        .url = config::ConfigManager::Instance()->configsFrb->song_metadata_ota_url,
        .lastUrl = Settings::GetText(SAVED_SONG_METADATA_URL_PLAYER_PREFS_KEY),
        .checkEvent = EVENT_CHECK_SONG_METADATA_OTA,
        .startEvent = EVENT_SONG_METADATA_OTA_LOAD_START,
        .endEvent = EVENT_SONG_METADATA_OTA_LOAD_END,
        .settings = {SAVED_SONG_METADATA_URL_PLAYER_PREFS_KEY},
    };
    link.TakeTestSheet();
    app::LogV2::Log("Song metadata url: " + link.url);
    // An empty link fails the first test. Offline, LoadRemote is skipped whole, so kept copies are
    // not tried either.
    if (link.url.starts_with("http") && Device().IsOnline() &&
        player::PlayerDataService::Instance()->isTutorialDone()) {
        if (const auto songs = co_await LoadRemote(link)) co_return songs;
    }
    co_return co_await LoadPackaged();
}

Task<Shared<ConfigSongData>> SongMetadataManager::LoadRemote(TableLink link) {
    link.OnCheck(true);
    // A reader can only answer yes or no, so the songs and the reason for a refusal travel through
    // this object, which the lambda keeps alive.
    const auto reading = MakeShared<Reading>();
    const auto table = co_await TableLink::Ask(
        link, [reading, url = link.url](std::string table) { return Read(table, url, reading); });
    if (table.place >= 0) co_return reading->songs;

    // A code other than 0 means that text arrived and Read refused it; that is reported in place
    // of the loader's own error.
    analytics::AnalyticsHelper::LogSongListFallback(link.url, "", reading->code ? reading->problem : table.error,
                                                    reading->code ? reading->code : table.code);
    co_return nullptr;
}

Task<bool> SongMetadataManager::Read(std::string table, std::string url, Shared<Reading> reading) {
    const auto songs = co_await Parse(std::move(table));
    if (!songs) {
        reading->problem = "Failed to parse data because of data corruption.";
        reading->code = 1;
        co_return false;
    }
    const SongListValidationManager validation(url);
    const auto result = validation.BuildValidator()->Validate(songs);
    if (!result.IsValid) {
        validation.LogOnValidationFailed(result);
        reading->problem = "Invalid song data because it's missing crucial columns.";
        reading->code = 2;
        co_return false;
    }
    // Set only after validation, so a refused table never reaches LoadRemote.
    reading->songs = songs;
    co_return true;
}

Task<Shared<ConfigSongData>> SongMetadataManager::LoadPackaged() {
    const auto table = co_await FileLoader::Create().AddResourceSource(SONG_META_RESOURCE_PATH).Ask();
    // A resource that is not found and one that does not parse both become null, so one throw
    // covers them.
    const auto songs = table.place < 0 ? Shared<ConfigSongData>() : co_await Parse(table.bytes);
    if (!songs) throw std::runtime_error("The packaged table of songs cannot be read. " + table.error);
    co_return songs;
}

// Thousands of songs would take more than a frame.
Task<Shared<ConfigSongData>> SongMetadataManager::Parse(std::string table) {
    return OnWorker([table = std::move(table)] {
        const auto rows = app::kit::TSVParser::ParseTSVData<SongDataItemDTO>(table);
        const auto songs = MakeShared<ConfigSongData>();
        if (!rows || !songs->ManualParseDataSequence(*rows)) return Shared<ConfigSongData>();
        // Repeated IDs are only logged; the table is still used.
        WarnOfRepeatedId(*songs);
        return songs;
    });
}

}  // namespace songs
