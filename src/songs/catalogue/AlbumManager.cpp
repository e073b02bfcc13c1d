/*
 * Finds a table of albums and installs it as the one that the game uses. LoadAlbum starts the Load
 * routine on a runner; Load decides whether a link may be used, lines up the sources with Install
 * as their reader, then reports the outcome through the callback. Install replaces the shared
 * ConfigSongPack only when the table was read and has albums, so a bad one leaves the old albums
 * in place.
 */
#include "songs/catalogue/AlbumManager.h"

#include "analytics/EventNames.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongPack.h"

namespace songs {

using analytics::EventNames;
using assets::FileLoader;

void AlbumManager::LoadAlbum(Callback<bool> onComplete, const Ref<Component>& runner) {
    if (runner) {
        runner->RunRoutine(Load(std::move(onComplete)));
    } else {
        SharedRunner().RunRoutine(Load(std::move(onComplete)));
    }
}

Routine AlbumManager::Load(Callback<bool> onComplete) {
    const auto info = app::Singleton::GameConfigManager()->GameInfo();
    const auto& remoteUrl = config::ConfigManager::Instance()->configsFrb->album_ota_url;
    const TableLink link{
        .url = remoteUrl.empty() ? info->AlbumUrl() : remoteUrl,
        .lastUrl = Settings::GetText(AlbumPrefKey, info->AlbumUrl()),
        .checkEvent = EventNames::EVENT_CHECK_ALBUM_OTA,
        .startEvent = EventNames::EVENT_ALBUM_OTA_LOAD_START,
        .endEvent = EventNames::EVENT_ALBUM_OTA_LOAD_END,
        .settings = {AlbumPrefKey, "GM_SONGPACK_CONFIG"},
    };
    // Before the tutorial is done and with no albums yet, only the table from the resources is
    // asked for.
    bool hasLink = HasCached() || player::PlayerDataService::Instance()->isTutorialDone();
    if (hasLink) link.OnCheck(link.HasChanged());
    hasLink = hasLink && (link.HasChanged() || link.lastUrl != info->AlbumUrl());

    auto loader = FileLoader::Create().WithReader(Install);
    // A download is asked for once: new albums come under a new link.
    if (hasLink) loader.AddFileSource(link.copy).AddUrlSource(link.url, link.copy).AddFileSource(link.lastCopy);
    const auto table = co_await loader.AddResourceSource(info->AlbumName()).Ask();
    // Place counts the sources from 0: copy, link, last copy, resource. Without a link the
    // resource is 0, so 1 can only be the download.
    if (hasLink && table.place == 1) link.OnDownloaded();
    if (table.place < 0) app::LogV2::LogError("[AlbumManager] Load failed with error: " + table.error);
    onComplete(table.place >= 0);
}

Task<bool> AlbumManager::Install(std::string table) {
    const auto albums = MakeShared<ConfigSongPack>();
    // A page of one line is a table without albums.
    if (!albums->AppendConfigFromData(table) || albums->IsEmpty()) {
        app::LogV2::LogError("[AlbumManager] Parse ConfigSongPack failed");
        co_return false;
    }
    config::ConfigManager::Instance()->configSongPack = albums;
    // Announced after the new albums are set, so listeners that look them up find these.
    app::MessageBus::Announce(app::MessageBusType::AlbumChanged);
    co_return true;
}

bool AlbumManager::HasCached() { return bool(config::ConfigManager::Instance()->configSongPack); }

}  // namespace songs
