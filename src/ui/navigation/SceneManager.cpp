/*
 * Turns requests for a screen, a popup or a menu state into calls on the scene stack or the view
 * root, and remembers where the player is. A screen request passes from OpenScene through Change,
 * which may wait for a sound or an animation, to OnProgressChangeScene, which moves CurrentScene
 * and BeforeScene on before it asks the stack. The stack answers through an Opened callback, and
 * an empty controller undoes the move. Leaving a game takes a detour by the menu scene. Popups
 * that wait sit in a static list that is mirrored in a file.
 */
#include "ui/navigation/SceneManager.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/ScenePopupTracking.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/app/App.h"
#include "engine/data/Localization.h"
#include "engine/draw/PicturesAhead.h"
#include "engine/motion/After.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "ui/home/bars/MenuSceneUGUI.h"
#include "ui/home/shell/MergeSceneUGUI.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/stack/SSSceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace navigation {

using app::LogV2;
using app::LogV2Type;
using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(SceneManager);

// Keyed by scene name, because the stack reports the focused scene by name. A scene without an
// entry leaves the menu as it was.
Static<Dictionary<std::string, MainMenuState>> SceneManager::menuStateByScene;
// Kept in order of registration; ShowPopUpWithFlow picks the lowest flow itself.
// RegisterPopupFlowShow keeps it to one entry for each flow.
Static<std::vector<ModelPopUpShowWithFlow>> SceneManager::listPopUpStack;

void Describe(EnumBuilder<StackPopUpShowFlow>& e) {
    using enum StackPopUpShowFlow;
    e.Values<Test, DailyQuestPopup, BattleRankingPromotePopup, AlbumPromotePopup, SagaPromotePopup, PopularSongPopup,
             DailyRewardPopUp, Rating, FirstAdsReward, DailyAdsOffer, SpecialGift, LogInFB, HalloweenPopup,
             NotificationsEventPopup>();
}

void ModelPopUpShowWithFlow::Describe(TypeBuilder<ModelPopUpShowWithFlow>& t) {
    using M = ModelPopUpShowWithFlow;
    // The callback is not listed, so it is not saved, and an entry read back from the file has an
    // empty one.
    t.Fields<&M::scene, &M::flow, &M::data>();
}

void SceneManager::Describe(TypeBuilder<SceneManager>& t) { t.Base<MonoSingleton>(); }

// Can run again: the table is rebuilt from nothing, which drops what ChangeStateMenuForScene has
// set, and the waiting popups are replaced by those in the file.
void SceneManager::Initialize() {
    using enum Scenes;
    *menuStateByScene = {};
    menuStateByScene->Set(GetName(ResultUI), MainMenuState::ShowTopBar);
    for (const auto scene : {RoomPlayer, GamePlayOnline, OnlMainGameSyncOp3, OnlMainGame, LevelRanking, Lobby})
        menuStateByScene->Set(GetName(scene), MainMenuState::HideAll);
    if (const auto stack = Stack()) stack->onSceneFocus.AddOnce(this, &SceneManager::OnSceneOpened);
    LoadPopupFlow();
    // Has to follow LoadPopupFlow, since it drops an entry that an earlier run has saved. Only the
    // list changes here; the file follows with the next WritePopupFlow.
    RemovePopupFlowShow(PopularSongPopup);
}

Ref<SSSceneManager> SceneManager::Stack() { return *SSSceneManager::m_Instance; }

namespace {

// A preview sounds on while the player looks through songs.
bool KeepsPreview(const std::string& scene) {
    // Matches a part of the name, so "MergeSceneUI" covers MergeSceneUI_1, MergeSceneUI_2 and
    // MergeSceneUI_3 alike.
    const auto has = [&](std::string_view part) { return scene.find(part) != scene.npos; };
    return has("SongList") || has("MergeSceneUI") || has("SettingUI");
}

}  // namespace

// ---- screens

