/*
 * Picks the main song list from a remote link or the package. LoadSongList compares three links:
 * the one wanted now, the one last downloaded and the one that the packaged list stands for.
 * LoadRemote lets Read judge the text through TableLink::Ask, and an empty list is the sign of
 * failure that passes from Parse up to LoadSongList. LoadPackagedSongList is the last resort and
 * throws instead of returning an empty list.
 */
#include "songs/catalogue/TheNewSongListManager.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/kit/TSVParser.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Settings.h"
#include "engine/task/Worker.h"
#include "player/profile/PlayerDataService.h"

namespace songs {

using app::LogV2;
using assets::FileLoader;

Task<TheNewSongListManager::SongList> TheNewSongListManager::LoadSongList() {
    // Once a catalogue is installed, the remote list may be used even before the tutorial is done.
    if (!HasCached() && !player::PlayerDataService::Instance()->isTutorialDone())
        co_return co_await LoadPackagedSongList();

    const auto packagedUrl = app::Singleton::GameConfigManager()->GameInfo()->MainSongListUrl();
    const auto& remoteUrl = config::ConfigManager::Instance()->configsFrb->songlist_ota_url;
    // Without a saved link the packaged one counts as the last, so a device that has downloaded
    // nothing sees no change while the remote link is empty or the same.
    TableLink link{
        .url = remoteUrl.empty() ? packagedUrl : remoteUrl,
        .lastUrl = Settings::GetText(MainSongListPrefKey, packagedUrl),
        .checkEvent = EVENT_CHECK_SONG_LIST_OTA,
        .startEvent = EVENT_SONG_LIST_OTA_LOAD_START,
        .endEvent = EVENT_SONG_LIST_OTA_LOAD_END,
        .settings = {MainSongListPrefKey, "GM_SONG_CONFIG"},
    };
    link.TakeTestSheet();
    LogV2::Log("Song list url: " + link.url);
    LogV2::Log("Cached song list url: " + link.lastUrl);
    link.OnCheck(link.HasChanged());
    // The package suffices only when all three links agree. With A packaged and B both wanted and
    // last downloaded, nothing has changed, yet the packaged list would be the wrong one, so B is
    // loaded again.
    if (link.HasChanged() || link.lastUrl != packagedUrl) {
        auto songs = co_await LoadRemote(link);
        if (!songs.empty()) co_return songs;
    }
    co_return co_await LoadPackagedSongList();
}

Task<TheNewSongListManager::SongList> TheNewSongListManager::LoadRemote(TableLink link) {
    const auto reading = MakeShared<Reading>();
    const auto table = co_await TableLink::Ask(link, [reading](std::string table) { return Read(table, reading); });
    // Damage outlasts later attempts: if a download cannot be parsed and no kept copy is found,
    // the damage is reported and not the missing file.
    if (table.place < 0)
        analytics::AnalyticsHelper::LogSongListFallback(
            link.url, link.lastUrl,
            reading->isDamaged ? "Failed to parse data because of data corruption." : table.error,
            reading->isDamaged ? 1 : table.code);
    co_return reading->songs;
}

Task<bool> TheNewSongListManager::Read(std::string table, Shared<Reading> reading) {
    LogV2::Log("[SongListManager] Remote loaded success.");
    // Each attempt overwrites the songs, so after a failed last one the list is empty and
    // LoadRemote can return it as it is.
    reading->songs = co_await Parse(std::move(table));
    if (reading->songs.empty()) reading->isDamaged = true;
    co_return !reading->songs.empty();
}

Task<TheNewSongListManager::SongList> TheNewSongListManager::LoadPackagedSongList() {
    const auto name = app::Singleton::GameConfigManager()->GameInfo()->MainSongListName();
    const auto table = co_await FileLoader::Create().AddResourceSource("main_song_list/" + name).Ask();
    auto songs = co_await Parse(table.bytes);
    if (songs.empty()) throw std::runtime_error("The packaged song list cannot be read. " + table.error);
    co_return songs;
}

Task<TheNewSongListManager::SongList> TheNewSongListManager::Parse(std::string table) {
    auto songs = co_await OnWorker([table = std::move(table)] {
        return app::kit::TSVParser::ParseTSVData<CompactSongItem>(table).value_or(SongList());
    });
    // IDs count from 1. Of rows with the IDs 0, 7 and -1 only 7 stays, and a table with no valid
    // ID at all is treated like one that cannot be read.
    std::erase_if(songs, [](const CompactSongItem& song) { return song.ID < 1; });
    if (songs.empty()) LogV2::LogError("[SongListManager] Parsed compact song list is empty.");
    co_return songs;
}

bool TheNewSongListManager::HasCached() { return bool(config::ConfigManager::Instance()->configSongData()); }

// Only 1 means on; any other stored number reads as off.
bool TheNewSongListManager::IsUsingCustomSongListURL() { return Settings::GetInt(IS_CUSTOM_SONG_LIST_URL) == 1; }
std::string TheNewSongListManager::CustomSongListURL() {
    return Settings::GetText(CUSTOM_SONG_LIST_URL, TableLink::TestSheet());
}
void TheNewSongListManager::SetUseCustomSongListURL(int use) { Settings::SetInt(IS_CUSTOM_SONG_LIST_URL, use); }
void TheNewSongListManager::SetCustomSongListURL(const std::string& url) {
    Settings::SetText(CUSTOM_SONG_LIST_URL, url);
}

}  // namespace songs
