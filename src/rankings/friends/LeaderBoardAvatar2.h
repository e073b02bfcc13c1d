// The older screen of friends and the world by their crowns: a scene of its own, with an object for every row. Each
// list is loaded once, when its toggle is first chosen.
#pragma once
#include "app/MessageBus.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "rankings/friends/CrownBoards.h"
#include "rankings/rows/GlobalLeaderBoardItem_UI.h"
#include "ui/navigation/SSController.h"

namespace rankings {

class LeaderBoardAvatar2 : public navigation::SSController {
public:
    void OnToggleValueChange();
    void Init(int n);  // empties the list and lays out so many rows
    void MoveScrollToMeAndShare();
    void ActiveBtnShareAfterShare() { btnShare->SetActive(true); }
    void GoToFanPage() { OpenFanPage(); }
    void CloseThisPopUp();

    void OnKeyBack() override { CloseThisPopUp(); }
    void OnEnableFS() override { OnToggleValueChange(); }
    void OnEnable() override;
    void OnDisable() override { app::MessageBus::Unsubscribe(Listeners()); }
    static void Describe(TypeBuilder<LeaderBoardAvatar2>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnFinishSyncLevelRanking(const app::Message&);
    void OnFBLoginFailed(const app::Message&);
    void LoadFriendsBoard();
    void LoadGlobalBoard();
    void OnGlobalRanking(Shared<GlobalRankingData> answer);
    template <class Players>
    void RefeshListRank(const Players& list, const Ref<Toggle>& toggle);
    Ref<GlobalLeaderBoardItem_UI> GetldItem();
    void ClearListUser2();
    Routine SettleScroll();

    Ref<SceneObject> me, loadingAnm, scollView, goFanPageObj, fbMess, btnShare, btnInvite;
    Ref<SceneObject> grid, pool;  // of the rows that are shown, and of the others
    Ref<Label> lblMess;
    Ref<Toggle> toggFriends, toggGlobal;
    Ref<GlobalLeaderBoardItem_UI> lditem;
    Ref<ScrollView> drag;

    std::vector<Ref<GlobalLeaderBoardItem_UI>> listTopRank;
    Ref<Toggle> toggleIndex;  // whose list is wanted
    AllSongRanking::Players listFriends;
    WorldPlayers listGlobal;
    bool globalIsFinish = true;  // no request of its own is under way
};

}  // namespace rankings
