/*
 * Fills the song list of the home screen and keeps it in step with the tab, the catalogue and the
 * song of the day. A change runs one path: BuildCells asks the filter of the selected tab for
 * songs and makes cells of them, then Refresh marks the unfolded one and hands the cells to
 * listView. The steps share mSongDataItem, selectedSongTab and _currentExpandedIdSong, so
 * BuildCells has to come before Refresh. OnEnable goes this way on the first opening; later it
 * builds anew if the songs changed in the meantime.
 */
#include "ui/home/songlist/UGUI_Home.h"

#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/motion/After.h"
#include "engine/scene/Assets.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "events/IDailySongChoiceService.h"
#include "events/SOTDService.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/DailyQuestService.h"
#include "player/session/GlobalService.h"
#include "songs/unlock/SongGift.h"
#include "ui/home/songlist/HomeDoors.h"
#include "ui/home/songlist/StickyTabs.h"
#include "ui/navigation/widgets/lists/ScrollViewTabHome.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"
#include "ui/songs/LitSongCard.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using navigation::BaseCellData;
using navigation::DataCellSong;
using navigation::TypeCell;
using player::GlobalService;

REGISTER_COMPONENT(UGUI_Home);

void UGUI_Home::Describe(TypeBuilder<UGUI_Home>& t) {
    using H = UGUI_Home;
    t.Base<Component>();
    t.Fields<&H::listView, &H::tabs, &H::sticky, &H::header, &H::doors, &H::scrollHandler,
             &H::scrollHandlerFadeDelay>();
    t.InjectOptional<&H::_signalBus>();
    t.InjectOptional<&H::_resolver>();
}

// ---- the panel comes and goes

void UGUI_Home::OnCreate() {
    if (const auto service = GlobalService::Instance()->SOTDService())
        service->OnSOTDSet.AddOnce(this, &UGUI_Home::OnSongOfTheDaySet);
    if (!_resolver) return;
    _dailySongChoiceService = _resolver->TryResolve<events::IDailySongChoiceService>();
    BuildStrategies();
}

void UGUI_Home::OnEnable() {
    MessageBus::Subscribe(MessageBusType::SongListChanged, {this, &UGUI_Home::OnSongListChanged});
    MessageBus::Subscribe(MessageBusType::UserLevelChanged, {this, &UGUI_Home::OnLevelChanged});
    MessageBus::Subscribe(MessageBusType::ISAdHasReward, {this, &UGUI_Home::OnAdHasReward});
    if (_signalBus) _signalBus->Subscribe<app::OnClickSongCardSignal>({this, &UGUI_Home::OnClickSongCard});
    if (!listView) listView = Object()->GetInChildren<navigation::ScrollerController>(true);
    const bool isFirst = !std::exchange(isInit, true);
    // Comes before the cells are handed over, so that the list knows the header's size when it
    // gets them.
    PlaceHeader();
    if (isFirst) {
        BuildTabs();
        BuildCells();
    } else if (isOutdated) {
        TakeNewSongs();
    }
    Refresh();
    RunRoutine(FollowSongOfTheDay());
    ShowLastPlayed();
    if (isFirst && listView) listView->ComeIn();
}

void UGUI_Home::OnStart() {
    player::PlayerDataService::Instance()->PosHomeTab = {};
    MessageBus::Subscribe(MessageBusType::SwitchGameMode, {this, &UGUI_Home::OnSwitchGameMode});
    isListViewInited = true;
    if (const auto waiting = std::exchange(navigateData, std::nullopt)) HandleNavigation(*waiting);
    HideCategoryBar();
}

// The MessageBus subscriptions stay, so that a change of the songs is noted while the panel is
// off.
void UGUI_Home::OnDisable() {
    if (_signalBus) _signalBus->Unsubscribe<app::OnClickSongCardSignal>({this, &UGUI_Home::OnClickSongCard});
}

