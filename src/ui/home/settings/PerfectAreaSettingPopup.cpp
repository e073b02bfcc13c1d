/*
 * Lets the player choose between a fixed and an adaptive perfect line and move the fixed one into
 * place. OnSet loads the stored choice, OnToggle keeps the two toggles opposite, and
 * OnFixedPerfectAreaToggle stores the choice and offers the button for the position. That button
 * opens the arranger, whose scrollbar stores the position as it moves; Done flushes it, and Close
 * applies it to a song that is under way. A second, smaller popup only asks whether the player
 * wants to go to these settings.
 */
#include "ui/home/settings/PerfectAreaSettingPopup.h"

#include "app/LogV2.h"
#include "config/ABTestManager.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "gameplay/core/ChangeSyncLineBaseOnTouch.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "player/session/GlobalService.h"
#include "ui/home/settings/PerfectAreaEventTracking.h"
#include "ui/navigation/MessageBoxDataModel.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {

using app::LogV2;
using navigation::PopupID;
using navigation::SV_Root;
using player::GlobalService;

using Tracking = PerfectAreaEventTracking;

REGISTER_COMPONENT(PerfectAreaSettingPopup);

void PerfectAreaSettingPopup::Describe(TypeBuilder<PerfectAreaSettingPopup>& t) {
    using P = PerfectAreaSettingPopup;
    t.Base<SVView>();
    t.Fields<&P::perfectAreaArrangerRect, &P::perfectArea, &P::scrollbar, &P::setPerfectAreaPositionBtn, &P::onboarding,
             &P::onboardingTextTop, &P::onboardingTextBottom, &P::adaptableToggle, &P::fixToggle, &P::adaptableSToggle,
             &P::fixSToggle>();
    t.Operations<&P::OnToggle, &P::OnFixedPerfectAreaToggle, &P::ButtonSetPosition_OnClick, &P::OnScrollbarValueChanged,
                 &P::ButtonDone_OnClick, &P::ButtonClose_OnClick>();
}

REGISTER_COMPONENT(PerfectAreaOnboardingPopup);

void PerfectAreaOnboardingPopup::Describe(TypeBuilder<PerfectAreaOnboardingPopup>& t) {
    t.Base<SVView>();
    t.Operations<&PerfectAreaOnboardingPopup::ButtonGoToSetting_OnClick,
                 &PerfectAreaOnboardingPopup::ButtonNoThanks_OnClick>();
}

DEVELOPER_ENTRY("Home/Perfect line", From::Home, [] {
    SV_Root::Instance()->LoadPopup(PopupID::PerfectAreaOnboardingPopup, navigation::MessageBoxDataModel());
});

namespace {

// Kept apart from the position of the line, which is stored as a share of the screen height and
// can't be put back into the scrollbar as it is.
constexpr auto lineScrollbarKey = "PREF_PERFECT_LINE_SCROLLBAR_VALUE";
constexpr auto lineHintKey = "PREF_PERFECT_AREA_SETTING_ONBOARDING_SHOWN";

}  // namespace

void PerfectAreaSettingPopup::OnSet(const Value&) {
    // The two caches hold the state last handled for each toggle. OnToggle compares with them, so
    // they must agree with the toggles before the first tap.
    cacheFixOn = GlobalService::Instance()->IsFixedPerfectLine();
    cacheAdaptableOn = !cacheFixOn;
    fixToggle->SetQuiet(cacheFixOn);
    adaptableToggle->SetQuiet(cacheAdaptableOn);
    fixSToggle->SetState(cacheFixOn);
    adaptableSToggle->SetState(cacheAdaptableOn);
    setPerfectAreaPositionBtn->SetActive(cacheFixOn);
    perfectAreaArrangerRect->Object()->SetActive(false);
}

// One of the two is always on: a tap on either turns both.
void PerfectAreaSettingPopup::OnToggle(Ref<Toggle> toggle) {
    const bool isFix = toggle == fixToggle, isOn = toggle->IsOn();
    // The exchange stores the new state and returns the old one; if they are equal, the call ends.
    // This keeps the toggles from calling each other without end: fix going on turns adaptive off,
    // adaptive in turn asks for fix to be on, and a call for that finds it cached as on already.
    if (std::exchange(isFix ? cacheFixOn : cacheAdaptableOn, isOn) == isOn) return;
    // Only the toggle that goes on is logged, so one tap makes one event although both toggles
    // pass through here.
    if (isOn) Tracking::LogPerfectZoneMode(isFix ? Tracking::Mode::fix : Tracking::Mode::adaptive);
    (isFix ? fixSToggle : adaptableSToggle)->SetState(isOn);
    (isFix ? adaptableToggle : fixToggle)->Set(!isOn);
}

