/*
 * Both components work out their pose from game time and a random phase drawn in OnStart, not from
 * the previous frame, so errors do not add up and other changes to the same position or rotation
 * are overwritten.
 */
#include "app/kit/components/IdleMotion.h"

namespace app {

namespace {
Vector3 OnAxes(double value, bool x, bool y, bool z) {
    return Vector3{float(x), float(y), float(z)} * static_cast<float>(value);
}
}  // namespace

void SineFloatingObject::OnStart() {
    startPos = Object()->LocalPosition();
    // In radians, so a range of 10 covers more than a full swing (about 6.28).
    phaseOffset = Random::Float(0, randomOffsetRange);
}

void SineFloatingObject::OnFrame() {
    const double away = amplitude * std::sin(Time::Game() * frequency + phaseOffset);
    Object()->SetLocalPosition(startPos + OnAxes(away, floatingX, floatingY, floatingZ));
}

void SineFloatingObject::Describe(TypeBuilder<SineFloatingObject>& t) {
    using F = SineFloatingObject;
    t.Base<Component>();
    t.Fields<&F::amplitude, &F::frequency, &F::floatingX, &F::floatingY, &F::floatingZ, &F::randomOffsetRange>();
}
REGISTER_COMPONENT(SineFloatingObject);

void RotatingObject::OnFrame() {
    // Wrapped to one turn before OnAxes narrows it to float: 3000 degrees become 120.
    Object()->SetLocalRotation(OnAxes(std::fmod(Time::Game() * speed + phaseOffset, 360), rotateX, rotateY, rotateZ));
}

void RotatingObject::Describe(TypeBuilder<RotatingObject>& t) {
    using R = RotatingObject;
    t.Base<Component>();
    t.Fields<&R::speed, &R::rotateX, &R::rotateY, &R::rotateZ, &R::randomOffsetRange>();
}
REGISTER_COMPONENT(RotatingObject);

}  // namespace app
