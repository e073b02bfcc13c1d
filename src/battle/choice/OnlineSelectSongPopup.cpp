/*
 * Fills a scrolling list with songs, narrows it by the search text and hands the tapped song to
 * the callback in PopupData. cacheListSong is built once and stays whole; ShowSongs puts it or a
 * filtered copy into listSong, from which OnGetSongItem makes the rows by index. isInit turns true
 * with the first list shown, and until then a search has no effect. Apart from this, scrolling
 * moves a handle that OnFrame lets fade.
 */
#include "battle/choice/OnlineSelectSongPopup.h"

#include "battle/choice/OnlineSongItem.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ListView.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "songs/catalogue/ConfigSongData.h"

namespace battle {
namespace {

// A null song never matches; otherwise a hit in either title or artist is enough.
bool ValidatorItemFilter(const OnlineSelectSongPopup::Song& song, std::string_view reg) {
    return song && (ContainsIgnoringCase(song->songName, reg) || ContainsIgnoringCase(song->singerName, reg));
}

}  // namespace

void OnlineSelectSongPopup::OnCreate() {
    inputSearchField->OnChanged.Add(this, &OnlineSelectSongPopup::OnSearchChanged);
    songListView->Scroll()->OnScrolled.Add(this, &OnlineSelectSongPopup::ScrollRect_OnValueChanged);
}

void OnlineSelectSongPopup::OnSet(const Value& data) {
    popupData = data.Get<PopupData>();
    // A popup that is opened again must be able to answer again, and starts without a search.
    isSelected = isSearching = false;
    clearSearchBtn->SetActive(false);
    inputSearchField->SetTextQuiet("");
    InitSongList();
}

// The lobby has no button for a preview that was begun here.
void OnlineSelectSongPopup::OnBeforeHide() {
    SVView::OnBeforeHide();
    songs::PlaySongPreviewManager::Instance()->StopPreview();
}

void OnlineSelectSongPopup::InitSongList() {
    if (!isInit) {
        const auto holder = config::ConfigManager::Instance();
        // isInit stays false here, so the next OnSet tries again to build the list.
        if (!holder->ConfigOnlineSong()) return;
        cacheListSong = config::ABTestManager::Instance()->ABTestNextEvolution().isUsingCustomMatch
                            ? holder->configSongData()->GetSongListFilter(songs::SongListTabType::SONGS, -2)
                            : holder->ConfigOnlineSong()->GetAllSongInRecord();
        // Done on the cache itself, so these songs cannot turn up in a search either.
        std::erase_if(cacheListSong,
                      [](const Song& song) { return song->Types_S() == songs::SongTypes::AUTO_GENERATED; });
    }
    // ShowSongs takes its list by value, so this passes a copy and the cache survives for the next
    // search.
    ShowSongs(cacheListSong);
}

void OnlineSelectSongPopup::ShowSongs(std::vector<Song> songs) {
    // listSong is replaced before the list view hears of the new count, because the rows are read
    // from it. The row callback is given only the first time; later calls change just the count.
    listSong = std::move(songs);
    if (std::exchange(isInit, true)) return songListView->SetCount(int(listSong.size()), true);
    songListView->SetUp(int(listSong.size()), {this, &OnlineSelectSongPopup::OnGetSongItem});
}

Ref<ListRow> OnlineSelectSongPopup::OnGetSongItem(int index) {
    if (index < 0 || index >= std::ssize(listSong) || !listSong[index]) return nullptr;
    const auto row = songListView->NewRow("OnlineSongItem");
    const auto item = row->GetComponent<OnlineSongItem>();
    item->OnItemSelect.AddOnce(this, &OnlineSelectSongPopup::OnItemClicked);
    // The place counts within the songs now listed: index 0 is passed as 1, also for the first hit
    // of a search.
    item->Init(listSong[index], index + 1);
    return row;
}

void OnlineSelectSongPopup::OnItemClicked(Song song, Ref<OnlineSongItem> calledItem) {
    // After a song has been accepted, further taps are ignored until OnSet clears the flag.
    if (isSelected || !popupData) return;
    // Without a player list there is no check. A song that fails it only shows the row's message;
    // the popup stays open and isSelected stays false, so the host can pick another.
    if (popupData->listPlayer && !song->IsSongApplicableForCustomMatch(&*popupData->listPlayer))
        return calledItem->ShowToastMessage();
    isSelected = true;
    popupData->OnSongSelected(song, calledItem->pos);
    OnClose();
}

// ---- the search

void OnlineSelectSongPopup::OnSearchChanged(std::string searchText) {
    if (IsBlank(searchText)) return StopSearch();
    if (!isInit) return;
    // Each search starts from the whole cache, not from the last result, so deleting a letter
    // brings songs back.
    ShowSongs(FilterSong(Trim(searchText)));
    isSearching = true;
    clearSearchBtn->SetActive(true);
}

std::vector<OnlineSelectSongPopup::Song> OnlineSelectSongPopup::FilterSong(std::string_view reg) const {
    auto filterSongs = cacheListSong;
    std::erase_if(filterSongs, [&](const Song& song) { return !ValidatorItemFilter(song, reg); });
    return filterSongs;
}

void OnlineSelectSongPopup::StopSearch() {
    // Only a running search is undone. The flag falls first, so if emptying the field reported a
    // change, the nested call would return here.
    if (!std::exchange(isSearching, false)) return;
    InitSongList();
    clearSearchBtn->SetActive(false);
    inputSearchField->SetTextQuiet("");
}

// ---- the handle

void OnlineSelectSongPopup::ScrollRect_OnValueChanged(Vector2 position) {
    // Anchor and pivot share one point: at y = 0 or 1 the handle's own edge, not its middle, sits
    // on that end of the parent. The clamp covers positions beyond the ends.
    const Vector2 place{1, std::clamp(position.y, 0.0f, 1.0f)};
    dragHandler->Transform()->SetAnchors(place);
    dragHandler->Transform()->SetPivot(place);
    scrollHandlerFadeDelay = 1;
    stopHandlerAnim = false;
}

void OnlineSelectSongPopup::OnFrame() {
    // For one second after the last scroll the handle is held half transparent, and tweens are
    // killed so that an earlier fade cannot work against it. Then stopHandlerAnim lets a single
    // one-second fade start, so the handle is gone about two seconds after scrolling ends.
    if (scrollHandlerFadeDelay > 0) {
        KillTweens(dragHandler);
        dragHandler->color = {1, 1, 1, 0.5f};
        scrollHandlerFadeDelay -= Time::Delta();
    } else if (!std::exchange(stopHandlerAnim, true)) {
        ColorTo(dragHandler, {0, 0, 0, 0}, 1);
    }
}

void OnlineSelectSongPopup::Describe(TypeBuilder<OnlineSelectSongPopup>& t) {
    using O = OnlineSelectSongPopup;
    t.Base<SVView>();
    t.Fields<&O::songListView, &O::inputSearchField, &O::clearSearchBtn, &O::dragHandler>();
    t.Operation<&O::OnClearSearchClicked>();
}
REGISTER_COMPONENT(OnlineSelectSongPopup);

}  // namespace battle
