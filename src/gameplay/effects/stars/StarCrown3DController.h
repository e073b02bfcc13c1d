// For players in the A/B test AB_ANIM_STAR_CROWN_3D, in place of the row of icons: the star or crown that was earned
// spins up, sparkles, and jumps to its place on the bar.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
}  // namespace engine

namespace gameplay {

class StarCrown3DController : public Component {
public:
    static constexpr float TIME_ANIM = 1;  // seconds
    static constexpr float TIME_DELAY_JUMP1 = 1;
    // It has landed, or a loss has cut it short.
    [[clang::no_destroy]] static inline Event<> OnRunEffectComplete;

    static bool IsAnimStarCrown3D();
    void RunStar() { Run(star); }
    void RunCrown() { Run(crown); }

    void OnEnable() override { Listen(true); }
    void OnDisable() override { Listen(false); }
    static void Describe(TypeBuilder<StarCrown3DController>& t);

private:
    void Listen(bool on);
    void OnStarChange(int newStar, bool manualPlay);
    void OnLoseGame();
    void Run(const Ref<SceneObject>& model);
    void Stop();
    Routine Celebrate();
    void SpinAndScale(Vector3 scale, const Curve& curve);
    void Jump();

    Ref<SceneObject> star, crown;
    std::vector<Ref<SceneObject>> listTargetSprite;  // where each of the six lands
    Ref<ParticleSystem> effect;
    Vector3 vecStart{0.3f, 0.3f, 0.3f};  // its scale at both ends
    Vector3 vecPosStart;
    Vector3 vecRotateStart{0, 180, 0};
    float power = 1;  // height of a jump
    int num = 1;      // of jumps
    Curve rotate = Curve::EaseInOut(0, 0, 1, 1);
    Curve jump = Curve::EaseInOut(0, 0, 1, 1);

    Ref<SceneObject> target, targetJump;
    int currentStar = 0;
    RoutineHandle running;
    Tween jumping;
};

}  // namespace gameplay
