#include "ui/navigation/SceneManager.h"

#include "app/MessageBus.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace navigation {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(SceneManager);

Static<Dictionary<std::string, MainMenuState>> SceneManager::menuStateByScene;
Static<std::vector<ModelPopUpShowWithFlow>> SceneManager::listPopUpStack;

void Describe(EnumBuilder<StackPopUpShowFlow>& e) {
    using enum StackPopUpShowFlow;
    e.Values<Test, DailyQuestPopup, BattleRankingPromotePopup, AlbumPromotePopup, SagaPromotePopup, PopularSongPopup,
             DailyRewardPopUp, Rating, FirstAdsReward, DailyAdsOffer, SpecialGift, LogInFB, HalloweenPopup,
             NotificationsEventPopup>();
}

void ModelPopUpShowWithFlow::Describe(TypeBuilder<ModelPopUpShowWithFlow>& t) {
    using M = ModelPopUpShowWithFlow;
    t.Fields<&M::scene, &M::flow, &M::data>();
}

void SceneManager::Describe(TypeBuilder<SceneManager>& t) { t.Base<MonoSingleton>(); }

void SceneManager::Initialize() {}

// ---- screens

void SceneManager::OpenScene(Scenes scene, Value data, bool, bool, Opened onLoaded) {
    MessageBus::Announce({MessageBusType::OnChangeScene, scene});
    if (scene != CurrentScene) OnProgressChangeScene(scene, std::move(data), onLoaded);
}

void SceneManager::OpenSceneNormal(Scenes scene, Value data, bool playAnm, bool force, Opened onLoaded) {
    OpenScene(scene, std::move(data), playAnm, force, onLoaded);
}

void SceneManager::OnProgressChangeScene(Scenes scene, Value, Opened) {
    BeforeScene = std::exchange(CurrentScene, scene);
}

void SceneManager::SetSmoothChangeToMainGame() {
    MessageBus::Announce({MessageBusType::OnMergeSceneShowLoading});
    OpenScene(Scenes::GamePlay);
}

void SceneManager::SetSmoothChangeToMainGameRepLay() { OpenScene(Scenes::GamePlay, "replay"); }

void SceneManager::CloseScene() {
    MessageBus::Announce({MessageBusType::OnPopupClose});
    --popUpActive;
}

// ---- popups

void SceneManager::OpenPopup(Scenes popup, Value data) {
    MessageBus::Announce({MessageBusType::OnPopupOpen});
    if (const auto* view = InfoPrefabs::ScenesMapper().Find(popup))
        SV_Root::Instance()->LoadPopup(*view, std::move(data), false);
    else
        OpenPopupNoShield(popup, std::move(data));
}

void SceneManager::OpenPopupNoShield(Scenes, Value) { ++popUpActive; }

void SceneManager::OpenScreen(Scenes popup, Value data) {
    MessageBus::Announce({MessageBusType::OnPopupOpen});
    if (const auto* view = InfoPrefabs::ScenesMapper().Find(popup))
        SV_Root::Instance()->LoadScreen(*view, std::move(data));
}

void SceneManager::ClosePopupWithName(std::string_view) { --popUpActive; }
void SceneManager::CloseAllPopup() {}
bool SceneManager::HasPopup() { return false; }
void SceneManager::QuitGame() { OpenPopup(Scenes::MessageBoxPopupNew, MessageBoxDataModel()); }

void SceneManager::SetLoadingVisible(bool isActive, float, Callback<>, bool) { blockBackBtn = isActive; }
bool SceneManager::GetIsLoadingShield() { return false; }
void SceneManager::KeyBackCall() {}

// ---- the menu

void SceneManager::LoadMenu(Scenes scene, Value data, Opened onLoaded, Opened) {
    OpenSceneNormal(scene, std::move(data), false, false, onLoaded);
}
void SceneManager::LoadMenu() {}
void SceneManager::LoadMenuFirst(Opened) {}
void SceneManager::RegisterMenu(Ref<home::MenuSceneUGUI> menu) {
    mainMenu = std::move(menu);
    isMenuReady = true;
}
void SceneManager::SetMenuState(MainMenuState) {}
void SceneManager::SetMenuBtn(MergeSceneType) {}
void SceneManager::ChangeStateMenuForScene(Scenes, MainMenuState) {}
void SceneManager::SwitchTabMenu(bool) {}
void SceneManager::SwitchTabMenu(MergeSceneType) {}
void SceneManager::OnSceneOpened(std::string) {}
void SceneManager::RegisterSVRoot(std::string_view view) {
    CurrentScene = InfoPrefabs::SceneOf(view).value_or(Scenes::IntroScene);
}

// ---- waiting popups

void SceneManager::RegisterPopupFlowShow(Scenes scene, StackPopUpShowFlow flow, Value data, Callback<> callback) {
    auto& waiting = *listPopUpStack;
    auto entry = std::ranges::find(waiting, flow, &ModelPopUpShowWithFlow::flow);
    if (entry == waiting.end()) entry = waiting.insert(entry, {scene, flow, {}, {}});
    entry->data = std::move(data);
    entry->callback = callback;
}

bool SceneManager::ShowPopUpWithFlow() {
    auto& waiting = *listPopUpStack;
    const auto first = std::ranges::min_element(waiting, {}, &ModelPopUpShowWithFlow::flow);
    if (first == waiting.end()) return false;
    const auto next = *first;
    waiting.erase(first);
    OpenPopup(next.scene, next.data);
    next.callback();
    return true;
}

void SceneManager::CompletedPopupFlow(StackPopUpShowFlow flow) {
    std::erase_if(*listPopUpStack, [&](const auto& entry) { return entry.flow == flow; });
}

void SceneManager::RemovePopupFlowShow(Scenes popup) {
    std::erase_if(*listPopUpStack, [&](const auto& entry) { return entry.scene == popup; });
}

void SceneManager::SavePopupFlow(bool) {}

}  // namespace navigation
