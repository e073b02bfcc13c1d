/*
 * Runs the ranking tab from the choice of a board to its rows. A change of region, time or order
 * ends in RefreshData, which stops the running load and asks the service for the matching board.
 * OnLoaded brings the player's own entry up to date and passes the board to UpdateLeaderboard,
 * which sorts and numbers it, fills the podium and pinned row, and has the list refreshed a frame
 * later. A failure takes the same way with no board. The list then asks MakeRow for its rows,
 * which reads the stored board by index.
 */
#include "rankings/boards/UGUI_Leaderboard.h"

#include "analytics/AnalyticsHelper.h"
#include "app/registry/Singleton.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/UserProfileServices.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/widgets/buttons/FilterTab.h"

namespace rankings {

using analytics::AnalyticsHelper;

namespace {

// List indices are shifted by this number: list row 0 is board entry 3, which has rank 4 unless
// the player's entry there was taken out.
constexpr int PodiumPlaces = 3;

// What one sort order needs, as pointers to members: the service call that loads it, the total it
// sorts by, and the podium's group and label that show it. Loading, sorting and drawing thus need
// no switch over the criteria.
struct Order {
    decltype(&LeaderboardServices::GetStarLeaderboard) load;
    int LeaderboardServices::CustomInfo::* total;
    Ref<SceneObject> TopPlayerUI::* group;
    Ref<Label> TopPlayerUI::* text;
};

// By LeaderboardSortCriteria.
constexpr auto Orders = [] {
    using L = LeaderboardServices;
    using C = L::CustomInfo;
    using T = TopPlayerUI;
    // The position is the criterion's number, so the entries have to follow the enum: HighestScore
    // is 2 and finds the score entry.
    return std::to_array<Order>({
        {&L::GetStarLeaderboard, &C::star, &T::starMetricGroup, &T::starCountText},
        {&L::GetCrownLeaderboard, &C::crown, &T::crownMetricGroup, &T::crownCountText},
        {&L::GetScoreLeaderboard, &C::score, &T::scoreMetricGroup, &T::scoreCountText},
        {&L::GetUniqueSongLeaderboard, &C::uniqueSongPlayed, &T::uniqueSongMetricGroup, &T::uniqueSongCountText},
        {&L::GetLevelLeaderboard, &C::level, &T::levelMetricGroup, &T::levelCountText},
    });
}();

const Order* ChosenOrder() {
    // A saved number can be out of range. As size_t, -1 becomes huge, so the one comparison below
    // catches negative numbers too.
    const auto index = size_t(LeaderboardSortSelectionManager::Instance()->CurrentSortCriteria());
    return index < Orders.size() ? &Orders[index] : nullptr;
}

// Falls back on the star order, so sorting and the podium have an order even when the saved choice
// is none. It returns a reference into Orders, and PopulateTopPlayerUI compares addresses on that
// ground.
const Order& ShownOrder() { return ChosenOrder() ? *ChosenOrder() : Orders.front(); }
const std::string& OwnId() { return player::UserProfileServices::Instance()->FirebaseId(); }

}  // namespace

REGISTER_COMPONENT(UGUI_Leaderboard);

void TopPlayerUI::Describe(TypeBuilder<TopPlayerUI>& t) {
    using T = TopPlayerUI;
    t.Fields<&T::container, &T::playerNameText, &T::avatarImage, &T::starMetricGroup, &T::starCountText,
             &T::crownMetricGroup, &T::crownCountText, &T::scoreMetricGroup, &T::scoreCountText,
             &T::uniqueSongMetricGroup, &T::uniqueSongCountText, &T::levelMetricGroup, &T::levelCountText>();
}

void UGUI_Leaderboard::Describe(TypeBuilder<UGUI_Leaderboard>& t) {
    using U = UGUI_Leaderboard;
    t.Base<Component>();
    t.Fields<&U::_top3UIList, &U::_loopListView, &U::_listTabs, &U::_listTimeScopeTabs, &U::_leaderboardItemSelf,
             &U::_loadingIndicator, &U::_board, &U::_empty, &U::_noConnection>();
    t.Operations<&U::OnRegionTabChange, &U::OnTimeScopeTabChange, &U::OnSortSelectionClick, &U::RefreshData>();
}

void UGUI_Leaderboard::OnCreate() {
    // Starts with no rows; RefreshListView sets the real count once a board is there.
    if (_loopListView) _loopListView->SetUp(0, {this, &UGUI_Leaderboard::MakeRow});
    for (const auto& place : _top3UIList) place.container->SetActive(false);
    SetUpTimeScopeTabs();  // before the first load
}

// The routines end with the tab.
void UGUI_Leaderboard::OnEnable() {
    LeaderboardSortSelectionManager::Instance()->OnSortCriteriaChanged.Add(this,
                                                                           &UGUI_Leaderboard::OnSortCriteriaChanged);
    // Rank -1 stands for no rank, so the pinned row shows the player's profile before any board
    // has answered.
    UpdateMyRank(-1, 1);
    _leaderboardItemSelf->Object()->SetActive(!_leaderboardData.empty());  // its rank comes with the first board
    RefreshData();
    RunRoutine(LogStay());
}

void UGUI_Leaderboard::OnDisable() {
    StopRoutines();
    if (const auto manager = LeaderboardSortSelectionManager::Instance())
        manager->OnSortCriteriaChanged.Remove(this, &UGUI_Leaderboard::OnSortCriteriaChanged);
}

// ---- the choice

void UGUI_Leaderboard::SetUpTimeScopeTabs() {
    const auto config = app::Singleton::FeatureConfig()->Leaderboard.Config();
    std::optional<TimeScope> first;
    for (const auto& [scope, tab] : _listTimeScopeTabs) {
        const bool isShown = config.IsTabActive(ScopeName(scope));
        tab->Object()->SetActive(isShown);
        // The first tab that the config allows, in the order of the dictionary, is the one chosen
        // at the start.
        if (isShown && !first) first = scope;
    }
    // If the config allows none, the all-time tab is shown after all, so that one tab is left.
    // Without such a tab the scope falls to Daily below.
    if (const auto allTime = _listTimeScopeTabs.Get(TimeScope::AllTime); allTime && !first) {
        allTime->Object()->SetActive(true);
        first = TimeScope::AllTime;
    }
    _currentTimeScope = first.value_or(TimeScope::Daily);
}

void UGUI_Leaderboard::MarkTabs() {
    for (int index = 0; const auto& tab : _listTabs) tab->SetActive(index++ == _currentTabId);
    for (const auto& [scope, tab] : _listTimeScopeTabs) tab->SetActive(scope == _currentTimeScope);
}

void UGUI_Leaderboard::OnRegionTabChange(int tabId) {
    _currentTabId = tabId;
    MarkTabs();
    RefreshData();
    LogTabClickAnalytics();
}

void UGUI_Leaderboard::OnTimeScopeTabChange(int scope) {
    _currentTimeScope = TimeScope(scope);
    // Passes the unchanged region on, so a time tab takes the same path of marking, loading and
    // logging as a region tab. The new scope must be set before, since all three read it.
    OnRegionTabChange(_currentTabId);
}

void UGUI_Leaderboard::OnSortSelectionClick() {
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::LeaderboardSortSelectionPopup);
}

