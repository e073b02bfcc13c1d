// What a tutorial is made of. A TutorialConfiguration lists descriptions of steps; screens bind their elements to these
// with a UITutorialStepBinding; the one TutorialStepSystem plays what is bound when the tutorial is run.
//
//     resolver->Resolve<TutorialConfiguration>("FirstLevelUp")->RunTutorialSteps(resolver, "", true);
//
// Lift an inner picture that catches no touches, and bind OnInteractEvent to what its button does: any tap then does
// that. Never lift the direct child of a layout, for an element comes back as its parent's last child.
#pragma once
#include "engine/scene/Assets.h"
#include "engine/scene/Binding.h"
#include "ui/navigation/Room.h"

namespace engine {
class Container;
class RectTransform;
}  // namespace engine

namespace navigation {

// Where the hand points.
enum class PointerDirection : int {
    None = -1,
    Up = 0,
    Down = 1,
    Left = 2,
    Right = 3,
    TopRight = 4,
    TopLeft = 5,
    BottomRight = 6,
    BottomLeft = 7,
};
void Describe(EnumBuilder<PointerDirection>& e);

struct TutorialStepPointerInfo {
    Vector2 Size;  // of the hand; 0: its own
    PointerDirection Direction = PointerDirection::Up;
    static void Describe(TypeBuilder<TutorialStepPointerInfo>& t);
};

struct UITutorialStep {
    Ref<engine::RectTransform> RectTransform;
    TutorialStepPointerInfo PointerInfo;
    float Delay = 0;  // seconds before it shows, in which nothing can be touched
    bool DimmedBackground = true;
    std::string StepID;                    // the binding writes its description's here
    std::vector<Binding> OnInteractEvent;  // the player has tapped
    std::vector<Binding> OnStartStep;
    std::vector<Binding> OnResetState;  // the element is back in its place
    Dictionary<std::string, std::string> _analyticParameters;

    const Dictionary<std::string, std::string>& AnalyticParameters() const { return _analyticParameters; }
    static void Describe(TypeBuilder<UITutorialStep>& t);
};

class TutorialStepConfig : public SettingsAsset {
public:
    std::string Description;  // a note for whoever edits it

    const std::string& StepID() const { return _stepID; }
    bool Equals(const Ref<TutorialStepConfig>& other) const { return other && other->_stepID == _stepID; }

    void OnEnable() override;
    static void Describe(TypeBuilder<TutorialStepConfig>& t);

private:
    std::string _stepID;  // made up where the file has none
};

class TutorialConfiguration : public SettingsAsset {
public:
    std::vector<Asset<TutorialStepConfig>> StepConfigs;

    const std::string& TutorialID() const { return _tutorialID; }
    // For each description, in their order, the steps of all enabled bindings to it.
    std::vector<UITutorialStep> GetUITutorialSteps(const Ref<Container>& resolver) const;
    void RunTutorialSteps(const Ref<Container>& resolver, const std::string& overrideTutorialID = "",
                          bool closeAllPopup = false) const;

    void OnEnable() override;
    static void Describe(TypeBuilder<TutorialConfiguration>& t);

private:
    std::string _tutorialID;  // made up where the file has none
};

// ---- signals, declared for all scenes

struct RunTutorialStepSignal {
    std::string TutorialID;
    std::vector<UITutorialStep> Steps;
};

struct AddTutorialStepBindingSignal {
    Ref<TutorialStepConfig> Config;
    Callback<const UITutorialStep&> OnStepBindingFound;  // only during the signal
};

struct TutorialStepMetaData {
    std::string TutorialID;
    std::string StepID;
    Dictionary<std::string, std::string> AnalyticParameters;
};

struct TutorialStepFinishedSignal {
    TutorialStepMetaData MetaData;
};

}  // namespace navigation