void SceneManager::OpenScene(Scenes scene, Value data, bool playAnm, bool force, Opened onLoaded) {
    analytics::ScenePopupTracking::StoreCurrentScene(GetName(scene));
    // The caller's callback comes first and OnSceneLoaded after it. A scene that could not be
    // shown still reaches the callback, with no controller, but is not announced as loaded.
    const Opened opened(this, [onLoaded, scene](const Ref<SSController>& controller) {
        Guarded([&] { onLoaded(controller); });
        if (controller) MessageBus::Announce({MessageBusType::OnSceneLoaded, scene});
    });
    // Sent before anything is decided, so a request that Change drops because the scene is already
    // current is announced too.
    MessageBus::Announce({MessageBusType::OnChangeScene, scene});
    if (force) {
        // A forced change skips the check for the current scene, the detour by the menu and any
        // wait.
        OnProgressChangeScene(scene, std::move(data), opened);
    } else if (IsGamePlay(CurrentScene)) {
        LoadMenu(scene, std::move(data), opened, {});
    } else {
        Change(scene, std::move(data), playAnm, opened);
    }
}

void SceneManager::OpenSceneNormal(Scenes scene, Value data, bool playAnm, bool, Opened onLoaded) {
    MessageBus::Announce({MessageBusType::OnChangeScene, scene});
    if (scene == Scenes::MergeSceneUI_1) {
        // Data that is not a tab, or no data at all, means the song list. From here on the scene
        // is opened with a plain MergeSceneType.
        const auto tab =
            data.Is<MergeSceneType>() ? data.Get<MergeSceneType>(MergeSceneType::SONGLIST) : MergeSceneType::SONGLIST;
        // The home scene is already there, so only its tab changes: nothing is loaded, and
        // onLoaded is not called.
        if (CurrentScene == scene) {
            LogV2::Log(LogV2Type::SCENE_TRANSITION, "tab " + ToText(tab));
            if (const auto home = home::MergeSceneUGUI::Instance()) home->OpenObjecScene(tab, {});
            return;
        }
        data = tab;
    }
    Change(scene, std::move(data), playAnm, onLoaded);
}

// Chooses how long to wait: 0.3 seconds for a game, so that its start sound is heard, 0.12 for an
// animated change, otherwise none. CurrentScene stays the old one during the wait, so a second
// request for the same scene gets past the first check and is stopped in ChangeLater.
void SceneManager::Change(Scenes scene, Value data, bool playAnm, Opened onLoaded) {
    if (scene == CurrentScene) return;
    if (IsGamePlay(scene)) {
        const auto audio = songs::AudioEffectManager::Instance();
        audio->StopBG(true, false);
        audio->PlayGoToGame();
        ChangeLater(scene, std::move(data), 0.3f, onLoaded);
    } else if (playAnm) {
        onSceneChange.Raise(scene);
        ChangeLater(scene, std::move(data), 0.12f, onLoaded);
    } else {
        OnProgressChangeScene(scene, std::move(data), onLoaded);
    }
    // Done at once, even while the change itself still waits.
    if (!KeepsPreview(GetName(scene))) songs::PlaySongPreviewManager::Instance()->Reset();
}

// In real time, for the game may stand still while it is left.
Task<> SceneManager::ChangeLater(Scenes scene, Value data, float seconds, Opened onLoaded) {
    // Asked for before the wait, so that the pause in front of a game is put to use.
    if (IsGamePlay(scene)) ReadPicturesAhead(GetName(scene));
    co_await RealSeconds(seconds, LifeToken());
    // Of two requests for GamePlay within the wait, the first makes it current, and the second
    // then finds it current and does nothing.
    if (scene != CurrentScene) OnProgressChangeScene(scene, std::move(data), onLoaded);
}

void SceneManager::OnProgressChangeScene(Scenes scene, Value data, Opened onLoaded) {
    // The inner exchange makes the new scene current and yields the old one, the outer puts that
    // into BeforeScene and yields the one before it. With ModeMenu before and MergeSceneUI_3
    // current, opening END gives END current, MergeSceneUI_3 before and ModeMenu in
    // sceneBeforeThat.
    sceneBeforeThat = std::exchange(BeforeScene, std::exchange(CurrentScene, scene));
    const auto name = GetName(scene);
    if (const auto stack = Stack())
        stack->Screen(name, std::move(data), {this, [this, scene, onLoaded](const Ref<SSController>& controller) {
                                                  // Comes before onLoaded, so that the caller already
                                                  // finds the old scene current again.
                                                  if (!controller) TakeBack(scene);
                                                  onLoaded(controller);
                                              }});
    analytics::AnalyticsHelper::LogOpenScene(name);

    // The music asks which scene is current.
    const auto audio = songs::AudioEffectManager::Instance();
    if (IsGamePlay(scene)) {
        // Change has stopped the music on its own route, but a forced change arrives here
        // directly.
        audio->StopBG(true, false);
        SV_Root::Instance()->CloseAllPopup();  // what has come since the song was chosen
    } else if (scene != Scenes::IntroScene && scene != Scenes::SplashScreen) {
        audio->PlayBGwithCache(nullptr, 3);
    }
}

