// Plays the steps of a tutorial (TutorialSteps.h) on an overlay that outlives all scenes: it dims the screen, lifts the
// step's element out of its canvas so that it stays bright, and points at it. A tap anywhere finishes the step.
//
// Any scene that is loaded meanwhile, also that of a popup, ends the tutorial; the element goes back to its place.
#pragma once
#include "app/SignalBus.h"
#include "app/scopes/Installers.h"
#include "engine/ui/Canvas.h"
#include "ui/navigation/tutorials/steps/TutorialSteps.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

namespace navigation {

class TutorialPointerVisual;

// Where an element lay in its parent.
struct RectTransformState {
    bool Active = true;
    Vector2 AnchorMin, AnchorMax, Pivot, AnchoredPosition, SizeDelta;
    Vector3 LocalScale, LocalRotation;
    double LocalZ = 0;

    static RectTransformState Of(const RectTransform& rect);
    void ApplyTo(RectTransform& rect) const;  // all but Active
};

class TutorialStepSystem : public Component {
public:
    // From a tutorial's beginning to its last tap; nothing else should ask for the player meanwhile.
    static bool IsRunning();
    static void End();  // without its step being done

    void OnBackgroundButtonClicked();
    void ResetAllTutorialSteps();

    void Construct(const Ref<Container>& resolver);
    void OnCreate() override;
    void OnDestroy() override { SetInputLocked(false); }
    static void Describe(TypeBuilder<TutorialStepSystem>& t);

private:
    void OnRunTutorialStep(const RunTutorialStepSignal& signal);
    void OnSceneLoaded(Ref<SceneObject> scene);
    void PlayNextTutorialStep();
    Routine PlayTutorialStep(UITutorialStep step);
    void SetInputLocked(bool isLocked);
    void ReplaceStepRectWithDummy(const Ref<RectTransform>& element);
    void ApplyPointerVisual(const Ref<RectTransform>& target, const TutorialStepPointerInfo& pointer);
    void ResetObjectState(const UITutorialStep& step);
    Ref<RectTransform> Dummy();

    Ref<RectTransform> _interactableContent;
    Ref<Image> _dimmedBackgroundImage;
    Ref<Button> _backgroundButton;
    Ref<RectTransform> _highLightContent;  // fills the screen
    Ref<CanvasScaler> _highlightContentCanvasScaler;
    Ref<Canvas> _highlightContentCanvas;
    Ref<RectTransform> _dummyRect;  // keeps the element's room in its layout
    Ref<TutorialPointerVisual> _pointerVisual;
    Ref<app::SignalBus> _signalBus;

    Ref<SceneObject> _cacheCurrentScene;
    std::deque<UITutorialStep> _currentStepQueue;
    std::optional<UITutorialStep> _currentStep;
    std::string _currentTutorialID;
    std::vector<Binding> OnTutorialStepInteract;
    RoutineHandle playing;
    int stepsBegun = 0;

    // Of the element that is lifted.
    std::optional<RectTransformState> OriginalRectTransformState;
    Ref<SceneObject> OriginalParent;

    static inline Static<Ref<TutorialStepSystem>> instance;
};

// Brings the signals, the system, and the tutorials that are found by a key: Resolve<TutorialConfiguration>(key).
class TutorialStepSystemInstaller : public app::ScriptableObjectInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    void OnContainerBuilt(Ref<Container> resolver) override;
    static void Describe(TypeBuilder<TutorialStepSystemInstaller>& t);

private:
    Asset<Template> _system;
    Dictionary<std::string, Asset<TutorialConfiguration>> _globalTutorialConfigs;
};

}  // namespace navigation
