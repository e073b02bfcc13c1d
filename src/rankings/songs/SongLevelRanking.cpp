/*
 * Shows one song's ranking on two tabs: friends come from the local store, the world from a cloud
 * call. OnSet, the tab buttons, the filter and a finished sync all lead to ChangeTabLevelRanking,
 * which empties the board and then fills it or sends a request. The tab, sGlobal and currState
 * together decide what is visible, and an answer may arrive after the tab has changed. The request
 * counter tells whether that answer still matters.
 */
#include "rankings/songs/SongLevelRanking.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/VAKTAnalytics.h"
#include "app/LogV2.h"
#include "app/ParseEngine.h"
#include "engine/data/Localization.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "rankings/OwnPlayer.h"
#include "rankings/songs/BoardSharing.h"
#include "rankings/songs/LevelRankingService.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/home/legacy/OlderShell.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/lists/PinnedRow.h"

namespace rankings {

using analytics::AnalyticsHelper;
using app::LogV2;
using player::GlobalService;

REGISTER_COMPONENT(SongLevelRanking);
REGISTER_COMPONENT(LevelRankingPopUp);

void SongLevelRanking::Describe(TypeBuilder<SongLevelRanking>& t) {
    using S = SongLevelRanking;
    t.Base<Component>();
    t.Fields<&S::meRanking, &S::lbNameSong, &S::lbMess, &S::listView, &S::btnShare, &S::bottomeShareBtn, &S::loginObj,
             &S::loadingObj, &S::filterObj, &S::emptyObj, &S::errorObj, &S::vsTab, &S::toggleCurrentMulti,
             &S::toggleAllMulti>();
    t.Operations<&S::TabFriend, &S::TabGlobal, &S::OnFilterClick, &S::GetGlobalLevelRanking, &S::ShareScreenshot,
                 &S::LoginFacebook, &S::CloseScene>();
}

// Built in one place, so that OnDisable unsubscribes just what OnEnable subscribed.
app::MessageBus::Listeners SongLevelRanking::Listeners() {
    return {{app::MessageBusType::FinishSyncLevelRanking, {this, &SongLevelRanking::OnFinishSyncLevelRanking}},
            {app::MessageBusType::FacebookLoginFailed, {this, &SongLevelRanking::OnFBLoginFailed}}};
}

void SongLevelRanking::OnEnable() {
    toggleCurrentMulti->OnChanged.Add(this, &SongLevelRanking::ToggleCurrentMultiplier);
    toggleAllMulti->OnChanged.Add(this, &SongLevelRanking::ToggleAllMultiplier);
    app::MessageBus::Subscribe(Listeners());
}

// The toggles are checked because they may already be gone here. Resetting sGlobal and tab makes
// the next choice of a tab load afresh instead of being taken for a repeat.
void SongLevelRanking::OnDisable() {
    for (const auto& toggle : {toggleCurrentMulti, toggleAllMulti})
        if (toggle) toggle->OnChanged.Clear();
    app::MessageBus::Unsubscribe(Listeners());
    sGlobal = nullptr;
    tab = -1;
}

// A value without a song keeps the earlier one. The order matters: highScore goes out with the
// request that TabGlobal starts, and with tab still at 1 that call would return at once.
void SongLevelRanking::OnSet(const Value& song) {
    if (const auto given = song.Get<RankedSong>()) currSongModel = given;
    if (!currSongModel) return;
    lbNameSong->SetText(currSongModel->songName);
    HideRankMe();
    highScore = BestScoreOf(currSongModel);
    sGlobal = nullptr;
    tab = -1;
    filterObj->SetActive(false);
    TabGlobal();
    bottomeShareBtn->SetActive(true);
    btnShare->SetActive(false);
}

void SongLevelRanking::OnFinishSyncLevelRanking(const app::Message&) {
    // The visual state is asked instead of tab, which is -1 after a failed login; so the tab last
    // shown comes back. It is forced because the tab is often the same.
    ChangeTabLevelRanking(vsTab->state() != 0, true);
}

// The prompt takes the list's place until a tab is chosen.
void SongLevelRanking::OnFBLoginFailed(const app::Message&) {
    // With -1 either tab button passes the check for a repeat, and a late answer for the world
    // doesn't fill the list behind the prompt.
    tab = -1;
    listView->ClearSongRanking();
    HideRankMe();
    for (const auto& part : {loadingObj, emptyObj, errorObj}) part->SetActive(false);
    loginObj->SetActive(true);
}

// ---- tabs and filter

void SongLevelRanking::ChangeTabLevelRanking(int newTab, bool force) {
    // A repeated choice is ignored unless forced, which spares a reload on each tap.
    if (!currSongModel || (newTab == tab && !force)) return;
    tab = newTab;
    listView->ClearSongRanking();
    HideRankMe();
    for (const auto& part : {emptyObj, loginObj}) part->SetActive(false);
    vsTab->SetStateWithoutTransition(tab != 0);
    // Reads tab, so it has to follow the assignment above. For friends it hides the loading and
    // error parts that a request for the world may have left.
    ProgressUIInRequest();
    if (tab == 0) {
        if (LevelRankingService::Instance()->IsInit()) return LoadFriendFromData();
        // The stored list is emptied too, since ShareScreenshot takes the friends from it.
        ShowRankingUI(listPlayerRankingModel = {});
        return LogV2::Log("xxx not init");
    }
    // A held ranking is shown again without a new request, even while a newer one is on its way.
    // After a failure sGlobal is null, so coming back to this tab asks again.
    const bool isHeld = sGlobal && (currState == StateRequestServer::PROGRESS || currState == StateRequestServer::DONE);
    isHeld ? ProcessGlobalSongResult() : GetGlobalLevelRanking();
    analytics::VAKTAnalytics::SetLeadboardSong_click();
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::LEADERBOARD_SONG_CLICK);
}

