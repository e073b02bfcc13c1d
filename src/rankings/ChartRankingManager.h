// The ranking of the catalogue's songs among all players, and what charted songs cost less.
// Stub: no scene has it yet, so Instance() is none.
#pragma once
#include "app/Singletons.h"
#include "rankings/Room.h"

namespace rankings {

struct ChartDataParseItem {
    int id = 0;  // of the song
    int point = 0;
    int rank = 0;  // 1 is the top
    int previous = 0;
};

class ChartRankingManager : public app::kit::SingletonMono<ChartRankingManager> {
public:
    std::vector<Shared<ChartDataParseItem>> data;  // as the server ranks them
    std::string last_time;

    float SongInTopChart(int) const { return 0; }
    bool IsSongInChart(int) const { return false; }
};

}  // namespace rankings
