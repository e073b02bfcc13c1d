// The bars of the older menus: the tab buttons, which open the older shell or change its tab, and the forms that the
// two bars take on screens with a notch.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/widgets/layout/SafeArea.h"

namespace app {
struct Message;
}
namespace engine {
class Animator;
class Button;
class Image;
class Label;
}  // namespace engine

namespace navigation {

class ScaleAnimBar;
class UITweener;

// Keeps the buttons that share it from answering for a moment after one has.
class TimerSwichBtnMenu : public Component {
public:
    bool StartTimer();  // false while it counts

    void OnFrame() override;
    static void Describe(TypeBuilder<TimerSwichBtnMenu>& t);

private:
    float timelc = 0;
    bool timerState = false;
    float deltaTime = 0.25f;
};

class MenuBtnControll : public Component {
public:
    MergeSceneType type = MergeSceneType::NONE;
    bool lockSwap = false;

    void OnClick();
    void ChangeScene();
    void OnQuickMatch();
    void ToggleBtn(bool isOn);
    void SetActive();  // the bar slides here

    void OnCreate() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<MenuBtnControll>& t);

private:
    void OnLockSwap(const app::Message& message);
    void OpenShell() const;
    void EnterOnline();

    // Any may be none.
    Ref<ScaleAnimBar> objActiveBar;
    Ref<UITweener> objIcon;
    Ref<TimerSwichBtnMenu> myTimer;
    Ref<Button> myBtnMenu;
    Ref<Label> myTxt;
    Color disableColor = Color::White, enableColor = Color::White;
};

// With a notch the current tab is told by its background and its animator, in place of the sliding bar.
class MenuButtonBarX : public Component {
public:
    bool IsNotchScreen = false;

    void SetTab(MergeSceneType type);
    void OnSongListClick() { Mark(SongListAnimator, 0.5f, 0.3f, 0.3f); }
    void OnSocialClick() { Mark(AnimSocialAnimator, 0.3f, 0.5f, 0.3f); }
    void OnOnlineClick() { Mark(AnimOnlineAnimator, 0.3f, 0.3f, 0.5f); }
    void OnSearchClick() { Mark({}, 0.3f, 0.3f, 0.5f); }
    void SetAlphaBackground(float songList, float social, float online);

    void OnStart() override;
    static void Describe(TypeBuilder<MenuButtonBarX>& t);

private:
    void Mark(const Ref<Animator>& current, float songList, float social, float online);

    bool AlwaysActive = false;
    NotchScreenOrientaton GameOrientation = NotchScreenOrientaton::Portrait;
    Ref<MenuBtnControll> SongList, Social, Online;
    Ref<MenuBtnControll> btnSearchConl, btnOnlineConl, btnSonglistConl;  // hidden
    Ref<Animator> SongListAnimator, AnimSocialAnimator, AnimOnlineAnimator;
    std::vector<Ref<SceneObject>> SongListGos, SocialGos, OnlineGos;  // without a notch, and with one
    Ref<Image> ActiveBarGo, SongListBackground, SocialBackground, OnlineBackground;
};

class MenuTopBarX : public Component {
public:
    bool IsNotchScreen = false;

    void OnStart() override;
    static void Describe(TypeBuilder<MenuTopBarX>& t);

private:
    std::vector<Ref<SceneObject>> GroupLevelGos;  // without a notch, with one, never
    NotchScreenOrientaton GameOrientation = NotchScreenOrientaton::Portrait;
};

}  // namespace navigation
