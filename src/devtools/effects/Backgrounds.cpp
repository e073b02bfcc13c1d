/*
 * Tries out three ways of treating a background. The two switchers walk through a pool by an index
 * that wraps, and each changes that index before its routine waits, so the routine finds the
 * latest choice when it goes on. One can let the old object play its own animation before it is
 * hidden; the other switches the whole pool off while a copied transition plays. The third draws a
 * blurred copy of a background into a texture for a panel.
 */
#include "devtools/effects/Backgrounds.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Touches.h"

namespace devtools {

REGISTER_COMPONENT(SwitchBackground);
REGISTER_COMPONENT(SwitchBackgroundWithTransition);
REGISTER_COMPONENT(BackgroundZoomBlur);

namespace {

// Unless both objects exist and have a renderer, the transition keeps the look it has.
void TakeLook(const Ref<SceneObject>& to, const Ref<SceneObject>& from) {
    const auto shown = to ? to->GetComponent<SpriteRenderer>() : nullptr;
    const auto original = from ? from->GetComponent<SpriteRenderer>() : nullptr;
    if (!shown || !original) return;
    shown->sprite = original->sprite;
    to->SetLocalScale(from->LocalScale());
    to->SetPosition(from->Position());
}

void Wake(const Ref<SceneObject>& background, bool on) {
    if (!background) return;
    background->SetActive(on);
    for (const auto& component : background->Components()) component->SetEnabled(on);
}

}  // namespace

void SwitchBackground::Describe(TypeBuilder<SwitchBackground>& t) {
    using S = SwitchBackground;
    t.Base<Component>();
    t.Fields<&S::objectPool, &S::TargetIsOnTop, &S::ExpectAnimator>();
    t.Operations<&S::SwitchToNext, &S::PerformSwitch>();
}

void SwitchBackground::OnFrame() {
    if (Touches::WasKeyPressed(Key::Space)) SwitchToNext();
    if (IsClicked(Object())) SwitchToNext();
}

void SwitchBackground::SwitchToNext() {
    // Wraps round: of 3 entries, 2 is followed by 0. With a single entry the next one is the
    // current one, which PerformSwitch turns away.
    if (!objectPool.empty()) PerformSwitch((current + 1) % static_cast<int>(objectPool.size()));
}

void SwitchBackground::PerformSwitch(int index) {
    if (index < 0 || index == current || index >= std::ssize(objectPool)) return;
    if (const auto next = EntryAt(objectPool, index)) {
        Restart(next);  // it may be on its way out
        TargetIsOnTop ? next->SetAsLastSibling() : next->SetAsFirstSibling();
    }
    // The index moves on even when the new entry is missing; the exchange gives the old index,
    // whose object is to be hidden.
    const auto old = EntryAt(objectPool, std::exchange(current, index));
    const auto animator = old && ExpectAnimator ? old->GetComponent<Animator>() : nullptr;
    if (!animator) return Show(old, false);
    animator->SetTrigger("out");
    RunRoutine(HideAfterAnimation(old));
}

// Takes the object by value, because the routine goes on after the caller's variable is gone.
Routine SwitchBackground::HideAfterAnimation(Ref<SceneObject> old) {
    co_await FrameEnd();
    co_await Seconds(AnimationSeconds(old));
    // A switch back during the wait may have made this object the current one again, and then it
    // must stay.
    if (old != EntryAt(objectPool, current)) Show(old, false);
}

void SwitchBackgroundWithTransition::Describe(TypeBuilder<SwitchBackgroundWithTransition>& t) {
    using S = SwitchBackgroundWithTransition;
    t.Base<Component>();
    t.Fields<&S::objectPool, &S::transitionPrefab>();
    t.Operation<&S::OnSwitchObject>();
}

void SwitchBackgroundWithTransition::OnFrame() {
    if (IsClicked(Object())) OnSwitchObject();
}

void SwitchBackgroundWithTransition::OnSwitchObject() {
    if (objectPool.empty()) return;
    const auto transition = Instantiate(transitionPrefab, transitionPrefab->Parent());
    const int next = (current + 1) % static_cast<int>(objectPool.size());
    TakeLook(transition->FindChild("bg_before"), EntryAt(objectPool, current));
    TakeLook(transition->FindChild("bg_after"), EntryAt(objectPool, next));
    transition->SetActive(true);
    if (const auto animator = transition->GetComponent<Animator>()) animator->Play("TransitionAnimation");
    Destroy(transition, AnimationSeconds(transition));
    // Comes after the two looks, which need the old index, and before Reveal, which wakes the
    // entry at the new one.
    current = next;
    RunRoutine(Reveal());
}

Routine SwitchBackgroundWithTransition::Reveal() {
    for (const auto& background : objectPool) Wake(background, false);
    co_await Seconds(2.8);
    Wake(EntryAt(objectPool, current), true);
}

void BackgroundZoomBlur::Describe(TypeBuilder<BackgroundZoomBlur>& t) {
    using B = BackgroundZoomBlur;
    t.Base<Component>();
    t.Fields<&B::originalBackground, &B::newRectangle, &B::blurSize, &B::zoomFactor, &B::blurShader>();
}

// The copy lies on the layer that only a camera of its own shows. Cameras draw with the frame, so this one lives for
// one.
Routine BackgroundZoomBlur::Capture() {
    constexpr int ownLayer = 31;
    const auto copy = Instantiate(originalBackground, originalBackground->Parent());
    const auto sprite = copy->GetComponent<SpriteRenderer>();
    copy->SetLayer(ownLayer);
    // A material of its own keeps the blur off the original.
    sprite->material = Material::Make(blurShader);
    sprite->material->SetFloat("_BlurSize", blurSize);
    if (!Screen::IsOpen()) co_return;

    const auto size = newRectangle->GetComponent<RectTransform>()->Size();
    const auto picture = Texture::MakeTarget(static_cast<int>(size.x), static_cast<int>(size.y));
    const auto holder = SceneObject::Make("RenderCamera", Object());
    holder->SetPosition(copy->Position() - Vector3{0, 0, 10});
    // A smaller view fills the same picture: a size of 6 with a factor of 1.5 gives 4, so things
    // look half as large again.
    const float zoomed = Camera::Main()->orthographicSize / zoomFactor;
    const auto camera = holder->AddComponent<Camera>();
    camera->orthographicSize = zoomed;
    camera->cullingMask = static_cast<int>(1u << ownLayer);
    camera->target = picture;
    // The panel gets the texture before anything is drawn into it; the camera fills it during the
    // wait below.
    newRectangle->GetComponent<Image>()->sprite = Sprite::Make(picture);
    co_await NextFrame();
    Destroy(holder);
}

}  // namespace devtools
