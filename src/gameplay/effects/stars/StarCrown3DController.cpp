/*
 * Spins a star or crown model in front of the player and lets it hop to its place on the bar. A
 * star change picks the goal and starts Celebrate, which grows the model, plays the particles and
 * ends in Jump. OnRunEffectComplete is raised when the jump is done, or by a loss.
 */
#include "gameplay/effects/stars/StarCrown3DController.h"

#include "config/AbtestController.h"
#include "config/remote/AbTests.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Tween.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/StarCrownManager.h"

namespace gameplay {

bool StarCrown3DController::IsAnimStarCrown3D() {
    const auto core = GamePlayCore::Instance();
    return config::AbtestController::IsIn(config::ABName::AB_ANIM_STAR_CROWN_3D) && !(core && core->IsSkipping);
}

// Adds or removes both handlers with one list, so the two cannot drift apart. Without a core only
// the star event is covered.
void StarCrown3DController::Listen(bool on) {
    const auto hear = [&](auto& event, auto method) { on ? event.AddOnce(this, method) : event.Remove(this, method); };
    hear(StarCrownManager::onStarChange, &StarCrown3DController::OnStarChange);
    if (const auto core = GamePlayCore::Instance()) hear(core->OnLoseGame, &StarCrown3DController::OnLoseGame);
}

void StarCrown3DController::OnStarChange(int newStar, bool) {
    // The group is tested before the exchange, so a star that comes during skipping is not
    // remembered.
    if (!IsAnimStarCrown3D() || std::exchange(currentStar, newStar) == newStar) return;
    if (newStar < 1 || newStar > std::ssize(listTargetSprite)) return;
    // Stars count from 1 and the list from 0: star 4, the first crown, takes entry 3.
    targetJump = listTargetSprite[newStar - 1];
    newStar <= 3 ? RunStar() : RunCrown();
}

void StarCrown3DController::OnLoseGame() {
    if (!IsAnimStarCrown3D()) return;
    Stop();
    // Raised even if no model was running.
    OnRunEffectComplete.Raise();
}

// The routine, the jump and the tweens on the model run separately, so each has to be ended, or
// the hidden model would go on moving.
void StarCrown3DController::Stop() {
    running.Stop();
    jumping.Kill();
    if (!target) return;
    KillTweens(target);
    target->SetActive(false);
}

void StarCrown3DController::Run(const Ref<SceneObject>& model) {
    // Has to come before the new target is set, because it hides and frees the old one.
    Stop();
    target = model;
    running = RunRoutine(Celebrate());
}

Routine StarCrown3DController::Celebrate() {
    target->SetActive(true);
    target->SetLocalPosition(vecPosStart);
    target->SetLocalScale(vecStart);
    SpinAndScale(Vector3::One, rotate);
    effect->Object()->SetActive(false);
    co_await FrameEnd();
    // The particles start when three quarters of the growing time have passed.
    co_await Seconds(TIME_ANIM * 0.75f);
    effect->Object()->SetActive(true);
    effect->Play();
    co_await Seconds(TIME_DELAY_JUMP1);
    co_await FrameEnd();
    SpinAndScale(vecStart, jump);
    Jump();
}

// One turn takes a quarter of TIME_ANIM and is repeated four times, so turning and scaling end
// together.
void StarCrown3DController::SpinAndScale(Vector3 scale, const Curve& curve) {
    target->SetLocalRotation(vecRotateStart);
    RotateTo(target, Vector3::Zero, TIME_ANIM / 4).With(curve).Loop(4);
    ScaleTo(target, scale, TIME_ANIM).With(curve);
}

// Model and bar both climb with the camera, so the way is measured under the model's parent.
void StarCrown3DController::Jump() {
    const Vector2 from = target->LocalPosition().XY();
    // Without a goal the model hops on the spot and the run still completes.
    const Vector2 to = targetJump ? target->Parent()->ToLocal(targetJump->Position().XY()) : from;
    const auto step = [this, from, to](double done) {
        const auto share = static_cast<float>(done);
        // Splits the way into num hops. With num at 2, a share of 0.25 is the middle of the first
        // hop, where the height is 4 * power * 0.25 = power; at 0.5 and 1 the height is 0, so the
        // model lands on the goal.
        const float hop = std::fmod(share * static_cast<float>(num), 1.0f);
        target->SetLocalPosition(LerpBeyond(from, to, share) + Vector2{0, 4 * power * hop * (1 - hop)});
    };
    jumping = TweenValue(this, 0, 1, TIME_ANIM, step).With(jump).OnComplete(this, [this] {
        target->SetActive(false);
        OnRunEffectComplete.Raise();
    });
}

void StarCrown3DController::Describe(TypeBuilder<StarCrown3DController>& t) {
    using S = StarCrown3DController;
    t.Base<Component>();
    t.Fields<&S::star, &S::crown, &S::listTargetSprite, &S::effect, &S::vecStart, &S::vecPosStart, &S::vecRotateStart,
             &S::power, &S::num, &S::rotate, &S::jump>();
}
REGISTER_COMPONENT(StarCrown3DController);

}  // namespace gameplay
