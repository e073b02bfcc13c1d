/*
 * RunTutorialStepSignal fills a queue, and PlayNextTutorialStep walks through it: it closes the
 * step that is showing, takes the next and starts a routine that waits out the delay, moves the
 * element onto the overlay and leaves a dummy in its slot. A tap on the background runs the step's
 * bindings and then advances. An empty queue, End or a newly loaded scene leads to
 * ResetAllTutorialSteps. Both paths return the element through ResetObjectState, which needs the
 * parent and state that the routine recorded. Callbacks may start another tutorial at any of these
 * points, which the code notices by comparing stepsBegun before and after.
 */
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"

#include "app/kit/EventSystemController.h"
#include "app/scopes/SignalBusContainerExtension.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/navigation/tutorials/steps/TutorialPointerVisual.h"
#include "ui/navigation/widgets/layout/ScreenPlace.h"

namespace navigation {

REGISTER_COMPONENT(TutorialStepSystem);
REGISTER_TYPE(TutorialStepSystemInstaller);

RectTransformState RectTransformState::Of(const RectTransform& rect) {
    const SceneObject& object = *rect.Object();
    return {object.IsActive(), rect.AnchorMin(),    rect.AnchorMax(),       rect.Pivot(),   rect.AnchoredPosition(),
            rect.SizeDelta(),  object.LocalScale(), object.LocalRotation(), object.LocalZ()};
}

// Size and position are measured against the anchors and pivot, so those are set first. The dummy
// gets its layout from here too.
void RectTransformState::ApplyTo(RectTransform& rect) const {
    rect.SetAnchors(AnchorMin, AnchorMax);
    rect.SetPivot(Pivot);
    rect.SetSizeDelta(SizeDelta);
    rect.SetAnchoredPosition(AnchoredPosition);
    rect.Object()->SetLocalScale(LocalScale);
    rect.Object()->SetLocalRotation(LocalRotation);
    rect.Object()->SetLocalZ(LocalZ);
}

void TutorialStepSystem::Describe(TypeBuilder<TutorialStepSystem>& t) {
    using S = TutorialStepSystem;
    t.Base<Component>();
    t.Fields<&S::_interactableContent, &S::_dimmedBackgroundImage, &S::_backgroundButton, &S::_highLightContent,
             &S::_highlightContentCanvasScaler, &S::_highlightContentCanvas, &S::_dummyRect, &S::_pointerVisual>();
    t.Construct<&S::Construct>();
}

void TutorialStepSystem::Construct(const Ref<Container>& resolver) { _signalBus = resolver->Resolve<app::SignalBus>(); }

void TutorialStepSystem::OnCreate() {
    instance = Ref<TutorialStepSystem>(this);
    _interactableContent->Object()->SetActive(false);
    _backgroundButton->OnClick.Add(this, &TutorialStepSystem::OnBackgroundButtonClicked);
    engine::Scenes::KeepAcrossScenes(Object());
    engine::Scenes::OnLoaded.Add(this, &TutorialStepSystem::OnSceneLoaded);
    // The bus is there only if Construct has run before this; without it the overlay exists but
    // hears no requests.
    if (_signalBus) _signalBus->Subscribe<RunTutorialStepSignal>({this, &TutorialStepSystem::OnRunTutorialStep});
}

bool TutorialStepSystem::IsRunning() { return instance && instance->_currentStep; }

void TutorialStepSystem::End() {
    if (instance) instance->ResetAllTutorialSteps();
}

// ---- from step to step

void TutorialStepSystem::OnRunTutorialStep(const RunTutorialStepSignal& signal) {
    // A request without steps leaves a tutorial that is already playing untouched; any other
    // replaces the steps still queued.
    if (signal.Steps.empty()) return;
    _currentStepQueue.assign(signal.Steps.begin(), signal.Steps.end());
    _currentTutorialID = signal.TutorialID;
    PlayNextTutorialStep();
}

void TutorialStepSystem::OnSceneLoaded(Ref<SceneObject> scene) {
    // The exchange stores the new scene and yields the previous one, so a repeated report of the
    // same scene changes nothing.
    if (std::exchange(_cacheCurrentScene, scene) != scene) ResetAllTutorialSteps();
}

// What the tap sets off may begin the next tutorial, whose first step is not the one that was tapped.
void TutorialStepSystem::OnBackgroundButtonClicked() {
    const int tapped = stepsBegun;
    std::erase_if(OnTutorialStepInteract, [](const Binding& call) { return !call.target; });  // gone with its screen
    // The list is moved out before it runs, because a binding that begins a tutorial clears and
    // refills the member.
    RunAll(std::exchange(OnTutorialStepInteract, {}));
    // With 3 steps begun at the tap, a binding that starts a tutorial makes it 4; advancing now
    // would skip that tutorial's first step.
    if (stepsBegun == tapped) PlayNextTutorialStep();
}

void TutorialStepSystem::PlayNextTutorialStep() {
    // A routine still waiting out its delay would otherwise wake later and lift the element of a
    // step that is over. Once stopped it cannot release its own input lock, hence the next line.
    playing.Stop();
    SetInputLocked(false);
    OnTutorialStepInteract.clear();
    // The step is taken out before anything is told of its end, so a listener that calls back in
    // here cannot finish it twice.
    if (const auto step = std::exchange(_currentStep, std::nullopt)) {
        const int finished = stepsBegun;
        ResetObjectState(*step);
        _signalBus->Fire(TutorialStepFinishedSignal{{_currentTutorialID, step->StepID, step->AnalyticParameters()}});
        if (stepsBegun != finished) return;  // a listener has begun another tutorial
    }
    if (_currentStepQueue.empty()) return ResetAllTutorialSteps();

    _currentStep = std::move(_currentStepQueue.front());
    _currentStepQueue.pop_front();
    ++stepsBegun;
    playing = RunRoutine(PlayTutorialStep(*_currentStep));
}

// The step is taken by value: the routine outlives the call that starts it, and _currentStep may
// be emptied while it waits.
Routine TutorialStepSystem::PlayTutorialStep(UITutorialStep step) {
    if (step.Delay > 0) {
        SetInputLocked(true);
        _interactableContent->Object()->SetActive(false);
        co_await Seconds(step.Delay);
        SetInputLocked(false);
    }
    _interactableContent->Object()->SetActive(true);
    _dimmedBackgroundImage->Object()->SetActive(step.DimmedBackground);
    OnTutorialStepInteract = step.OnInteractEvent;

    // An element that has gone, or whose size on the overlay cannot be known, stays where it is.
    const auto element = step.RectTransform;
    if (element) element->Object()->SetActive(true);
    const auto canvas = element ? Canvas::Of(element->Object()) : nullptr;
    const auto scaler = canvas ? canvas->Root()->GetComponent<CanvasScaler>() : nullptr;
    // Recorded before the OnStartStep bindings run, so that whatever they do to the element's
    // placement is undone at the end.
    if (scaler) {
        OriginalParent = element->Object()->Parent();
        OriginalRectTransformState = RectTransformState::Of(*element);
    }
    RunAll(step.OnStartStep);
    // The element is tested again because a start binding may have destroyed it.
    if (scaler && element) {
        // The overlay takes over the scaling of the element's own canvas, so that the copied size
        // means the same on both: 100 units under a 720 by 1280 reference stay as large on screen.
        _highlightContentCanvasScaler->referenceResolution = scaler->referenceResolution;
        _highlightContentCanvasScaler->screenMatchMode = scaler->screenMatchMode;
        _highlightContentCanvasScaler->matchWidthOrHeight = scaler->matchWidthOrHeight;
        ReplaceStepRectWithDummy(element);
    }
    ApplyPointerVisual(scaler ? element : nullptr, step.PointerInfo);
}

// Ends the tutorial without firing TutorialStepFinishedSignal, unlike PlayNextTutorialStep.
void TutorialStepSystem::ResetAllTutorialSteps() {
    playing.Stop();
    SetInputLocked(false);
    _currentStepQueue.clear();
    OnTutorialStepInteract.clear();
    _interactableContent->Object()->SetActive(false);
    if (const auto step = std::exchange(_currentStep, std::nullopt)) ResetObjectState(*step);
}

// Callers release without knowing whether a lock is held; PlayNextTutorialStep does so even before
// the first step.
void TutorialStepSystem::SetInputLocked(bool isLocked) {
    const auto input = app::EventSystemController::Instance();
    isLocked ? input->AddEventSystemLocker(this) : input->RemoveEventSystemLocker(this);
}

// ---- the element

// It ends with a screen that is destroyed while it stands in there.
Ref<RectTransform> TutorialStepSystem::Dummy() {
    if (!_dummyRect) _dummyRect = SceneObject::Make("Dummy", Object())->AddComponent<RectTransform>();
    return _dummyRect;
}

void TutorialStepSystem::ReplaceStepRectWithDummy(const Ref<RectTransform>& element) {
    const auto object = element->Object();
    // Middle and size are measured while the element still hangs in its own canvas; after
    // SetParent they would depend on the overlay.
    const Vector2 middle = MiddleSeenFrom(_highlightContentCanvas->Object(), *element);
    const Vector2 size = element->Size();
    Vector3 scale = object->LocalScale();
    // Only the signs of the ancestors' scales are carried over. An element of scale 1 under a
    // parent of x scale -2 gets -1, and under two mirrored ancestors it is 1 again.
    for (auto above = OriginalParent; above; above = above->Parent())  // what mirrored it stays behind
        scale =
            scale * Vector3{std::copysign(1.0f, above->LocalScale().x), std::copysign(1.0f, above->LocalScale().y), 1};

    const int place = object->SiblingIndex();
    object->SetParent(_highLightContent->Object(), Keep::Local);
    element->SetAnchors({0.5f, 0.5f});
    element->SetPivot({0.5f, 0.5f});
    element->SetSize(size);
    object->SetLocalScale(scale);
    element->SetAnchoredPosition(middle);
    object->SetLocalZ(0);

    const auto dummy = Dummy();
    dummy->Object()->SetParent(OriginalParent, Keep::Local);
    // Of three children the one at index 1 has left, so the dummy arrives at index 2 and is moved
    // to 1, which puts the last sibling back at 2.
    dummy->Object()->SetSiblingIndex(place);
    OriginalRectTransformState->ApplyTo(*dummy);
}

void TutorialStepSystem::ApplyPointerVisual(const Ref<RectTransform>& target, const TutorialStepPointerInfo& pointer) {
    const bool isShown = target && pointer.Direction != PointerDirection::None;
    _pointerVisual->Object()->SetActive(isShown);
    if (!isShown) return;
    // A target given here has been lifted, so both its anchors lie in the middle and SizeDelta is
    // its full size.
    _pointerVisual->Init(target->WorldCenter(), target->SizeDelta(), pointer.Size);
    _pointerVisual->SetDirection(pointer.Direction);
}

void TutorialStepSystem::ResetObjectState(const UITutorialStep& step) {
    // The dummy leaves first, so that it neither takes up room beside the returning element nor
    // stays behind in a screen.
    if (_dummyRect) _dummyRect->Object()->SetParent(Object(), Keep::Local);
    const auto state = std::exchange(OriginalRectTransformState, std::nullopt);
    const auto& element = step.RectTransform;
    // No state means the element was never lifted, for instance because the step ended during its
    // delay; OnResetState is then skipped as well.
    if (!state || !element) return;
    // The parent was destroyed while the element was on the overlay, so there is no place to
    // return to and the element would linger here.
    if (!OriginalParent) return Destroy(element->Object());
    element->Object()->SetParent(OriginalParent, Keep::Local);
    state->ApplyTo(*element);
    element->Object()->SetActive(state->Active);
    RunAll(step.OnResetState);
}

// ---- the installer

void TutorialStepSystemInstaller::Describe(TypeBuilder<TutorialStepSystemInstaller>& t) {
    t.Base<ScriptableObjectInstaller>();
    t.Fields<&TutorialStepSystemInstaller::_system, &TutorialStepSystemInstaller::_globalTutorialConfigs>();
}

void TutorialStepSystemInstaller::Install(ContainerBuilder& builder) {
    app::DeclareSignal<RunTutorialStepSignal, AddTutorialStepBindingSignal, TutorialStepFinishedSignal>(builder);
    for (const auto& [key, tutorial] : _globalTutorialConfigs) builder.RegisterInstance(tutorial).Keyed(key);
    ScriptableObjectInstaller::Install(builder);
}

void TutorialStepSystemInstaller::OnContainerBuilt(Ref<Container> resolver) {
    ScriptableObjectInstaller::OnContainerBuilt(resolver);
    // Made through the resolver because the system gets its signal bus from the injected
    // Construct.
    resolver->Instantiate(_system->Root());
}

}  // namespace navigation
