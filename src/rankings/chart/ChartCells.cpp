/*
 * Draws the chart's header or footer cell, with the date of the chart held by ChartRankingManager,
 * and the mark on a song's cell with its rank and its movement since the chart before.
 */
#include "rankings/chart/ChartCells.h"

#include "engine/data/Localization.h"
#include "rankings/rows/PlayerRow.h"

namespace rankings {

REGISTER_COMPONENT(lblChart);
REGISTER_COMPONENT(ItemChartControll);

void lblChart::Describe(TypeBuilder<lblChart>& t) {
    t.Base<ItemInSongList>();
    t.Fields<&lblChart::top, &lblChart::bottom, &lblChart::lbltop>();
}

void lblChart::SetUp(const lblChartData& data) {
    top->SetActive(data.top);
    bottom->SetActive(!data.top);
    if (!data.top) return;
    const auto chart = ChartRankingManager::Instance();
    // Without a manager, or with a date that cannot be parsed, the label is emptied.
    const auto date = DateTime::Parse(chart ? chart->last_time : "");
    lbltop->SetText(date ? Format(Localization::Get("572"), ToText(*date, "yyyy/MM/dd")) : "");
}

void ItemChartControll::Describe(TypeBuilder<ItemChartControll>& t) {
    using I = ItemChartControll;
    t.Base<Component>();
    t.Fields<&I::lStatus, &I::imgRank, &I::rankSprites, &I::lblRank>();
}

void ItemChartControll::SetData(const ChartDataParseItem& item) {
    imgRank->sprite = BadgeOfRank(rankSprites, item.rank);
    lblRank->SetText(item.rank);
    for (const auto& status : lStatus) status->SetActive(false);
    // The index below runs from 0 to 3, so with fewer than four marks none is shown.
    if (lStatus.size() < 4) return;
    // Subtracted in 64 bits, so that extreme values from the server cannot overflow.
    const int64_t rise = int64_t(item.previous) - item.rank;
    // From 8 to 5 is a rise of 3 and shows "up" with 3; from 5 to 8 shows "down", also with 3. A
    // previous place of 21 or more wins over both.
    const int status = item.previous >= 21 ? 0 : rise > 0 ? 1 : rise < 0 ? 2 : 3;
    lStatus[status]->SetActive(true);
    if (status == 1 || status == 2) lStatus[status]->GetInChildren<Label>(true)->SetText(ToText(std::abs(rise)));
}

}  // namespace rankings
