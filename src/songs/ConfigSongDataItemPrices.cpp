// Stub: prices, the label of how hard a song is, and rows made for automatic tests: nothing has a price yet.
#include "songs/ConfigSongDataItem.h"

namespace songs {

void ConfigSongDataItem::ParseFromAutoTestFile(const std::vector<std::string>&, int) {}
int ConfigSongDataItem::GetPriceWithOffer() { return 0; }
bool ConfigSongDataItem::IsSafe() { return offer > 0; }
std::string ConfigSongDataItem::GetDifficultTextByBeginDistance(float) { return {}; }

}  // namespace songs