// The toggle is brought in line with the saved choice before the panel shows. A change event from
// it would run Filter and reload the board.
void SongLevelRanking::OnFilterClick() {
    (GlobalService::Instance()->isCurrentMultiplierOnly ? toggleCurrentMulti : toggleAllMulti)->SetQuiet(true);
    filterObj->SetActive(!filterObj->IsActive());
}

// Only switching on acts, so a toggle that goes off as the other goes on doesn't filter a second
// time.
void SongLevelRanking::ToggleCurrentMultiplier(bool isOn) {
    if (isOn) Filter(true);
}

void SongLevelRanking::ToggleAllMultiplier(bool isOn) {
    if (isOn) Filter(false);
}

// Both tabs depend on the filter, so the held ranking is dropped. Raising requests discards an
// answer still under way for the former filter; on the friends tab no new request would do that.
// The force flag stays set until an answer counts, so the world is asked anew even if its tab is
// opened later.
void SongLevelRanking::Filter(bool isCurrentOnly) {
    GlobalService::Instance()->isCurrentMultiplierOnly = isCurrentOnly;
    sGlobal = nullptr;
    ++requests;
    forceGetLeaderboard = true;
    ChangeTabLevelRanking(tab, true);
    filterObj->SetActive(false);
}

// ---- friends

void SongLevelRanking::LoadFriendFromData() {
    if (!currSongModel || tab != 0) return;
    auto& store = LevelRankingService::Instance()->infoAllSong;
    const auto songId = currSongModel->GetCorrectSongId();
    const auto& list = listPlayerRankingModel = GlobalService::Instance()->isCurrentMultiplierOnly
                                                    ? store.GetListPlayerBySongIdWithCurMult(songId)
                                                    : store.GetListPlayerBySongId(songId);
    // The own place is the position in the store's list: index 4 is place 5. ShowRankMe writes the
    // current multiplier and country into this shared entry, so it runs before the list's rows are
    // filled from it.
    const auto own = std::ranges::find_if(list, [](const auto& entry) { return IsOwnSocialId(entry->player_id); });
    own == list.end() ? HideRankMe() : ShowRankMe(int(own - list.begin()) + 1, *own);
    ShowRankingUI(list);
}

void SongLevelRanking::ShowRankingUI(const SongPlayers& list) {
    // Set before the list is filled, because the row builder casts each entry by it.
    listView->typeTab = LDTabType::FRIENDS;
    listView->InitSongData(list);
    emptyObj->SetActive(list.empty());
}

// ---- the world

void SongLevelRanking::GetGlobalLevelRanking() {
    // A failure, too, is shared for a minute.
    const bool isForced = forceGetLeaderboard || currState == StateRequestServer::ERROR;
    // Comes after isForced is worked out, as it overwrites the ERROR which that looks for.
    currState = StateRequestServer::PROGRESS;
    ProgressUIInRequest();
    // Without multipliers in use the answer is asked for as if the current one were chosen,
    // whatever the saved filter says.
    const bool byCurMult = !IsMultiplierUsed() || GlobalService::Instance()->isCurrentMultiplierOnly;
    AwaitGlobal(SongTopParameters(currSongModel->id, currSongModel->lykID, highScore, byCurMult), isForced);
}

// The parameters are taken by value, since the coroutine goes on after its caller has returned. A
// song must be set.
Task<> SongLevelRanking::AwaitGlobal(Json parameters, bool isForced) {
    const int request = ++requests;
    const auto name = SongTopRequest(currSongModel->GetCorrectSongId());
    const auto answer =
        co_await app::ParseEngine::CallFunctionAsync<Json>(name, parameters, isForced).With(LifeToken());
    // If request 4 is waiting when request 5 starts, answer 4 finds requests at 5 and leaves
    // without touching the state or the board.
    if (request != requests) co_return;
    // Cleared only by an answer that counts; a forced request that was overtaken leaves the next
    // one forced as well.
    forceGetLeaderboard = false;
    // A failed answer yields null here and so also drops a ranking held from before.
    sGlobal = PayloadOf<SongRankingGlobal>(answer.result);
    currState = sGlobal ? StateRequestServer::DONE : StateRequestServer::ERROR;
    if (!sGlobal) LogV2::LogError(answer.code != 0 ? "GetGlobalLevelRanking  error" : "JSONSerializer error");
    if (sGlobal) ProcessGlobalSongResult();
    ProgressUIInRequest();
}

