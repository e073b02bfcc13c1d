/*
 * Changes a running game through toggles and sliders, which write to Time, to GMTool's shared
 * values and to the bound GamePlayCore. OnEnable puts this panel into Api, and Setup binds the
 * panel found there to a core. Until then the handlers that need a core leave the game alone.
 * Where code moves a control it uses SetQuiet and, if the game must follow, calls the handler
 * itself.
 */
#include "devtools/screens/GMGameplay.h"

#include "app/MessageBus.h"
#include "devtools/GMTool.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "gameplay/core/GamePlayCore.h"

namespace devtools {

REGISTER_COMPONENT(GMGameplay);

namespace {

constexpr auto FlickDistanceKey = "MIN_SWIPE_DISTANCE_KEY";

// Two decimals, so 1 shows as 1.00.
void ShowSliderValue(const Ref<Label>& label, float value) { label->SetText(Format("{0:0.00}", value)); }

}  // namespace

void GMGameplay::Describe(TypeBuilder<GMGameplay>& t) {
    using G = GMGameplay;
    t.Base<Component>();
    t.Fields<&G::autoToggle, &G::showDebugToggle, &G::touchAssistant, &G::TouchCountToggle, &G::showGreenBG,
             &G::speedSlider, &G::sizeSlider, &G::offsetSlider, &G::flickSlider, &G::speedText, &G::sizeText,
             &G::offsetText, &G::flickDistanceText, &G::hideText, &G::content, &G::touchCountObj>();
    t.Operations<&G::OnAutoToggle, &G::OnSpeedValueChanged, &G::OnSizeValueChanged, &G::OnYOffsetValueChanged,
                 &G::OnFlickDistanceValueChanged, &G::OnResetSpeed, &G::OnShowDebugLine, &G::OnTouchAssistant,
                 &G::onShowTouchCount, &G::onShowGreenBG, &G::ButtonSkipTutorialCheck_OnClick, &G::ShowHideContent,
                 &G::OnCloseBtnClicked>();
}

// Also when it is shown again: a run that began while it was hidden has not bound it.
void GMGameplay::OnEnable() {
    if (!GMTool::Instance()) return;
    // Must come before Setup, which works on the panel in Api and would otherwise miss this one.
    Api = this;
    Setup(gameplay::GamePlayCore::Instance());
}

void GMGameplay::Setup(const Ref<gameplay::GamePlayCore>& core) {
    const auto self = *Api;
    if (!self || !self->Object()->IsActive() || !core) return;
    self->gamePlayCore = core;
    // Values go both ways here: speed and auto play are read from the game into the controls,
    // while offset and size go from the sliders to GMTool.
    self->speedSlider->SetQuiet(Time::scale);
    ShowSliderValue(self->speedText, Time::scale);
    self->autoToggle->SetQuiet(core->_isAutoPlay);
    GMTool::yOffset = self->offsetSlider->Value();
    GMTool::additionSize = self->sizeSlider->Value();
    GMTool::flickDistance = Settings::GetFloat(FlickDistanceKey, 1);
}

void GMGameplay::RefreshUI() {
    content->SetActive(true);
    hideText->SetText("Hide");
    showDebugToggle->SetQuiet(GMTool::isShowDebugLine);
    touchAssistant->SetQuiet(GMTool::useTouchAssistant);
    TouchCountToggle->SetQuiet(touchCountObj->IsActiveInScene());
    showGreenBG->SetQuiet(GMTool::isUseGreenBG);
    // Set before the loop, which takes each label's number from its slider.
    flickSlider->SetQuiet(Settings::GetFloat(FlickDistanceKey, 1));
    for (const auto& [label, slider] : {std::pair{speedText, speedSlider},
                                        {sizeText, sizeSlider},
                                        {offsetText, offsetSlider},
                                        {flickDistanceText, flickSlider}})
        ShowSliderValue(label, slider->Value());
}

void GMGameplay::OnAutoToggle(bool on) {
    if (gamePlayCore) gamePlayCore->_isAutoPlay = on;
}

void GMGameplay::OnSpeedValueChanged(float value) {
    Time::scale = value;
    ShowSliderValue(speedText, value);
}

void GMGameplay::OnSizeValueChanged(float value) {
    ShowSliderValue(sizeText, value);
    // The label follows the slider even without a run. The size is not stored then, but Setup
    // takes it from the slider once there is a core.
    if (!gamePlayCore) return;
    GMTool::additionSize = value;
    // Comes after the new size is stored, so that the calculation can use it.
    gamePlayCore->CalculateHitBox();
}

void GMGameplay::OnYOffsetValueChanged(float value) {
    ShowSliderValue(offsetText, value);
    if (!gamePlayCore) return;
    GMTool::yOffset = value;
    gamePlayCore->CalculateHitBox();
}

void GMGameplay::OnFlickDistanceValueChanged(float value) {
    ShowSliderValue(flickDistanceText, value);
    // Needs no run, unlike size and offset, and is saved at each change; Setup and RefreshUI read
    // it back, with 1 where nothing is saved.
    GMTool::flickDistance = value;
    Settings::SetFloat(FlickDistanceKey, value);
    Settings::Flush();
}

void GMGameplay::OnResetSpeed() {
    // The sliders are moved quietly and the handlers called below, which carry the values into the
    // game. Flick distance is not reset.
    speedSlider->SetQuiet(1);
    sizeSlider->SetQuiet(1);
    offsetSlider->SetQuiet(0);
    OnSpeedValueChanged(1);
    OnSizeValueChanged(1);
    OnYOffsetValueChanged(0);
}

void GMGameplay::OnShowDebugLine(bool on) { GMTool::isShowDebugLine = on; }
void GMGameplay::OnTouchAssistant(bool on) { GMTool::useTouchAssistant = on; }

void GMGameplay::onShowGreenBG(bool on) {
    GMTool::isUseGreenBG = on;
    // Announced after the flag is set, so that listeners who read it find the new value.
    app::MessageBus::Announce(app::MessageBusType::OnChangeBGGreen);
}

void GMGameplay::ShowHideContent() {
    content->SetActive(!content->IsActive());
    // Read after the switch, so the text names what the next press will do: "Hide" while the
    // content is shown.
    hideText->SetText(content->IsActive() ? "Hide" : "Show");
}

}  // namespace devtools