void UGUI_Home::OnFrame() {
    if (!scrollHandler) return;
    // While the delay runs, the handle is held at half opacity and a fade under way is stopped.
    // The fade then starts once; for another, stopHandlerAnim has to be false again when the delay
    // has run out.
    if (scrollHandlerFadeDelay > 0) {
        KillTweens(scrollHandler);
        scrollHandler->color = Color::White.WithAlpha(0.5f);
        scrollHandlerFadeDelay -= Time::Delta();
    } else if (!std::exchange(stopHandlerAnim, true)) {
        ColorTo(scrollHandler, {0, 0, 0, 0}, 1);
    }
}

// ---- tabs

void UGUI_Home::BuildStrategies() {
    _defaultSongFilterStrategy = _resolver->TryResolve<DefaultSongFilterStrategy>();
    _songFilterCaches = _resolver->ResolveAll<ISongFilterCache>();
    auto strategies = _resolver->ResolveAll<ISongFilterStrategy>();
    std::erase_if(strategies, [](const auto& strategy) { return strategy->Key().empty(); });
    // The order decides which tab leads, for BuildTabs opens with the first entry: with both
    // registered, "Suggested" at 0 comes before "Your Song" at 1.
    std::ranges::stable_sort(strategies, {}, [](const auto& strategy) { return strategy->Order(); });
    for (const auto& strategy : strategies) _songFilterStrategiesDict.Set(strategy->Key(), strategy);
}

void UGUI_Home::BuildTabs() {
    if (!tabs) return;
    keyValuePairsGerneFilter.Clear();
    for (const auto& [key, strategy] : _songFilterStrategiesDict) keyValuePairsGerneFilter.Set(key, key);
    if (const auto& catalogue = ConfigManager::Instance()->configSongData())
        for (const auto& [id, text] : catalogue->GetFilterSongTab()) keyValuePairsGerneFilter.Set(id, text);
    selectedSongTab = _songFilterStrategiesDict.IsEmpty() ? "All" : keyValuePairsGerneFilter.begin()->first;
    tabs->Init(keyValuePairsGerneFilter);
    tabs->OnClickFilterItemCB = {this, &UGUI_Home::OnClickFilterItem};
    tabs->SetTabActiveByName(selectedSongTab);
}

void UGUI_Home::OnClickFilterItem(std::string id) {
    selectedSongTab = id;
    BuildCells();
    // Asked before Refresh(false), which gives up the position. If the tabs were at the top they
    // stay there, and the first song, at index 1, starts right below them.
    const bool isHeaderAway = sticky && sticky->IsAtTop();
    Refresh(false);
    if (isHeaderAway) listView->scroller->GoTo(1, sticky->Height());
    listView->ComeIn(1, 0.4f);
    if (_signalBus) _signalBus->Fire(app::HomeSongListFilterSignal{id});
}

void UGUI_Home::HideCategoryBar() {
    const auto& flag = app::Singleton::FeatureConfig()->DynamicCategoryTab;
    if (!sticky || !flag.IsEnabled() || !flag.Config().HideCategoryBar) return;
    sticky->Object()->SetActive(false);
    PlaceHeader();
}

// It holds the lit card, the doors if any is open, and room for the tabs unless they are hidden.
void UGUI_Home::PlaceHeader() {
    if (!header) return;
    const auto rect = header->_headerRect;
    // Read once, while the rectangle still has its packaged height. Read again later, it would
    // hold the doors already, and they would be added a second time.
    if (headerHeight == 0) headerHeight = rect->Height();
    const float hidden = sticky && !sticky->Object()->IsActive() ? sticky->Height() : 0;
    rect->SetHeight(headerHeight + (doors ? doors->Height() : 0) - hidden);
    listView->UpdateHeaderSize(rect->Size());
    for (const auto& shown : Object()->GetAllInChildren<HomeDoors>()) shown->Refresh();
    if (sticky) sticky->Place();
}

