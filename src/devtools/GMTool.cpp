/*
 * Shows and hides the developers' panel, opens its pages and feeds its log view. ShowGM is the
 * gate: it sets the instance and the commands, and until it has run the corner presses are
 * ignored. The visible part is made on demand by Pages(), which the other methods go through. Log
 * lines are gathered in listLog by a listener that UpdateLog attaches, and each refresh builds the
 * view anew from that list.
 */
#include "devtools/GMTool.h"

#include "analytics/telemetry/FPS.h"
#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/remote/GameConfigModel.h"
#include "devtools/commands/GMCommand.h"
#include "devtools/commands/GMCommands.h"
#include "devtools/panel/LogPages.h"
#include "devtools/panel/PanelPages.h"
#include "devtools/screens/QueryEvent.h"
#include "engine/base/Time.h"
#include "engine/device/StandardInput.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/InputField.h"
#include "social/notifications/NotificationPages.h"

namespace devtools {

REGISTER_COMPONENT(GMTool);

void GMTool::Describe(TypeBuilder<GMTool>& t) {
    t.Base<Component>();
    t.Fields<&GMTool::isUseGM, &GMTool::limitLog>();
    t.Operations<&GMTool::ProcessGM>();
}

void GMTool::OnCreate() {
    // The overlay does not exist yet at this point, so the toggle makes it.
    if (app::Singleton::GameConfigManager()->GameInfo()->ShowFPSCounter()) TogglePerfOverlay();
}

void GMTool::OnFrame() {
    for (const auto& line : StandardInput::TakeLines()) GMCommands::Run(line);
}

// ---- showing and hiding

Ref<PanelPages> GMTool::Pages() {
    if (!objShowGM) {
        objShowGM = PanelPages::Make("developer/panel", Object());
        // The panel can first be made while it is hidden, for instance by a log refresh, and must
        // not appear then.
        objShowGM->SetActive(isShow);
    }
    return objShowGM->GetComponent<PanelPages>();
}

// Only this wakes the panel and its commands. Being made does not, for a downloaded template can name any component.
void GMTool::ShowGM(bool shown) {
    instance = this;
    // The commands are shared by all instances, so the provider is registered once, however often
    // the panel is shown.
    if (!*cmdInstance) {
        cmdInstance = std::make_shared<GMCommand>();
        ConsoleCommands::AddCommandProvider(*cmdInstance);
    }
    // Set before Pages(), which reads it when it makes the panel.
    isShow = shown;
    if (shown) Pages();
    Show(objShowGM, shown);
}

void GMTool::Open() {
    ShowGM(true);
    ShowLogType(isShowLogFull);
}

void GMTool::OnKeyBack() { Pages()->OnKeyBack(); }

void GMTool::ProcessGM() {
    // A panel that was not woken by ShowGM, or has been replaced by another, ignores the presses.
    if (!isUseGM || Instance().Get() != this) return;
    const auto now = static_cast<float>(Time::Real());
    // The exchange stores this press and yields the one before. Presses at 10.0, 10.3 and 10.6
    // count 0, 1 and 2, and the third opens the panel; a gap of 0.5 seconds or more starts again
    // at 0.
    timePress = now - std::exchange(lastTimePress, now) < 0.5f ? timePress + 1 : 0;
    if (timePress < 2) return;
    // Forgets the last press, so that a fourth quick one starts a new series and does not open the
    // panel again.
    lastTimePress = 0;
    Open();
}

// ---- its screens

Ref<SceneObject> GMTool::ShowPage(const std::string& page) {
    Open();
    return Pages()->ShowPage(page);
}

void GMTool::AB_back() { Pages()->ClosePage(); }

void GMTool::QueryEvent() { ShowPage("developer/query")->GetComponent<devtools::QueryEvent>()->Show(); }

void GMTool::ShowTestLocalNotification() {
    ShowPage("developer/test_notification")->GetComponent<social::TestLocalNotification>()->Show();
}

void GMTool::ShowTestIngamePopup() {
    if (const auto panel = Instance()) panel->ShowPage("developer/test_ingame_popup");
}

// ---- over the game

void GMTool::GM_ShowGameplaySupport() {
    if (!gameplayUIObj) gameplayUIObj = PanelPages::Make("developer/gameplay", Object());
    gameplayUIObj->SetActive(true);
}

void GMTool::TogglePerfOverlay() {
    // The first call makes the overlay, which counts as showing it; later calls flip it.
    if (_perfOverlayInstance) return _perfOverlayInstance->SetActive(!_perfOverlayInstance->IsActive());
    _perfOverlayInstance = Instantiate("developer/performance", Object());
}

bool GMTool::IsFPSShown() {
    const auto counter = Scenes::FindFirst<analytics::FPS>();
    return counter && counter->IsEnabled();
}

void GMTool::GM_ToggleFPS() { analytics::FPS::SetVisible(!IsFPSShown()); }

void GMTool::GM_OffFPS() {
    // The counter is searched for until it is found once. Its object is then kept, so the next
    // call flips the same object back.
    if (const auto counter = fps_obj ? nullptr : Scenes::FindFirst<analytics::FPS>()) fps_obj = counter->Object();
    if (fps_obj) fps_obj->SetActive(!fps_obj->IsActive());
}

// ---- the log and the command line

void GMTool::Capture(const LogEntry& entry) {
    // Plain lines are stored without their stack; warnings, errors and exceptions keep theirs.
    listLog.push_back({entry.text, entry.kind == LogKind::Info ? "" : entry.stack.Text(), entry.kind});
}

void GMTool::UpdateLog() {
    // Detached while the view is built, so that lines logged meanwhile do not enter the list being
    // read. Removing first also keeps repeated refreshes from attaching the listener twice.
    Log::OnEntry.Remove(this, &GMTool::Capture);
    Pages()->log->ShowLines(LogPage::LinesOf(listLog, logInfo, limitLog, isShowLogFull), isShowLogFull);
    Log::OnEntry.Add(this, &GMTool::Capture);
}

void GMTool::ShowLogType(bool full) {
    isShowLogFull = full;
    UpdateLog();
}

void GMTool::OnLogFilterChange(int filter) {
    logInfo = filter;
    UpdateLog();
}

void GMTool::ShowReporter() {
    app::LogV2::Log("zzz start show reporter");
    ShowGM(true);
    Pages()->ShowTab(PanelTab::Log);
}

void GMTool::SaveLog() { app::LogV2::SaveLog(); }

void GMTool::Command() {
    // Settings that are not there yet do not block a command; loaded ones do when IS_USE_GM is
    // off.
    const auto& settings = config::ConfigManager::Instance()->configs;
    if (settings && !settings->IS_USE_GM) return app::LogV2::Log("gm is ignore");
    const auto line = Pages()->log->inputField->Text();
    if (line.empty()) return app::LogV2::Log("Input command are empty");
    Log::Warning(ConsoleCommands::ExecuteCommand(line));
}

}  // namespace devtools
