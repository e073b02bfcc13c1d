// A part of a tile that looks different once the tile is hit: a picture, an animation, particles or a whole object. The
// first of them that is set counts.
#pragma once
#include "engine/scene/SceneObject.h"
#include "gameplay/Room.h"

namespace engine {
class Animator;
class ParticleSystem;
class SpriteRenderer;
}  // namespace engine

namespace gameplay {

struct ObjectEffectTile {
    Ref<SpriteRenderer> spriteRenderer;
    Ref<Animator> animator;
    std::string animationStateName;
    Ref<ParticleSystem> particle;
    Ref<SceneObject> gameObject;
    bool defaultState = true;      // shown while the tile waits,
    bool hitState = false;         // and once it is hit
    bool isChildOfCamera = false;  // stays where it is on the screen
    bool shouldSetPositionWhenHit = false;
    bool changeAlpha = false;
    float alpha = 0;  // once it is hit

    void Setup(const Ref<SceneObject>& camera) const;
    void Hit(Vector3 position) const;
    static void Describe(TypeBuilder<ObjectEffectTile>& t);

private:
    Ref<SceneObject> Target() const;
    void Show(bool on) const;
};

}  // namespace gameplay
