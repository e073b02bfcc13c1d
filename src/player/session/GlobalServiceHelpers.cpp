// Faces of what helps around the start of a song: plain answers for a phone on which every song comes from its link.
#include "engine/base/Format.h"
#include "engine/data/Files.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace player {

void GlobalService::SetDiscoverySubLoc(Shared<config::DiscoveryCateModel>, std::string, int) {}
void GlobalService::ResetDiscoveryCache() { suggestStack.clear(); }
void GlobalService::AddSuggestionItem(std::string_view name, int) { suggestStack.emplace_back(name); }
void GlobalService::RemoveSuggestionItem() {
    if (!suggestStack.empty()) suggestStack.pop_back();
}
bool GlobalService::IsShowingDiscoveryList() { return false; }

std::string GlobalService::GetDetailSongLoc(int tempPos, std::string_view location) {
    return location.empty() ? std::string() : Format("{0}.{1}", location, tempPos);
}

GlobalService::Song GlobalService::GetSongDataItemFromId(const std::string&, int) { return nullptr; }
GlobalService::Song GlobalService::GetSongByID(int, const std::string&) { return nullptr; }
GlobalService::Song GlobalService::GetSongByLykID(const std::string&) { return nullptr; }

int GlobalService::GetStylesTiles() { return 1; }
void GlobalService::SetStylesTiles(int) {}
bool GlobalService::OffStyleTile() const { return true; }
bool GlobalService::IsFixedPerfectLine() { return true; }
bool GlobalService::IsLargeScreenDevice() const { return false; }
float GlobalService::GetScaleOptimizedForPortrait() const { return 0; }
void GlobalService::CalcSpeedAnimBG(int bpm) { SongBPM = bpm; }
void GlobalService::CheckRandomLoadingIcon() {}
void GlobalService::RandomLoadingIcon() {}
int GlobalService::GetLoadingIcon(int) const { return 1; }

GlobalService::SongFile GlobalService::CheckCachedData(const std::string& fileName, float, std::string dataURL) {
    const auto path = Files::Persistent(fileName);
    if (Files::Exists(path)) return {"file://" + path, true};
    return {std::move(dataURL), false};
}

std::string GlobalService::GetTimeText(int64_t ticks) { return ToText(Span{ticks}, "hh\\:mm\\:ss"); }
std::string GlobalService::InterpolateRankToString(int rank) { return ToText(rank); }
void GlobalService::LoadGenreData() {}

}  // namespace player
