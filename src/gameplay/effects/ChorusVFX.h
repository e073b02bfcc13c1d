// What a theme adds while the chorus plays: effects beside the lanes and at each press, and tiles of its own.
// Stub: it shows what its template holds, but answers no press and has no tiles.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class TileBase;

enum class ChorusVFXId : int { Default = 0, None = 1 };
void Describe(EnumBuilder<ChorusVFXId>& e);

class ChorusVFX : public Component {
public:
    std::vector<Ref<TileBase>> GetTiles() const { return {}; }
    void SetPerfectLineRoot(const Ref<SceneObject>&) {}
};

}  // namespace gameplay
