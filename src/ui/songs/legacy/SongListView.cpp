/*
 * Fills a scrolling list with the songs of one category and handles playing, buying and the guided
 * first purchase. UpdateSongsList fetches the songs, ShowSongs decides whether the rows must be
 * built again, and Initialize hands them their first songs and callbacks. From then on the scroll
 * list asks OnSongItemNeedInitialized to refill a row for another place. Category 0, the
 * favourites, is built anew at each update. The stored TUTORIAL value starts the lesson in
 * OnEnable, and EndTutorial clears it.
 */
#include "ui/songs/legacy/SongListView.h"

#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "engine/data/Settings.h"
#include "engine/motion/After.h"
#include "engine/ui/ScrollView.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/legacy/ShopTabController.h"
#include "ui/navigation/SceneManager.h"
#include "ui/songs/legacy/SongListViewFillter.h"
#include "ui/songs/legacy/SongRowActions.h"
#include "ui/songs/legacy/WrapSongList.h"

namespace songcards {

using app::LogV2;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using navigation::SceneManager;

REGISTER_COMPONENT(SongListView);

void SongListView::Describe(TypeBuilder<SongListView>& t) {
    using S = SongListView;
    t.Base<Component>();
    t.Fields<&S::itemScrollList, &S::scrollview, &S::indexCategory, &S::posSongList, &S::toggleOnboarding>();
    t.Operation<&S::TutorialStep>();
}

void SongListView::OnEnable() {
    if (!itemScrollList) return;
    MessageBus::Subscribe(MessageBusType::ResetSongsList, {this, &SongListView::OnReset});
    UpdateSongsList();
    if (Settings::GetInt(TUTORIAL, 0) != 1) return;
    // The lesson runs in the list of category 1. Another list just selects the first tab and
    // leaves the stored value at 1, so the lesson is still due.
    if (indexCategory != 1) {
        for (const auto& tab : toggleOnboarding) tab->Set(tab == toggleOnboarding.front());
        return;
    }
    itemScrollList->Reset();
    tutorialmode = true;
    LogV2::Log("TutorialStep(2)");
    TutorialStep(2);
}

void SongListView::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::ResetSongsList, {this, &SongListView::OnReset});
}

void SongListView::OnReset(const app::Message&) {
    if (RowCategory() != 0) return;
    // Forces a rebuild even if the number of songs comes out the same, as when one favourite goes
    // and another comes during the delay.
    needUpdate = true;
    After(this, 0.5, [this] { UpdateSongsList(); });
}

// ---- rows

void SongListView::UpdateSongsList() {
    if (indexCategory < 0) return LogV2::LogError("A song list has the category " + ToText(indexCategory));
    const auto catalogue = ConfigManager::Instance()->configSongData();
    if (!catalogue) return ShowSongs({});
    needUpdate = needUpdate || indexCategory == 0;
    ShowSongs(indexCategory == 0 ? catalogue->GetListFavorite() : catalogue->GetListSongsWithCategory(indexCategory));
}

void SongListView::ShowSongs(std::vector<Song> songs) {
    datasong = std::move(songs);
    shouldProcessSongItemClick = true;
    // The same number of songs counts as the same list, so the built rows and the scroll position
    // stay. A caller who knows better sets needUpdate first. Going from 30 songs to 29 builds the
    // rows again.
    if (std::ssize(datasong) == itemSize && !needUpdate) return Initialize();
    isInitialized = needUpdate = false;
    itemSize = static_cast<int>(datasong.size());
    RefreshSongList();
}

void SongListView::RefreshSongList() {
    Initialize();
    itemScrollList->maxIndex = 0;
    // The scroll list counts downwards from 0: 20 songs take the indexes 0 to -19. For a single
    // song the sum would give 0, the same as maxIndex, so -1 is used; the row for that second
    // place is hidden by OnSongItemNeedInitialized.
    itemScrollList->minIndex = datasong.size() == 1 ? -1 : 1 - static_cast<int>(datasong.size());
    itemScrollList->Reset();
}

void SongListView::Initialize() {
    // An empty list does not count as initialized, see the last line, so the next call tries
    // again.
    if (isInitialized) return;
    listSongItemViews = itemScrollList->Object()->GetAllInChildren<SongItemView>(true);
    itemScrollList->onInitializeItem.AddOnce(this, &SongListView::OnSongItemNeedInitialized);
    if (indexCategory == 0) itemScrollList->SortAlphabetically();
    // Rows that are enough for the whole catalogue need not be used again; they still scroll.
    const auto catalogue = ConfigManager::Instance()->configSongData();
    itemScrollList->SetEnabled(catalogue && catalogue->GetAllSongInRecord().size() >= listSongItemViews.size());
    for (size_t i = 0; i < listSongItemViews.size(); ++i) {
        const auto& row = listSongItemViews[i];
        row->OnSongSelected = {this, &SongListView::OnSongItemClicked};
        row->OnTryToBuySong = {this, &SongListView::OnTryToBuySong};
        // The model and number are set before the row is activated, because a row draws itself in
        // OnEnable. Rows beyond the last song lose their model and are hidden.
        row->SetModel(i < datasong.size() ? datasong[i] : nullptr);
        row->SetIndex(static_cast<int>(i) + 1);
        row->Object()->SetActive(i < datasong.size());
    }
    isInitialized = !datasong.empty();
}

