/*
 * Builds the info popup of the tournament from the reward bands that TournamentPopup holds. OnSet
 * counts the ranks that have a band, sets up the table, for which MakeRow fills one row per rank,
 * and opens the first tab. The bands are read here and not loaded, so they must be there before
 * the popup opens.
 */
#include "rankings/tournaments/TournamentInfoPopup.h"

#include "engine/ui/ElementTweens.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "rankings/tournaments/TournamentRows.h"
#include "rankings/tournaments/TournamentRules.h"

namespace rankings {

REGISTER_COMPONENT(TournamentInfoPopup);

void TournamentInfoPopup::Describe(TypeBuilder<TournamentInfoPopup>& t) {
    using T = TournamentInfoPopup;
    t.Base<SVView>();
    t.Fields<&T::tabs, &T::pages, &T::slideBar, &T::table, &T::bubble>();
    t.Operation<&T::ChangeTab>();
}

void TournamentInfoPopup::OnSet(const Value&) {
    int rows = 0;  // as far as there are bands
    while (rows < 20 && RankGroup(rows + 1) < std::ssize(*TournamentPopup::rewards)) ++rows;
    table->SetUp(rows, {this, &TournamentInfoPopup::MakeRow});
    ChangeTab(0);
}

Ref<ListRow> TournamentInfoPopup::MakeRow(int index) {
    // Rows count from 0 and ranks from 1, so row 4 asks for the band of rank 5.
    const auto band = size_t(RankGroup(index + 1));
    if (band >= TournamentPopup::rewards->size()) return nullptr;
    const auto row = table->NewRow("rankReward");
    row->GetComponent<TournamentInfoRankRewardView>()->Setdata((*TournamentPopup::rewards)[band], index, bubble);
    return row;
}

void TournamentInfoPopup::ChangeTab(int tab) {
    // Tabs and pages belong together by index, so pages needs at least as many entries as tabs.
    for (int i = 0; i < std::ssize(tabs); ++i) {
        tabs[i]->Object()->GetInChildren<Label>(true)->color = i == tab ? slideBar->color : Color::White;
        pages[i]->SetActive(i == tab);
    }
    MoveAnchoredXTo(slideBar->Transform(), tabs.at(tab)->GetComponent<RectTransform>()->AnchoredPosition().x, 0.2f);
}

}  // namespace rankings
