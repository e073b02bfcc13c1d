// How catalogues of songs get into the holder.
#include "config/ConfigManager.h"

namespace config {

void ConfigManager::SetConfigSongData(const Catalogue& catalogue) { songData = catalogue; }
void ConfigManager::SetConfigGenreSong(const Catalogue& catalogue) { configGenreSong = catalogue; }
void ConfigManager::SetConfigOnlineSong(const Catalogue& catalogue) { configOnlineSong = catalogue; }
void ConfigManager::SetConfigSongShard(const Catalogue& catalogue) { configSongShard = catalogue; }

}  // namespace config
