/*
 * Answers the pointer by asking Touches in every frame, with no pointer events involved. The
 * particle components show prepared objects or play copies of them, the colour components write
 * straight into sprites and images through ColorOf, and the toggle relies on IsClicked. Presses,
 * holds and releases are read separately, so components that span several frames remember in a
 * flag whether a hold is going on.
 */
#include "devtools/effects/TouchEffects.h"

#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Touches.h"

namespace devtools {

REGISTER_COMPONENT(ScreenClickParticles);
REGISTER_COMPONENT(MouseControlledParticles);
REGISTER_COMPONENT(ChangeColor);
REGISTER_COMPONENT(ChangeColorOnHold);
REGISTER_COMPONENT(ToggleOnOff);

namespace {

// That of its sprite, else of its image; none without both.
Color* ColorOf(const Ref<SceneObject>& object) {
    // The result points into the component, so writing through it changes the object directly; it
    // must not be kept longer than the component lives.
    if (const auto sprite = object->GetComponent<SpriteRenderer>()) return &sprite->color;
    const auto image = object->GetComponent<Image>();
    return image ? &image->color : nullptr;
}

void BurstAt(const Ref<ParticleSystem>& original, Vector2 place) {
    if (!original) return;
    // A copy is played so that bursts can overlap and the original stays as it was.
    const auto copy = Instantiate(original, original->Object()->SceneRoot());
    copy->Object()->SetPosition(place);
    copy->Object()->SetRotation(0);
    copy->Play();
    // A particle born at the very end of the duration still has its lifetime before it: 1 second
    // of duration and a lifetime.y of 0.5 keep the copy for 1.5 seconds.
    Destroy(copy->Object(), copy->duration + copy->lifetime.y);
}

}  // namespace

void ScreenClickParticles::Describe(TypeBuilder<ScreenClickParticles>& t) {
    t.Base<Component>();
    t.Field<&ScreenClickParticles::triggerObjects>();
}

void ScreenClickParticles::OnFrame() {
    if (!Touches::WasPointerPressed()) return;
    // On a screen 1000 wide, x = 600 gives 2.4 and so index 2, the third object. The clamp keeps x
    // = 1000, which gives 4, within the last quarter.
    const int quarter = std::clamp(static_cast<int>(4 * Touches::PointerPosition().x / float(Screen::Width())), 0, 3);
    // With fewer than four objects a press in a quarter without one only warns, and what was shown
    // stays.
    if (quarter < std::ssize(triggerObjects))
        ShowOnly(triggerObjects, quarter);
    else
        Log::Warning("Particle group or GameObject not assigned or out of range!");
    Log::Info(Format("screen quarter {0}", quarter + 1));
}

void MouseControlledParticles::Describe(TypeBuilder<MouseControlledParticles>& t) {
    using M = MouseControlledParticles;
    t.Base<Component>();
    t.Fields<&M::initParticle, &M::loopParticle, &M::endParticle>();
}

void MouseControlledParticles::OnFrame() {
    const auto pointer = [] { return Camera::Main()->ScreenToWorld(WithZ(Touches::PointerPosition(), 0)).XY(); };
    // Stands before the hold, so that isDragging is already set in the frame of the press: the
    // trail is moved to the pointer first and then played, and does not start at its old place.
    if (Touches::WasPointerPressed()) {
        BurstAt(initParticle, pointer());
        isDragging = true;
    }
    if (loopParticle && isDragging && Touches::IsPointerHeld()) {
        loopParticle->Object()->SetPosition(pointer());
        if (Touches::WasPointerPressed()) loopParticle->Play();
    }
    // The exchange runs only on a release and clears the flag, so a release whose press was not
    // seen here gives no burst.
    if (Touches::WasPointerReleased() && std::exchange(isDragging, false)) {
        BurstAt(endParticle, loopParticle ? loopParticle->Object()->Position().XY() : pointer());
        if (loopParticle) loopParticle->Stop();
    }
}

void ChangeColor::Describe(TypeBuilder<ChangeColor>& t) {
    t.Base<Component>();
    t.Fields<&ChangeColor::targetObjects, &ChangeColor::newColor>();
    t.Operation<&ChangeColor::ApplyColorToTargets>();
}

void ChangeColor::ApplyColorToTargets() const {
    for (const auto& target : targetObjects) {
        if (!target) continue;
        // The whole colour is replaced, alpha included.
        if (auto* color = ColorOf(target))
            *color = newColor;
        else
            Log::Warning("No SpriteRenderer or Image component found on " + target->Name());
    }
}

void ChangeColorOnHold::Describe(TypeBuilder<ChangeColorOnHold>& t) {
    using C = ChangeColorOnHold;
    t.Base<Component>();
    t.Fields<&C::targetObjects, &C::alphaOnHold, &C::alphaDefault, &C::fadeOutDuration>();
}

void ChangeColorOnHold::OnStart() {
    // Warned about once here, because SetAlpha passes over such targets silently on every frame of
    // a fade.
    for (const auto& target : targetObjects)
        if (target && !ColorOf(target)) Log::Warning("No SpriteRenderer or Image found on: " + target->Name());
}

void ChangeColorOnHold::OnFrame() {
    // True only in the frame in which the hold begins or ends. Either change restarts the fade
    // timer, and the dimmed alpha is written once.
    if (isHolding != Touches::IsPointerHeld()) {
        isHolding = !isHolding;
        fadeTimer = 0;
        if (isHolding) SetAlpha(alphaOnHold);
    }
    if (isHolding) return;
    // Handled apart to avoid dividing by zero below.
    if (fadeOutDuration == 0) return SetAlpha(alphaDefault);
    // Once the fade is over the targets are left alone. As the timer starts at 0, a fade also runs
    // when the component starts without a hold.
    if (fadeTimer >= fadeOutDuration) return;
    fadeTimer += Time::Delta();
    // From 0.5 to 1 in one second, a timer of 0.25 gives 0.625. The clamp makes the last step land
    // on alphaDefault.
    SetAlpha(std::lerp(alphaOnHold, alphaDefault, Clamp01(fadeTimer / fadeOutDuration)));
}

void ChangeColorOnHold::SetAlpha(float alpha) const {
    for (const auto& target : targetObjects)
        if (auto* color = target ? ColorOf(target) : nullptr) color->a = alpha;
}

void ToggleOnOff::Describe(TypeBuilder<ToggleOnOff>& t) {
    t.Base<Component>();
    t.Fields<&ToggleOnOff::onChild, &ToggleOnOff::offChild>();
}

void ToggleOnOff::OnStart() {
    if (!onChild || !offChild) return Log::Warning("On and Off children are not assigned!");
    onChild->SetActive(false);
    offChild->SetActive(true);
}

void ToggleOnOff::OnFrame() {
    if (!onChild || !offChild || !IsClicked(Object())) return;
    // Has to read onChild before the next line flips it; the other way round both would end up in
    // the same state.
    offChild->SetActive(onChild->IsActive());
    onChild->SetActive(!onChild->IsActive());
}

}  // namespace devtools
