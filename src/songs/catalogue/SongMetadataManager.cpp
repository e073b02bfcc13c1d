#include "songs/catalogue/SongMetadataManager.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/kit/TSVParser.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/task/Worker.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/SongDataItemDTO.h"
#include "songs/catalogue/SongListValidation.h"

namespace songs {

using assets::FileLoader;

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
    if (link.url.starts_with("http") && Device().IsOnline() &&
        player::PlayerDataService::Instance()->isTutorialDone()) {
        if (const auto songs = co_await LoadRemote(link)) co_return songs;
    }
    co_return co_await LoadPackaged();
}

Task<Shared<ConfigSongData>> SongMetadataManager::LoadRemote(TableLink link) {
    link.OnCheck(true);
    const auto table = co_await TableLink::Ask(link);

    auto reason = table.error;
    auto code = table.code;
    if (table.place >= 0) {
        const SongListValidationManager validation(link.url);
        const auto songs = co_await Parse(table.bytes);
        const auto result = songs ? validation.BuildValidator()->Validate(songs) : app::kit::ValidationResult();
        if (result.IsValid) co_return songs;

        if (songs) validation.LogOnValidationFailed(result);
        reason = songs ? "Invalid song data because it's missing crucial columns."
                       : "Failed to parse data because of data corruption.";
        code = songs ? 2 : 1;
        link.OnDamaged(table);
    }
    analytics::AnalyticsHelper::LogSongListFallback(link.url, "", reason, code);
    co_return nullptr;
}

Task<Shared<ConfigSongData>> SongMetadataManager::LoadPackaged() {
    const auto table = co_await FileLoader::Create().AddResourceSource(SONG_META_RESOURCE_PATH).Ask();
    const auto songs = table.place < 0 ? Shared<ConfigSongData>() : co_await Parse(table.bytes);
    if (!songs) throw std::runtime_error("The packaged table of songs cannot be read. " + table.error);
    co_return songs;
}

// Thousands of songs would take more than a frame.
Task<Shared<ConfigSongData>> SongMetadataManager::Parse(std::string table) {
    return OnWorker([table = std::move(table)] {
        const auto rows = app::kit::TSVParser::ParseTSVData<SongDataItemDTO>(table);
        const auto songs = MakeShared<ConfigSongData>();
        return rows && songs->ManualParseDataSequence(*rows) ? songs : Shared<ConfigSongData>();
    });
}

}  // namespace songs
