// Shows every screen and popup that is a scene of its own. Screens lie in stacks, each named after its lowest screen;
// one stack is current. Popups lie above it in one stack of their own, a dimming shield under each. SceneManager is the
// way in for the game; few others call this.
//
// Whatever opens or closes something takes its turn: requests wait for each other, in the order in which they came. A
// turn ends by itself however its work ends, so a scene that cannot be loaded, or a controller that throws, never
// blocks the next one. Who asked for a scene that cannot be shown gets none in place of its controller.
#pragma once
#include <functional>

#include "engine/base/Dictionary.h"
#include "engine/task/Task.h"
#include "ui/navigation/SSController.h"
#include "ui/navigation/stack/LoadingOverlay.h"
#include "ui/navigation/stack/SSMotion.h"

namespace navigation {

enum class UIType : int { uGUI = 0, nGUI = 1 };
void Describe(EnumBuilder<UIType>& e);

class SSSceneManager : public Component {
public:
    using Listener = SSController::Listener;
    using Names = std::vector<std::string>;  // a stack: the front one is last

    static Static<Ref<SSSceneManager>> m_Instance;

    // ---- settings of its scene

    UIType m_UIType = UIType::uGUI;
    std::string m_LoadingSceneName;
    std::string m_FirstSceneName;
    std::string m_HomeSceneName;
    Color m_DefaultShieldColor{0, 0, 0, 0.25f};
    int m_SceneDistance = 10;
    bool m_IsLoadAsync = false;
    bool m_ClearOnLoad = false;  // the old screen goes before the new one loads, not after it has appeared
    bool m_IsAllAdditive = false;
    Names m_NotAdditiveSceneList;  // never kept once they are closed
    Names m_DontDestroySceneList;
    int DEPTH_DISTANCE = 10;
    int SHIELD_TOP_INDEX = 9;

    // ---- screens and popups; onActive and onDeactive are heard once

    virtual void Screen(std::string name, Value data = {}, Listener onActive = {}, Listener onDeactive = {});
    virtual void AddScreen(std::string name, Value data = {}, Listener onActive = {}, Listener onDeactive = {});
    virtual void PopUp(std::string name, Value data = {}, Listener onActive = {}, Listener onDeactive = {});
    virtual void PopUpNoShield(std::string name, Value data = {}, Listener onActive = {}, Listener onDeactive = {});
    // The front popup, else the top screen unless it is the last one.
    virtual void Close(bool immediate = false, Callback<> onClosed = {});
    virtual void ClosePopupWithName(std::string name, bool immediate = false, Callback<> onClosed = {});
    void CloseAllPopupok();
    void BackToScreen();  // to the lowest screen of the current stack
    virtual void Reset(Value data = {}, Listener onActive = {}, Listener onDeactive = {});  // and builds it anew
    virtual void GoHome();
    virtual void Quit();

    // ---- the menu, which lies over all screens and belongs to no stack

    virtual void LoadMenu(std::string name, Value data = {}, Listener onActive = {}, Listener onDeactive = {});
    virtual void LoadMenu2(std::string name, Value data = {}, Listener onActive = {}, Listener onDeactive = {});
    void ShowMenu();
    void HideMenu();

    // ---- waiting: see LoadingOverlay.h. The back key does nothing meanwhile.

    void ShowLoading(float alpha, float timeOut, Callback<> callBack = {}, float delay = 0, bool isLockScene = false);
    void HideLoading(bool isForceHide = false);
    bool GetIsLoadingShield() const { return loading.IsShown(); }

    // ---- scenes that are loaded, shown or not

    bool M_IsBusy() const { return m_IsBusy; }
    int M_StackPopUp() const { return static_cast<int>(m_StackPopUp.size()); }
    const Ref<SceneObject>& SceneRoot() const { return m_Scenes; }
    bool IsSceneActive(const std::string& name) const;
    bool IsSceneInAnyStack(const std::string& name) const;  // the current one or that of the popups
    Ref<SceneObject> GetRoot(const std::string& name) const;
    Ref<SSController> GetController(const std::string& name) const;
    template <class T>
    Ref<T> GetLoadedSceneController(const std::string& name) const {
        const auto root = GetRoot(name);
        return root ? root->GetComponent<T>() : nullptr;
    }
    void PreLoadScene(const std::string& name);
    void DestroyScene(const std::string& name);
    void DestroyScenesFrom(const std::string& name);  // with all that lies above it in its stack
    void DestroyInactiveScenes(const Names& exceptList);
    std::string DestroyCurrentStackWithoutDestroyScene();
    static bool IsProgressive(const std::string& name);