// ---- loading

bool UGUI_Leaderboard::IsLive() const { return LeaderboardServices::Instance()->IsLive(ScopeName(_currentTimeScope)); }

void UGUI_Leaderboard::RefreshData() {
    // Without this, a slow answer for the former choice could arrive after the new one and replace
    // it.
    load.Stop();
    ShowWaiting(true);
    const auto* order = ChosenOrder();
    if (!order) return;
    const auto region = _currentTabId == 0 ? "global" : player::PlayerDataService::Instance()->GetPlayerData()->country;
    load = RunRoutine((LeaderboardServices::Instance().Get()->*order->load)(region, ScopeName(_currentTimeScope), false,
                                                                            {this, &UGUI_Leaderboard::OnLoaded},
                                                                            {this, &UGUI_Leaderboard::OnLoadFailed}));
}

void UGUI_Leaderboard::ShowWaiting(bool isWaiting) {
    _loadingIndicator->SetActive(isWaiting);
    // Both notices go off on every call, so a caller that wants one has to switch it on
    // afterwards, as OnLoaded and OnLoadFailed do.
    _empty->SetActive(false);
    _noConnection->SetActive(false);
    // A quick answer can come while the board is still dimming; the old fade has to end so that
    // two do not pull at the same board.
    fade.Kill();
    fade = FadeTo(_board, isWaiting ? 0.15f : 1, isWaiting ? 0.12f : 0.2f);
}

void UGUI_Leaderboard::OnLoaded(Board list) {
    // Among bots he ties below them: at the end of the list.
    if (!IsLive()) std::ranges::stable_partition(list, [](const auto& item) { return item.firebaseId != OwnId(); });
    // A board may be older than his name and his last song, and his pinned row tells both as they are now.
    const auto own = std::ranges::find(list, OwnId(), &LeaderboardServices::LeaderboardItem::firebaseId);
    // Done before UpdateLeaderboard, so the player is sorted by his present totals: a song
    // finished since the board was made can already lift him.
    if (own != list.end()) {
        own->name = player::PlayerDataService::Instance()->GetPlayerData()->username;
        own->customInfo = LeaderboardServices::PlayerTotals();
    }
    ShowWaiting(false);
    // Has to follow ShowWaiting, which hides this notice, and precede the next line, which moves
    // the list away.
    _empty->SetActive(list.empty());
    UpdateLeaderboard(std::move(list));
    RunRoutine(LogLeaderboardEngagement());
}

void UGUI_Leaderboard::OnLoadFailed(std::string error) {
    Log::Error(error);
    ShowWaiting(false);
    (IsLive() ? _noConnection : _empty)->SetActive(true);  // few countries have bots
    // No board, unlike an empty one, also hides the pinned row; podium and list are emptied either
    // way.
    UpdateLeaderboard(std::nullopt);
}

// ---- showing

