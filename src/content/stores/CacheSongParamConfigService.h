// Keeps one set of overriding song parameters on the device, for a host that does not get them anew at each start.
#pragma once
#include "content/SongData.h"

namespace content {

class CacheSongParamConfigService {
public:
    static constexpr auto CACHE_FILE_NAME = "SongParamConfig.cache";

    CacheSongParamConfigService();
    const std::optional<SongParamConfig>& GetSongParamConfig() const { return _songParamConfig; }
    void SetSongParamConfig(SongParamConfig config);

private:
    std::optional<SongParamConfig> _songParamConfig;
    std::string _savePath;
};

}  // namespace content
