/*
 * Fills a board of friends, a board of the world and a line for the player. Each enabling runs
 * RefeshData, which loads both lists whatever tab is shown; the friends are at hand at once, the
 * world comes through OnGlobalRanking. listFriends and listGlobal outlast a visit and also feed
 * sharing, while globalIsFinish tells LoadGlobalBoard whether it may ask.
 */
#include "rankings/friends/GlobalLeaderBoard_UI.h"

#include "app/MessageBus.h"
#include "engine/base/Text.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/OwnPlayer.h"
#include "rankings/songs/LevelRankingService.h"
#include "ui/home/legacy/OlderShell.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace rankings {

REGISTER_COMPONENT(GlobalLeaderBoard_UI);

void GlobalLeaderBoard_UI::Describe(TypeBuilder<GlobalLeaderBoard_UI>& t) {
    using G = GlobalLeaderBoard_UI;
    t.Base<Component>();
    t.Fields<&G::lbIndex, &G::lbName, &G::lbCrow, &G::lblMess, &G::me, &G::loadingAnm, &G::scollView, &G::goFanPageObj,
             &G::fbMess, &G::btnShare, &G::toggGlobal, &G::parentContent, &G::lditem, &G::listViewFriends,
             &G::listViewGlobal, &G::vsTab>();
    t.Operations<&G::ShowTab, &G::MoveScrollToMeAndShare, &G::GoToFanPage, &G::CloseThisPopUp>();
}

void GlobalLeaderBoard_UI::OnEnable() {
    RefeshData();
    app::MessageBus::Subscribe(app::MessageBusType::FacebookLoginFailed,
                               {this, &GlobalLeaderBoard_UI::OnFBLoginFailed});
}

void GlobalLeaderBoard_UI::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::FacebookLoginFailed,
                                 {this, &GlobalLeaderBoard_UI::OnFBLoginFailed});
}

void GlobalLeaderBoard_UI::OnFBLoginFailed(const app::Message&) {
    for (const auto& part : {me, scollView}) part->SetActive(false);
    fbMess->SetActive(true);
}

void GlobalLeaderBoard_UI::RefeshData() {
    globalIsFinish = true;
    // Sets the present tab anew, which also takes away a sign-in message left by OnFBLoginFailed.
    ShowTab(vsTab->state());
    ShowRankMe();
    goFanPageObj->SetActive(true);
    // Friends who have come since the last visit, as after a sign-in, belong in the list.
    if (listFriends && listFriends->size() != LevelRankingService::Instance()->infoAllSong.GetDescFriendList().size())
        listFriends.reset();
    LoadFriendsBoard();
    LoadGlobalBoard();
    MarkLeaderboardViewed();
}

void GlobalLeaderBoard_UI::ShowRankMe() {
    const auto world = LevelRankingService::Instance()->globalRankingData;
    // Until a world answer is there the place reads "..."; OnGlobalRanking calls this method again
    // to fill it.
    lbIndex->SetText(world ? ConvertNumToText(world->index_me) : "...");
    lbCrow->SetText(OwnProfile().GetTotalCrown());
    auto name = Replace(OwnProfile().facebook_name, "<", "‹");  // the label reads tags
    // Cut after the replacement, which swaps one character for one. A name of 16 stays whole, one
    // of 20 becomes its first 16 and three dots.
    if (CharacterCount(name) > 16) name = FirstCharacters(name, 16) + "...";
    lbName->SetText(AreLevelsShown() ? Format("<b> {0} </b> Lv.{1}", name, OwnLevel()) : Format("<b> {0} </b>", name));
}

void GlobalLeaderBoard_UI::ShowTab(int tab) {
    vsTab->SetStateWithoutTransition(tab);
    for (const auto& part : {me, scollView}) part->SetActive(true);
    fbMess->SetActive(false);
}

void GlobalLeaderBoard_UI::LoadFriendsBoard() {
    // A kept list is sorted anew; a fresh one is taken in the order it comes.
    if (listFriends)
        SortBy<OnePlayerRankingComparer>(*listFriends);
    else
        listFriends = LevelRankingService::Instance()->infoAllSong.GetDescFriendList();
    btnShare->SetActive(true);
    listViewFriends->InitData(*listFriends);
}

void GlobalLeaderBoard_UI::ReloadFriendBoard() {
    listFriends.reset();
    LoadFriendsBoard();
}

void GlobalLeaderBoard_UI::LoadGlobalBoard() {
    btnShare->SetActive(true);
    lblMess->Object()->SetActive(false);
    loadingAnm->SetActive(listGlobal.empty());
    if (!listGlobal.empty()) return listViewGlobal->InitData(listGlobal);
    // Tests and clears the flag before the call, so that even an answer that comes at once can set
    // it to true again. An empty or failed answer leaves listGlobal empty, and the next load asks
    // anew.
    if (std::exchange(globalIsFinish, false))
        LevelRankingService::Instance()->GetGlobalRankingData(false, 100, 0,
                                                              {this, &GlobalLeaderBoard_UI::OnGlobalRanking});
}

void GlobalLeaderBoard_UI::OnGlobalRanking(Shared<GlobalRankingData> answer) {
    loadingAnm->SetActive(false);
    if (answer && !answer->data.empty()) {
        listViewGlobal->InitData(listGlobal = answer->data);
        ShowRankMe();
    } else {
        lblMess->Object()->SetActive(true);
        lblMess->SetText(TextForNoRows(answer));
    }
    // Asks once more with the first argument true and no callback, so this result does not come
    // back to this method.
    LevelRankingService::Instance()->GetGlobalRankingData(true, 100, 0);
    globalIsFinish = true;
}

Ref<GlobalLeaderBoardItem_UI> GlobalLeaderBoard_UI::GetldItem() {
    // A row is free when its object is inactive, so a caller gives one back by switching it off;
    // new rows join listTopRank for reuse.
    const auto free = std::ranges::find_if(listTopRank, [](const auto& row) { return !row->Object()->IsActive(); });
    const auto row = free != listTopRank.end() ? *free : listTopRank.emplace_back(Instantiate(lditem, parentContent));
    row->Object()->SetActive(true);
    return row;
}

void GlobalLeaderBoard_UI::MoveScrollToMeAndShare() {
    if (toggGlobal->IsActiveInScene()) return ShareWorldBoard(listGlobal);
    // Before the first load there is no list, and an empty one is passed.
    ShareFriendsBoard(listFriends.value_or(AllSongRanking::Players()));
}

void GlobalLeaderBoard_UI::ActiveBtnShareAfterShare() { btnShare->SetActive(!IsMultiplierUsed()); }

void GlobalLeaderBoard_UI::CloseThisPopUp() {
    // Does nothing where there is no older shell.
    if (const auto shell = home::OlderShell::Current()) shell->LeaderBoardBack();
}

}  // namespace rankings
