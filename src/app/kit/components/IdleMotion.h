// Decorations that move by themselves, in game time. Each begins at a point of its own, so that neighbours differ.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace app {

// Sways about the place where it started. (FloatingObject of the loading screen does the like with a tween.)
class SineFloatingObject : public Component {
public:
    float amplitude = 10;
    float frequency = 1;  // radians a second
    bool floatingX = false, floatingY = true, floatingZ = false;
    float randomOffsetRange = 10;

    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<SineFloatingObject>& t);

private:
    Vector3 startPos;
    float phaseOffset = 0;
};

class RotatingObject : public Component {
public:
    float speed = 30;  // degrees a second
    bool rotateX = false, rotateY = false, rotateZ = true;
    float randomOffsetRange = 10;

    void OnStart() override { phaseOffset = Random::Float(0, randomOffsetRange); }
    void OnFrame() override;
    static void Describe(TypeBuilder<RotatingObject>& t);

private:
    float phaseOffset = 0;
};

}  // namespace app
