#include "songs/catalogue/SongListManager.h"

#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "engine/task/Worker.h"
#include "songs/catalogue/SongMetadataManager.h"

namespace songs {

namespace {

// Without those that the table lacks.
ConfigSongData::Rows SongsOf(const TheNewSongListManager::SongList& list, ConfigSongData& table) {
    ConfigSongData::Rows songs;
    for (const auto& entry : list) {
        const auto song = table.GetSongDataItemById(entry.ID);
        if (!song) continue;
        song->levelUnlock = entry.LevelUnlock;
        // The list has no column for the type, and a row without one would count as unlocked by a video.
        if (song->levelUnlock >= 0) song->SetTypes_S(SongTypes::LEVEL);
        if (song->levelUnlock == -2) song->SetTypes_S(SongTypes::PACK);
        songs.push_back(song);
    }
    return songs;
}

}  // namespace

void SongListManager::LoadMainSongList(Callback<> onComplete, const Ref<Component>& runner,
                                       Callback<std::string> onError) {
    auto load = Load(std::move(onComplete), std::move(onError));
    if (runner) {
        runner->RunRoutine(std::move(load));
    } else {
        SharedRunner().RunRoutine(std::move(load));
    }
}

Routine SongListManager::Load(Callback<> onComplete, Callback<std::string> onError) {
    std::string problem;
    try {
        const auto metadata = SongMetadataManager::LoadSongMetadata();
        const auto list = TheNewSongListManager::LoadSongList();
        const auto songs = co_await metadata;
        co_await Install(songs, co_await list);
    } catch (const std::exception& failure) {
        problem = failure.what();
    }
    if (problem.empty()) {
        onComplete();
    } else {
        onError(problem);
    }
}

Task<> SongListManager::Install(Shared<ConfigSongData> songs, TheNewSongListManager::SongList list) {
    auto rows = SongsOf(list, *songs);
    if (rows.empty()) {  // a table and a list that do not belong together
        songs = co_await SongMetadataManager::LoadPackaged();
        rows = SongsOf(co_await TheNewSongListManager::LoadPackagedSongList(), *songs);
    }
    if (rows.empty()) throw std::runtime_error("The song list names no song that there is");
    // Thousands of songs are too much for a single frame: to put in order, to install, and to do away with.
    co_await OnWorker([songs, rows = std::move(rows)] {
        songs->Clear();
        songs->SetData(rows);
    });
    const auto holder = config::ConfigManager::Instance();
    const auto previous = holder->configSongData();
    holder->SetConfigSongData(songs);
    app::MessageBus::Announce(app::MessageBusType::SongListChanged);
    co_await NextFrame();
}

}  // namespace songs
