/*
 * Shows the home tabs and bars as one view of the view stack. OnSet passes the wanted tab to the
 * content controller, and OnStart brings up the bars and clears away the splash. Between OnEnable
 * and OnDisable the view listens for two messages, either of which closes it.
 */
#include "ui/home/legacy/MergeSceneUI_2.h"

#include "devtools/DeveloperEntry.h"
#include "rankings/RankingsAtHome.h"
#include "ui/home/bars/LayoutController.h"
#include "ui/home/shell/ContentSceneController.h"
#include "ui/home/shell/MergeSceneUGUI.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/SceneManager.h"

namespace home {

REGISTER_COMPONENT(MergeSceneUI_2);

// Over the older shell, for today's home would answer the same messages.
DEVELOPER_ENTRY("Older menus/Home as a view", From::Home, [] {
    const auto scenes = navigation::SceneManager::Instance();
    const auto open = [scenes](const Ref<navigation::SSController>&) {
        scenes->OpenScreen(navigation::Scenes::MergeSceneUI_2);
    };
    if (MergeSceneUGUI::Instance()) return open({});
    scenes->OpenSceneNormal(navigation::Scenes::MergeSceneUI_1, {}, false, false, {scenes, open});
});

void MergeSceneUI_2::Describe(TypeBuilder<MergeSceneUI_2>& t) {
    t.Base<SVView>();
    t.Fields<&MergeSceneUI_2::controlLayout, &MergeSceneUI_2::controlContentScene>();
}

app::MessageBus::Listeners MergeSceneUI_2::Listeners() {
    // Built afresh for both Subscribe and Unsubscribe, so the two calls name the same handlers; a
    // message added here is covered by both.
    return {{app::MessageBusType::CloseMergeScene, {this, &MergeSceneUI_2::OnCloseMergeScene}},
            {app::MessageBusType::OnChangeScene, {this, &MergeSceneUI_2::OnCloseMergeScene}}};
}

void MergeSceneUI_2::OnEnable() {
    SVView::OnEnable();
    app::MessageBus::Subscribe(Listeners());
}

void MergeSceneUI_2::OnDisable() {
    SVView::OnDisable();
    app::MessageBus::Unsubscribe(Listeners());
}

void MergeSceneUI_2::OnSet(const Value& tab) {
    using navigation::MergeSceneType;
    // Opened without a tab, the view passes NONE on and leaves the choice to the controller.
    controlContentScene->InitSceneType(tab.Get<MergeSceneType>(MergeSceneType::NONE), {});
    rankings::RankingsAtHome::Instance()->OnHomeOpened();
}

void MergeSceneUI_2::OnStart() {
    SVView::OnStart();
    // The refresh takes no argument, so the wanted state must be in the field before the call.
    controlLayout->currentState = navigation::MainMenuState::ShowAll;
    controlLayout->RefreshPanelState();
    if (const auto splash = engine::Scenes::FindFirst<SplashSceneUGUI>()) Destroy(splash->Object());
}

}  // namespace home
