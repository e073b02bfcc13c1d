/*
 * Brings the two files of a song, music and chart, onto the device and keeps a state for each song
 * id. DownloadSong starts a Fetch for each file it takes to be missing. Keep saves what arrives,
 * and the save that brings the shared count to zero announces DONE. A failed transfer or save goes
 * through Fail, which sets the song back to EMPTY and tells the player. CheckSongState works a
 * state out from the files when none is known yet.
 */
#include "assets/download/PreDownloadSongManager.h"

#include "analytics/AnalyticsHelper.h"
#include "app/Helpers.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "assets/download/DownloadFileUtil.h"
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/device/Device.h"
#include "engine/task/Worker.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"

namespace assets {

using analytics::AnalyticsHelper;
using app::LogV2;

namespace {

bool IsSongFileAvailable(const std::string& cacheName, float version, const std::string& url) {
    const auto tell = [](const std::string& text) { LogV2::Log(app::LogV2Type::LOAD_SONG_DATA, text); };
    if (PreDownloadSongManager::IsCached(FileUtilities::GetWritablePath(cacheName))) {
        tell("Song: " + url + " - found in cache");
        return true;
    }
    auto name = app::Helpers::ValidatePath(url);
    // Without a slash rfind gives npos, and npos + 1 is 0, so nothing is erased.
    name.erase(0, name.rfind('/') + 1);
    // Version 2.7 of moon.mp3 is looked for as 2_moon.mp3, since the fraction is cut off. Below
    // version 1 the name stands alone.
    const auto path = "cached_songs/" + (version >= 1 ? Format("{0}_{1}", int(version), name) : name);
    const bool isPackaged = Files::Info(Files::Packaged(path)).size > 0;
    tell(isPackaged ? "First time play: " + path + " - found in embed --> copy to local success"
                    : "Song is not embed: " + path + "\n--> download from: " + url);
    return isPackaged;
}

void TellOfDownload(std::string_view textKey) {
    navigation::SceneManager::Instance()->OpenPopup(
        navigation::Scenes::MessagePopup,
        navigation::MessagePopup::MessagePopupData{.type = navigation::MessagePopupType::Ok,
                                                   .title = Localization::Get("325"),
                                                   .content = Localization::Get(textKey)});
}

}  // namespace

REGISTER_COMPONENT(PreDownloadSongManager);

void PreDownloadSongManager::Describe(TypeBuilder<PreDownloadSongManager>& t) { t.Base<MonoSingleton>(); }

void Describe(EnumBuilder<PreDownloadState>& e) {
    using enum PreDownloadState;
    e.Values<EMPTY, DOWNLOADING, DOWNLOADED_SONG, DOWNLOADED_MIDI, DONE>();
}

bool PreDownloadSongManager::IsCached(const std::string& path) {
    const auto info = Files::Info(path);
    // A folder of that name does not count, but an empty file does.
    return info.exists && !info.isFolder;
}

void PreDownloadSongManager::UpdateSongState(const Song& song, PreDownloadState state) {
    status.Set(song->GetCorrectSongId(), state);
}

PreDownloadState PreDownloadSongManager::CheckSongState(const Song& song) {
    using enum PreDownloadState;
    // A known state is believed without a look at the files, so whoever changes them has to call
    // UpdateSongState.
    if (const auto* known = status.Find(song->GetCorrectSongId())) return *known;
    const bool hasMusic = IsSongFileAvailable(song->GetAudioFileName(), song->versionAudioFile, song->urlAudioFile);
    const bool hasChart = IsSongFileAvailable(song->GetNoteDataName(), song->versionNoteData, song->GetMidiUrl());
    return status.Set(song->GetCorrectSongId(),
                      hasMusic ? (hasChart ? DONE : DOWNLOADED_SONG) : (hasChart ? DOWNLOADED_MIDI : EMPTY));
}

void PreDownloadSongManager::DownloadSong(const Song& song) {
    using enum PreDownloadState;
    // Copied before Announce overwrites it, as it decides below what is fetched. The files are not
    // looked at here; that is left to CheckSongState.
    const auto before = status[song->GetCorrectSongId()];
    if (before == DOWNLOADING || before == DONE) return;
    if (!Device().IsOnline()) return TellOfDownload("140");
    // Set before the fetches begin, so that a second call for the song returns above.
    Announce(song, DOWNLOADING);
    // Both fetches share one count: 2 when neither file is there, 1 when one half is.
    const auto order = MakeShared<Order>(Order{song, before == EMPTY ? 2 : 1});
    if (before != DOWNLOADED_MIDI) Fetch(order, false);
    if (before != DOWNLOADED_SONG) Fetch(order, true);
}

// A file whose first attempt has failed stays a failure: the player has been told so.
void PreDownloadSongManager::Fetch(const Shared<Order>& order, bool isMusic) {
    const auto hasFailed = MakeShared<bool>(false);
    const auto onError = [=, this](int, std::string) {
        // The exchange lets Fail run once for this file, even when both callbacks report a
        // failure.
        if (!std::exchange(*hasFailed, true)) Fail(order->song);
    };
    const auto onResult = [=, this](WWW file, int) {
        // An empty address brings an empty result without onError, so the failure has to be told
        // from here. After an earlier onError this call does nothing more.
        if (!file || !file.error().empty()) onError(0, "");
        if (!*hasFailed) Keep(order, isMusic, file);
    };
    DownloadFileUtil::Instance()->OnDownloadFile2(isMusic ? order->song->urlAudioFile : order->song->GetMidiUrl(),
                                                  WWWType::Bytes, {this, onResult}, {}, 5, 2, 0, {this, onError});
}

// Order and file are taken by value, as the coroutine can outlive the callback that starts it.
Task<> PreDownloadSongManager::Keep(Shared<Order> order, bool isMusic, WWW file) {
    const auto song = order->song;
    // The size counts in whole megabytes, rounded down: music of 4.5 counts as 4, so it is refused
    // with 4 free and taken with 5. Leaving here does not lower the count, so a chart saved later
    // cannot announce DONE.
    if (isMusic && config::ConfigManager::Instance()->configs->IS_CHECK_HARDDISK &&
        int64_t(file.bytes().size() >> 20) >= Files::FreeMegabytes()) {
        Announce(song, PreDownloadState::EMPTY);
        navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::OverloadHardDisk);
        co_return;
    }
    const auto name = isMusic ? song->GetAudioFileName() : song->GetNoteDataName();
    LogV2::Log((isMusic ? "Download success mp3: " : "Download success note: ") + name);
    // held keeps the request, and with it the bytes, alive while the worker saves them.
    const auto save = [name, bytes = &file.bytes(), held = file] { return FileUtilities::SaveFile(*bytes, name); };
    const auto path = co_await OnWorker(save).With(LifeToken());
    if (path.empty()) co_return Fail(song);
    // Of two files, the one saved first ends here and the other reports for both.
    if (--order->missing > 0) co_return;

    LogV2::Log("Download success : " + song->GetAudioFileName() + ", id: " + song->GetCorrectSongId());
    AnalyticsHelper::LogNormalAnalytic("downloadsong_success", "song_id", song->GetCorrectSongId());
    Announce(song, PreDownloadState::DONE);
}

void PreDownloadSongManager::Fail(const Song& song) {
    LogV2::Log("Fail To downloaded from server : " + song->GetMidiUrl());
    AnalyticsHelper::LogNormalAnalytic("downloadsong_fail", "song_id", song->GetCorrectSongId());
    // The state is EMPTY even if the other file was saved, so the next DownloadSong fetches both.
    Announce(song, PreDownloadState::EMPTY);
    TellOfDownload("142");
}

void PreDownloadSongManager::Announce(const Song& song, PreDownloadState state) {
    // The state is set before the message goes out, so that a listener who asks for it finds the
    // new one.
    UpdateSongState(song, state);
    app::MessageBus::Announce(
        {app::MessageBusType::DonePredownloadSong, std::vector<Value>{song->GetCorrectSongId(), state}});
}

}  // namespace assets
