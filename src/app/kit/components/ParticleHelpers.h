// Small additions to particle effects: their pace, the width of their trails, and what they hit.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
}

namespace app {

// Sets the pace of several effects at once.
class ParticleGroupSpeedScaler : public Component {
public:
    void SetSpeedScale(float newSpeedScale, bool autoApply = true);

    std::vector<Ref<ParticleSystem>> _particleSystems;  // empty, with _applyOnStart: all at and below its object
    float _speedScale = 1;
    bool _applyOnStart = false;

    void OnCreate() override;
    static void Describe(TypeBuilder<ParticleGroupSpeedScaler>& t);
};

class ParticleScale : public Component {
public:
    void ScaleTrailRenderers(float scaleFactor);  // the lines at and below its object

    float particleScale = 1;  // this and the next are read by nobody
    bool alsoScaleGameobject = true;

    static void Describe(TypeBuilder<ParticleScale>& t);
};

// High goes by the true shape of a hit area, the others by the rectangle around it; Low looks in every third frame.
enum class CollisionQuality { High = 0, Medium = 1, Low = 2 };
void Describe(EnumBuilder<CollisionQuality>& e);

// Particles that fly into a HitArea end there, and each tells whose it was.
class OnParticleCollisionEventHandler : public Component {
public:
    Ref<ParticleSystem> _particleSystem;  // else that of its object
    CollisionQuality _collisionQuality = CollisionQuality::High;
    Event<Ref<SceneObject>> OnParticleCollisionEvent;

    void OnCreate() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<OnParticleCollisionEventHandler>& t);
};

}  // namespace app
