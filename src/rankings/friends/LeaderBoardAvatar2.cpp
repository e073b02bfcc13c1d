/*
 * Ranks friends or the world in one list of pooled rows. OnToggleValueChange clears the list and
 * loads the chosen board; RefeshListRank then draws it if its toggle is still the one in
 * toggleIndex. Friends are at hand at once, while the world comes later through OnGlobalRanking;
 * listFriends and listGlobal keep the players for redrawing and sharing. Rows move between pool
 * and grid: ClearListUser2 takes them back and GetldItem hands them out.
 */
#include "rankings/friends/LeaderBoardAvatar2.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "rankings/OwnPlayer.h"
#include "rankings/songs/LevelRankingService.h"
#include "social/badges/NotificationsManager.h"
#include "ui/navigation/SceneManager.h"

namespace rankings {

REGISTER_COMPONENT(LeaderBoardAvatar2);

void LeaderBoardAvatar2::Describe(TypeBuilder<LeaderBoardAvatar2>& t) {
    using L = LeaderBoardAvatar2;
    t.Base<SSController>();
    t.Fields<&L::me, &L::loadingAnm, &L::scollView, &L::goFanPageObj, &L::fbMess, &L::btnShare, &L::btnInvite, &L::grid,
             &L::pool, &L::lblMess, &L::toggFriends, &L::toggGlobal, &L::lditem, &L::drag>();
    t.Operations<&L::OnToggleValueChange, &L::MoveScrollToMeAndShare, &L::ActiveBtnShareAfterShare, &L::GoToFanPage,
                 &L::CloseThisPopUp>();
}

app::MessageBus::Listeners LeaderBoardAvatar2::Listeners() {
    return {{app::MessageBusType::FinishSyncLevelRanking, {this, &LeaderBoardAvatar2::OnFinishSyncLevelRanking}},
            {app::MessageBusType::FacebookLoginFailed, {this, &LeaderBoardAvatar2::OnFBLoginFailed}}};
}

void LeaderBoardAvatar2::OnEnable() {
    analytics::AnalyticsHelper::LogNormalAnalytic(analytics::AnalyticsHelper::LEADERBOARD_CLICK, "param", "Guest");
    app::MessageBus::Subscribe(Listeners());
    globalIsFinish = true;
    for (const auto& part : {me, loadingAnm, scollView, goFanPageObj, btnShare}) Show(part, true);
    fbMess->SetActive(false);
    MarkLeaderboardViewed();
    social::NotificationsManager::Instance()->CheckNotifi(social::NotificationType::G2_leaderBoard);
    SSController::OnEnable();
}

void LeaderBoardAvatar2::OnFinishSyncLevelRanking(const app::Message&) {
    for (const auto& part : {scollView, goFanPageObj, me}) Show(part, true);
    // Emptied so that LoadFriendsBoard fetches the friends anew after the sync; the world's list
    // stays.
    listFriends.clear();
    OnToggleValueChange();
}

void LeaderBoardAvatar2::OnFBLoginFailed(const app::Message&) {
    for (const auto& part : {loadingAnm, me, scollView}) Show(part, false);
    fbMess->SetActive(true);
}

void LeaderBoardAvatar2::OnToggleValueChange() {
    ClearListUser2();
    scollView->SetActive(true);
    fbMess->SetActive(false);
    lblMess->Object()->SetActive(false);
    loadingAnm->SetActive(true);
    // Friends win if both toggles are on. With neither, toggleIndex is null and no board is
    // loaded.
    toggleIndex = toggFriends->IsOn() ? toggFriends : toggGlobal->IsOn() ? toggGlobal : nullptr;
    if (!toggleIndex) return;
    btnShare->SetActive(true);
    toggleIndex == toggFriends ? LoadFriendsBoard() : LoadGlobalBoard();
}

// ---- the lists

template <class Players>
void LeaderBoardAvatar2::RefeshListRank(const Players& list, const Ref<Toggle>& toggle) {
    // A world answer may come after the player has gone back to friends; it then stays in
    // listGlobal and the rows on show are untouched.
    if (list.empty() || toggleIndex != toggle) return;
    ClearListUser2();
    loadingAnm->SetActive(false);
    for (int rank = 0; const auto& player : list) GetldItem()->InitUI(++rank, player);
    btnInvite->SetParent(grid, Keep::Local);
    RunRoutine(SettleScroll());
}

void LeaderBoardAvatar2::LoadFriendsBoard() {
    if (listFriends.empty()) {
        listFriends = LevelRankingService::Instance()->infoAllSong.GetDescFriendList();
        SortBy<OnePlayerRankingComparer>(listFriends);
    }
    RefeshListRank(listFriends, toggFriends);
}

void LeaderBoardAvatar2::LoadGlobalBoard() {
    if (!listGlobal.empty()) return RefeshListRank(listGlobal, toggGlobal);
    // The flag goes false before the call and true again at the end of OnGlobalRanking, so
    // switching toggles meanwhile does not ask twice.
    if (std::exchange(globalIsFinish, false))
        LevelRankingService::Instance()->GetGlobalRankingData(false, 100, 0,
                                                              {this, &LeaderBoardAvatar2::OnGlobalRanking});
}

void LeaderBoardAvatar2::OnGlobalRanking(Shared<GlobalRankingData> answer) {
    listGlobal = answer ? answer->data : WorldPlayers();
    SortBy<GlobalRankingComparer>(listGlobal);
    // Sorted first, so the cut drops the end of the order: 130 players become 100. The min matters
    // for shorter lists, as resizing 40 to 100 would add 60 null players.
    listGlobal.resize(std::min<size_t>(listGlobal.size(), 100));
    app::LogV2::Log("GetGlobalRankingData data " + ToText(listGlobal.size()));
    RefeshListRank(listGlobal, toggGlobal);
    // The message belongs to the world, so it must not appear once friends are on show.
    if (listGlobal.empty() && toggleIndex == toggGlobal) {
        loadingAnm->SetActive(false);
        lblMess->Object()->SetActive(true);
        lblMess->SetText(TextForNoRows(answer));
    }
    LevelRankingService::Instance()->GetGlobalRankingData(true, 100, 0);
    globalIsFinish = true;
}

void LeaderBoardAvatar2::Init(int n) {
    ClearListUser2();
    // Each call switches its row on, so the next one finds another.
    for (int row = 0; row < n; ++row) GetldItem();
}

Ref<GlobalLeaderBoardItem_UI> LeaderBoardAvatar2::GetldItem() {
    const auto free = std::ranges::find_if(listTopRank, [](const auto& row) { return !row->Object()->IsActive(); });
    const auto row = free != listTopRank.end() ? *free : listTopRank.emplace_back(Instantiate(lditem, pool));
    // Moved to the grid at each hand-out, so rows enter it in the order they are asked for.
    row->Object()->SetParent(grid, Keep::Local);
    row->Object()->SetActive(true);
    return row;
}

void LeaderBoardAvatar2::ClearListUser2() {
    // The button leaves the grid along with the rows, and RefeshListRank puts it back after the
    // new ones.
    btnInvite->SetParent(pool, Keep::Local);
    for (const auto& row : listTopRank) {
        row->Object()->SetActive(false);
        row->Object()->SetParent(pool, Keep::Local);
    }
    drag->SetVerticalPosition(1);
}

// RefeshListRank starts this without waiting for it. drag goes off 0.25 seconds after the rows are
// drawn and on again at 0.4.
Routine LeaderBoardAvatar2::SettleScroll() {
    co_await Seconds(0.25);
    drag->SetEnabled(false);
    co_await Seconds(0.15);
    drag->SetEnabled(true);
}

// ---- the ways out

void LeaderBoardAvatar2::MoveScrollToMeAndShare() {
    if (toggGlobal->IsOn()) return ShareWorldBoard(listGlobal);
    const auto isOwn = [](const auto& player) { return IsOwnSocialId(player->id); };
    // A friends list that lacks the player is not shared, while an empty one is passed on.
    if (listFriends.empty() || std::ranges::any_of(listFriends, isOwn)) ShareFriendsBoard(listFriends);
}

void LeaderBoardAvatar2::CloseThisPopUp() {
    const auto scenes = navigation::SceneManager::Instance();
    // With a popup open, closing the scene is enough; as a screen it has to open the one before.
    scenes->HasPopup() ? scenes->CloseScene() : scenes->OpenScene(scenes->BeforeScene);
}

}  // namespace rankings
