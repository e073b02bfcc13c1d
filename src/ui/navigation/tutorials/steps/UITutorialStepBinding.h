// On a screen: which of its elements plays a step of a tutorial, and how. It answers while it is enabled, also on a
// hidden object, and takes its element with it when it goes, wherever that has been lifted to.
//
//     { "is": "UITutorialStepBinding", "Config": "tutorials/JourneyTab", "TutorialStep": {
//         "RectTransform": "@icon", "PointerInfo": { "Direction": "Down" },
//         "OnInteractEvent": [{ "target": "@tab:Button", "call": "Click" }] } }
#pragma once
#include "app/SignalBus.h"
#include "ui/navigation/tutorials/steps/TutorialSteps.h"

namespace navigation {

class UITutorialStepBinding : public Component {
public:
    Asset<TutorialStepConfig> Config;
    UITutorialStep TutorialStep;

    void Construct(const Ref<app::SignalBus>& signalBus);
    void OnDestroy() override;
    static void Describe(TypeBuilder<UITutorialStepBinding>& t);

private:
    void OnAsked(const AddTutorialStepBindingSignal& signal);

    Ref<app::SignalBus> _signalBus;
};

}  // namespace navigation
