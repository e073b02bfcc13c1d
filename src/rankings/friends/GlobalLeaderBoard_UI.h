// Friends and the world by their crowns, with a line that tells the player's place in the world. Its template is
// "rankings/crown_board"; whoever hosts it brings the way back. The first list of the world stays for its lifetime.
#pragma once
#include "app/Message.h"
#include "engine/ui/Label.h"
#include "rankings/friends/CrownBoards.h"
#include "rankings/rows/GlobalLeaderBoardItem_UI.h"
#include "rankings/songs/ListViewItemControll.h"

namespace navigation {
class VisualState;
}

namespace rankings {

class GlobalLeaderBoard_UI : public Component {
public:
    void RefeshData();
    void ShowRankMe();
    void LoadFriendsBoard();
    void LoadGlobalBoard();
    void ReloadFriendBoard();
    void ShowTab(int tab);  // 0 friends, 1 the world
    void MoveScrollToMeAndShare();
    void ActiveBtnShareAfterShare();
    void GoToFanPage() { OpenFanPage(); }
    void CloseThisPopUp();  // in the older home shell

    // For rows beside those of the lists: one that is free, else a new one, and where they lie.
    Ref<GlobalLeaderBoardItem_UI> GetldItem();
    const Ref<SceneObject>& GetGrid() const { return parentContent; }
    bool checkFbLogin() const { return false; }

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<GlobalLeaderBoard_UI>& t);

private:
    void OnGlobalRanking(Shared<GlobalRankingData> answer);
    void OnFBLoginFailed(const app::Message&);

    Ref<Label> lbIndex, lbName, lbCrow, lblMess;
    Ref<SceneObject> me, loadingAnm, scollView, goFanPageObj, fbMess, btnShare;
    Ref<SceneObject> toggGlobal;  // active while the world is shown
    Ref<SceneObject> parentContent;
    Ref<GlobalLeaderBoardItem_UI> lditem;
    std::vector<Ref<GlobalLeaderBoardItem_UI>> listTopRank;
    Ref<ListViewItemControll> listViewFriends, listViewGlobal;
    Ref<navigation::VisualState> vsTab;

    std::optional<AllSongRanking::Players> listFriends;
    WorldPlayers listGlobal;
    bool globalIsFinish = true;  // no request of its own is under way
};

}  // namespace rankings
