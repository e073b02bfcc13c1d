/*
 * Hints wait in a queue that one endless routine, DoTask, empties from the front. Queue wraps each
 * hint in a closure, DoTask runs it once its delay is over and the screen is free, and ShowHint
 * then opens the panel. The active panel itself is what holds the next hint back, so the click
 * handlers move the queue on just by hiding it. The callbacks and flags of the hint on view are
 * kept in members, which the next ShowHint overwrites.
 */
#include "ui/navigation/tutorials/hints/OnboardingManager.h"

#include "app/LogV2.h"
#include "app/kit/EventSystemController.h"
#include "engine/base/Format.h"
#include "engine/base/Thrown.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/PointerEvents.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/layout/ScreenPlace.h"

namespace navigation {

REGISTER_COMPONENT(OnboardingManager);

void OnboardingManager::Describe(TypeBuilder<OnboardingManager>& t) {
    using M = OnboardingManager;
    t.Base<MonoSingleton>();
    t.Fields<&M::unmask, &M::panel, &M::exitBtn, &M::tooltip, &M::messageObject, &M::tooltipOffset, &M::plainShape>();
    t.Operations<&M::Highlight_OnClick, &M::Panel_OnClick, &M::ButtonExit_OnClick>();
}

void OnboardingManager::OnCreate() {
    Show(exitBtn, false);
    // Taken before the first hint, since FillTooltip changes the width for each text and needs the
    // authored one as its upper limit.
    widestTooltip = tooltip->Width();
}

void OnboardingManager::SetCanShowOnboarding(bool status) {
    if (ENABLE_ONBOARDING) canShow = status;
}

// ---- the queue

void OnboardingManager::Append(const OnboardingHint& hint) { Queue(hint, std::nullopt); }
void OnboardingManager::AppendWithExit(const OnboardingHint& hint, Callback<> onExit) { Queue(hint, onExit); }

// onAppend runs at once, even if the hint never gets to show; onShow waits for ShowHint. While
// canShow is false neither happens and the hint is dropped.
void OnboardingManager::Queue(const OnboardingHint& hint, std::optional<Callback<>> onExit) {
    if (!canShow) return;
    hint.onAppend();
    // Hint and exit callback are captured by value, because the closure runs long after the
    // caller's own objects may have ended.
    const auto show = [this, hint, onExit] {
        if (!hint.rect) return;  // its screen has gone meanwhile
        if (onExit) onOnboardingExit = *onExit;
        RunRoutine(ShowHint(hint, onExit.has_value()));
    };
    Append({this, show}, hint.delay);
}

void OnboardingManager::Append(Callback<> action, float delay) {
    if (canShow) tasks.push_back({std::move(action), delay});
}

// StopRoutines also ends DoTask, perhaps in the middle of a delay with the input locked. So the
// lock has to be taken off by hand here, and DoTask started again, or later hints would never
// show.
void OnboardingManager::ClearAll() {
    tasks.clear();
    StopRoutines();
    SetInputLocked(false);
    RunRoutine(DoTask());
}

Routine OnboardingManager::DoTask() {
    for (;;) {
        co_await Until([this] { return !tasks.empty() && canShow; });
        SetInputLocked(true);
        // Input is locked for this first wait only. The retries below leave it free, so that the
        // player can close the popup or hint that is in the way.
        co_await Seconds(tasks.front().delay);
        SetInputLocked(false);
        while (IsScreenBusy()) co_await Seconds(tasks.front().delay);

        // Copied, then popped before it runs: the entry dies with the pop, and a task that throws
        // is not tried again. The catch keeps the loop alive for the tasks behind it.
        const auto task = tasks.front().task;
        tasks.pop_front();
        try {
            task();
        } catch (const std::exception& error) {
            app::LogV2::LogError(Format("{0}. {1}", error.what(), ThrownFrom(std::current_exception()).Text()));
        }
    }
}

// RewardTutorialSong is the one popup that a hint may show over; with any other current popup the
// queue waits.
bool OnboardingManager::IsScreenBusy() const {
    const auto views = SV_Root::Instance();
    const bool hasPopup =
        views->HavePopup() && views->CurrentPopup() != InfoPrefabs::NameOf(PopupID::RewardTutorialSong);
    return IsShowing() || hasPopup || views->HaveScreen() || player::GlobalService::Instance()->isInRewardScreen;
}

void OnboardingManager::SetInputLocked(bool isLocked) {
    const auto input = app::EventSystemController::Instance();
    isLocked ? input->AddEventSystemLocker(this) : input->RemoveEventSystemLocker(this);
}

// ---- one hint

namespace {

// Depth first, the object before its children. The comparison accepts an object only if it
// receives the click itself, not when another object would take it. Null if nothing in the tree
// does.
Ref<SceneObject> FirstClickable(const Ref<SceneObject>& object) {
    if (Pointers::Receiver(PointerEventKind::Click, object) == object) return object;
    for (const auto& child : object->Children())
        if (const auto found = FirstClickable(child)) return found;
    return nullptr;
}

}  // namespace

// The hint is taken by value because the routine resumes after FrameEnd, when a reference to the
// closure's copy might no longer hold.
Routine OnboardingManager::ShowHint(OnboardingHint hint, bool withExit) {
    hint.onShow();
    OnHighlightClick = hint.onHighlightClick;
    lockBackgroundTouch = hint.lockBackgroundTouch;
    dontNotifyHighlightCallback = hint.dontNotifyHighlightCallback;
    clickReceiver = FirstClickable(hint.rect->Object());
    CutHole(hint.rect, hint.unmaskScale);
    exitBtn->SetActive(hint.haveExit);

    const auto group = tooltip->GetComponent<CanvasGroup>();
    // The bubble stays transparent for the frame in which it is filled, as PlaceTooltip needs its
    // final size. Without this it would be seen for a moment at the place of the last hint.
    group->alpha = 0;
    panel->SetActive(true);
    FillTooltip(hint);
    co_await FrameEnd();
    PlaceTooltip(hint, withExit);
    group->alpha = 1;
}

Vector2 OnboardingManager::PivotOnPanel(const Ref<RectTransform>& rect) const {
    return panel->ToLocal(PixelsOf(*rect, {}));
}

// The hole takes the target's size times scale, so 100 by 40 at 1.2 gives 120 by 48. Adding the
// centre of Rect() moves from the target's pivot to its middle, whatever the pivot is.
void OnboardingManager::CutHole(const Ref<RectTransform>& target, float scale) {
    unmask->SetSize(target->Size() * scale);
    unmask->SetAnchoredPosition(PivotOnPanel(target) + target->Rect().Center());
    unmask->Object()->SetRotation(target->Object()->Rotation());

    const auto shape = unmask->GetComponent<Image>();
    // The hole copies the outline of the first picture in the target; without a sprite it is the
    // sliced plainShape.
    const auto image = target->Object()->GetInChildren<Image>();
    const bool hasPicture = image && image->sprite;
    shape->sprite = hasPicture ? image->sprite : plainShape;
    shape->type = hasPicture ? image->type : ImageType::Sliced;
    shape->preserveAspect = hasPicture && image->preserveAspect;
}

void OnboardingManager::FillTooltip(const OnboardingHint& hint) {
    tooltip->GetComponent<VisualState>()->SetState(static_cast<int>(hint.title));
    constexpr float SmallestText = 33, Narrowest = 240;
    const auto label = messageObject->GetComponent<Label>();
    label->SetText(hint.text);
    label->fontSize = std::max(hint.fontSize, SmallestText);
    // As wide as its words, so that it stands over its target also near an edge.
    const auto& around = tooltip->GetComponent<ColumnLayout>()->padding;
    // A text 300 wide with 20 of padding on both sides gives 341; one of 100 gives 141 and is
    // raised to 240.
    const float width = label->PreferredWidth() + 1 + float(around.left + around.right);
    tooltip->SetWidth(Clamp(width, Narrowest, widestTooltip));
    tooltip->LayoutNow();
}

void OnboardingManager::PlaceTooltip(const OnboardingHint& hint, bool withExit) {
    const auto target = hint.targetTooltip ? hint.targetTooltip : hint.rect;
    if (!target) return;
    const Vector2 size = target->Size(), pivot = target->Pivot();
    // At unmaskScale 1 both forms are equal and lead from the pivot to the target's middle.
    const float up = withExit ? 0.5f - pivot.y * hint.unmaskScale : (0.5f - pivot.y) * hint.unmaskScale;
    Vector2 place = PivotOnPanel(target) + Vector2{0.5f - pivot.x, up} * size;

    const Vector2 half = tooltip->Size() / 2;
    const Vector2 aside = Vector2::One * tooltipOffset + half + size / 2;
    if (hint.pos & OnboardingHint::Left) place.x -= aside.x;
    if (hint.pos & OnboardingHint::Right) place.x += aside.x;
    if (hint.pos & OnboardingHint::Above) place.y += aside.y;
    if (hint.pos & OnboardingHint::Below) place.y -= aside.y;

    // Keeps the whole bubble on the panel, tooltipOffset from its edges. A panel 1080 wide, a
    // bubble of 400 and an offset of 20 let x run from -320 to 320.
    const Vector2 reach = panel->GetComponent<RectTransform>()->Size() / 2 - half - Vector2::One * tooltipOffset;
    tooltip->SetAnchoredPosition({Clamp(place.x, -reach.x, reach.x), Clamp(place.y, -reach.y, reach.y)});
}

// ---- taps

void OnboardingManager::Highlight_OnClick() {
    if (!dontNotifyHighlightCallback) {
        // The callback comes first, then the element's own click, and the panel goes last, so
        // IsShowing is still true during both.
        OnHighlightClick();
        Pointers::Send(PointerEventKind::Click, clickReceiver, {});
    }
    panel->SetActive(false);
}

void OnboardingManager::Panel_OnClick() {
    if (!lockBackgroundTouch) panel->SetActive(false);
}

// ClearAll leaves the open hint alone, so the panel is closed separately. The callback comes last
// and can append to the emptied queue.
void OnboardingManager::ButtonExit_OnClick() {
    ClearAll();
    panel->SetActive(false);
    onOnboardingExit();
}

void OnboardingManager::SetMaskRaycastTarget(bool isEnabled) {
    panel->GetComponent<Image>()->raycastTarget = unmask->GetComponent<Image>()->raycastTarget = isEnabled;
}

}  // namespace navigation
