// The older ranking of one song: a scene of its own, opened with the song, whose list has an object for every row. It
// rests on its sign-in prompt until the friends have come or a tab is chosen.
#pragma once
#include "app/MessageBus.h"
#include "engine/ui/ScrollView.h"
#include "rankings/songs/AllSongRanking.h"
#include "rankings/songs/SongRankingRows.h"
#include "rankings/songs/SongTop.h"
#include "ui/navigation/SSController.h"

namespace rankings {

class LevelRanking2 : public navigation::SSController {
public:
    void TabFriend() { ChooseTab(0, false); }
    void TabGlobal() { ChooseTab(1, false); }
    void ChangeTabLevelRanking(int newTab, bool force);
    void ShareScreenshot();
    void GoLeaderBoard();
    void CloseScene();

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<LevelRanking2>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnFinishSyncLevelRanking(const app::Message&);
    void OnFBLoginFailed(const app::Message&);
    void ChooseTab(int newTab, bool force);
    Task<> GetGlobalLevelRanking();
    void ProgressUIInRequest();
    void ShowGlobal();
    void PrepareRows(size_t count);  // all hidden, and at least so many

    Ref<Label> lbNameSong, lbMess;
    Ref<LevelRankingItemView> levelItem;
    Ref<SceneObject> parentSpawn, btnShare, loginObj, loadingObj;
    Ref<SceneObject> tabFriend, tabGlobal;  // the highlights
    Ref<ScrollView> scrollView;

    std::vector<Ref<LevelRankingItemView>> listFriendView;
    RankedSong currSongModel;
    Shared<SongRankingGlobal> sGlobal;
    SongPlayers listPlayerRankingModel;
    int tab = -1;  // 0 friends, 1 the world
    StateRequestServer currState = StateRequestServer::WAIT_FOR_START;
    int requests = 0;  // only the answer to the last one counts
};

}  // namespace rankings
