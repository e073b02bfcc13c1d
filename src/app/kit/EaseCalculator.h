// Eased values for code that moves things frame by frame, without a tween. The curves are the engine's (Ease.h), with
// the same numbers; only Unset is linear here.
#pragma once
#include "app/Room.h"
#include "engine/motion/Ease.h"

namespace app {

using EaseType = Ease;

// Turns a share of time into a value between two ends: the share is clamped, bent by
// CalculatorProgress and then used to mix from and to. The overloads with four arguments take the
// share itself, those with five take a duration and the time gone by, and divide them first.
// Nothing is stored, so a caller keeps its own clock and asks again each frame.
class EaseCalculator {
public:
    // Does not clamp: callers from outside must keep percentTime within 0 to 1 themselves.
    static float CalculatorProgress(float percentTime, EaseType easeType);

    // percentTime is kept within 0 to 1.
    static float GetFloatValue(float from, float to, float percentTime, EaseType ease) {
        // Only the time is clamped, not what the curve makes of it. Back and Elastic curves leave
        // 0 to 1 on their way, so the value may pass from or to for a while before it settles.
        return LerpBeyond(from, to, CalculatorProgress(Clamp01(percentTime), ease));
    }
    static Vector2 GetVector2Value(Vector2 from, Vector2 to, float percentTime, EaseType ease) {
        return LerpBeyond(from, to, CalculatorProgress(Clamp01(percentTime), ease));
    }
    static Vector3 GetVector3Value(Vector3 from, Vector3 to, float percentTime, EaseType ease) {
        return LerpBeyond(from, to, CalculatorProgress(Clamp01(percentTime), ease));
    }

    // After `progress` of `time` seconds.
    static float GetFloatValue(float from, float to, float time, float progress, EaseType ease) {
        // The duration comes before the time gone by, and both are floats, so swapped arguments
        // still compile. With time 2 and progress 0.5 the share is 0.25; InQuad makes 0.0625 of
        // it, and from 0 to 8 that gives 0.5. Past the end the share stays at 1. time must not be
        // 0, as it divides.
        return GetFloatValue(from, to, progress / time, ease);
    }
    static Vector2 GetVector2Value(Vector2 from, Vector2 to, float time, float progress, EaseType ease) {
        return GetVector2Value(from, to, progress / time, ease);
    }
    static Vector3 GetVector3Value(Vector3 from, Vector3 to, float time, float progress, EaseType ease) {
        return GetVector3Value(from, to, progress / time, ease);
    }

    // From here on each function is bound to one curve and hands progress on as it is, without the
    // clamping of the Get functions.
    static float EaseInSine(float progress) { return Eased(Ease::InSine, progress); }
    static float EaseOutSine(float progress) { return Eased(Ease::OutSine, progress); }
    static float EaseInOutSine(float progress) { return Eased(Ease::InOutSine, progress); }
    // The power curves differ in how long they hold back: halfway in time, InQuad is at 0.25,
    // InCubic at 0.125, InQuart at 0.0625 and InQuint at 0.03125.
    static float EaseInQuad(float progress) { return Eased(Ease::InQuad, progress); }
    static float EaseOutQuad(float progress) { return Eased(Ease::OutQuad, progress); }
    static float EaseInOutQuad(float progress) { return Eased(Ease::InOutQuad, progress); }
    static float EaseInCubic(float progress) { return Eased(Ease::InCubic, progress); }
    static float EaseOutCubic(float progress) { return Eased(Ease::OutCubic, progress); }
    static float EaseInOutCubic(float progress) { return Eased(Ease::InOutCubic, progress); }
    static float EaseInQuart(float progress) { return Eased(Ease::InQuart, progress); }
    static float EaseOutQuart(float progress) { return Eased(Ease::OutQuart, progress); }
    static float EaseInOutQuart(float progress) { return Eased(Ease::InOutQuart, progress); }
    static float EaseInQuint(float progress) { return Eased(Ease::InQuint, progress); }
    static float EaseOutQuint(float progress) { return Eased(Ease::OutQuint, progress); }
    static float EaseInOutQuint(float progress) { return Eased(Ease::InOutQuint, progress); }
    static float EaseInExpo(float progress) { return Eased(Ease::InExpo, progress); }
    static float EaseOutExpo(float progress) { return Eased(Ease::OutExpo, progress); }
    static float EaseInOutExpo(float progress) { return Eased(Ease::InOutExpo, progress); }
    static float EaseInCirc(float progress) { return Eased(Ease::InCirc, progress); }
    static float EaseOutCirc(float progress) { return Eased(Ease::OutCirc, progress); }
    static float EaseInOutCirc(float progress) { return Eased(Ease::InOutCirc, progress); }
    static float EaseInElastic(float progress) { return Eased(Ease::InElastic, progress); }
    static float EaseOutElastic(float progress) { return Eased(Ease::OutElastic, progress); }
    static float EaseInOutElastic(float progress) { return Eased(Ease::InOutElastic, progress); }
    // InBack first goes below 0 and OutBack rises above 1 before it returns, so the result is no
    // good as an index or an alpha without clamping.
    static float EaseInBack(float progress) { return Eased(Ease::InBack, progress); }
    static float EaseOutBack(float progress) { return Eased(Ease::OutBack, progress); }
    static float EaseInOutBack(float progress) { return Eased(Ease::InOutBack, progress); }
    static float EaseInBounce(float progress) { return Eased(Ease::InBounce, progress); }
    static float EaseOutBounce(float progress) { return Eased(Ease::OutBounce, progress); }
    static float EaseInOutBounce(float progress) { return Eased(Ease::InOutBounce, progress); }
};

// Defined outside the class, it must be inline, or two source files that include this header would
// both define it.
inline float EaseCalculator::CalculatorProgress(float percentTime, EaseType easeType) {
    // Relies on the order of the enum: the curves must lie together from InSine to InOutBounce. A
    // value outside that range gives the time back unchanged, so a curve added after InOutBounce
    // would run linear until this line knows it.
    const bool isCurve = easeType >= Ease::InSine && easeType <= Ease::InOutBounce;
    return isCurve ? Eased(easeType, percentTime) : percentTime;
}

}  // namespace app
