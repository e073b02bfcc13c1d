// The menu that stays loaded while screens change. Its bars show what the player owns, and it is the waiting room
// between a song and the next screen: SceneManager opens it with a Data, and a moment later it opens the scene that
// this names.
//
// Coins, diamonds and lives are kept up to date once RegisterEvent has been called.
#pragma once
#include "app/MessageBus.h"
#include "ui/home/Room.h"
#include "ui/home/bars/MenuAnimItem.h"
#include "ui/navigation/MenuState.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/SSController.h"
#include "ui/navigation/Scenes.h"

namespace engine {
class ClipPlayer;
class Element;
class Label;
}  // namespace engine
namespace navigation {
class MenuBtnControll;
class MenuButtonBarX;
}  // namespace navigation
namespace themes {
class UseCurrencyWithConfig;
}

namespace home {

class MenuSceneUGUI : public navigation::SSController {
public:
    using MainMenuState = navigation::MainMenuState;
    using MergeSceneType = navigation::MergeSceneType;

    struct Data {
        navigation::Scenes nextScene{};
        Listener onNextSceneLoaded;
        Value data;
    };

    void SetMenuState(MainMenuState next);
    void SetMenuBtn(MergeSceneType type);  // only marks the tab
    void SwitchTab(bool isSonglist);
    void SwitchTab(MergeSceneType type);
    void ChangeToMainGame() { GoToMainGame({}); }
    void ChangeToMainGameReplay() { GoToMainGame("replay"); }
    void OpenLivePopup();
    void OpenCoinPopup();
    void OpenDiamondPopup();
    void RegisterEvent();
    void UnRegisterEvent();
    void waitActiveMenu();  // uncovers the menu
    void DelayedDisable(float delay);

    void OnSet(const Value& data) override;
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnEnableFS() override;
    static void Describe(TypeBuilder<MenuSceneUGUI>& t);

    // ---- set by its scene; any may be none

    Ref<SceneObject> topbar, botbar;
    Ref<AnimMenuControll> menuAnimator;
    Ref<SceneObject> paneleffect;
    Ref<Camera> menuCamera;
    Ref<Element> BGSmooth;
    Ref<SceneObject> smoothScene;  // covers the way to a song
    Ref<Label> lbCoin, lbDiamond;
    Ref<Label> lblcoinAnim;  // "+50", rises over the result
    Ref<Label> lbLife2, lbLifeCountdown2;
    Ref<SceneObject> goLifeCountdown2;
    Ref<ClipPlayer> coinAnm, diamondAnm, lifeAnm2;
    Ref<navigation::MenuBtnControll> btnSonglistConl, btnSocialConl, btnOnlineConl;
    Ref<navigation::MenuButtonBarX> MenuBarX;
    std::vector<Ref<SceneObject>> listWinParticle;
    Ref<themes::UseCurrencyWithConfig> useCurrencyWithConfig;

    // ---- how things stand

    MainMenuState currentState = MainMenuState::None;
    bool readyStart = false;  // from its start on, for good
    navigation::Scenes sceneNext{};

private:
    Task<> OpenNext(Data next);
    void GoToMainGame(Value data);
    void UpdateTopBarUI();
    void ShowWallet();
    void CountDiamonds(int from, int to);
    void CountCoins(int from, int to);
    void CountDelayedDiamonds();

    app::MessageBus::Listeners Listeners();
    void OnTimeLifeCountDown(const app::Message& message);
    void OnDiamondChanged(const app::Message& message);
    void OnDiamondChangedDelay(const app::Message& message);
    void OnCoinChanged(const app::Message&);
    void OnPlaySongAction(const app::Message&);
    void OnUserDataChanged(const app::Message&) { ShowWallet(); }
    void OnLogedIntoServer(const app::Message&) { UpdateTopBarUI(); }

    int diamondDelayShowAmount = 0;  // won while the menu was hidden
    int oldDiamond = 0;              // the balance before that
    std::optional<Vector2> cachePoslblCoin;
};

}  // namespace home