// It could not be shown, so the player is still where he was, and may try again.
void SceneManager::TakeBack(Scenes scene) {
    // Undoes the exchange: with END failed, MergeSceneUI_3 becomes current again and ModeMenu the
    // one before. If another change has overtaken the failed one, CurrentScene is left alone.
    if (CurrentScene == scene) CurrentScene = std::exchange(BeforeScene, sceneBeforeThat);
    // The overtaken case: the failed scene has moved on into BeforeScene, and the scene that came
    // before it takes its place.
    if (BeforeScene == scene) BeforeScene = sceneBeforeThat;
    // Whoever left has covered the screen, and nobody else would uncover it.
    if (SmoothSwichScene::IsInstanceValid()) SmoothSwichScene::Instance()->Show(false, 0.2f);
}

void SceneManager::SetSmoothChangeToMainGame() {
    MessageBus::Announce({MessageBusType::OnMergeSceneShowLoading});
    // Opens 0.01 seconds after the announcement instead of within the same call.
    After(this, 0.01, [this] { OpenScene(Scenes::GamePlay); });
}

// The same delay without the loading message; "replay" reaches the game scene as its data.
void SceneManager::SetSmoothChangeToMainGameRepLay() {
    After(this, 0.01, [this] { OpenScene(Scenes::GamePlay, "replay"); });
}

void SceneManager::CloseScene() {
    MessageBus::Announce({MessageBusType::OnPopupClose});
    if (const auto stack = Stack()) stack->Close(false);
    --popUpActive;
}

// ---- popups

void SceneManager::OpenPopup(Scenes popup, Value data) {
    MessageBus::Announce({MessageBusType::OnPopupOpen});
    // A popup with a view goes to SV_Root under the view's name, which may differ: RewardAdUIPopup
    // is shown by RewardAdUIPopupNew. The others are scenes on the stack, and only these are
    // logged and counted here.
    if (const auto* view = InfoPrefabs::ScenesMapper().Find(popup)) {
        SV_Root::Instance()->LoadPopup(*view, std::move(data), false);
    } else {
        analytics::AnalyticsHelper::LogOpenScene(GetName(popup));
        if (const auto stack = Stack()) stack->PopUp(GetName(popup), std::move(data), CountingDown());
        // Counted when asked for, not when shown. Should the stack report failure within the call,
        // the count runs 0, -1, 0 and still comes out right.
        ++popUpActive;
    }
}

// Goes straight to the stack without looking for a view, and sends no OnPopupOpen.
void SceneManager::OpenPopupNoShield(Scenes popup, Value data) {
    analytics::AnalyticsHelper::LogOpenScene(GetName(popup));
    if (const auto stack = Stack()) stack->PopUpNoShield(GetName(popup), std::move(data), CountingDown());
    ++popUpActive;
}

// Takes back the count of a popup that failed. One that did open stays counted until CloseScene or
// ClosePopupWithName lowers it.
SceneManager::Opened SceneManager::CountingDown() {
    return {this, [this](const Ref<SSController>& controller) {
                if (!controller) --popUpActive;
            }};
}

void SceneManager::OpenScreen(Scenes popup, Value data) {
    MessageBus::Announce({MessageBusType::OnPopupOpen});
    if (const auto* view = InfoPrefabs::ScenesMapper().Find(popup))
        SV_Root::Instance()->LoadScreen(*view, std::move(data));
}

void SceneManager::ClosePopupWithName(std::string_view name) {
    if (const auto stack = Stack()) stack->ClosePopupWithName(std::string(name), false);
    --popUpActive;
}

void SceneManager::CloseAllPopup() {
    if (const auto stack = Stack()) stack->CloseAllPopupok();
}

// Asks the stack itself, whereas IsPopUpShow goes by popUpActive, which rises as soon as a popup
// is requested.
bool SceneManager::HasPopup() {
    const auto stack = Stack();
    return stack && stack->M_StackPopUp() > 0;
}