Ref<SceneObject> UGUI_Home::ReplaceLitCard(const std::string& path) {
    if (replacement) Destroy(replacement);
    for (const auto& lit : Object()->GetAllInChildren<songcards::LitSongCard>(true))
        lit->Object()->FindChild("Hanging/Card")->SetActive(false);
    const auto original = Assets::Load<Template>(path)->Root();
    const auto view = listView->scrollRect->View()->Object();
    replacement = _resolver ? _resolver->Instantiate(original, view) : Instantiate(original, view);
    replacement->SetAsFirstSibling();
    if (const auto item = replacement->GetInChildren<navigation::IScrollViewHeaderItemHandler>())
        header->AddOnScrollHandler(item);
    listView->scroller->GoTo(0);
    return replacement;
}

// ---- the cells

SongRows UGUI_Home::FilteredSongs(const std::string& filter) {
    // A tab with a filter of its own gets the catalogue passed in; the default filter fetches it
    // itself and needs just the tab's name.
    if (const auto* strategy = _songFilterStrategiesDict.Find(filter))
        return (*strategy)->GetSongConfigs({.ConfigSongData = ConfigManager::Instance()->configSongData()});
    return _defaultSongFilterStrategy ? _defaultSongFilterStrategy->GetSongConfigs({.Key = filter}) : SongRows();
}

void UGUI_Home::BuildCells() {
    const std::string& filter = *selectedSongTab;
    const auto songs = FilteredSongs(filter);  // first: it may have a new song of the day drawn, which rebuilds
    // FollowSongOfTheDay compares with this. If it were not renewed here, that routine would
    // rebuild each second after a change.
    listedToday = TodaysCell();
    mSongDataItem.clear();
    // The header is at index 0, so the index of a cell is one more than its place among the songs.
    mSongDataItem.push_back(MakeShared<BaseCellData>());

    const auto session = GlobalService::Instance();
    const int todaysPosition = ListsSongOfTheDay(filter) ? session->sotdPosition() : -1;
    // number counts the songs listed, position the places, among them those of a song passed over
    // and of the song of the day. With todaysPosition 2 and song 1 as today's, out of 1, 2, 3:
    // position 0 passes 1 over, position 1 lists 2 as number 1, position 2 takes today's song, and
    // position 3 lists 3 as number 2.
    int number = 1, position = 0;
    for (auto song = songs.begin(); song != songs.end(); ++position) {
        // The position moves on but the iterator doesn't, so the song whose turn it was comes
        // next. A list that ends before this position gets no song of the day.
        if (position == todaysPosition) {
            AddSongOfTheDay();
            continue;
        }
        // Today's song is left out where it has a cell of its own, and with the daily choice on in
        // the other tabs too. A drawn one stays an ordinary row there.
        if (!IsSongOfTheDay(**song) || (todaysPosition < 0 && !IsDailyChoice())) {
            (*song)->indexSong = number++;
            (*song)->indexInList = position;
            AddSong(*song, TypeCell::SongNormal);
        }
        ++song;
    }
    for (const auto& song : ConfigManager::Instance()->listSongsofOtherCountry)
        if (filter == "All" || std::ranges::count(song->SongGenres(), filter)) AddSong(song, TypeCell::SongNormal);
}

void UGUI_Home::AddSong(const Shared<songs::ConfigSongDataItem>& song, TypeCell type) {
    if (!song) return;
    const auto cell = MakeShared<DataCellSong>();
    cell->Type = type;
    cell->CollapseOthers = true;
    cell->configSongDataItem = song;
    mSongDataItem.push_back(cell);
}

