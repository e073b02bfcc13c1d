/*
 * Turns a configuration into a running tutorial by way of the signal bus. GetUITutorialSteps asks
 * once per step description, enabled bindings answer through a callback, and RunTutorialSteps
 * sends the collected steps on in a RunTutorialStepSignal. Configuration and screens therefore
 * share nothing but the step ID.
 */
#include "ui/navigation/tutorials/steps/TutorialSteps.h"

#include "app/SignalBus.h"
#include "engine/base/Random.h"
#include "engine/scene/Container.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/viewstack/SV_Root_EventMediator.h"

namespace navigation {

REGISTER_TYPE(TutorialStepConfig);
REGISTER_TYPE(TutorialConfiguration);

void Describe(EnumBuilder<PointerDirection>& e) {
    using enum PointerDirection;
    e.Values<None, Up, Down, Left, Right, TopRight, TopLeft, BottomRight, BottomLeft>();
}

void TutorialStepPointerInfo::Describe(TypeBuilder<TutorialStepPointerInfo>& t) {
    t.Fields<&TutorialStepPointerInfo::Size, &TutorialStepPointerInfo::Direction>();
}

void UITutorialStep::Describe(TypeBuilder<UITutorialStep>& t) {
    using S = UITutorialStep;
    t.Fields<&S::RectTransform, &S::PointerInfo, &S::Delay, &S::DimmedBackground, &S::OnInteractEvent, &S::OnStartStep,
             &S::OnResetState, &S::_analyticParameters>();
}

void TutorialStepConfig::Describe(TypeBuilder<TutorialStepConfig>& t) {
    t.Base<SettingsAsset>();
    t.Fields<&TutorialStepConfig::_stepID, &TutorialStepConfig::Description>();
}

void TutorialStepConfig::OnEnable() {
    // A generated ID keeps two descriptions without one from being equal, as bindings are matched
    // by ID alone.
    if (_stepID.empty()) _stepID = Random::Guid();
}

void TutorialConfiguration::Describe(TypeBuilder<TutorialConfiguration>& t) {
    t.Base<SettingsAsset>();
    t.Fields<&TutorialConfiguration::_tutorialID, &TutorialConfiguration::StepConfigs>();
}

void TutorialConfiguration::OnEnable() {
    if (_tutorialID.empty()) _tutorialID = Random::Guid();
}

std::vector<UITutorialStep> TutorialConfiguration::GetUITutorialSteps(const Ref<Container>& resolver) const {
    std::vector<UITutorialStep> steps;
    if (!resolver) return steps;
    const auto bus = resolver->Resolve<app::SignalBus>();
    Tracked asking;
    const Callback<const UITutorialStep&> found(&asking, [&](const UITutorialStep& step) { steps.push_back(step); });
    // One signal per description keeps the steps in the order of StepConfigs: a description nobody
    // answers adds none, one with two bindings adds two. The answers must come during Fire, since
    // the callback writes to a local vector.
    for (const auto& config : StepConfigs) bus->Fire(AddTutorialStepBindingSignal{config, found});
    return steps;
}

void TutorialConfiguration::RunTutorialSteps(const Ref<Container>& resolver, const std::string& overrideTutorialID,
                                             bool closeAllPopup) const {
    if (!resolver) return;
    // Collected before the popups are told to close, so that bindings on them can still answer.
    auto steps = GetUITutorialSteps(resolver);
    const auto bus = resolver->Resolve<app::SignalBus>();
    if (closeAllPopup) bus->Fire(CloseAllPopupSignal());
    bus->Fire(RunTutorialStepSignal{overrideTutorialID.empty() ? _tutorialID : overrideTutorialID, std::move(steps)});
}

}  // namespace navigation