void SceneManager::QuitGame() {
    MessageBoxDataModel box;
    box.title = Localization::Get("364");
    box.messageYes = Localization::Get("365");
    box.messageNo = Localization::Get("366");
    box.yesLeaves = true;
    box.message = Localization::Get("367");
    // Quitting hangs on the Yes button alone; opening the box ends nothing.
    box.OnYesButtonClicked = {this, [] { App::Quit(); }};
    OpenPopup(Scenes::MessageBoxPopupNew, box);
}

// ---- waiting and the back key

void SceneManager::SetLoadingVisible(bool isActive, float _timeOut, Callback<> _callback, bool isLockScene) {
    const auto stack = Stack();
    if (!stack) return;
    if (!isActive) return stack->HideLoading(false);
    // Without a configuration the zero is passed on as it is. A time-out given by the caller, such
    // as 1, is kept.
    if (_timeOut == 0)
        if (const auto settings = config::ConfigManager::Instance()->configs) _timeOut = settings->timeOutLoading;
    stack->ShowLoading(0.5f, _timeOut, _callback, 0.5f, isLockScene);
}

bool SceneManager::GetIsLoadingShield() {
    const auto stack = Stack();
    return stack && stack->GetIsLoadingShield();
}

void SceneManager::KeyBackCall() {
    const auto stack = Stack();
    // The key is swallowed while a change, a loading shield or blockBackBtn holds the screen.
    if (blockBackBtn || !stack || stack->M_IsBusy() || stack->GetIsLoadingShield()) return;
    // A popup goes first, so leaving ModeMenu from under one takes two presses. On other screens
    // without a popup nothing happens.
    if (HasPopup()) {
        CloseScene();
    } else if (CurrentScene == Scenes::ModeMenu) {
        OpenScene(Scenes::MergeSceneUI_1, MergeSceneType::SOCIAL);
    }
}

// ---- the menu

void SceneManager::LoadMenu(Scenes scene, Value data, Opened onLoaded, Opened onMenuLoaded) {
    const auto stack = Stack();
    if (!stack) return OpenSceneNormal(scene, std::move(data), false, false, onLoaded);
    // The target travels with the menu as its data. It is copied, not moved, because the fallback
    // below needs it again.
    const home::MenuSceneUGUI::Data next{.nextScene = scene, .onNextSceneLoaded = onLoaded, .data = data};
    stack->LoadMenu2(GetName(Scenes::MainMenu_OP3), next, {this, [=, this](const Ref<SSController>& menu) {
                                                               // Without a menu nobody else would go on.
                                                               if (!menu)
                                                                   OpenSceneNormal(scene, data, false, false, onLoaded);
                                                               // Told in either case, with an empty controller when
                                                               // the menu has failed and the target was opened
                                                               // directly.
                                                               onMenuLoaded(menu);
                                                           }});
}

void SceneManager::LoadMenu() { LoadMenuFirst({}); }

void SceneManager::LoadMenuFirst(Opened onActive) {
    if (const auto stack = Stack()) stack->LoadMenu(GetName(Scenes::MainMenu_OP3), "first", onActive);
}

// Until this has been called mainMenu is empty, and SetMenuState, SetMenuBtn and SwitchTabMenu do
// nothing.
void SceneManager::RegisterMenu(Ref<home::MenuSceneUGUI> menu) {
    mainMenu = std::move(menu);
    isMenuReady = true;
}

void SceneManager::SetMenuState(MainMenuState _state) {
    if (mainMenu) mainMenu->SetMenuState(_state);
}

void SceneManager::SetMenuBtn(MergeSceneType typeSceneMerge) {
    if (mainMenu) mainMenu->SetMenuBtn(typeSceneMerge);
}

void SceneManager::ChangeStateMenuForScene(Scenes scene, MainMenuState state) {
    // Changes only scenes that Initialize has entered: Lobby can be given another state,
    // MergeSceneUI_1 is ignored.
    if (auto* known = menuStateByScene->Find(GetName(scene))) *known = state;
}

void SceneManager::SwitchTabMenu(bool isSonglist) {
    if (mainMenu) mainMenu->SwitchTab(isSonglist);
}

void SceneManager::SwitchTabMenu(MergeSceneType type) {
    if (mainMenu) mainMenu->SwitchTab(type);
}

