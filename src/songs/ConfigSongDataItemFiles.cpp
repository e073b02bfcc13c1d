// Faces of what reads rows from tables and names their cached files: these answer "nothing read" and plain names.
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Files.h"
#include "songs/ConfigSongDataItem.h"

namespace songs {

namespace {

std::string CacheName(int id, std::string_view link) {
    return ToText(id) + "_" + std::string(link.substr(link.rfind('/') + 1));
}

}  // namespace

bool ConfigSongDataItem::ReadData(const std::vector<std::string>&) { return false; }
bool ConfigSongDataItem::ReadData(const SongDataItemDTO&) { return false; }
void ConfigSongDataItem::ParseDataJsonBackgroundConfig(std::string_view) {}
void ConfigSongDataItem::ParseFromAutoTestFile(const std::vector<std::string>&, int) {}

Shared<ConfigSongDataItem> ConfigSongDataItem::Clone() const { return Shared<ConfigSongDataItem>::Make(*this); }

bool ConfigSongDataItem::HasSubSongs() {
    return !SubSongIDs().empty() && app::Singleton::FeatureConfig()->MultiDifficultyConfig.IsEnabled();
}

std::string ConfigSongDataItem::GetNoteDataName() const { return CacheName(id, GetMidiUrl()); }
std::string ConfigSongDataItem::GetAudioFileName() const { return CacheName(id, urlAudioFile); }
std::string ConfigSongDataItem::GetAudioPreviewFileName() const { return CacheName(id, urlPreview); }
std::string ConfigSongDataItem::GetLocalNoteDataPath() const { return Files::Persistent(GetNoteDataName()); }
std::string ConfigSongDataItem::GetLocalAudioFilePath() const { return Files::Persistent(GetAudioFileName()); }
std::string ConfigSongDataItem::GetLocalAudioPreviewFilePath() const {
    return urlPreview.empty() ? GetLocalAudioFilePath() : Files::Persistent(GetAudioPreviewFileName());
}

int ConfigSongDataItem::GetPriceWithOffer() { return 0; }
bool ConfigSongDataItem::IsSafe() { return offer > 0; }
std::string ConfigSongDataItem::GetDifficultTextByBeginDistance(float) { return {}; }

}  // namespace songs
