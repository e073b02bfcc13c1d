// Ways to those operations and popups of analytics that no screen leads to.
#include "analytics/collector/CorAnalyticsManager.h"
#include "analytics/telemetry/FPS.h"
#include "analytics/telemetry/FPSTracker.h"
#include "analytics/telemetry/KX_Analytics.h"
#include "app/registry/Singleton.h"
#include "devtools/DeveloperEntry.h"
#include "devtools/sandboxes/CorSDKExample.h"
#include "devtools/sandboxes/ServicesSandbox.h"
#include "engine/scene/Scenes.h"
#include "social/FacebookSDKHelper.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"

namespace devtools {

DEVELOPER_ENTRY("Sandboxes/Shared services", From::Home, [] { OpenSandbox("CorSDKExample"); });

namespace {

// For buttons whose popup takes the sandbox's place. These operations call no Say, because the
// label that would show the answer closes with the sandbox. Without data, the new popup is handed
// an empty Value.
void OpenInPlaceOfSandbox(const SandboxTrial& trial, navigation::Scenes popup, Value data = {}) {
    trial.popup->OnClose();
    navigation::SceneManager::Instance()->OpenPopup(popup, std::move(data));
}

}  // namespace

SERVICES_SANDBOX_BUTTON("Analytics: typed funnel event", [](const SandboxTrial& trial) {
    analytics::KX_Analytics::LogEventFunnel(trial.typed);
    // No handler is passed to the call above, so this confirms that it was made, not that it
    // succeeded.
    trial.Say("posted; the answer goes to the log");
});

// The typed text serves three times: as the event, as a value in the user's record and as the
// campaign.
SERVICES_SANDBOX_BUTTON("Analytics: typed event, record and campaign", [](const SandboxTrial& trial) {
    using analytics::CorAnalytics::CorAnalyticsManager;
    CorAnalyticsManager::Emit(trial.typed, 1);
    // Follows Emit so that the new event is already there to be flushed; the record and the
    // campaign come after this flush.
    CorAnalyticsManager::Instance()->FlushEvents(0);
    CorAnalyticsManager::RecordUser({{"typed", trial.typed}}, {}, {{"from", "sandbox"}});
    CorAnalyticsManager::Instance()->Attribute(trial.typed);
    trial.Say("queued");
});

SERVICES_SANDBOX_BUTTON("Analytics: frame rate on or off", [](const SandboxTrial&) {
    const auto overlays = Scenes::FindAll<analytics::FPS>();
    // The first overlay speaks for all of them: if it is disabled they are shown, if it is enabled
    // they are hidden. Where no overlay is found, the call asks for hidden.
    analytics::FPS::SetVisible(!overlays.empty() && !overlays.front()->IsEnabled());
});

// Once to begin, once more for the report.
SERVICES_SANDBOX_BUTTON("Analytics: measured frames", [](const SandboxTrial&) {
    const auto tracker = analytics::FPSTracker::Instance();
    // Whether the tracker's object is active is all that tells the two taps apart. An active one
    // is hidden and the operation ends here; otherwise the tracker is enabled for the main menu
    // and then shown.
    if (tracker->Object()->IsActive()) return tracker->HideTracker();
    tracker->EnableTracker(analytics::FPSTracker::GAMECONTEXT_MAIN_MENU);
    tracker->ShowTracker();
});

SERVICES_SANDBOX_BUTTON("Social: example event", [](const SandboxTrial& trial) {
    app::Singleton::FacebookSDKHelper->LogExampleEvent(1);
    trial.Say("sent");
});

SERVICES_SANDBOX_BUTTON("Identity: player id to the log", [](const SandboxTrial& trial) {
    // Nothing is called on the new component, so the logging is left to it. Each tap adds another
    // one to the popup's object.
    trial.popup->Object()->AddComponent<TestCorPassport>();
    trial.Say("see the log");
});

// This target is a sandbox opened by name, not a popup of SceneManager, so OpenInPlaceOfSandbox
// does not fit; the order is the same, closing first.
SERVICES_SANDBOX_BUTTON("Identity: the shared services", [](const SandboxTrial& trial) {
    trial.popup->OnClose();
    OpenSandbox("CorSDKExample");
});

SERVICES_SANDBOX_BUTTON("Permission: storage", [](const SandboxTrial& trial) {
    OpenInPlaceOfSandbox(trial, navigation::Scenes::ConfirmPermission);
});

SERVICES_SANDBOX_BUTTON("Permission: system settings", [](const SandboxTrial& trial) {
    OpenInPlaceOfSandbox(trial, navigation::Scenes::GotoPermissionSetting);
});

// Unlike the two permission popups above, this one is given its title and text, which travel as
// MessagePopupData inside the Value.
SERVICES_SANDBOX_BUTTON("Permission: before tracking", [](const SandboxTrial& trial) {
    OpenInPlaceOfSandbox(
        trial, navigation::Scenes::ATTConsentPromptPopup,
        navigation::MessagePopup::MessagePopupData{.title = "One question",
                                                   .content = "Your device will ask whether the game may track you."});
});

}  // namespace devtools
