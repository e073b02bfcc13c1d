// Hosts a board in the view stack: opened with a song that song's ranking, without data friends and the world by their
// crowns. While it is open, shared pictures come to its own panel. Open it as a screen, so that its messages can show.
#pragma once
#include "app/Message.h"
#include "rankings/friends/GlobalLeaderBoard_UI.h"
#include "rankings/songs/SongLevelRanking.h"
#include "ui/navigation/viewstack/SVView.h"

namespace navigation {
class CanvasGroupController;
}
namespace social {
struct IResultShareRequest;
}

namespace rankings {

class LeaderboardPopup : public navigation::SVView {
public:
    void SetupGlobaLeaderboard();
    void SetupSongLeaderboard(const RankedSong& songModel);
    void OnBtnShareFacebook();
    void OnBtnShareFacebookClose();
    void RemoveTexture();
    void RetryFriendList();

    void OnSet(const Value& newData) override;
    void OnClose() override;
    void OnKeyBack() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<LeaderboardPopup>& t);

private:
    void CallUserProfileShareFacebook(const app::Message& message);
    void ReloadFriends();

    Ref<Image> imgBackground, texture;
    Ref<navigation::CanvasGroupController> SongLeaderboardCtrl, GlobalLeaderboardCtrl, ShareCanvas;
    Ref<SongLevelRanking> SongDataCtrl;
    Ref<GlobalLeaderBoard_UI> GlobalDataCtrl;
    Ref<SceneObject> filterBtn, reloadFriendBtn, loadingBg;
    Shared<social::IResultShareRequest> r;  // the picture that is shown
};

}  // namespace rankings
