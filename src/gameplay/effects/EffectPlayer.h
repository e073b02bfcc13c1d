// An effect that a tile plays when it is hit, whatever it is made of.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class EffectPlayer : public Component {
public:
    virtual void Play() = 0;
    virtual void Clear() = 0;
};

// Switches its own object on, and off again after a while; with a duration of 0 it stays on until Clear().
class EnableEffectPlayer : public EffectPlayer {
public:
    void Play() override;
    void Clear() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<EnableEffectPlayer>& t);

private:
    Routine HideLater();

    float _duration = 0;  // seconds
};

class ParticleEffectPlayer : public EffectPlayer {
public:
    void Play() override;
    void Clear() override;
    void OnCreate() override { Clear(); }
    static void Describe(TypeBuilder<ParticleEffectPlayer>& t);

private:
    std::vector<Ref<ParticleSystem>> _onPlay;
};

}  // namespace gameplay