void SongLevelRanking::ProcessGlobalSongResult() {
    // Kept even while friends are shown, because sharing the world's board needs it later. A place
    // below 1, such as -1, hides the own row.
    globalRank = sGlobal->index_me;
    if (tab != 1) return;
    globalRank < 1 ? HideRankMe() : ShowRankMe(globalRank, nullptr);
    ShowRankingUIGlobal(sGlobal->data);
}

void SongLevelRanking::ShowRankingUIGlobal(const std::vector<Shared<UserGlobalBySong>>& list) {
    listView->typeTab = LDTabType::GLOBAL;
    listView->InitSongData(list);
    emptyObj->SetActive(list.empty());
}

// currState tells only of the request for the world, so the friends tab shows neither loading nor
// error while that runs on. Back on the world's tab they appear again.
void SongLevelRanking::ProgressUIInRequest() {
    const bool hasFailed = tab != 0 && currState == StateRequestServer::ERROR;
    loadingObj->SetActive(tab != 0 && currState == StateRequestServer::PROGRESS);
    errorObj->SetActive(hasFailed);
    lbMess->SetText(hasFailed ? Localization::Get("312") : "");
}

// ---- the player

void SongLevelRanking::ShowRankMe(int rank, const Shared<InfoPlayerInSong>& entry) {
    listView->GetComponent<RectTransform>()->SetAnchors(min_show_me, max_show_me);
    // The pinned row counts from 0: place 7 becomes index 6.
    if (const auto pinned = meRanking->GetComponent<navigation::PinnedRow>()) pinned->index = rank - 1;
    if (entry) {
        entry->multiplier = OwnMultiplier();
        entry->country = OwnCountry();
        return meRanking->InitUI(entry, rank);
    }
    const auto own = MakeShared<UserGlobalBySong>();
    own->facebook_id = OwnProfile().facebook_id;
    own->facebook_name = OwnProfile().facebook_name;
    own->level = OwnLevel();
    // Refreshes highScore as well, which later requests and sharing use.
    own->score = highScore = BestScoreOf(currSongModel);
    own->rank = rank;
    own->multiplier = OwnMultiplier();
    own->country = OwnCountry();
    meRanking->InitUIGlobal(own);
}

void SongLevelRanking::HideRankMe() {
    meRanking->Object()->SetActive(false);
    listView->GetComponent<RectTransform>()->SetAnchors(min_normal, max_normal);
}

// With a record for the song just one button shows: the bottom one while multipliers are in use,
// else btnShare. Without a record btnShare is hidden and the bottom one stays as it was.
void SongLevelRanking::CheckShowBtnShare() {
    const bool hasRecord = currSongModel && OwnProfile().GetPlayerSongData(currSongModel->GetCorrectSongId());
    btnShare->SetActive(hasRecord && !IsMultiplierUsed());
    if (hasRecord) bottomeShareBtn->SetActive(IsMultiplierUsed());
}

// Friends are shared with place 0. For the world, a ranking that hasn't arrived gives an empty
// board.
void SongLevelRanking::ShareScreenshot() {
    const auto board = tab == 0  ? EntriesOf(listPlayerRankingModel, IsMultiplierUsed())
                       : sGlobal ? EntriesOf(sGlobal->data)
                                 : BoardEntries();
    ShareSongBoard(tab != 0, board, currSongModel ? currSongModel->songName : "", tab == 0 ? 0 : globalRank, highScore);
}

// The loading sign stays until OnFBLoginFailed brings the prompt back or a reload of a tab updates
// it.
void SongLevelRanking::LoginFacebook() {
    AnalyticsHelper::LogFBLoginClick("ldb");
    loadingObj->SetActive(true);
    loginObj->SetActive(false);
}

void SongLevelRanking::CloseScene() {
    if (const auto shell = home::OlderShell::Current()) shell->LvRankingBack();
}

// ---- its scene

void LevelRankingPopUp::Describe(TypeBuilder<LevelRankingPopUp>& t) {
    t.Base<SSController>();
    t.Field<&LevelRankingPopUp::controller>();
    t.Operation<&LevelRankingPopUp::OnKeyBack>();
}

// The board is made active first, as OnSet starts loading at once.
void LevelRankingPopUp::OnSet(const Value& data) {
    controller->Object()->SetActive(true);
    controller->OnSet(data);
}

void LevelRankingPopUp::OnKeyBack() { navigation::SceneManager::Instance()->CloseScene(); }

}  // namespace rankings