void UGUI_Home::Refresh(bool keepPosition) {
    if (!listView) return;
    for (const auto& cell : mSongDataItem) {
        // The header's cell is no DataCellSong, so the cast below must not reach it.
        if (cell->Type == TypeCell::Header) continue;
        const auto* song = static_cast<const DataCellSong&>(*cell).configSongDataItem.Get();
        // New cells know nothing of the unfolded one; the id that the panel keeps carries it from
        // tab to tab.
        cell->IsExpanded = IsCurrentSongExpanded(song ? song->id : -1);
    }
    listView->SetData(mSongDataItem, keepPosition);
    // With the daily choice on, the first unfolding waits until a song is chosen.
    const bool isChosen = !IsDailyChoice() || _dailySongChoiceService->HasSelectedSongToday();
    if (!_hasExpandedOnce && isChosen) {
        _hasExpandedOnce = true;
        RunRoutine(ExpandOnce());
    }
}

void UGUI_Home::Rebuild() {
    BuildCells();
    Refresh();
}

void UGUI_Home::ShowLastPlayed() {
    const auto session = GlobalService::Instance();
    // A return without a new run leaves the list where the player had it.
    if (!listView || std::exchange(runsShown, session->ListIdSongPlayed().size()) == session->ListIdSongPlayed().size())
        return;
    // The gifts of quests go at midnight, and their badge hangs above the songs: each new one is shown once.
    const auto day = player::DailyQuestService::Instance()->GetDailyQuest();
    if (doors && doors->Height() > 0 && day && day->CountGifts() > 0) {
        // The day and the number of quests done. If (3, 1) was shown and a second quest is done,
        // (3, 2) differs and the list stays put; after the next song the pair is the same, and the
        // list goes to that song.
        const std::pair done(day->day_of_week,
                             std::ranges::count_if(day->quest_data, &player::QuestElementModel::IsDone));
        if (std::exchange(*questsShown, done) != done) return;
    }
    const auto song = session->CurrentSongPlay();
    // Pointers are compared, so a song that is not the very object in the list counts as not
    // found, and the list stays.
    const auto cell = std::ranges::find_if(mSongDataItem, [&](const auto& cell) {
        const auto shown = cell.template As<DataCellSong>();
        return shown && song && shown->configSongDataItem == song;
    });
    if (cell == mSongDataItem.end()) return;
    listView->Show(static_cast<int>(cell - mSongDataItem.begin()));
    if (sticky) sticky->ClearHeader();
}

// ---- the song of the day

bool UGUI_Home::IsDailyChoice() const {
    return _dailySongChoiceService && app::Singleton::FeatureConfig()->DailySongChoiceSOTDConfig.IsEnabled();
}

bool UGUI_Home::IsSongOfTheDay(const songs::ConfigSongDataItem& song) const {
    if (IsDailyChoice()) return _dailySongChoiceService->IsSongOfTheDay(song.id);
    const auto drawn = GlobalService::Instance()->songOfTheDayID();
    return drawn && drawn->id == song.id;
}

// Empty when the day has no cell, 0 for the banner that stands in until a song is chosen, else the
// song's id. The 0 comes up with the daily choice alone, because without it ListsSongOfTheDay
// already asks for a song.
std::optional<int> UGUI_Home::TodaysCell() const {
    if (!ListsSongOfTheDay("All")) return std::nullopt;
    const auto today = GlobalService::Instance()->songOfTheDayID();
    if (today) return today->id;
    return songs::SongGift::IsAnyLeft() ? std::optional(0) : std::nullopt;
}

// The choice gets ready, is made on another screen, and ends at midnight, all without a message.
Routine UGUI_Home::FollowSongOfTheDay() {
    for (;; co_await Seconds(1))
        if (TodaysCell() != listedToday) Rebuild();
}

bool UGUI_Home::ListsSongOfTheDay(const std::string& filter) const {
    if (filter != "All" && filter != "Suggested") return false;
    return IsDailyChoice() ? _dailySongChoiceService->IsInitialized()
                           : GlobalService::Instance()->songOfTheDayID().has_value();
}