void SceneManager::OnSceneOpened(std::string sceneName) {
    if (const auto* state = menuStateByScene->Find(sceneName)) SetMenuState(*state);
}

void SceneManager::RegisterSVRoot(std::string_view view) {
    // Sets the current scene without touching BeforeScene. A view that belongs to no scene counts
    // as IntroScene.
    CurrentScene = InfoPrefabs::SceneOf(view).value_or(Scenes::IntroScene);
}

// ---- waiting popups

void SceneManager::RegisterPopupFlowShow(Scenes scene, StackPopUpShowFlow flow, Value data, Callback<> callback) {
    auto& waiting = *listPopUpStack;
    auto entry = std::ranges::find(waiting, flow, &ModelPopUpShowWithFlow::flow);
    // A flow that already waits keeps its scene and its place; only data and callback are
    // replaced. The file is not written here but when a popup is shown or completed, or the app
    // pauses.
    if (entry == waiting.end()) entry = waiting.insert(entry, {scene, flow, {}, {}});
    entry->data = std::move(data);
    entry->callback = callback;
}

bool SceneManager::ShowPopUpWithFlow() {
    auto& waiting = *listPopUpStack;
    // The lowest number wins: of Rating 10, DailyQuestPopup 1 and SpecialGift 14, DailyQuestPopup
    // is shown first.
    const auto first = std::ranges::min_element(waiting, {}, &ModelPopUpShowWithFlow::flow);
    if (first == waiting.end()) return false;
    // Copied because erase ends the element's life. It leaves the list before the callback runs,
    // so the callback may register the same flow anew.
    const auto next = *first;
    waiting.erase(first);
    OpenPopup(next.scene, next.data);
    Guarded([&] { next.callback(); });
    // Written after the callback, so the file lacks the popup just opened but has whatever the
    // callback added.
    WritePopupFlow();
    return true;
}

// Drops a flow without showing it, for a popup that was seen some other way. An unknown flow is no
// error.
void SceneManager::CompletedPopupFlow(StackPopUpShowFlow popupStack) {
    auto& waiting = *listPopUpStack;
    const auto entry = std::ranges::find(waiting, popupStack, &ModelPopUpShowWithFlow::flow);
    if (entry != waiting.end()) waiting.erase(entry);
    WritePopupFlow();
}

void SceneManager::RemovePopupFlowShow(Scenes popup) {
    auto& waiting = *listPopUpStack;
    const auto entry = std::ranges::find(waiting.rbegin(), waiting.rend(), popup, &ModelPopUpShowWithFlow::scene);
    // Removes one entry, the latest with this scene. A reverse iterator's base lies one element
    // further on, hence the step: in A, B, C with B found, base is C and the next one's base is B.
    if (entry != waiting.rend()) waiting.erase(std::next(entry).base());
}

void SceneManager::SavePopupFlow(bool pauseStatus) {
    // Resuming comes through here as well and has nothing to save.
    if (!pauseStatus) return;
    LogV2::Log("save popup flow: " + PopupFlowText());
    WritePopupFlow();
}

void SceneManager::OnPauseApp(bool paused) { SavePopupFlow(paused); }

// Of what a popup is opened with only plain values outlast the program.
std::string SceneManager::PopupFlowText() {
    auto entries = ToJson(ValueTypeOf<std::vector<ModelPopUpShowWithFlow>>(), &*listPopUpStack);
    // Numbers and strings such as 3 or "second" stay; objects and lists become null, so such a
    // popup comes back without its data.
    for (auto& entry : entries.EditItems())
        if (entry["data"].IsObject() || entry["data"].IsList()) entry.Set("data", nullptr);
    return entries.Write();
}

void SceneManager::WritePopupFlow() {
    // LoadPopupFlow undoes these steps in reverse, so the encoding has to change in both places
    // together.
    assets::FileUtilities::SaveFile(assets::FileUtilities::EncodeData(PopupFlowText()), CACHE_LISTPOPUP_SHOW);
}

void SceneManager::LoadPopupFlow() {
    // Cleared first, so a missing or empty file leaves no popups waiting.
    listPopUpStack->clear();
    const auto file = assets::FileUtilities::LoadFile(CACHE_LISTPOPUP_SHOW);
    if (file && !file->empty())
        assets::FileUtilities::JsonDeserialize(assets::FileUtilities::DecodeData(*file), *listPopUpStack);
}

}  // namespace navigation