void UGUI_Leaderboard::UpdateLeaderboard(std::optional<Board> list) {
    auto& board = _leaderboardData = list.value_or(Board());
    const auto total = ShownOrder().total;
    // Highest first, and stable: equal totals keep the order they came in. That is what leaves the
    // player, moved to the end by OnLoaded, behind the bots he ties with.
    std::ranges::stable_sort(board, std::greater(), [total](const auto& item) { return item.customInfo.*total; });
    // Equal totals still get different ranks, as the numbers simply run from 1.
    for (int rank = 0; auto& item : board) item.rank = ++rank;

    const auto own = std::ranges::find(board, OwnId(), &LeaderboardServices::LeaderboardItem::firebaseId);
    _leaderboardItemSelf->Object()->SetActive(list.has_value());
    if (own == board.end()) {
        // The board has loaded but the player is not on it: his row stays, without a rank.
        if (list) UpdateMyRank(-1, 1);
    } else {
        UpdateMyRank(own->rank, own->rankPercentage);
        // Below the podium he appears only in the pinned row. The others keep their ranks, so with
        // the player fifth the list reads 4, 6, 7. The erase comes after UpdateMyRank because it
        // makes the iterator invalid.
        if (own->rank > PodiumPlaces) board.erase(own);
    }

    for (size_t index = 0; index < _top3UIList.size(); ++index) {
        // With two entries on the board, the third place is hidden instead of keeping the name
        // from an earlier board.
        if (index < std::min<size_t>(board.size(), PodiumPlaces))
            PopulateTopPlayerUI(_top3UIList[index], board[index]);
        else
            _top3UIList[index].container->SetActive(false);
    }
    RunRoutine(RefreshListView());
}

void UGUI_Leaderboard::PopulateTopPlayerUI(const TopPlayerUI& place, const LeaderboardServices::LeaderboardItem& item) {
    place.container->SetActive(true);
    place.playerNameText->SetText(item.name);
    const auto& shown = ShownOrder();
    for (const auto& order : Orders)
        if (const auto& group = place.*order.group) group->SetActive(&order == &shown);
    // Written after the groups are switched, and only for the shown order: where the five totals
    // share one label, writing the others too would overwrite it.
    if (const auto& text = place.*shown.text) text->SetText(Format("{0:N0}", item.customInfo.*shown.total));
}

Routine UGUI_Leaderboard::RefreshListView() {
    co_await NextFrame();
    // The count is taken after the wait, from the board as it is then. A board of 100 with the
    // player tenth keeps 99 entries and gives 96 rows; fewer than three entries give 0, not a
    // negative count.
    if (_loopListView) _loopListView->SetCount(std::max(int(_leaderboardData.size()) - PodiumPlaces, 0), true);
}

Ref<ListRow> UGUI_Leaderboard::MakeRow(int index) {
    // An index without an entry gets no row, which covers a request that no longer fits a shorter
    // board.
    if (index < 0 || index + PodiumPlaces >= std::ssize(_leaderboardData)) return nullptr;
    const auto row = _loopListView->NewRow("LeaderBoardItem");
    row->GetComponent<LeaderboardItem>()->SetLeaderboardItemViewModel({_leaderboardData[index + PodiumPlaces], OwnId()},
                                                                      false, false);
    return row;
}

void UGUI_Leaderboard::UpdateMyRank(int rank, float rankPercentage) {
    _leaderboardItemSelf->SetLeaderboardItemViewModel(CreateMyLeaderboardItemViewModel(rank, rankPercentage), false,
                                                      true);
}

LeaderboardItemViewModel UGUI_Leaderboard::CreateMyLeaderboardItemViewModel(int rank, float rankPercentage) {
    // Built from the profile and the current totals rather than from a board entry, so the pinned
    // row also works when the player is on no board.
    const auto& profile = *player::PlayerDataService::Instance()->GetPlayerData();
    LeaderboardItemViewModel viewModel({OwnId(), profile.username, profile.avatarId, profile.country,
                                        LeaderboardServices::PlayerTotals(), rank, rankPercentage},
                                       OwnId());
    viewModel.IsSelf = true;
    return viewModel;
}

// ---- analytics

void UGUI_Leaderboard::LogTabClickAnalytics() const {
    // Runs after the choice has been stored, so it names the new tab. A tap on a time tab also
    // logs the region that is still chosen.
    AnalyticsHelper::LogNormalAnalytic("button_click", "leaderboard_" + ScopeName(_currentTimeScope),
                                       _currentTabId == 0 ? "global" : "national");
}

Routine UGUI_Leaderboard::LogLeaderboardEngagement() {
    // Started with each loaded board; OnDisable stops it, so leaving within three seconds logs
    // nothing.
    co_await Seconds(3);
    AnalyticsHelper::LogLeaderboardEngagement();
}

Routine UGUI_Leaderboard::LogStay() {
    // Counts from the opening of the tab, whether or not a board has loaded, and also ends when
    // the tab is disabled.
    co_await Seconds(5);
    AnalyticsHelper::LogNormalAnalytic("leaderboard_engage");
}

}  // namespace rankings