void UGUI_Home::AddSongOfTheDay() {
    const auto session = GlobalService::Instance();
    const auto today = session->songOfTheDayID();
    if (IsDailyChoice()) {
        const auto& catalogue = ConfigManager::Instance()->configSongData();
        if (today) return AddSong(catalogue->GetSongDataItemById(today->id), TypeCell::SongSotd);
        if (!songs::SongGift::IsAnyLeft()) return;  // nothing to choose from
        const auto banner = MakeShared<DataCellSong>();
        banner->Type = TypeCell::SOTDBanner;
        // This cell has no song, so whoever reads configSongDataItem has to test it first.
        mSongDataItem.push_back(banner);
        return;
    }
    const auto service = session->SOTDService();
    // today has a value here: without the daily choice, BuildCells comes this way only if
    // ListsSongOfTheDay has found one.
    if (service && service->IsSOTDExist()) AddSong(session->GetSongByID(today->id, today->lykId), TypeCell::SongSotd);
}

void UGUI_Home::OnSongOfTheDaySet() {
    if (isInit) Rebuild();
}

Routine UGUI_Home::ExpandOnce() {
    co_await Seconds(1);
    if (_currentExpandedIdSong != -1) co_return;  // the player was quicker
    const auto today = GlobalService::Instance()->songOfTheDayID();
    // Kept before the card unfolds, so that a later Refresh leaves it unfolded.
    if (today) _currentExpandedIdSong = today->id;
    const auto cell = std::ranges::find_if(mSongDataItem, [&](const auto& cell) {
        const auto song = cell.template As<DataCellSong>();
        return today && song && song->configSongDataItem && IsSongOfTheDay(*song->configSongDataItem);
    });
    listView->ExpandByIndex(cell == mSongDataItem.end() ? 0 : static_cast<int>(cell - mSongDataItem.begin()));
}

// ---- what it hears

// Also while another tab is open; then the list is made once this one is there again.
void UGUI_Home::OnSongListChanged(const app::Message&) {
    isOutdated = true;
    if (!IsActiveAndEnabled()) return;
    TakeNewSongs();
    Refresh();
}

void UGUI_Home::TakeNewSongs() {
    isOutdated = false;
    // Has to come before BuildCells, or these filters would hand out rows of the old catalogue.
    for (const auto& cache : _songFilterCaches) cache->ClearCache();
    if (keyValuePairsGerneFilter.IsEmpty()) BuildTabs();  // there were no songs before
    BuildCells();
}

void UGUI_Home::OnClickSongCard(const app::OnClickSongCardSignal& signal) {
    // One id is kept, so unfolding a card replaces the one before, and a card that folds up leaves
    // -1.
    _currentExpandedIdSong = signal.IsExpanded ? signal.SongId : -1;
}

// ---- navigation

void UGUI_Home::Navigate(const navigation::NavigateData& data) {
    if (data.paths.size() != 2 || data.paths[0] != "SONG_LIST") return data.onFail();
    // A request that comes before OnStart waits. There is one place for it: a newer request takes
    // it, and the older is told that it failed.
    if (isListViewInited && isInit)
        HandleNavigation(data);
    else if (const auto replaced = std::exchange(navigateData, data))
        replaced->onFail();
}

void UGUI_Home::HandleNavigation(const navigation::NavigateData& data) const {
    // Looks in the selected tab alone; a song that is listed elsewhere counts as a failure.
    GetIndexByLykID(data.paths[1]) < 0 ? data.onFail() : data.onSuccess();
}

int UGUI_Home::GetIndexByLykID(const std::string& lykId) const {
    if (lykId.empty()) return -1;
    const auto cell = std::ranges::find_if(mSongDataItem, [&](const auto& cell) {
        const auto song = cell.template As<DataCellSong>();
        return song && song->configSongDataItem && song->configSongDataItem->lykID == lykId;
    });
    return cell == mSongDataItem.end() ? -1 : static_cast<int>(cell - mSongDataItem.begin());
}

}  // namespace home
