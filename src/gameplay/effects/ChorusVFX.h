// What a theme adds while the chorus plays: effects at both edges of the lanes, when it begins and at each press, and
// tiles of its own. The cosmetic controller shows it for as long as the chorus lasts.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class TileBase;
struct OnTileHit_PointerDownArgs;

enum class ChorusVFXId : int { Default = 0, None = 1 };
void Describe(EnumBuilder<ChorusVFXId>& e);

class ChorusVFX : public Component {
public:
    Ref<ParticleSystem> _leftEffect, _rightEffect;
    Ref<SceneObject> _leftRoot, _rightRoot;  // are put at the edges
    std::vector<Ref<ParticleSystem>> _enableEffect, _hitEffect;
    std::vector<Ref<SceneObject>> _perfectLineContent;  // keep to the place of the root below
    std::vector<Ref<TileBase>> _tiles;                  // templates

    std::vector<Ref<TileBase>> GetTiles() const { return _tiles; }
    void SetPerfectLineRoot(const Ref<SceneObject>& root) { _perfectLineRoot = root; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<ChorusVFX>& t);

private:
    void OnTilePressed(const OnTileHit_PointerDownArgs& args);

    Ref<SceneObject> _perfectLineRoot;
};

}  // namespace gameplay
