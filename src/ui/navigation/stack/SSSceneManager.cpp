/*
 * Keeps stacks of screens and a pile of popups, and moves scenes in and out of them. m_DictScreen
 * holds the names of each stack from bottom to top, m_CurrentStackScreen is the key of the one in
 * use, m_StackPopUp lies over it, and m_DictAllScene gives the roots. Apart from the menu, a
 * request to open or close first waits for its turn in NextTurn, so that two never change the
 * lists at once. Opening goes through Open and Present, closing through Hide; their callbacks
 * carry the turn along until the movement is over.
 */
#include "ui/navigation/stack/SSSceneManager.h"

#include "ads/platform/RewardedVideos.h"
#include "app/LogV2.h"
#include "engine/ui/Button.h"
#include "engine/ui/Touches.h"
#include "events/news/IngamePopupSystem.h"
#include "ui/navigation/Scenes.h"
#include "ui/navigation/stack/SSApplication.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/buttons/NavigationButtons.h"

namespace navigation {

using app::LogV2;

REGISTER_COMPONENT(SSSceneManager);

Static<Ref<SSSceneManager>> SSSceneManager::m_Instance;

void Describe(EnumBuilder<UIType>& e) { e.Values<UIType::uGUI, UIType::nGUI>(); }

void SSSceneManager::Describe(TypeBuilder<SSSceneManager>& t) {
    using S = SSSceneManager;
    t.Base<Component>();
    t.Fields<&S::m_UIType, &S::m_LoadingSceneName, &S::m_FirstSceneName, &S::m_HomeSceneName, &S::m_DefaultShieldColor,
             &S::m_SceneDistance, &S::m_IsLoadAsync, &S::m_ClearOnLoad, &S::m_IsAllAdditive, &S::m_NotAdditiveSceneList,
             &S::m_DontDestroySceneList, &S::DEPTH_DISTANCE, &S::SHIELD_TOP_INDEX>();
}

namespace {

bool Contains(const std::vector<std::string>& names, const std::string& name) {
    return std::ranges::find(names, name) != names.end();
}

template <class Hook>
void Tell(const Ref<SSController>& controller, Hook hook) {
    // A scene may have no controller; then there is nobody to tell.
    if (controller) Guarded([&] { hook(*controller); });
}

}  // namespace

void SSSceneManager::OnCreate() {
    m_Instance = this;
    // Screens are opened by way of a single load, which would otherwise take the manager away, and
    // with it the scenes kept below it.
    engine::Scenes::KeepAcrossScenes(Object());
    m_Scenes = SceneObject::Make("Scenes", Object());
    m_Shields = SceneObject::Make("Shields", Object());
    loading.onGone = {this, &SSSceneManager::FreeBackKey};
    CreateLoadingsThenLoadFirstScene();
}

void SSSceneManager::OnFirstSceneLoad() {
    if (!m_FirstSceneName.empty()) Screen(m_FirstSceneName);
}

// ---- turns

Task<SSSceneManager::Turn> SSSceneManager::NextTurn() {
    // Turns are given in the order in which they were asked for. With turnsGiven at 4, number 5
    // waits until m_IsBusy falls, and number 6 also until 5 has had its turn.
    const auto number = ++turnsAsked;
    while (m_IsBusy || turnsGiven + 1 != number) co_await FrameEnd(LifeToken());
    ++turnsGiven;
    m_IsBusy = true;
    // Done at the start of a turn, so that what follows does not work with names whose scenes are
    // gone.
    ForgetDestroyed();
    // The turn ends when its last copy goes. A callback that runs later has to capture it, or the
    // next request starts in the middle of this one's animation. The manager may be gone by then,
    // hence the check of self.
    co_return Turn(this, [self = Ref<SSSceneManager>(this)](void*) {
        if (self) self->m_IsBusy = false;
    });
}

// ---- screens

void SSSceneManager::Screen(std::string name, Value data, Listener onActive, Listener onDeactive) {
    RunScreen({.name = std::move(name), .data = std::move(data), .onActive = onActive, .onDeactive = onDeactive});
}

Task<> SSSceneManager::RunScreen(Opening opening) {
    const auto turn = co_await NextTurn();
    const auto name = opening.name;
    const auto former = m_CurrentStackScreen;
    if (name == former) {
        // BackToScreen asks for a turn of its own and gets it once this one is over. Awaiting it
        // here would block both for good.
        if (Current().size() > 1) BackToScreen();
        co_return;
    }
    // IsAboveAnother leaves out the stack that this screen itself began, so a stack that was kept
    // can be opened again.
    if (IsAboveAnother(name) || Contains(m_StackPopUp, name)) {
        LogV2::LogWarning("This screen was added to stack!");
        Refuse(opening);
        co_return;
    }
    // Checked before anything is changed: a wrong name leaves the present screen as it is.
    if (!GetRoot(name) && !engine::Scenes::Exists(name)) {
        LogV2::LogError("There is no scene " + name);
        Refuse(opening);
        co_return;
    }

    m_CurrentStackScreen = name;
    // A stack that was kept still has its names, perhaps with other screens above this one; a new
    // stack begins with this name alone.
    if (Current().empty()) Current().push_back(name);
    onScreenStartChange.Raise(name);
    // With m_ClearOnLoad the old stack goes before the new screen loads; otherwise it stays until
    // the new one can be seen.
    if (m_ClearOnLoad) HideStack(former);
    // It sweeps away what scenes have left outside of their roots.
    SSApplication::LoadLevel(
        GetName(Scenes::SSEmpty), false, false,
        {this, [this, opening, former, turn](const Ref<SceneObject>&) { ShowScreen(opening, former, turn); }});
}

void SSSceneManager::ShowScreen(Opening opening, const std::string& former, const Turn& turn) {
    const auto name = opening.name;
    const auto top = Current().empty() ? name : Current().back();
    // On top means a new stack, or a kept one of a single screen: both go through Open. A kept
    // stack such as {A, B} has B on top, and is only woken further down.
    if (top == name) {
        opening.immediate = true;
        opening.onShown = [this, former, turn] {
            if (!m_ClearOnLoad) HideStack(former);
        };
        // Back to the former stack if it is still there. It has to be woken only with
        // m_ClearOnLoad, since otherwise it was never hidden.
        opening.onFailed = [this, name, former, turn] {
            m_DictScreen.Remove(name);
            m_CurrentStackScreen = m_DictScreen.Has(former) ? former : "";
            if (!m_ClearOnLoad) return;
            // The former stack was destroyed when it was hidden, so there is nothing to go back
            // to. GoHome waits for a turn of its own.
            if (m_CurrentStackScreen.empty()) return GoHome();
            Activate(TopScreen());
            Focus(TopScreen());
        };
        Open(std::move(opening));
        return;
    }
    if (!m_ClearOnLoad) HideStack(former);
    Activate(top);
    const auto controller = GetController(top);
    Tell(controller, [](SSController& screen) { screen.OnFocus(true); });
    Tell(controller, [](SSController& screen) { screen.OnShow(); });
    onSceneFocus.Raise(top);
    if (controller) MusicOfOpened(controller, controller->CurrentBgm);
}

// Puts away the popups and a whole stack without animation. Its bottom screen decides for all: if
// that one is kept, the others stay loaded too and the stack keeps its names, ready to come back.
void SSSceneManager::HideStack(const std::string& key) {
    ClosePopupsAtOnce();
    const auto names = m_DictScreen.Get(key);
    if (names.empty()) return;
    // Asked while the controller can still be found.
    const bool isKept = IsKeptWhenClosed(names.front());
    Hide(names.back(), true, false, {});
    if (isKept) return;
    // From the top down, over a copy of the names, since DestroyScene takes them out of the stack.
    // What may not be destroyed stays loaded, but loses its stack in the Remove below.
    std::for_each(names.rbegin(), names.rend(), [&](const std::string& name) { DestroyScene(name); });
    m_DictScreen.Remove(key);
}

void SSSceneManager::AddScreen(std::string name, Value data, Listener onActive, Listener onDeactive) {
    RunAddScreen({.name = std::move(name), .data = std::move(data), .onActive = onActive, .onDeactive = onDeactive});
}

Task<> SSSceneManager::RunAddScreen(Opening opening) {
    const auto turn = co_await NextTurn();
    const auto name = opening.name;
    if (m_DictScreen.Has(name) || IsAboveAnother(name) || Contains(m_StackPopUp, name)) {
        LogV2::LogWarning("This screen was added to stack!");
        Refuse(opening);
        co_return;
    }
    if (m_CurrentStackScreen.empty()) {
        LogV2::LogWarning("Main screen is not exist, can't add this screen above!");
        Refuse(opening);
        co_return;
    }
    const auto covered = TopScreen();
    const auto count = static_cast<int>(Current().size());
    // With one screen in the stack the new one gets position -3 and layer 1 / DEPTH_DISTANCE +
    // 0.3, with two -4 and 2 / DEPTH_DISTANCE + 0.3. The menu has -1, and popups begin at 1.
    opening.position = -count - 2;
    opening.layer = static_cast<float>(count) / static_cast<float>(DEPTH_DISTANCE) + 0.3f;
    if (const auto below = GetController(covered)) opening.bgm = below->CurrentBgm;
    // The covered screen leaves while the new one comes. Both callbacks hold the turn, so it lasts
    // until the slower movement has ended.
    opening.onLoaded = [this, covered, turn] {
        Tell(GetController(covered), [](SSController& screen) { screen.OnFocus(false); });
        PlayMotion(GetRoot(covered), AnimType::HIDE_BACK, [this, covered, turn] { Deactivate(covered); });
    };
    opening.onShown = [this, name, turn] {
        // Makes IsKeptWhenClosed hold for an added screen, unless it loads as a single scene:
        // closing it then leaves it loaded.
        if (const auto controller = GetController(name)) controller->IsCache = true;
        // The name joins the stack only now, so a failed load has nothing to take back here.
        Current().push_back(name);
    };
    Open(std::move(opening));
}

void SSSceneManager::BackToScreen() { RunBackToScreen(); }

Task<> SSSceneManager::RunBackToScreen() {
    const auto turn = co_await NextTurn();
    if (m_CurrentStackScreen.empty()) co_return;
    const bool hadPopups = !m_StackPopUp.empty();
    ClosePopupsAtOnce();
    // The popups took the focus from the screen, and ClosePopupsAtOnce does not give it back.
    if (Current().size() == 1 && hadPopups) Focus(TopScreen());
    // One screen above the bottom goes with its animation; of several, say three above it, all go
    // at once.
    if (Current().size() == 2) {
        CloseTopScreen(false, {}, turn);
    } else {
        while (Current().size() > 1) CloseTopScreen(true, {}, turn);
    }
}

void SSSceneManager::Reset(Value data, Listener onActive, Listener onDeactive) {
    RunReset({.data = std::move(data), .onActive = onActive, .onDeactive = onDeactive});
}

Task<> SSSceneManager::RunReset(Opening opening) {
    const auto turn = co_await NextTurn();
    if (m_CurrentStackScreen.empty()) co_return;
    ClosePopupsAtOnce();
    // Copied first, as destroying the bottom screen clears m_CurrentStackScreen through Forget.
    opening.name = m_CurrentStackScreen;
    const auto names = Current();
    std::for_each(names.rbegin(), names.rend(), [&](const std::string& name) { DestroyScene(name); });
    // The current stack has to be let go, or RunScreen would take the request for the screen that
    // is already there and open nothing.
    m_DictScreen.Remove(std::exchange(m_CurrentStackScreen, ""));
    RunScreen(std::move(opening));
}

void SSSceneManager::GoHome() {
    // Going home from home, or without a home, means leaving the game.
    if (m_HomeSceneName.empty() || TopScreen() == m_HomeSceneName) return Quit();
    Screen(m_HomeSceneName);
}

void SSSceneManager::Quit() { LogV2::Log("Quit: Please override this"); }

// ---- popups

void SSSceneManager::PopUp(std::string name, Value data, Listener onActive, Listener onDeactive) {
    RunPopUp({.name = std::move(name), .data = std::move(data), .onActive = onActive, .onDeactive = onDeactive}, true);
}

void SSSceneManager::PopUpNoShield(std::string name, Value data, Listener onActive, Listener onDeactive) {
    RunPopUp({.name = std::move(name), .data = std::move(data), .onActive = onActive, .onDeactive = onDeactive}, false);
}

Task<> SSSceneManager::RunPopUp(Opening opening, bool hasShield) {
    const auto turn = co_await NextTurn();
    const auto name = opening.name;
    if (Contains(m_StackPopUp, name) || m_DictScreen.Has(name) || IsAboveAnother(name)) {
        LogV2::LogError("This popup was added to stack!");
        LogV2::LogError("Can't open popup: " + name);
        Refuse(opening);
        co_return;
    }
    // Taken before the new name is in the list, as Front would then give the popup itself.
    const auto covered = GetController(Front());
    const int count = M_StackPopUp();
    if (hasShield) ShieldOn(count);
    m_StackPopUp.push_back(name);
    // The first popup gets position and layer 1, the second 2.
    opening.position = count + 1;
    opening.layer = static_cast<float>(count + 1);
    if (covered) opening.bgm = covered->CurrentBgm;
    // What lies below keeps its focus until the popup has fully come.
    opening.onShown = [covered, turn] { Tell(covered, [](SSController& below) { below.OnFocus(false); }); };
    opening.onFailed = [this, name, turn] {
        std::erase(m_StackPopUp, name);
        ShieldOff();
    };
    Open(std::move(opening));
}

void SSSceneManager::ClosePopup(const std::string& name, bool immediate, const Callback<>& onClosed, const Turn& turn) {
    // Out of the list before the movement starts, so that Front, when it has ended, gives what is
    // in front without this popup. It need not be the topmost one.
    std::erase(m_StackPopUp, name);
    Hide(name, immediate, true, [this, onClosed, turn] {
        ShieldOff();
        Focus(Front());
        Guarded([&] { onClosed(); });
    });
}

// Gives the focus to nobody: a caller whose screen stays has to call Focus itself.
void SSSceneManager::ClosePopupsAtOnce() {
    while (!m_StackPopUp.empty()) {
        const auto name = m_StackPopUp.back();
        m_StackPopUp.pop_back();
        Hide(name, true, true, {});
    }
    ShieldOff();
}

void SSSceneManager::CloseAllPopupok() { RunCloseAllPopups(); }

Task<> SSSceneManager::RunCloseAllPopups() {
    const auto turn = co_await NextTurn();
    if (m_StackPopUp.empty()) co_return;
    ClosePopupsAtOnce();
    Focus(Front());
}

// ---- closing

void SSSceneManager::Close(bool immediate, Callback<> onClosed) { RunClose(immediate, std::move(onClosed)); }

Task<> SSSceneManager::RunClose(bool immediate, Callback<> onClosed) {
    const auto turn = co_await NextTurn();
    // Popups go before screens, and the bottom screen is not closed this way. If nothing can be
    // closed, onClosed is not called.
    if (!m_StackPopUp.empty()) {
        ClosePopup(Front(), immediate, onClosed, turn);
    } else if (!m_CurrentStackScreen.empty() && Current().size() > 1) {
        CloseTopScreen(immediate, onClosed, turn);
    }
}

void SSSceneManager::ClosePopupWithName(std::string name, bool immediate, Callback<> onClosed) {
    RunClosePopup(std::move(name), immediate, std::move(onClosed));
}

Task<> SSSceneManager::RunClosePopup(std::string name, bool immediate, Callback<> onClosed) {
    const auto turn = co_await NextTurn();
    if (Contains(m_StackPopUp, name)) ClosePopup(name, immediate, onClosed, turn);
}

// Needs at least two screens in the stack. The top one goes while the one below comes back, and
// the turn lasts until both movements have ended.
void SSSceneManager::CloseTopScreen(bool immediate, const Callback<>& onClosed, const Turn& turn) {
    const auto name = TopScreen();
    Current().pop_back();
    const auto below = TopScreen();
    Hide(name, immediate, true, [onClosed, turn] { Guarded([&] { onClosed(); }); });
    Activate(below);
    PlayMotion(GetRoot(below), immediate ? AnimType::NO_ANIM : AnimType::SHOW_BACK,
               [this, below, turn] { Focus(below); });
}

void SSSceneManager::Hide(const std::string& name, bool immediate, bool mayDestroy, const Then& then) {
    const auto controller = GetController(name);
    // The controller hears that it loses the focus and is hidden before the movement; the object
    // is switched off, and perhaps destroyed, after it.
    Tell(controller, [](SSController& scene) { scene.OnFocus(false); });
    Tell(controller, [](SSController& scene) { scene.OnHide(); });
    PlayMotion(GetRoot(name), immediate ? AnimType::NO_ANIM : AnimType::HIDE, [this, name, mayDestroy, then] {
        // Before DestroyScene, so that the OnDeactive listener still gets its controller.
        Deactivate(name);
        if (mayDestroy && !IsKeptWhenClosed(name)) DestroyScene(name);
        if (then) then();
    });
}

void SSSceneManager::Focus(const std::string& name) {
    if (name.empty()) return;
    const auto controller = GetController(name);
    Tell(controller, [](SSController& scene) { scene.OnFocus(true); });
    onSceneFocus.Raise(name);
    if (controller) MusicOfReturned(controller);
}

// ---- the menu

void SSSceneManager::LoadMenu(std::string name, Value, Listener onActive, Listener onDeactive) {
    // The data is not handed on here; LoadMenu2 does that.
    RunMenu({.name = std::move(name), .onActive = onActive, .onDeactive = onDeactive});
}

void SSSceneManager::LoadMenu2(std::string name, Value data, Listener onActive, Listener onDeactive) {
    RunMenu({.name = std::move(name), .data = std::move(data), .onActive = onActive, .onDeactive = onDeactive});
}

// The menu takes no turn and enters no stack. DestroyInactiveScenes therefore counts it as
// inactive, and a caller who wants to keep it has to name it in the exceptList.
Task<> SSSceneManager::RunMenu(Opening opening) {
    co_await FrameEnd(LifeToken());
    opening.position = -1;
    opening.layer = 0.8f;
    opening.immediate = true;
    opening.onLoaded = [this, name = opening.name] { m_Menu = GetRoot(name); };
    Open(std::move(opening));
}

void SSSceneManager::ShowMenu() {
    if (m_Menu) m_Menu->SetActive(true);
}

void SSSceneManager::HideMenu() {
    if (m_Menu) m_Menu->SetActive(false);
}

// ---- opening a scene, whatever it is

void SSSceneManager::Open(Opening details) {
    const auto opening = std::make_shared<const Opening>(std::move(details));
    // A scene that is still loaded is shown again without a load.
    if (const auto root = GetRoot(opening->name)) return Present(root, opening);
    // SSApplication loads the large scenes progressively only if it knows a manager.
    SSApplication::sceneManager = this;
    SSApplication::LoadLevel(opening->name, m_IsLoadAsync, !IsSingle(opening->name),
                             {this, [this, opening](const Ref<SceneObject>& root) {
                                  if (root) {
                                      Adopt(root);
                                      Present(root, opening);
                                  } else {
                                      // The lists are put right first, and then the caller hears
                                      // of the failure.
                                      if (opening->onFailed) opening->onFailed();
                                      Refuse(*opening);
                                  }
                              }});
}

// Its data reaches a new scene before its OnStart.
void SSSceneManager::Present(const Ref<SceneObject>& root, const std::shared_ptr<const Opening>& opening) {
    const auto controller = GetController(opening->name);
    if (controller) {
        // Set before Activate, which calls OnActive and empties it.
        controller->OnActive = opening->onActive;
        controller->OnDeactive = opening->onDeactive;
    }
    Activate(opening->name);
    // Runs before the new scene moves, so a covered screen leaves at the same time.
    if (opening->onLoaded) opening->onLoaded();
    Arrange(root, opening->position, opening->layer);
    Tell(controller, [&](SSController& scene) { scene.OnSet(opening->data); });
    PlayMotion(root, opening->immediate ? AnimType::NO_ANIM : AnimType::SHOW, [this, controller, opening] {
        // From here on the scene counts as shown. onShown comes last, after the controller and the
        // listeners of onSceneFocus have heard of it.
        Tell(controller, [](SSController& scene) { scene.OnFocus(true); });
        Tell(controller, [](SSController& scene) { scene.OnShow(); });
        onSceneFocus.Raise(opening->name);
        if (controller) MusicOfOpened(controller, opening->bgm);
        if (opening->onShown) opening->onShown();
    });
}

void SSSceneManager::Refuse(const Opening& opening) {
    // A null controller tells the caller that nothing was opened.
    Guarded([&] { opening.onActive(nullptr); });
}

void SSSceneManager::Activate(const std::string& name) {
    const auto controller = GetController(name);
    // The listener is taken out before it is called, so it hears of one opening only, even if it
    // wakes the same scene again.
    Tell(controller, [&](SSController& scene) { std::exchange(scene.OnActive, {})(controller); });
    if (const auto root = GetRoot(name)) root->SetActive(true);
}

void SSSceneManager::Deactivate(const std::string& name) {
    // These scenes stay active when they are closed, and their OnDeactive is not called.
    if (Contains(m_DontDestroySceneList, name)) return;
    const auto controller = GetController(name);
    Tell(controller, [&](SSController& scene) { std::exchange(scene.OnDeactive, {})(controller); });
    if (const auto root = GetRoot(name)) root->SetActive(false);
}

// ---- the back key

// It closes one thing, the one in front: this is the order in which they lie over each other.
void SSSceneManager::OnFrame() {
    if (!Touches::WasKeyPressed(Key::Back)) return;
    // The key does nothing during an ad, a wait or a turn, so it cannot queue a second closing
    // behind one that is still moving.
    if (ads::RewardedVideos::Current().IsShowing() || loading.IsShown() || m_IsBusy) return;
    if (TutorialStepSystem::IsRunning()) return TutorialStepSystem::End();
    const auto views = engine::Scenes::FindFirst<SV_Root>();
    const auto overlays = views ? views->Layer(TypeView::OVERLAY) : nullptr;
    const auto overlay = overlays ? overlays->GetCurrentView() : nullptr;
    if (overlay && !overlay->ignoreFade) return overlay->OnKeyBack();  // a note dims nothing, and goes by itself
    if (views && views->HavePopup()) return views->OnKeyBack();
    if (*events::IngamePopupSystem::IsShowing) return events::IngamePopupSystem::Instance()->OnKeyBack();
    const Ref<SVView> screen = *SV_Root::currentScreenView;
    if (views && views->HaveScreen() && screen) return screen->OnKeyBack();
    const auto front = GetController(Front());
    if (!front) return Close();
    // A BackKeyButton in the front scene goes before the controller's own OnKeyBack.
    const auto sheets = GetRoot(Front())->GetAllInChildren<BackKeyButton>();  // the last one is painted over the others
    sheets.empty() ? front->OnKeyBack() : sheets.back()->GetComponent<Button>()->Click();
}

// ---- what is loaded

void SSSceneManager::PreLoadScene(const std::string& name) {
    if (GetRoot(name)) return;
    SSApplication::sceneManager = this;
    // Loads additively and leaves the scene switched off. If the same scene is already on its way,
    // both callers share that load.
    SSApplication::LoadLevel(name, m_IsLoadAsync, true, {this, [this](const Ref<SceneObject>& root) {
                                                             // It may have been opened in the meantime.
                                                             if (!root || GetRoot(root->Name())) return;
                                                             Adopt(root);
                                                             root->SetActive(false);
                                                         }});
}

void SSSceneManager::DestroyScene(const std::string& name) {
    const auto root = GetRoot(name);
    if (!root || Contains(m_DontDestroySceneList, name)) return;
    // Told while the root still exists and its name is still known.
    Guarded([&] { OnSceneUnload(root); });
    Forget(name);
    Destroy(root);
}

void SSSceneManager::DestroyScenesFrom(const std::string& name) {
    if (!GetRoot(name)) return LogV2::LogWarning("No exist scene to destroy: " + name);
    if (Contains(m_StackPopUp, name)) return LogV2::Log("This pop up is active now: " + name);
    // Goes through a copy, since DestroyScene changes m_DictScreen. For B in a sleeping stack {A,
    // B, C}, C goes first and then B, while A stays. Popups and the current stack are left alone.
    for (const auto& [key, names] : Dictionary(m_DictScreen)) {
        if (!Contains(names, name)) continue;
        if (key == m_CurrentStackScreen)
            return LogV2::Log("Can't destroy this scene. It's in an active stack: " + name);
        for (auto above = names.rbegin(); *above != name; ++above) DestroyScene(*above);
        break;
    }
    DestroyScene(name);
}

void SSSceneManager::DestroyInactiveScenes(const Names& exceptList) {
    const auto destroy = [&](const std::string& name) {
        // The root is checked again, because an earlier step may have destroyed this scene along
        // with its stack.
        if (!Contains(exceptList, name) && !IsSceneInAnyStack(name) && GetRoot(name)) DestroyScenesFrom(name);
    };
    // Whole stacks first, from their top down; the second pass takes what lies in no stack.
    for (const auto& [key, names] : Dictionary(m_DictScreen)) destroy(key);
    for (const auto& [name, root] : Dictionary(m_DictAllScene)) destroy(name);
}

// Makes the top screen the bottom of a stack of its own: {A, B} under the key A becomes {B} under
// the key B. A stays loaded, but belongs to no stack.
std::string SSSceneManager::DestroyCurrentStackWithoutDestroyScene() {
    const auto top = TopScreen();
    m_DictScreen.Remove(m_CurrentStackScreen);
    m_CurrentStackScreen = top;
    if (!top.empty()) Current().push_back(top);
    return top;
}

void SSSceneManager::Forget(const std::string& name) {
    m_DictAllScene.Remove(name);
    // Without this, SSApplication could still answer the next request with the old root.
    SSApplication::OnUnloaded(name);
    std::erase(m_StackPopUp, name);
    for (const auto& [key, names] : Dictionary(m_DictScreen)) {
        if (!Contains(names, name)) continue;
        std::erase(m_DictScreen[key], name);
        // The copy still has its old size, so 1 means that the stack is empty now. From {A, B}
        // without A there remains {B}, still under the key A.
        if (names.size() > 1) continue;
        m_DictScreen.Remove(key);
        if (key == m_CurrentStackScreen) m_CurrentStackScreen.clear();
    }
}

// Screens that clear up when they open destroy others without asking.
void SSSceneManager::ForgetDestroyed() {
    // A reference to a destroyed object counts as null, though its name is still in the
    // dictionary.
    for (const auto& [name, root] : Dictionary(m_DictAllScene))
        if (!root) Forget(name);
    ShieldOff();
}

bool SSSceneManager::IsSceneActive(const std::string& name) const {
    const auto root = GetRoot(name);
    return root && root->IsActive();
}

bool SSSceneManager::IsSceneInAnyStack(const std::string& name) const {
    // Looks at the popups and the current stack; a name in a sleeping stack gives false.
    return Contains(m_StackPopUp, name) || Contains(m_DictScreen.Get(m_CurrentStackScreen), name);
}

bool SSSceneManager::IsAboveAnother(const std::string& name) const {
    // A screen at the bottom of the stack that bears its own name does not count.
    return std::ranges::any_of(m_DictScreen,
                               [&](const auto& stack) { return stack.first != name && Contains(stack.second, name); });
}

Ref<SceneObject> SSSceneManager::GetRoot(const std::string& name) const { return m_DictAllScene.Get(name); }

Ref<SSController> SSSceneManager::GetController(const std::string& name) const {
    const auto root = GetRoot(name);
    // Found in a scene that is switched off too, which Activate needs to call the listener before
    // the root wakes.
    return root ? root->GetInChildren<SSController>(true) : nullptr;
}

std::string SSSceneManager::Front() const { return m_StackPopUp.empty() ? TopScreen() : m_StackPopUp.back(); }

std::string SSSceneManager::TopScreen() const {
    const auto* names = m_DictScreen.Find(m_CurrentStackScreen);
    return names && !names->empty() ? names->back() : "";
}

bool SSSceneManager::IsSingle(const std::string& name) const {
    return !m_IsAllAdditive && Contains(m_NotAdditiveSceneList, name);
}

bool SSSceneManager::IsKeptWhenClosed(const std::string& name) const {
    const auto controller = GetController(name);
    // A scene without a controller is kept, one with a controller if its IsCache says so. Scenes
    // that load as single ones are not kept in either case.
    return !IsSingle(name) && (!controller || controller->IsCache);
}

// Asked by SSApplication::Load, which holds these back until they are nearly ready and shows their
// progress on the splash.
bool SSSceneManager::IsProgressive(const std::string& name) {
    using enum Scenes;
    return name == GetName(MergeSceneUI_1) || name == GetName(MergeSceneUI_3) || name == GetName(OnBoarding);
}

}  // namespace navigation
