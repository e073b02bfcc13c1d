// Opens screens and popups, by the name of their scene:
//
//     SceneManager::Instance()->OpenScene(Scenes::MergeSceneUI_3, MergeSceneType::HOME);
//     SceneManager::Instance()->OpenPopup(Scenes::MessageBoxPopupNew, box);
//
// It knows which of the two stacks shows a scene, tells the bus of every change, and keeps popups that wait their turn,
// also over a restart. Who hands over `onLoaded` hears of the screen's controller, or of none when the scene cannot be
// shown; the player is then still where he was. A popup that is a template can be asked of SV_Root directly.
#pragma once
#include "app/Singletons.h"
#include "engine/task/Task.h"
#include "ui/navigation/InfoPrefabs.h"
#include "ui/navigation/MenuState.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/MessageBoxDataModel.h"
#include "ui/navigation/SSController.h"

namespace home {
class MenuSceneUGUI;
}

namespace navigation {

class SSSceneManager;

// The order in which waiting popups are shown.
enum class StackPopUpShowFlow : int {
    Test = 0,
    DailyQuestPopup = 1,
    BattleRankingPromotePopup = 4,
    AlbumPromotePopup = 5,
    SagaPromotePopup = 6,
    PopularSongPopup = 7,
    DailyRewardPopUp = 9,
    Rating = 10,
    FirstAdsReward = 12,
    DailyAdsOffer = 13,
    SpecialGift = 14,
    LogInFB = 15,
    HalloweenPopup = 16,
    NotificationsEventPopup = 17,
};
void Describe(EnumBuilder<StackPopUpShowFlow>& e);

struct ModelPopUpShowWithFlow {
    Scenes scene{};
    StackPopUpShowFlow flow{};
    Value data;
    Callback<> callback;
    static void Describe(TypeBuilder<ModelPopUpShowWithFlow>& t);
};

class SceneManager : public app::MonoSingleton<SceneManager> {
public:
    using Opened = SSController::Listener;

    void Initialize();  // once the scene stack is there

    // ---- screens

    void OpenScene(Scenes scene, Value data = {}, bool playAnm = false, bool force = false, Opened onLoaded = {});
    void OpenSceneNormal(Scenes scene, Value data = {}, bool playAnm = false, bool force = false, Opened onLoaded = {});
    void OnProgressChangeScene(Scenes scene, Value data = {}, Opened onLoaded = {});
    void SetSmoothChangeToMainGame();  // to the song that GlobalService holds
    void SetSmoothChangeToMainGameRepLay();
    void CloseScene();  // the front popup, else the top screen

    // ---- popups

    void OpenPopup(Scenes popup, Value data = {});
    void OpenPopupNoShield(Scenes popup, Value data = {});
    void OpenScreen(Scenes popup, Value data = {});
    void ClosePopupWithName(std::string_view name);
    void CloseAllPopup();
    bool IsPopUpShow() const { return popUpActive > 0; }
    bool HasPopup();
    void QuitGame();

    // ---- the loading overlay: 0 is the configured time-out

    void SetLoadingVisible(bool isActive = true, float _timeOut = 0, Callback<> _callback = {},
                           bool isLockScene = false);
    bool GetIsLoadingShield();

    void KeyBackCall();  // what the back key does on a screen that has no wish of its own

    // ---- the menu with its bars

    void LoadMenu(Scenes scene, Value data, Opened onLoaded, Opened onMenuLoaded);
    void LoadMenu();
    void LoadMenuFirst(Opened onActive);
    void RegisterMenu(Ref<home::MenuSceneUGUI> menu);
    void SetMenuState(MainMenuState _state);
    void SetMenuBtn(MergeSceneType typeSceneMerge);
    void ChangeStateMenuForScene(Scenes scene, MainMenuState state);
    void SwitchTabMenu(bool isSonglist);
    void SwitchTabMenu(MergeSceneType type);
    void OnSceneOpened(std::string sceneName);
    void RegisterSVRoot(std::string_view currentTypeName);
    void ShowOnboardingOnline() {}
    void OffOnboardingOnline() {}

    // ---- popups that wait for a good moment, one of each flow

    void RegisterPopupFlowShow(Scenes scene, StackPopUpShowFlow flow, Value data = {}, Callback<> callback = {});
    bool ShowPopUpWithFlow();  // false when none waits
    void CompletedPopupFlow(StackPopUpShowFlow popupStack);
    void RemovePopupFlowShow(Scenes popup);
    void SavePopupFlow(bool pauseStatus);

    Scenes CurrentScene{};
    Scenes BeforeScene{};
    SceneLocationForAnalytics SceneLocation() const { return sceneLocation; }
    void SetSceneLocation(SceneLocationForAnalytics location) {
        PreviousSceneLocation = std::exchange(sceneLocation, location);
    }
    SceneLocationForAnalytics sceneLocation{};
    SceneLocationForAnalytics PreviousSceneLocation{};
    Ref<home::MenuSceneUGUI> mainMenu;
    bool isMenuReady = false;
    int popUpActive = 0;
    bool blockBackBtn = false;
    Event<Scenes> onSceneChange;  // just before a change that is animated

    // Notes that screens leave for each other.
    bool needAds = false;
    bool sessionForShowLockSonglist = false;
    bool firstloadSonglist = true;
    bool checkedShowGift = false;
    bool activeOnboardingControll = false;
    bool levelupShowed = false;
    bool firstSessionSonglist = true;
    bool staterpackShowed = false;
    bool fromPopular = false;

    static Static<Dictionary<std::string, MainMenuState>> menuStateByScene;
    static Static<std::vector<ModelPopUpShowWithFlow>> listPopUpStack;
    static constexpr std::string_view CACHE_LISTPOPUP_SHOW = "popup_flow_queue.dat";

    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<SceneManager>& t);

private:
    static Ref<SSSceneManager> Stack();  // none before its scene has loaded
    void Change(Scenes scene, Value data, bool playAnm, Opened onLoaded);
    Task<> ChangeLater(Scenes scene, Value data, float seconds, Opened onLoaded);
    void TakeBack(Scenes scene);
    Opened CountingDown();  // when a popup does not open after all
    static std::string PopupFlowText();
    static void WritePopupFlow();
    static void LoadPopupFlow();

    Scenes sceneBeforeThat{};  // before BeforeScene
};

}  // namespace navigation
