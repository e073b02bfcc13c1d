/*
 * Shows the ranking of one song in two lists that share the same row objects: the friends, read
 * from LevelRankingService, and the world, asked of the server. OnSet must bring the song first,
 * since without one no tab opens. A choice of tab goes through ChooseTab to ChangeTabLevelRanking,
 * which fills the rows at once or starts GetGlobalLevelRanking, whose answer fills them later. The
 * tab, the state of the request and the held answer together decide whether to ask again and
 * whether the loading sign or the error text is seen.
 */
#include "rankings/songs/LevelRanking2.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/ParseEngine.h"
#include "engine/data/Localization.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/OwnPlayer.h"
#include "rankings/songs/BoardSharing.h"
#include "rankings/songs/LevelRankingService.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/SceneManager.h"

namespace rankings {

using navigation::MergeSceneType;
using navigation::SceneManager;

REGISTER_COMPONENT(LevelRanking2);

void LevelRanking2::Describe(TypeBuilder<LevelRanking2>& t) {
    using L = LevelRanking2;
    t.Base<SSController>();
    t.Fields<&L::lbNameSong, &L::lbMess, &L::levelItem, &L::parentSpawn, &L::btnShare, &L::loginObj, &L::loadingObj,
             &L::tabFriend, &L::tabGlobal, &L::scrollView>();
    t.Operations<&L::TabFriend, &L::TabGlobal, &L::ShareScreenshot, &L::GoLeaderBoard, &L::CloseScene, &L::OnKeyBack>();
}

// Built afresh for OnEnable and OnDisable alike, so that what is unsubscribed matches what was
// subscribed.
app::MessageBus::Listeners LevelRanking2::Listeners() {
    return {{app::MessageBusType::FinishSyncLevelRanking, {this, &LevelRanking2::OnFinishSyncLevelRanking}},
            {app::MessageBusType::FacebookLoginFailed, {this, &LevelRanking2::OnFBLoginFailed}}};
}

void LevelRanking2::OnEnable() {
    SSController::OnEnable();
    app::MessageBus::Subscribe(Listeners());
}

// Dropping the answer and the tab makes the next choice of a tab load its list again.
void LevelRanking2::OnDisable() {
    app::MessageBus::Unsubscribe(Listeners());
    sGlobal = nullptr;
    tab = -1;
}

void LevelRanking2::OnSet(const Value& data) {
    // Data without a song leaves the former song in place.
    if (const auto song = data.Get<RankedSong>()) {
        currSongModel = song;
        lbNameSong->SetText(song->songName);
    }
    // An answer still on its way for the former song no longer matches this number and is dropped.
    ++requests;
    sGlobal = nullptr;
    listPlayerRankingModel.clear();
    tab = -1;
    PrepareRows(0);
    ProgressUIInRequest();
    // Comes after PrepareRows, which may have just switched the button on.
    btnShare->SetActive(false);
    loginObj->SetActive(true);
    tabFriend->SetActive(true);
    tabGlobal->SetActive(false);
}

// The highlight is read because the tab itself is -1 until one is chosen. OnSet lights the
// friends' one, so their list opens by itself when the sync ends; the force also hides the prompt
// and refills a tab that is already open.
void LevelRanking2::OnFinishSyncLevelRanking(const app::Message&) { ChooseTab(tabFriend->IsActive() ? 0 : 1, true); }

// The prompt takes the list's place until a tab is chosen.
void LevelRanking2::OnFBLoginFailed(const app::Message&) {
    tab = -1;
    PrepareRows(0);
    loginObj->SetActive(true);
    loadingObj->SetActive(false);
}

// ---- the lists

void LevelRanking2::ChooseTab(int newTab, bool force) {
    // The prompt shows only when the friends' tab is chosen by hand while the service has no row
    // for the player yet.
    loginObj->SetActive(newTab == 0 && !force && !LevelRankingService::Instance()->IsInit());
    ChangeTabLevelRanking(newTab, force);
    // Laid out first, so that the scroll position is set against the new rows.
    parentSpawn->GetComponent<RectTransform>()->LayoutNow();
    scrollView->SetVerticalPosition(1);
}

void LevelRanking2::ChangeTabLevelRanking(int newTab, bool force) {
    if (!currSongModel || (newTab == tab && !force)) return;
    tab = newTab;
    tabFriend->SetActive(tab == 0);
    tabGlobal->SetActive(tab != 0);
    ProgressUIInRequest();
    if (tab != 0) {
        // Coming back to this tab shows the held answer without asking again; after an error the
        // server is asked once more, even if an empty answer is held.
        if (sGlobal && currState != StateRequestServer::ERROR)
            ShowGlobal();
        else
            GetGlobalLevelRanking();
        return analytics::AnalyticsHelper::LogNormalAnalytic(analytics::AnalyticsHelper::LEADERBOARD_SONG_CLICK);
    }
    const auto service = LevelRankingService::Instance();
    // The copy is kept for ShareScreenshot, which then shares the same list as the one on the
    // screen.
    const auto& list = listPlayerRankingModel =
        service->IsInit() ? service->infoAllSong.GetListPlayerBySongId(currSongModel->GetCorrectSongId())
                          : SongPlayers();
    PrepareRows(list.size());
    for (int i = 0; i < std::ssize(list); ++i) listFriendView[i]->InitUI(list[i], i + 1);
}

// The rows are a pool that only grows: after 20 rows, a list of 5 reuses the first five and leaves
// the others hidden.
void LevelRanking2::PrepareRows(size_t count) {
    while (listFriendView.size() < count) listFriendView.push_back(Instantiate(levelItem, parentSpawn));
    for (const auto& row : listFriendView) row->Object()->SetActive(false);
    scrollView->SetEnabled(count > 4);
    // Sharing is offered only for a song in which the player has a result of his own.
    btnShare->SetActive(currSongModel && OwnProfile().GetPlayerSongData(currSongModel->GetCorrectSongId()));
}

void LevelRanking2::ShowGlobal() {
    const size_t count = std::min<size_t>(sGlobal->data.size(), 100);
    PrepareRows(count);
    for (size_t i = 0; i < count; ++i) listFriendView[i]->InitUIGlobal(sGlobal->data[i]);
}

Task<> LevelRanking2::GetGlobalLevelRanking() {
    const int request = ++requests;
    // Marks the request as running and learns in the same step whether the last one failed, in
    // which case the call is made as a retry.
    const bool isRetry = std::exchange(currState, StateRequestServer::PROGRESS) == StateRequestServer::ERROR;
    PrepareRows(0);
    ProgressUIInRequest();
    const auto parameters = Json::Object({{"song_id", currSongModel->IdToString()},
                                          {"level", OwnLevel()},
                                          {"user_id", OwnProfile().facebook_id},
                                          {"user_name", OwnProfile().facebook_name},
                                          {"score", BestScoreOf(currSongModel)}});
    const auto name = "GetEachSongTop100|" + currSongModel->IdToString();
    const auto answer = co_await app::ParseEngine::CallFunctionAsync<Json>(name, parameters, isRetry).With(LifeToken());
    // A later request or another song has taken over, so neither the held answer nor the state may
    // be touched.
    if (request != requests) co_return;

    sGlobal = PayloadOf<SongRankingGlobal>(answer.result);
    // The first failure found names the error. A readable answer with no rows counts as one too.
    const char* error = answer.code != 0        ? "GetGlobalLevelRanking  error"
                        : !sGlobal              ? "JSONSerializer  error"
                        : sGlobal->data.empty() ? "data null  error"
                                                : nullptr;
    currState = error ? StateRequestServer::ERROR : StateRequestServer::DONE;
    if (error) app::LogV2::LogError(error);
    // If the player has gone back to his friends meanwhile, the answer is just kept for his next
    // visit to this tab.
    if (!error && tab > 0) ShowGlobal();
    ProgressUIInRequest();
}

// Both signs belong to the world's tab; on the friends' tab, or with none chosen, they stay off
// whatever the request does.
void LevelRanking2::ProgressUIInRequest() {
    loadingObj->SetActive(tab > 0 && currState == StateRequestServer::PROGRESS);
    lbMess->SetText(tab > 0 && currState == StateRequestServer::ERROR ? Localization::Get("312") : "");
}

// ---- the ways out

void LevelRanking2::ShareScreenshot() {
    if (!currSongModel) return;
    const bool isGlobal = tab > 0;
    // With no tab chosen yet the friends' list is taken, and a world that has not answered gives
    // an empty board.
    const auto board = !isGlobal ? EntriesOf(listPlayerRankingModel, false)
                       : sGlobal ? EntriesOf(sGlobal->data)
                                 : BoardEntries();
    ShareSongBoard(isGlobal, board, currSongModel->songName, isGlobal && sGlobal ? sGlobal->index_me : 0,
                   BestScoreOf(currSongModel));
}

void LevelRanking2::GoLeaderBoard() {
    SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_1, MergeSceneType::LEADERBOARD);
}

void LevelRanking2::CloseScene() {
    SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_1, MergeSceneType::SONGLIST);
}

// An open popup is closed first; only without one does the key leave the scene.
void LevelRanking2::OnKeyBack() {
    SceneManager::Instance()->HasPopup() ? SceneManager::Instance()->CloseScene() : CloseScene();
}

}  // namespace rankings
