// Flies its object, such as a star of the result, along a curve to a target while it grows to its full size, and then
// shows two effects there, one after the other.
#pragma once
#include "app/Room.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
}

namespace app {

class CurveMoveAnimation : public Component {
public:
    // From where the object was created, also when a flight is under way. A time above 0 replaces totalTime.
    void PlayAnimation(Callback<> OnCompleteCallBack = {}, float time = 0);
    void Init() { ResetAim(); }
    void ResetAim();

    Ref<SceneObject> controlPoint1, controlPoint2, targetPoint;  // of a cubic Bezier curve
    float totalTime = 1;
    int numSegments = 10;
    Ref<ParticleSystem> bigStarEffectStep1, starEffectStep2;
    bool isMoveEffectDone = false;

    void OnCreate() override { beginPos = Object()->LocalPosition(); }
    static void Describe(TypeBuilder<CurveMoveAnimation>& t);

private:
    Routine Fly();
    void Replay() { PlayAnimation(); }
    std::vector<Vector3> Path() const;
    void HideEffectsAtTarget();

    Callback<> OnComplete;
    Vector3 beginPos;  // under its parent, which a layout may still move
    RoutineHandle startAnimation;
    Tween flight;
};

}  // namespace app
