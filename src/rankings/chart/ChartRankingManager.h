// The ranking of the catalogue's songs among all players, and what charted songs cost less. It stands in the template
// "Singleton", and is empty until the older song list calls InitRankChart. Sales are drawn once for each chart.
#pragma once
#include "app/Singletons.h"
#include "engine/base/Dictionary.h"
#include "rankings/Room.h"

namespace rankings {

struct ChartDataParseItem {
    int id = 0;  // of the song
    int point = 0;
    int rank = 0;      // 1 is the top
    int previous = 0;  // from 21 on it is new in the chart
    static void Describe(TypeBuilder<ChartDataParseItem>& t);
};

struct ChartDataParseResult {
    int result_code = 0;
    std::string extra, last_time;
    std::vector<Shared<ChartDataParseItem>> data;
    static void Describe(TypeBuilder<ChartDataParseResult>& t);
};

struct ChartSaleModel {
    std::string last_time_update;  // of the chart that the sales belong to
    Dictionary<int, float> dic_song_sale;
    static void Describe(TypeBuilder<ChartSaleModel>& t);
};

struct ChartData {
    int rankChange = 0;
    bool isNew = false;
    int ranked = 0;
};

class ChartRankingManager : public app::kit::SingletonMono<ChartRankingManager> {
public:
    static constexpr auto SONGCHARTDATA = "chartdata@corvelle";              // a file
    static constexpr auto CACHE_CHAR_NOTIFY = "CACHE_CHAR_NOTIFY@corvelle";  // 0 while new sales are untold

    static inline Static<Callback<>> onCallbackGetCharSong;  // after each chart that has come

    Task<> InitRankChart();  // a failure keeps the chart of before
    void InitChartSale();
    void AddNewChartSaleInWeek();
    float SongInTopChart(int idSong) const;  // its sale, or 0
    bool IsSongInChart(int id) const;

    std::vector<Shared<ChartDataParseItem>> data;  // as the server ranks them
    std::string last_time;
    std::optional<ChartSaleModel> chart_sale_model;
    bool chartSaleInited = false;

    static void Describe(TypeBuilder<ChartRankingManager>& t) { t.Base<Component>(); }
};

}  // namespace rankings
