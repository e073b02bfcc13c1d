/*
 * Fetches the song chart and gives its songs their sales. InitRankChart stores the chart, then
 * InitChartSale loads the saved sales or draws new ones, and listeners are called last, when both
 * are in place. The time stamp last_time ties sales to a chart: as long as it matches the saved
 * one, the same sales come back after a restart.
 */
#include "rankings/chart/ChartRankingManager.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Random.h"
#include "engine/data/Settings.h"
#include "engine/device/CloudFunctions.h"
#include "rankings/songs/SongTop.h"

namespace rankings {

REGISTER_COMPONENT(ChartRankingManager);

void ChartDataParseItem::Describe(TypeBuilder<ChartDataParseItem>& t) {
    using C = ChartDataParseItem;
    t.Fields<&C::id, &C::point, &C::rank, &C::previous>();
}

void ChartDataParseResult::Describe(TypeBuilder<ChartDataParseResult>& t) {
    using C = ChartDataParseResult;
    t.Fields<&C::result_code, &C::extra, &C::last_time, &C::data>();
}

void ChartSaleModel::Describe(TypeBuilder<ChartSaleModel>& t) {
    t.Fields<&ChartSaleModel::last_time_update, &ChartSaleModel::dic_song_sale>();
}

Task<> ChartRankingManager::InitRankChart() {
    const auto answer =
        co_await CloudFunctions::Current().Call("GetSongChartRanking", Json::Object()).With(LifeToken());
    const auto chart = PayloadOf<ChartDataParseResult>(answer.result);
    if (!chart) co_return app::LogV2::LogError("GetSongChartRanking: Result PARSE failted");
    data = chart->data;
    // Null entries go at once, because IsSongInChart and AddNewChartSaleInWeek dereference each
    // entry.
    std::erase(data, Shared<ChartDataParseItem>());
    last_time = chart->last_time;
    // Comes after last_time is set, since the saved sales are compared with it.
    InitChartSale();
    (*onCallbackGetCharSong)();
}

void ChartRankingManager::InitChartSale() {
    // Set ahead of the checks, so it tells that this step has run, not that there are sales.
    chartSaleInited = true;
    const auto remote = config::ConfigManager::Instance()->configsFrb;
    if (!remote || !remote->saleSongInChart) return;
    chart_sale_model = assets::GenericSaveLoad::LoadObjectFromFile<ChartSaleModel>(SONGCHARTDATA);
    if (!chart_sale_model || chart_sale_model->last_time_update != last_time) {
        AddNewChartSaleInWeek();
        Settings::SetInt(CACHE_CHAR_NOTIFY, 0);
        Settings::Flush();
    }
    // Announced for sales read from the file as well as for new ones.
    app::MessageBus::Announce({app::MessageBusType::ChartNotifySale});
}

void ChartRankingManager::AddNewChartSaleInWeek() {
    // The old sales are gone from memory from here on. If the chart or the list of sales is empty,
    // the model stays empty and the file is not written.
    auto& model = chart_sale_model.emplace();
    const auto& sales = config::ConfigManager::Instance()->configsFrb->listSaleInChart;
    if (data.empty() || sales.empty()) return;
    model.last_time_update = last_time;
    // A song listed twice keeps its first draw.
    for (const auto& entry : data)
        if (!model.dic_song_sale.Has(entry->id)) model.dic_song_sale.Set(entry->id, Random::Pick(sales));
    assets::GenericSaveLoad::SaveObjectToFile(model, SONGCHARTDATA);
}

float ChartRankingManager::SongInTopChart(int idSong) const {
    return chart_sale_model ? chart_sale_model->dic_song_sale.Get(idSong) : 0;
}

bool ChartRankingManager::IsSongInChart(int id) const {
    return std::ranges::any_of(data, [id](const auto& entry) { return entry->id == id; });
}

}  // namespace rankings
