#include "content/LykHelper.h"

#include "config/ConfigManager.h"
#include "engine/sound/AudioClip.h"
#include "engine/task/Post.h"
#include "songs/catalogue/ConfigSongData.h"

namespace content {

namespace {
void Fail(Callback<std::string> onError) {
    Post([onError] { onError("no content service"); });
}
}  // namespace

LykHelper::Song LykHelper::GetSongDataFromCache(int id, const std::string& lykId) {
    if (id <= 0 && lykId.empty()) return nullptr;
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    if (const auto song = catalogue ? catalogue->GetSongDataItemById(id, lykId) : nullptr) return song;
    const auto* found = cacheSearchSong->Find(lykId.empty() ? std::to_string(id) : lykId);
    return found ? *found : Song();
}

void LykHelper::GetSongsByIds(const std::vector<std::string>&, Callback<std::string> onError,
                              Callback<Songs, int, std::string, std::string>, int) {
    Fail(std::move(onError));
}

void LykHelper::DownloadMp3(const std::string&, const std::string&, Callback<std::string> onError, Callback<float>,
                            Callback<DownloadInfo>) {
    Fail(std::move(onError));
}

void LykHelper::GetAudioData(const std::string&, Callback<std::string> onError,
                             Callback<Asset<AudioClip>, std::string>) {
    Fail(std::move(onError));
}

}  // namespace content
