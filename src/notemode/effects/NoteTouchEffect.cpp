/*
 * Lends a light to each touched note and takes it back on release, making a copy of the base
 * effect when none is idle. The animator's bool starts the clips, and these switch the sprite on
 * when showing begins and off when hiding has ended.
 */
#include "notemode/effects/NoteTouchEffect.h"

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"

namespace notemode {

REGISTER_COMPONENT(NoteTouchEffect);

void NoteTouchEffect::Describe(TypeBuilder<NoteTouchEffect>& t) {
    using N = NoteTouchEffect;
    t.Base<Component>();
    t.Fields<&N::spriteRenderer, &N::animator, &N::parentTranform>();
    t.Operations<&N::OnShowBegins, &N::OnHideEnds>();
}

void NoteTouchEffect::OnShowBegins() { spriteRenderer->SetEnabled(true); }

void NoteTouchEffect::OnHideEnds() { spriteRenderer->SetEnabled(false); }

NoteTouchEffectManagement::NoteTouchEffectManagement(Ref<Camera> camera, Ref<NoteTouchEffect> effect)
    : noteCamera(std::move(camera)), baseEffectScript(effect), queEffect{effect} {}

void NoteTouchEffectManagement::OnTouchDown(const Ref<SceneObject>& note, const TouchCover& touch) {
    // A note touched again returns its light first; overwriting its entry would lose that light to
    // the pool.
    OnTouchUp(note);
    if (queEffect.empty()) queEffect.push_back(Instantiate(baseEffectScript, baseEffectScript->parentTranform));
    // Taken from the front and returned to the back, the light that has been idle longest comes
    // first, which gives the others time to finish hiding.
    const auto effect = dicEffect[note->Number()] = queEffect.front();
    queEffect.pop_front();
    effect->Object()->SetPosition(WithZ(noteCamera->ScreenToWorld(touch.position).XY(), 0));
    effect->animator->SetBool("show", true);
}

void NoteTouchEffectManagement::OnTouchUp(const Ref<SceneObject>& note) {
    const auto running = dicEffect.extract(note->Number());
    if (!running) return;
    running.mapped()->animator->SetBool("show", false);
    queEffect.push_back(running.mapped());
}

void NoteTouchEffectManagement::OnGameReset() const {
    const auto camera = noteCamera->Object()->Position();
    // Lights still held in dicEffect are not moved.
    for (const auto& effect : queEffect)
        effect->Object()->SetPosition(Vector3{camera.x - (baseEffectScript->Object()->Scale().x + 100), camera.y, 0});
}

}  // namespace notemode
