// The ranking of one song, among friends or in the world, with the player's own row below the list. Its template is
// "rankings/song_board"; whoever hosts it calls OnSet and brings the way back. Answers for an earlier song are dropped.
#pragma once
#include "app/MessageBus.h"
#include "engine/ui/Toggle.h"
#include "rankings/songs/AllSongRanking.h"
#include "rankings/songs/ListViewItemControll.h"
#include "rankings/songs/SongRankingRows.h"
#include "rankings/songs/SongTop.h"
#include "ui/navigation/SSController.h"

namespace rankings {

class SongLevelRanking : public Component {
public:
    void OnSet(const Value& song);
    void TabFriend() { ChangeTabLevelRanking(0, false); }
    void TabGlobal() { ChangeTabLevelRanking(1, false); }
    void ChangeTabLevelRanking(int newTab, bool force);
    void ToggleCurrentMultiplier(bool isOn);
    void ToggleAllMultiplier(bool isOn);
    void OnFilterClick();
    void LoadFriendFromData();
    void GetGlobalLevelRanking();
    void ShareScreenshot();
    void CheckShowBtnShare();
    void LoginFacebook();  // only shows that it waits
    void CloseScene();     // in the older home shell

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SongLevelRanking>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnFinishSyncLevelRanking(const app::Message&);
    void OnFBLoginFailed(const app::Message&);
    void Filter(bool isCurrentOnly);
    Task<> AwaitGlobal(Json parameters, bool isForced);
    void ProcessGlobalSongResult();
    void ProgressUIInRequest();
    void ShowRankingUI(const SongPlayers& list);
    void ShowRankingUIGlobal(const std::vector<Shared<UserGlobalBySong>>& list);
    void ShowRankMe(int rank, const Shared<InfoPlayerInSong>& entry);
    void HideRankMe();

    // The list's anchors, with and without the own row.
    static constexpr Vector2 min_show_me{0, 0.2516468f}, max_show_me{1, 0.800979f};
    static constexpr Vector2 min_normal{0, 0.1033378f}, max_normal{1, 0.800979f};

    Ref<LevelRankingSongItemView_UI> meRanking;
    Ref<Label> lbNameSong, lbMess;
    Ref<ListViewItemControll> listView;
    Ref<SceneObject> btnShare, bottomeShareBtn, loginObj, loadingObj, filterObj;
    Ref<SceneObject> emptyObj, errorObj;
    Ref<navigation::VisualState> vsTab;
    Ref<Toggle> toggleCurrentMulti, toggleAllMulti;

    RankedSong currSongModel;
    Shared<SongRankingGlobal> sGlobal;
    SongPlayers listPlayerRankingModel;
    int highScore = 0, globalRank = 0;
    bool forceGetLeaderboard = false;
    int tab = -1;  // 0 friends, 1 the world
    StateRequestServer currState = StateRequestServer::WAIT_FOR_START;
    int requests = 0;  // only the answer to the last one counts
};

// The scene "LevelRanking", which the result opens with its song.
class LevelRankingPopUp : public navigation::SSController {
public:
    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<LevelRankingPopUp>& t);

private:
    Ref<SongLevelRanking> controller;
};

}  // namespace rankings
