// The bridge to the service that has songs beyond those packaged.
// Stub: nothing is known or cached,
// and every request ends in its error, in a later frame.
#pragma once
#include "content/Room.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"

namespace config {
struct LykObservability;
}
namespace engine {
class AudioClip;
}
namespace songs {
class ConfigSongDataItem;
}

namespace content {

struct DownloadInfo {
    std::string localPath;
};

// Which files of which songs are on the device.
class CacheSongService {
public:
    std::string GetFile(int, const std::string&) const { return ""; }
    void SaveData() const {}
};

class LykHelper {
public:
    using Song = Shared<songs::ConfigSongDataItem>;
    using Songs = std::vector<Song>;

    static CacheSongService GetCacheSongData() { return {}; }
    // From the catalogue, else from what was found by searches.
    static Song GetSongDataFromCache(int id, const std::string& lykId);
    static void GetSongsByIds(const std::vector<std::string>& ids, Callback<std::string> onError,
                              Callback<Songs, int, std::string, std::string> onSuccess, int limit);
    static void DownloadMp3(const std::string& songId, const std::string& contentId, Callback<std::string> onError,
                            Callback<float> onProgress, Callback<DownloadInfo> onSuccess);
    static void GetAudioData(const std::string& path, Callback<std::string> onError,
                             Callback<Asset<AudioClip>, std::string> onSuccess);
    static void ClearLykState() { cacheSearchSong->Clear(); }
    static void UpdateObservability(const Shared<config::LykObservability>&) {}

    static inline Static<bool> UseRVD{false};
    static inline Static<Dictionary<std::string, Song>> cacheSearchSong;
};

}  // namespace content
