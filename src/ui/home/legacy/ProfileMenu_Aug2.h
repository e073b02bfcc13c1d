// The player's corner of the older social panel: a profile menu that folds, the prompts that lead to the game's fan
// page, his picture from the social network, and two small buttons. None of them signs anybody in.
#pragma once
#include "app/MessageBus.h"
#include "ui/home/Room.h"

namespace engine {
class Animator;
class Image;
class Label;
}  // namespace engine
namespace navigation {
class UITweener;
}
namespace rankings {
class LeaderBoardHome;
}

namespace home {

class MergeScene_Aug2_Op_3_4;

// A profile block; its labels keep what its file says.
class ProfilerControl_Aug2 : public Component {
public:
    void LoadInfo() {}
};

class ProfileMenu_Aug2 : public Component {
public:
    bool hideProfile = true;

    void ProfileTap(bool force = false);
    void HideArrowTap();
    void OnProfileShow();
    void OnProfileHide();
    void Onfinish();  // of either motion
    void OnSetFirst(bool needSet);

    void OnCreate() override;
    static void Describe(TypeBuilder<ProfileMenu_Aug2>& t);

private:
    Ref<navigation::UITweener> tweenBG, tweenAvatar;
    Ref<SceneObject> showArrowObj, hideArrowObj;
    Ref<SceneObject> loginObj, profilerObj, loadingObj;  // optional
};

// Shows the fan page's prompt until it has been followed `fanpageClick` times, and then the plain one.
class OnoffProfilerForOP3 : public Component {
public:
    static constexpr auto VISITS = "LIKE_FANPAGE_QX3";

    void ResetUI();
    void UnActive();
    void LikeFanPage();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<OnoffProfilerForOP3>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnLoggedInServer(const app::Message&);
    void OnFBLoginFailed(const app::Message& message) { OnLoggedInServer(message); }
    Routine LightPrompt();

    Ref<ProfilerControl_Aug2> profile, profileWithFanpage;  // optional
    Ref<SceneObject> loginObj, loginObjWithFanpage;
    Ref<rankings::LeaderBoardHome> leaderboard;
    Ref<MergeScene_Aug2_Op_3_4> social;
    Ref<Animator> animLogin;
};

class LogInControllFacebook : public Component {
public:
    static constexpr auto CLICKED = "DidClickedLikeFanpageButton";

    void ResetUI();
    void LoginCompleted(const app::Message&) { ResetUI(); }
    void ButtonTap() { GoToFanPage(); }
    void GoToFanPage();

    void OnEnable() override { ResetUI(); }
    static void Describe(TypeBuilder<LogInControllFacebook>& t);

private:
    Ref<Label> lbTitleCall, lbbuttonFB;
    Ref<SceneObject> iconRuby, loadingAnm, btnObj;  // optional
};

class AvatarDowloader : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<AvatarDowloader>& t);

private:
    Ref<Image> avatar;
};

class BtnController : public Component {
public:
    void GotoSetting();
    static void Describe(TypeBuilder<BtnController>& t);
};

class CrownBtn : public Component {
public:
    void OpenLeaderBoard() {}
    static void Describe(TypeBuilder<CrownBtn>& t);
};

}  // namespace home
