// The screen over the home with the player's profile and the settings; its template is "UserProfilerPopup". Opened with
// true it stands on the settings. While it is open, the picture of a share appears in it, over its leaderboard panel.
#pragma once
#include "app/MessageBus.h"
#include "social/share/ShareRecords.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
namespace home {
class SettingSceneMerge;
}
namespace navigation {
class CanvasGroupController;
}

namespace social {

class ProfilerUserPopup : public navigation::SVView {
public:
    static constexpr const char* LIKE_FANPAGE_QX3 = "LIKE_FANPAGE_QX3";  // how often the fan page was opened

    void ResetUI();
    void ShowSetting();
    void OnProfileSettingClose();
    void OnBtnCloseClicked();
    void OnBtnSettingClicked();
    void OnBtnLeaderboardClicked();
    void OnBtnLeaderboardClose() { OnClose(); }
    void OnBtnShareFacebook();
    void OnBtnShareFacebookClose();
    void OnBtnLikeFanPage();
    void OnBattleRankingSeasonAvatarPopup();
    void OnMusicSyncClicked();
    void LogFbClicked();
    void OnLocalize() { ResetUI(); }

    void OnKeyBack() override;
    void OnSet(const Value& data) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnAfterShow() override;
    static void Describe(TypeBuilder<ProfilerUserPopup>& t);

private:
    enum class Panel { Profile, Settings, Leaderboard, Share };
    void ShowPanel(Panel panel);
    app::MessageBus::Listeners Listeners();
    void OnMessage(const app::Message& message);
    void FreePicture();

    Ref<SceneObject> fanpageObj;
    Ref<Label> textIcon;
    Ref<home::SettingSceneMerge> settingScene;
    Ref<Image> texture, background;
    Shared<IResultShareRequest> r;
    Ref<navigation::CanvasGroupController> ProfileCanvas, SettingCanvas, LeaderboardCanvas, ShareCanvas;
    bool showSetting = false;
};

}  // namespace social
