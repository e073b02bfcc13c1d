// Loads the table of albums into ConfigManager's configSongPack. A new one may come from a server.
#pragma once
#include "engine/scene/Component.h"
#include "songs/catalogue/TableLink.h"

namespace songs {

class ConfigSongPack;

class AlbumManager {
public:
    static constexpr const char* AlbumPrefKey = "album_pref_key";

    // The callback tells whether there is a table. The load ends with its runner, if it has one.
    static void LoadAlbum(Callback<bool> onComplete, const Ref<Component>& runner = {});
    static bool HasCached();

private:
    static Routine Load(Callback<bool> onComplete);
    static Task<bool> Install(std::string table);
};

}  // namespace songs