    // ---- shields

    void ShieldOn(int index) { ShieldOn(index, m_DefaultShieldColor); }
    void ShieldOn(int index, Color color);
    void ShieldOff();  // those that have no popup above them any more
    bool IsShieldActive(int index) const;
    void ShieldTopOn(float alpha);
    void ShieldTopOff();

    // ---- music, for games whose screens bring their own

    void SetGlobalBgm(const std::string& name) { m_GlobalBgm = name; }
    void ClearGlobalBgm() { m_GlobalBgm.clear(); }
    virtual void PlayBGM(const std::string&) {}
    virtual void StopBGM() {}

    virtual void OnSceneLoad(const Ref<SceneObject>&) {}
    virtual void OnSceneUnload(const Ref<SceneObject>&) {}
    virtual void OnAnimationFinish(const std::string&) {}
    virtual void OnFirstSceneLoad();

    Event<std::string> onScreenStartChange;
    Event<std::string> onSceneFocus;  // in front from now on

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<SSSceneManager>& t);

protected:
    virtual void CreateLoadingsThenLoadFirstScene();

private:
    using Then = std::function<void()>;
    using Turn = std::shared_ptr<void>;  // the last copy ends it

    struct Opening {
        std::string name;
        Value data;
        Listener onActive;
        Listener onDeactive;
        int position = 0;
        float layer = 0;
        bool immediate = false;
        std::string bgm;  // of the scene below
        Then onLoaded;    // before it gets its layer and data
        Then onShown;
        Then onFailed;
    };

    Task<Turn> NextTurn();
    Task<> RunScreen(Opening opening);
    Task<> RunAddScreen(Opening opening);
    Task<> RunPopUp(Opening opening, bool hasShield);
    Task<> RunMenu(Opening opening);
    Task<> RunClose(bool immediate, Callback<> onClosed);
    Task<> RunClosePopup(std::string name, bool immediate, Callback<> onClosed);
    Task<> RunCloseAllPopups();
    Task<> RunBackToScreen();
    Task<> RunReset(Opening opening);

    void Open(Opening opening);
    void Present(const Ref<SceneObject>& root, const std::shared_ptr<const Opening>& opening);
    void ShowScreen(Opening opening, const std::string& former, const Turn& turn);
    void Refuse(const Opening& opening);
    void Hide(const std::string& name, bool immediate, bool mayDestroy, const Then& then);
    void HideStack(const std::string& key);
    void ClosePopup(const std::string& name, bool immediate, const Callback<>& onClosed, const Turn& turn);
    void ClosePopupsAtOnce();
    void CloseTopScreen(bool immediate, const Callback<>& onClosed, const Turn& turn);
    void Focus(const std::string& name);

    void Adopt(const Ref<SceneObject>& root);
    void Activate(const std::string& name);
    void Deactivate(const std::string& name);
    void Forget(const std::string& name);
    void ForgetDestroyed();
    bool IsKeptWhenClosed(const std::string& name) const;
    bool IsSingle(const std::string& name) const;
    bool IsAboveAnother(const std::string& name) const;

    void PlayMotion(const Ref<SceneObject>& root, AnimType type, const Then& then);
    Task<> RunMotion(Ref<SSMotion> motion, std::string name, AnimType type, Then then);
    void MoveTo(const SSMotion& motion, float x) const;
    void Arrange(const Ref<SceneObject>& root, int position, float layer) const;
    Ref<SceneObject> MakeShield(int index);
    void FreeBackKey();
    void MusicOfOpened(const Ref<SSController>& controller, const std::string& inherited);
    void MusicOfReturned(const Ref<SSController>& controller);

    Names& Current() { return m_DictScreen[m_CurrentStackScreen]; }
    std::string Front() const;  // the top popup, else the top screen
    std::string TopScreen() const;

    Names m_StackPopUp;
    std::string m_CurrentStackScreen;  // its key in m_DictScreen; "" is none
    Dictionary<std::string, Names> m_DictScreen;
    Dictionary<std::string, Ref<SceneObject>> m_DictAllScene;
    std::vector<Ref<SceneObject>> m_ListShield;
    Ref<SceneObject> m_Scenes;
    Ref<SceneObject> m_Shields;
    Ref<SceneObject> m_Menu;
    Ref<SceneObject> m_ShieldTop;
    LoadingOverlay loading;
    std::string m_GlobalBgm;
    bool m_IsBusy = false;
    std::uint64_t turnsAsked = 0;
    std::uint64_t turnsGiven = 0;
};

}  // namespace navigation
