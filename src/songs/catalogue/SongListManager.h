// Puts the catalogue together at the start and when it is refreshed: the songs that the main list names, in its order
// and with its levels, become ConfigManager's configSongData, and all are told by the message SongListChanged.
#pragma once
#include "engine/scene/Component.h"
#include "songs/catalogue/TheNewSongListManager.h"

namespace songs {

class ConfigSongData;

class SongListManager {
public:
    // One of the callbacks comes: the first once the new catalogue is installed, the other with a reason, and then the
    // old one stays. The load ends with its runner, if it has one.
    static void LoadMainSongList(Callback<> onComplete, const Ref<Component>& runner = {},
                                 Callback<std::string> onError = {});

private:
    static Routine Load(Callback<> onComplete, Callback<std::string> onError);
    static Task<> Install(Shared<ConfigSongData> songs, TheNewSongListManager::SongList list);
};

}  // namespace songs
