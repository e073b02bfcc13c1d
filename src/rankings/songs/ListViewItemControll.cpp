/*
 * Keeps the records handed to it and turns them into rows only when the list view asks for an
 * index. The row builders read typeTab for each row and cast the record by it, so typeTab has to
 * match the records before a list is filled. Scroll events only note a position and restart a
 * delay; OnFrame then holds or fades the handle.
 */
#include "rankings/songs/ListViewItemControll.h"

#include "engine/base/Time.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/ScrollView.h"
#include "rankings/rows/GlobalLeaderBoardItem_UI.h"
#include "rankings/songs/SongRankingRows.h"

namespace rankings {

REGISTER_COMPONENT(ListViewItemControll);

void ListViewItemControll::Describe(TypeBuilder<ListViewItemControll>& t) {
    using L = ListViewItemControll;
    t.Base<Component>();
    t.Fields<&L::typeTab, &L::mLoopListView, &L::scrollBarHandler>();
}

// The provider counts only on the first call; later calls just change the count. One instance
// therefore stays with the kind of rows it was first filled with.
void ListViewItemControll::Fill(size_t count, Handler<Ref<ListRow>(int)> provider) {
    if (mLoopListView->IsSetUp()) return mLoopListView->SetCount(int(count), true);
    mLoopListView->SetUp(int(count), std::move(provider));
}

// The cast turns a negative index into a huge one, so a single comparison rejects both ends.
Shared<DataRanking> ListViewItemControll::GetItemDataByIndex(int index) const {
    return size_t(index) < listdata.size() ? listdata[index] : nullptr;
}

Ref<ListRow> ListViewItemControll::OnGetItemByIndex(int index) {
    const auto record = GetItemDataByIndex(index);
    if (!record) return nullptr;
    const auto row = mLoopListView->NewRow("meGlobalRanking");
    row->isInitialised = true;
    const auto view = row->GetComponent<GlobalLeaderBoardItem_UI>();
    if (typeTab == LDTabType::GLOBAL)
        view->InitUI(index + 1, record.As<GlobalRankingPlayer>());
    else
        view->InitUI(index + 1, record.As<OnePlayerRankingData>());
    return row;
}

// A global entry carries its own rank, while a friend's place comes from the position: index 0 is
// place 1.
Ref<ListRow> ListViewItemControll::OnGetItemSongRankingByIndex(int index) {
    if (size_t(index) >= listSongData.size() || !listSongData[index]) return nullptr;
    const auto row = mLoopListView->NewRow("itemSongRanking");
    row->isInitialised = true;
    const auto view = row->GetComponent<LevelRankingSongItemView_UI>();
    if (typeTab == LDTabType::GLOBAL)
        view->InitUIGlobal(listSongData[index].As<UserGlobalBySong>());
    else
        view->InitUI(listSongData[index].As<InfoPlayerInSong>(), index + 1);
    return row;
}

// ---- the handle

void ListViewItemControll::OnStart() {
    mLoopListView->Scroll()->OnScrolled.Add(this, &ListViewItemControll::ScrollRect_OnValueChanged);
}

// Anchor and pivot get the same value, so the handle stays within its track: at 1 its top edge
// meets the top, at 0 its bottom edge meets the bottom. Overscroll such as 1.1 is clamped to 1.
void ListViewItemControll::ScrollRect_OnValueChanged(Vector2 position) {
    scrollHandlerFadeDelay = 1;
    stopHandlerAnim = false;
    const Vector2 place{1, std::clamp(position.y, 0.0f, 1.0f)};
    scrollBarHandler->Transform()->SetAnchors(place);
    scrollBarHandler->Transform()->SetPivot(place);
}

// With frames of 0.25 seconds, four frames after a scroll hold the handle at half opacity and the
// fifth starts the fade. The exchange lets that happen once per scroll; without it each frame
// would start a new tween.
void ListViewItemControll::OnFrame() {
    if (scrollHandlerFadeDelay > 0) {
        fade.Kill();
        scrollBarHandler->color = {1, 1, 1, 0.5f};
        scrollHandlerFadeDelay -= Time::Delta();
    } else if (!std::exchange(stopHandlerAnim, true)) {
        fade = ColorTo(scrollBarHandler, {0, 0, 0, 0}, 1);
    }
}

}  // namespace rankings