void SongListView::OnSongItemNeedInitialized(Ref<SceneObject> object, int, int realIndex) {
    // The index -7 stands for place 7, which shows the number 8.
    const int place = std::abs(realIndex);
    object->SetActive(place < std::ssize(datasong));
    if (!object->IsActive()) return;
    const auto row = object->GetComponent<SongItemView>();
    row->category = RowCategory();
    row->SetIndex(place + 1);
    row->SetModel(datasong[place]);
    row->RefreshItemView();
}

void SongListView::RefreshScreenView() {
    for (const auto& row : listSongItemViews) row->RefreshView();
}

// Maps a scroll index onto the songs in a circle. With 10 songs, -3 and -13 both give 3, while 12
// leaves a remainder of 2 and gives 8. An empty list skips the remainder, which would divide by
// zero.
int SongListView::ConvertFromScrollIndexToDataIndex(int index) const {
    const int count = static_cast<int>(datasong.size());
    const int away = count == 0 ? std::abs(index) : std::abs(index) % count;
    return index < 1 ? away : count - away;
}

// ---- playing and buying

void SongListView::OnSongItemClicked(Song song) {
    WithStoragePermission({this, [this, song] { PlaySong(song); }});
}

void SongListView::PlaySong(const Song& song) {
    // Lets one touch through, so a second one cannot start another change of scene. ShowSongs arms
    // it again.
    if (!std::exchange(shouldProcessSongItemClick, false)) return;
    const auto session = player::GlobalService::Instance();
    session->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "");
    session->isInChartList = SongListViewFillter::ShowsChart();
    SceneManager::Instance()->SetSmoothChangeToMainGame();
}

void SongListView::OnTryToBuySong(Row row) {
    const Song song = row->Model();
    // The test of the price comes first, so a song without one leaves the lesson running.
    const bool isLesson = song->priceRuby > 0 && std::exchange(tutorialmode, false);
    const auto outcome = BuySongOfRow(song, SongListViewFillter::ShowsChart() ? "ChartList" : "SongList", !isLesson);
    if (outcome == RowPurchase::TooPoor || outcome == RowPurchase::NotForSale) return;
    row->RefreshItemView();
    // Must follow the refresh, which switches this animation off.
    row->SetAnimBtnPlay(true);
    if (isLesson) {
        EndTutorial();
        // Closes the popups of the lesson before the next one opens, or it would be closed with
        // them.
        SceneManager::Instance()->CloseAllPopup();
        SceneManager::Instance()->OpenPopup(navigation::Scenes::SongPurchasedPopup, song);
    } else if (outcome == RowPurchase::Bought) {
        home::BuySongPopUpInShop::Open(song);
    }
}

// ---- the first purchase

void SongListView::TutorialStep(int step) {
    if (step == 1) TutorialStep1();
    if (step == 2) RunRoutine(TutorialStep2());
}

void SongListView::TutorialStep1() {
    posPoint = posSongList->LocalPosition().XY();
    setPosPointTutorial(posPoint, currentStep = 1);
}

// Also tops up the player's rubies, so the lesson's purchase can be paid: with a lowest price of
// 50 and 20 rubies in hand, 30 are added. Returns the place of the first song at that price not
// yet bought, or 0 if there is none.
int SongListView::GetIndexPremiumSong() {
    const int price = ConfigManager::Instance()->configSongData()->GetMinimumPriceSong();
    const auto profile = player::PlayerDataService::Instance();
    if (profile->GetRuby() < price) profile->AddRuby(price - profile->GetRuby());
    const auto cheapest = std::ranges::find_if(datasong, [&](const Song& song) {
        return song->priceRuby == price && !SongItemView::IsBought(song->IdToString());
    });
    return cheapest == datasong.end() ? 0 : static_cast<int>(cheapest - datasong.begin());
}

Routine SongListView::TutorialStep2() {
    LogV2::Log("TutorialStep2");
    const int place = GetIndexPremiumSong();
    const auto content = scrollview->content;
    const float furthest = std::max(content->Height() - scrollview->View()->Height(), 0.0f);
    // Scrolls to the song but not past the end. Place 12 with rows of 100 asks for 1200; with
    // content of 2000 in a view of 900 it stops at 1100.
    content->SetAnchoredPosition({0, std::min(static_cast<float>(place) * itemScrollList->itemSize, furthest)});
    // The rows need a frame to follow the new position before one of them can be found and its
    // button measured.
    co_await NextFrame();
    co_await FrameEnd();
    // Looks for the song and not the place, because rows are used again and their order says
    // nothing about the data.
    const auto row = std::ranges::find_if(listSongItemViews, [&](const Row& shown) {
        return place < std::ssize(datasong) && shown->Model() == datasong[place];
    });
    // Without a visible buy button there is nothing to point at, so the lesson ends here instead
    // of waiting for a touch that cannot come.
    if (row == listSongItemViews.end() || !(*row)->btnBuySong->IsActiveInScene()) {
        if (currentStep == 1) SceneManager::Instance()->CloseAllPopup();
        co_return EndTutorial();
    }
    // Moving the marker onto the button turns the button's position into the marker's local
    // coordinates, which are read back next.
    posSongList->SetPosition((*row)->btnBuySong->Position());
    posPoint = posSongList->LocalPosition().XY();
    if (std::exchange(currentStep, 2) == 1) setPosPointTutorial(posPoint, 2);
}

void SongListView::EndTutorial() {
    tutorialmode = false;
    Settings::SetInt(TUTORIAL, 0);
    Settings::Flush();
}

}  // namespace songcards
