// Loads songs and albums: what the start and the result screen ask for.
//
//     SongManager::LoadMainSongList({this, &Start::OnSongs}, this, {this, &Start::OnFailed});
#pragma once
#include "songs/catalogue/AlbumManager.h"
#include "songs/catalogue/SongListManager.h"

namespace songs {

class SongManager {
public:
    static void LoadMainSongList(Callback<> onComplete, const Ref<Component>& runner = {},
                                 Callback<std::string> onError = {}) {
        SongListManager::LoadMainSongList(std::move(onComplete), runner, std::move(onError));
    }
    static void LoadAlbum(Callback<bool> onComplete, const Ref<Component>& runner = {}) {
        AlbumManager::LoadAlbum(std::move(onComplete), runner);
    }
};

}  // namespace songs
