// Small helpers of particle systems: one that follows its object, one that plays once, and one that gives particles
// pictures from an atlas.
#pragma once
#include "engine/draw/Material.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class ParticleSystem;
}

namespace navigation {

// Plays while it is enabled; what flies then goes on to its end.
class AutoPlay : public Component {
public:
    Ref<ParticleSystem> particle;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<AutoPlay>& t);
};

// Plays when it is shown, and hides its object after one round.
class ParticlePlayBox : public Component {
public:
    Ref<ParticleSystem> particle;  // the one on its object where none is set

    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<ParticlePlayBox>& t);

private:
    Routine PlayOnce();
};

// In each frame, every particle of the systems below it that have this material shows another cell of its picture.
class ParticleUVSetter : public Component {
public:
    Asset<Material> targetMaterial;
    std::vector<Ref<ParticleSystem>> targetSystems;
    // x, y, width and height, 0..1 from the lower left.
    std::vector<Vector4> uvInfos{{0.0f, 0.9346f, 0.0654f, 0.0654f},   {0.0654f, 0.4961f, 0.25f, 0.2549f},
                                 {0.3154f, 0.4961f, 0.124f, 0.124f},  {0.4443f, 0.4971f, 0.0625f, 0.0625f},
                                 {0.5645f, 0.4863f, 0.1377f, 0.249f}, {0.0078f, 0.7588f, 0.2412f, 0.2412f},
                                 {0.3145f, 0.7461f, 0.127f, 0.127f}};

    void OnStart() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<ParticleUVSetter>& t);
};

}  // namespace navigation
