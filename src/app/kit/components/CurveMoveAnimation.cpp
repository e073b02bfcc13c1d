/*
 * Runs one flight at a time as a routine. PlayAnimation stops the earlier run, puts the object
 * back and starts Fly, which samples the Bezier curve, moves the object along it, shows the two
 * effects in turn and then calls back. The tween and the routine meet in isMoveEffectDone: the one
 * sets it and the other waits for it.
 */
#include "app/kit/components/CurveMoveAnimation.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Sequence.h"

namespace app {

namespace {

// A smooth line through the points, as ten short pieces between each two.
std::vector<Vector3> CatmullRom(const std::vector<Vector3>& points) {
    constexpr int Resolution = 10;
    const int last = static_cast<int>(points.size()) - 1;
    std::vector<Vector3> line;
    for (int i = 0; i < last; ++i) {
        // The ends have no outer neighbour, so the end point itself stands in for it.
        const auto a = points[std::max(i - 1, 0)], b = points[i], c = points[i + 1], d = points[std::min(i + 2, last)];
        for (int piece = 0; piece < Resolution; ++piece) {
            const float t = static_cast<float>(piece) / Resolution;
            // At t = 0 this gives b and at t = 1 it would give c, so the line passes through the
            // points themselves.
            line.push_back(b + (c - a + (2 * a - 5 * b + 4 * c - d + (3 * (b - c) + d - a) * t) * t) * (t / 2));
        }
    }
    // Pieces stop at t = 0.9, so the last point is added here. Ten segments give 11 points and a
    // line of 101.
    line.push_back(points.back());
    return line;
}

// At a share of its length.
Vector3 PointAlong(const std::vector<Vector3>& line, float share) {
    // The distance still to go, so that speed does not depend on how the points are spaced. With
    // pieces of 1 and 3 and a share of 0.5 it is 2: the first piece uses up 1, and the result lies
    // a third along the second.
    float left = 0;
    for (std::size_t i = 1; i < line.size(); ++i) left += Distance(line[i - 1], line[i]) * share;
    for (std::size_t i = 1; i < line.size() && share < 1; ++i) {
        const float length = Distance(line[i - 1], line[i]);
        if (left < length) return Lerp(line[i - 1], line[i], left / length);
        left -= length;
    }
    return line.back();
}

}  // namespace

void CurveMoveAnimation::PlayAnimation(Callback<> OnCompleteCallBack, float time) {
    // Must come before the new start: an earlier Fly would otherwise wait for the same flag and
    // finish along with the new one.
    startAnimation.Stop();
    ResetAim();
    if (time > 0) totalTime = time;
    OnComplete = std::move(OnCompleteCallBack);
    startAnimation = RunRoutine(Fly());
}

void CurveMoveAnimation::ResetAim() {
    flight.Kill();
    isMoveEffectDone = false;
    Object()->SetLocalPosition(beginPos);
    HideEffectsAtTarget();
}

// Fly calls this again after the flight, so the effects appear where the target is by then.
void CurveMoveAnimation::HideEffectsAtTarget() {
    for (const auto& effect : {bigStarEffectStep1, starEffectStep2}) {
        effect->Object()->SetActive(false);
        effect->Object()->SetPosition(targetPoint->Position());
    }
}

std::vector<Vector3> CurveMoveAnimation::Path() const {
    // At least one segment, or t would be divided by zero.
    const int segments = std::max(numSegments, 1);
    std::vector<Vector3> points;
    for (int i = 0; i <= segments; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(segments), u = 1 - t;
        points.push_back(u * u * u * Object()->Position() + 3 * u * u * t * controlPoint1->Position() +
                         3 * u * t * t * controlPoint2->Position() + t * t * t * targetPoint->Position());
    }
    return CatmullRom(points);
}

Routine CurveMoveAnimation::Fly() {
    co_await FrameEnd();  // layouts have placed the points by then
    // The path is captured once, before the tween moves the object, because Path starts from the
    // object's present position.
    const auto move = [this, path = Path()](double share) {
        Object()->SetPosition(PointAlong(path, static_cast<float>(share)));
    };
    flight = Sequence(this)
                 .Append(TweenValue(this, 0, 1, totalTime, move).With(Ease::OutSine))
                 .Join(ScaleTo(Object(), 1, totalTime).With(Ease::OutSine))
                 .OnComplete(this, [this] { isMoveEffectDone = true; });
    co_await Until([this] { return isMoveEffectDone; });

    HideEffectsAtTarget();
    bigStarEffectStep1->Object()->SetActive(true);
    co_await Seconds(bigStarEffectStep1->duration);
    starEffectStep2->Object()->SetActive(true);
    co_await Seconds(starEffectStep2->duration);
    HideEffectsAtTarget();
    OnComplete();
}

void CurveMoveAnimation::Describe(TypeBuilder<CurveMoveAnimation>& t) {
    using C = CurveMoveAnimation;
    t.Base<Component>();
    t.Fields<&C::controlPoint1, &C::controlPoint2, &C::targetPoint, &C::totalTime, &C::numSegments,
             &C::bigStarEffectStep1, &C::starEffectStep2>();
    t.Operation<&C::Replay>();
}
REGISTER_COMPONENT(CurveMoveAnimation);

}  // namespace app