void PerfectAreaSettingPopup::OnFixedPerfectAreaToggle(bool isOn) {
    setPerfectAreaPositionBtn->SetActive(isOn);
    Settings::SetInt("PREF_IS_FIXED_PERFECT_LINE", isOn);
}

void PerfectAreaSettingPopup::ButtonSetPosition_OnClick() {
    Tracking::LogChangePerfectPosClick();
    perfectAreaArrangerRect->Object()->SetActive(true);
    scrollbar->SetQuiet(Settings::GetFloat(lineScrollbarKey));
    // A value of exactly 0.5 belongs to the upper text, so one of the two texts is active and
    // never both.
    onboardingTextTop->SetActive(scrollbar->Value() <= 0.5f);
    onboardingTextBottom->SetActive(scrollbar->Value() > 0.5f);
    // The hint appears on the first visit, or on each visit if the test configuration asks for it.
    // The key is written only the first time and flushed at once, without waiting for Done.
    const bool isFirstTime = Settings::GetInt(lineHintKey) == 0;
    onboarding->SetActive(isFirstTime ||
                          config::ABTestManager::Instance()->abPerfectLineOptimization().alwaysShowOnboardingSetting);
    if (!isFirstTime) return;
    Settings::SetInt(lineHintKey, 1);
    Settings::Flush();
}

void PerfectAreaSettingPopup::OnScrollbarValueChanged() {
    onboarding->SetActive(false);
    // Reads where perfectArea stands now, so it must already have followed the scrollbar. The
    // height is stored as a share of the screen: 480 on a screen 1920 high becomes 0.25.
    const float y = SV_Root::Instance()->svCamera->WorldToScreen(perfectArea->Object()->Position()).y;
    Settings::SetFloat("PREF_PERFECT_LINE_POSITION", y / static_cast<float>(Screen::Height()));
    Settings::SetFloat(lineScrollbarKey, scrollbar->Value());
}

void PerfectAreaSettingPopup::ButtonDone_OnClick() {
    Tracking::LogChangePerfectPosDone();
    perfectAreaArrangerRect->Object()->SetActive(false);
    // The scrollbar handler stores its values at each movement without flushing; this does it once
    // for all of them.
    Settings::Flush();
}

void PerfectAreaSettingPopup::OnKeyBack() {
    // With the arranger open, the back key leaves only the arranger, the way Done does; a second
    // press then closes the popup.
    perfectAreaArrangerRect->Object()->IsActive() ? ButtonDone_OnClick() : ButtonClose_OnClick();
}

void PerfectAreaSettingPopup::ButtonClose_OnClick() {
    OnClose();
    const auto core = gameplay::GamePlayCore::Instance();
    // Outside a song there is no game scene to change. Within one, the line is placed first and
    // the lanes are then set up again with the tile set in use.
    if (!core || !core->gamePlaySceneController) return;
    gameplay::ChangeSyncLineBaseOnTouch::SetPerfectAreaPosition();
    core->gamePlaySceneController->setLaneDefault(core->gamePlaySceneController->GetTileSet());
}

void PerfectAreaOnboardingPopup::OnSet(const Value& opened) {
    // The record is not used for anything else, so a wrong one brings a warning and the popup
    // opens all the same.
    if (!opened.Exactly<navigation::MessageBoxDataModel>()) LogV2::LogWarning("Data is null!");
}

void PerfectAreaOnboardingPopup::ButtonGoToSetting_OnClick() {
    Tracking::LogPerfectZonePopupClick(Tracking::Status::setting);
    // This popup is closed before the settings are loaded, so that they don't open over it.
    OnClose();
    SV_Root::Instance()->LoadScreen(PopupID::PerfectAreaSettingPopup);
}

void PerfectAreaOnboardingPopup::ButtonNoThanks_OnClick() {
    Tracking::LogPerfectZonePopupClick(Tracking::Status::close);
    OnClose();
}

}  // namespace home
