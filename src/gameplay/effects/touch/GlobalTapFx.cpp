/*
 * Follows every finger by its id and gives each one a light of its own on the canvas. OnFrame
 * sorts the touches by phase: a new one adds an entry to activeTaps, a held one moves its light,
 * and an ended one removes the entry and leaves a ghost that destroys itself. OnStart has to find
 * the templates and the canvas first, because the later steps use them untested; if something is
 * missing it disables the component.
 */
#include "gameplay/effects/touch/GlobalTapFx.h"

#include "app/LogV2.h"
#include "engine/base/Format.h"
#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Touches.h"
#include "gameplay/effects/touch/TransformOverDuration.h"

namespace gameplay {

namespace {

// Points on the curves of the two effects.
constexpr float HeldPoint = 0.2f;
// The ghost runs through only the last 0.325 of its curves, stretched over releaseDuration.
constexpr float ReleasePoint = 0.675f;

}  // namespace

void Describe(EnumBuilder<TapEffectState>& e) {
    using enum TapEffectState;
    e.Values<None, Start, Hold, Release>();
}

void GlobalTapFx::OnStart() {
    const auto refuse = [this](const std::string& problem) {
        app::LogV2::LogError("GlobalTapFx: " + problem);
        SetEnabled(false);
    };
    if (!startTemplate || !releaseTemplate) return refuse("a template is missing");
    if (!startTemplate->GetComponent<RectTransform>() || !releaseTemplate->GetComponent<RectTransform>())
        return refuse("a template has no RectTransform");
    parentCanvas = Canvas::Of(Object());
    if (!parentCanvas) return refuse("it lies in no canvas");
    if (debugText) debugText->SetText("Debug: -");
}

void GlobalTapFx::OnFrame() {
    for (const auto& touch : Touches::All()) {
        if (touch.phase == TouchPhase::Began) {
            ProcessTapBegan(touch.id, touch.position);
        } else if (touch.IsHeld()) {
            ProcessTapMovedOrHeld(touch.id, touch.position);
        } else {
            ProcessTapEndedOrCanceled(touch.id, touch.position);
        }
    }
    if (debugText) ShowDebugText();
}

// Nobody will tell of these fingers' end.
void GlobalTapFx::OnDisable() {
    while (!activeTaps.empty()) DestroyCurrentFxInstance(activeTaps.begin()->first);
}

void GlobalTapFx::ProcessTapBegan(int id, Vector2 pixels) {
    // If the end of an earlier touch with this id was never reported, its light is still here;
    // overwriting the entry would leave that light on the canvas for good.
    DestroyCurrentFxInstance(id);
    const auto fx = MakeFx(startTemplate, Format("TapFx_{0}_Active", id));
    activeTaps[id] = {TapEffectState::Start, fx, Time::Game()};
    SetFxPosition(fx, pixels);
    // The pulse holds its end, so the light keeps the look of HeldPoint until the finger lifts.
    if (const auto motion = fx->GetComponent<TransformOverDuration>())
        motion->PulseFromTo(0, HeldPoint, startDuration, true);
}

void GlobalTapFx::ProcessTapMovedOrHeld(int id, Vector2 pixels) {
    const auto found = activeTaps.find(id);
    // A finger that came down before this component was watching has no entry and gets no light.
    if (found == activeTaps.end()) return;
    auto& tap = found->second;
    // With a startDuration of 0.2, a finger that came down at 5.0 is still Start at 5.1 and is
    // Hold at 5.3. The state is read by the debug text alone; the light does not depend on it.
    if (Time::Game() - tap.startTime >= startDuration) tap.currentState = TapEffectState::Hold;
    if (tap.currentFxRectTransform) SetFxPosition(tap.currentFxRectTransform, pixels);
}

void GlobalTapFx::ProcessTapEndedOrCanceled(int id, Vector2 pixels) {
    const auto found = activeTaps.find(id);
    if (found == activeTaps.end()) return;
    const auto held = found->second.currentFxRectTransform;
    // Read before the light is destroyed. If the light is already gone the touch itself gives the
    // place, or the zero point if that cannot be converted.
    const Vector2 place = held ? held->AnchoredPosition() : InCanvas(pixels).value_or(Vector2::Zero);
    DestroyCurrentFxInstance(id);

    const auto ghost = MakeFx(releaseTemplate, Format("TapFx_{0}_Release_Ghost", id));
    ghost->SetAnchoredPosition(place);
    const auto motion = ghost->GetComponent<TransformOverDuration>();
    if (motion) motion->PulseFromTo(ReleasePoint, 1, releaseDuration, false);
    // The ghost lives as long as its pulse. Without a motion nothing would fade, so it is
    // destroyed without delay.
    Destroy(ghost->Object(), motion ? releaseDuration : 0);
}

void GlobalTapFx::DestroyCurrentFxInstance(int id) {
    // Extracting removes the entry and keeps its data for the next line. An unknown id yields
    // nothing, and the loop in OnDisable ends because each call takes one entry away.
    const auto tap = activeTaps.extract(id);
    if (tap && tap.mapped().currentFxRectTransform) Destroy(tap.mapped().currentFxRectTransform->Object());
}

Ref<RectTransform> GlobalTapFx::MakeFx(const Ref<SceneObject>& original, std::string name) const {
    // Made directly under the canvas, because InCanvas gives places local to that same canvas.
    const auto fx = Instantiate(original, parentCanvas->Object());
    fx->SetName(std::move(name));
    return fx->GetComponent<RectTransform>();
}

std::optional<Vector2> GlobalTapFx::InCanvas(Vector2 pixels) const {
    return parentCanvas->Object()->GetOrAddComponent<RectTransform>()->ScreenToLocal(pixels, parentCanvas->SeenBy());
}

void GlobalTapFx::SetFxPosition(const Ref<RectTransform>& rect, Vector2 pixels) const {
    // When the point cannot be converted, the light stays where it was.
    if (const auto place = InCanvas(pixels)) return rect->SetAnchoredPosition(*place);
    app::LogV2::LogWarning(
        Format("Failed to convert screen point {0} to local point for {1}.", pixels, rect->Object()->Name()));
}

void GlobalTapFx::ShowDebugText() const {
    std::string text = activeTaps.empty() ? "Debug:\n-" : "Debug:";
    for (const auto& [id, tap] : activeTaps) text += Format("\nID {0}: {1}", id, tap.currentState);
    debugText->SetText(text);
}

void GlobalTapFx::Describe(TypeBuilder<GlobalTapFx>& t) {
    using G = GlobalTapFx;
    t.Base<Component>();
    t.Fields<&G::startTemplate, &G::releaseTemplate, &G::startDuration, &G::releaseDuration, &G::debugText>();
}
REGISTER_COMPONENT(GlobalTapFx);

}  // namespace gameplay
