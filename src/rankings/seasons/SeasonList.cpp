/*
 * Shows the rows in the list view and takes a pull through its stages. A drag released far enough
 * down moves the board to its resting place, where OnPulled adds the beads and either asks the
 * owner for rows or lets EndPull remove the beads again. The owner replies through Answer, which
 * slides the board back before the rows change. MoveBoard holds the list and LoadLeaderboard frees
 * it, so whatever follows a move has to load rows.
 */
#include "rankings/seasons/SeasonList.h"

#include "engine/base/Time.h"
#include "engine/ui/ElementTweens.h"

namespace rankings {

REGISTER_COMPONENT(SeasonList);

void SeasonList::LoadLeaderboard(Rows rows) {
    boardMove.Kill();
    HoldList(false);
    dataRanking = std::move(rows);
    const auto list = List();
    // The drag handler is added with the first rows only, or one drag would be handled several
    // times.
    if (list->IsSetUp()) return list->SetCount(int(dataRanking.size()), true);
    list->Scroll()->OnDragEnded.Add(this, &SeasonList::OnEndDrag);
    list->SetUp(int(dataRanking.size()), {this, &SeasonList::OnGetItemByIndex});
}

void SeasonList::Answer(Rows rows) {
    if (!std::exchange(loadingOnTop, false)) return LoadLeaderboard(std::move(rows));
    MoveBoard(LOADING_TOP, 0, {this, [this, rows] { LoadLeaderboard(rows); }});
}

Ref<ListRow> SeasonList::OnGetItemByIndex(int index) {
    if (index < 0 || index >= std::ssize(dataRanking) || !dataRanking[index]) return nullptr;
    const auto& model = dataRanking[index];
    return model->typeItem == ERankBMItem::Loading ? List()->NewRow(LOADING) : makeRow(model);
}

void SeasonList::OnFrame() {
    // The minute runs from the pull that asked the owner; pulls in between do not restart it.
    if (reloadSent && (reloadTimer += Time::Delta()) > TIMER_RELOAD) reloadSent = false, reloadTimer = 0;
}

void SeasonList::OnEndDrag() {
    if (dataRanking.empty() && !pullsWhenEmpty) return;
    // A release at -60 counts as a pull, one at -50 does not.
    if (loadingOnTop || boardMove.IsAlive() || List()->Scroll()->content->AnchoredPosition().y >= -50) return;
    loadingOnTop = true;
    MoveBoard(-LOADING_TOP, 0, {this, &SeasonList::OnPulled});
}

void SeasonList::OnPulled() {
    auto rows = dataRanking;
    rows.insert(rows.begin(),
                MakeShared<RankingBattleModeModel>(RankingBattleModeModel{.typeItem = ERankBMItem::Loading}));
    LoadLeaderboard(std::move(rows));
    std::exchange(reloadSent, true) ? EndPull(1.5f) : onRefresh();
}

void SeasonList::EndPull(float delay) {
    // Takes the rows as they are when the move ends. loadingOnTop stays set until then, so no
    // second pull starts during the delay.
    const auto remove = [this] {
        auto rows = dataRanking;
        std::erase_if(rows, [](const auto& row) { return row->typeItem == ERankBMItem::Loading; });
        LoadLeaderboard(std::move(rows));
        loadingOnTop = false;
    };
    MoveBoard(LOADING_TOP, delay, {this, remove});
}

void SeasonList::MoveBoard(float y, float delay, Callback<> then) {
    boardMove.Kill();
    HoldList(true);
    boardMove = MoveAnchoredYTo(List()->Scroll()->content, y, 0.25f).Delay(delay).OnComplete(this, [then] { then(); });
}

void SeasonList::HoldList(bool isHeld) {
    const auto scroll = List()->Scroll();
    scroll->StopMovement();
    scroll->inertia = !isHeld;
    scroll->movementType = isHeld ? ScrollMovement::Unrestricted : ScrollMovement::Elastic;
}

}  // namespace rankings
