/*
 * Answers a request for steps with its own step if the asked description has the same ID as its
 * Config.
 */
#include "ui/navigation/tutorials/steps/UITutorialStepBinding.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/RectTransform.h"

namespace navigation {

REGISTER_COMPONENT(UITutorialStepBinding);

void UITutorialStepBinding::Describe(TypeBuilder<UITutorialStepBinding>& t) {
    using B = UITutorialStepBinding;
    t.Base<Component>();
    t.Fields<&B::Config, &B::TutorialStep>();
    t.ConstructOptional<&B::Construct>();
}

void UITutorialStepBinding::Construct(const Ref<app::SignalBus>& signalBus) {
    // A second injection must not subscribe again, or each request would collect this step twice.
    if (_signalBus || !signalBus) return;
    _signalBus = signalBus;
    _signalBus->Subscribe<AddTutorialStepBindingSignal>({this, &UITutorialStepBinding::OnAsked});
}

void UITutorialStepBinding::OnAsked(const AddTutorialStepBindingSignal& signal) {
    if (!IsEnabled() || !Config || !Config->Equals(signal.Config)) return;
    TutorialStep.StepID = Config->StepID();
    signal.OnStepBindingFound(TutorialStep);
}

void UITutorialStepBinding::OnDestroy() {
    // A lifted element no longer hangs below its screen, so it would survive the screen's end.
    if (TutorialStep.RectTransform.Hears()) Destroy(TutorialStep.RectTransform->Object());
}

}  // namespace navigation
