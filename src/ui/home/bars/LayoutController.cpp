/*
 * Shows and hides the two bars by one state, and works out whether enough songs have been started
 * for the bottom bar. A state comes in through InitState or the bus, is kept in currentState and
 * is applied by RefreshPanelState. The count of songs is read in one helper, which the static
 * rules and HomeBottomBarController share.
 */
#include "ui/home/bars/LayoutController.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"

namespace home {

using app::LogV2;
using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(LayoutController);
REGISTER_COMPONENT(MainMenuGUI);
REGISTER_COMPONENT(HomeBottomBarController);

namespace {

// None where the game does not ask for a number of songs.
std::optional<bool> HasStartedEnoughSongs() {
    const auto& hidden = app::Singleton::FeatureConfig()->HideHome;
    if (!hidden.IsEnabled()) return {};
    // Reaching the number is enough: with SongStart at 3, two songs give false and three give
    // true.
    return player::GlobalService::Instance()->CountSongStart() >= hidden.Config().SongStart;
}

}  // namespace

void LayoutController::Describe(TypeBuilder<LayoutController>& t) {
    using L = LayoutController;
    t.Base<Component>();
    t.Fields<&L::animTop, &L::animBot, &L::currentState>();
}

void LayoutController::OnEnable() {
    MessageBus::Subscribe(MessageBusType::SetMainMenuState, {this, &LayoutController::SetState});
}

void LayoutController::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::SetMainMenuState, {this, &LayoutController::SetState});
}

void LayoutController::SetState(const app::Message& message) {
    const auto state = message.data.Get<MainMenuState>();
    // A message without a state is logged and leaves the bars as they are.
    if (!state) {
        LogV2::LogError("obj null, set state layout error");
    } else if (*state != currentState) {
        // Reached only for a new state; a direct call of InitState applies even the same one
        // again.
        InitState(*state);
    }
}

void LayoutController::InitState(MainMenuState state) {
    currentState = state;
    RefreshPanelState();
}

void LayoutController::RefreshPanelState() {
    using enum MainMenuState;
    // Relies on the order of the enum: a state placed before HideAll or after ShowAll is refused,
    // and neither bar moves.
    if (currentState < HideAll || currentState > ShowAll)
        return LogV2::LogError("Fail to set State MainMenu, currentState : " + ToText(currentState));
    if (animTop) animTop->SetActiveLocal(currentState == ShowTopBar || currentState == ShowAll);
    if (!animBot) return;
    if (currentState == HideAll) return animBot->SetActive(false);
    // HideAll has returned above, so of the accepted states only ShowTopBar hides the bottom bar
    // here.
    animBot->SetActiveLocal(currentState != ShowTopBar);
}

// No answer counts as enough songs, so nothing is hidden while the feature is off.
bool LayoutController::IsHomeHidden() { return !HasStartedEnoughSongs().value_or(true); }

bool LayoutController::HidesBottomBar() {
    return IsHomeHidden() || player::PlayerDataService::Instance()->IsHideBottomBar();
}

void MainMenuGUI::Describe(TypeBuilder<MainMenuGUI>& t) {
    t.Base<Component>();
    t.Fields<&MainMenuGUI::top, &MainMenuGUI::bot>();
}

void HomeBottomBarController::OnCreate() {
    // Decided once, at creation; with no answer the object keeps the state it had.
    if (const auto enough = HasStartedEnoughSongs()) Object()->SetActive(*enough);
}

}  // namespace home
