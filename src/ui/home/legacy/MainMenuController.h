// The oldest menu, scene "LegacyMenu": bars with lives, diamonds and coins that count up when they change, and tab
// buttons. Opened with a scene, it goes on to that one after a moment. Only the developers' panel opens it.
#pragma once
#include "app/MessageBus.h"
#include "engine/motion/Animator.h"
#include "ui/home/Room.h"
#include "ui/navigation/MenuState.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/SSController.h"
#include "ui/navigation/Scenes.h"

namespace engine {
class Camera;
class ClipPlayer;
class Element;
class Label;
class Toggle;
}  // namespace engine
namespace navigation {
class MenuBtnControll;
class OnboadingAnimation;
}  // namespace navigation

namespace home {

class MainMenuController : public navigation::SSController {
public:
    using MainMenuState = navigation::MainMenuState;

    void SwitchTab(bool isSonglist);
    void SetSonglist(bool isSongList);
    void SetMenuBtn(navigation::MergeSceneType type);
    void AnimChangeCoin(int from, int to);
    void ActiveOnboardingOnline(Vector3 top, Vector3 bottom, Vector3 target);  // places in the world
    void OffOnboardingOnline() { Show(goOnboardingOnline, false); }
    void ChangeToMainGame() { GoTo(navigation::Scenes::GamePlay, {}); }
    void ChangeToMainGameReplay() { GoTo(navigation::Scenes::GamePlayOnline, "replay"); }
    static std::string GetStateMenuTrigger(MainMenuState state);
    static Routine WaitForAnimation(Ref<ClipPlayer> animation);
    void waitActiveMenu();  // uncovers the menu
    void DelayedDisable(float delay);

    Ref<Animator> menuAnimator;
    MainMenuState currentState = MainMenuState::None;
    std::string currenTriggerMenu = "normal";

    void OnSet(const Value& data) override;
    void OnStart() override;
    void OnEnable() override;
    void OnEnableFS() override;
    void OnDisable() override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<MainMenuController>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnUserDataChanged(const app::Message&);
    void OnLifeGenerateTimeCountdown(const app::Message& message);
    void OnDiamondChanged(const app::Message& message);
    void OnCoinChanged(const app::Message&);
    void PlayAnmMinusLifeWhenPlaySong(const app::Message&);
    Task<> OpenNext();
    void GoTo(navigation::Scenes scene, Value data);

    Ref<Label> lbLife2, lbLifeCountdown2, lbDiamond, lbCoin, lblcoinAnim;
    Ref<SceneObject> goLifeCountdown2;
    Ref<navigation::MenuBtnControll> btnSonglistConl, btnSocialConl;
    Ref<ClipPlayer> diamondAnm, lifeAnm2;
    // These may be none.
    Ref<Toggle> btnSongList, btnHome, btnchallenge, btnSongList2, btnShop2, btnSocial2;
    Ref<Camera> menuCamera;
    Ref<SceneObject> smoothScene, tfHand, tfTop, tfBot, goOnboardingOnline;
    Ref<Element> BGSmooth;
    Ref<navigation::OnboadingAnimation> onboardingAnm;

    bool readyStart = false;
    navigation::Scenes sceneNext{};
    std::optional<Vector2> cachePoslblCoin;
};

}  // namespace home
