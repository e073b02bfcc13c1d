// A burst of light when a run starts: at once, or after it has gathered. Only in builds that contain it.
#pragma once
#include "app/registry/DependencyInjector.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class StartNoteExplosionFX : public Component, public app::Injectable {
public:
    std::vector<app::InjectableAttribute> InjectableFields() const override {
        return {{"_buildUpExplosionFX", "_buildUpExplosionFX"}, {"_instantExplosionFX", "_instantExplosionFX"}};
    }

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<StartNoteExplosionFX>& t);

private:
    void OnGameStart(int loop);
    Routine Explode();

    Ref<ParticleSystem> _buildUpExplosionFX;
    Ref<ParticleSystem> _instantExplosionFX;
};

}  // namespace gameplay
