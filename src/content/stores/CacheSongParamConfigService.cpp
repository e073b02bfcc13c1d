/*
 * Holds one parameter set in memory and mirrors it to a JSON file: construction fills it when the
 * file can be read, and each later set replaces it and starts a save.
 */
#include "content/stores/CacheSongParamConfigService.h"

#include "content/client/Utils.h"
#include "content/stores/FileService.h"
#include "engine/data/Record.h"

namespace content {

CacheSongParamConfigService::CacheSongParamConfigService() : _savePath(Utils::ToSavablePath(CACHE_FILE_NAME)) {
    if (SongParamConfig read; FileService::LoadStore(_savePath, ValueTypeOf<SongParamConfig>(), &read))
        _songParamConfig = std::move(read);
}

void CacheSongParamConfigService::SetSongParamConfig(SongParamConfig config) {
    _songParamConfig = std::move(config);
    FileService::SaveStore(_savePath, WriteRecord(*_songParamConfig));
}

}  // namespace content
