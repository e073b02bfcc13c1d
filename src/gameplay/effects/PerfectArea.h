// The mark across the lanes at which a tile is hit perfectly: a line or a band, tinted by the song's mood. A theme puts
// a copy of the template "PerfectArea" in the place of its own line.
// Stub: there is no such template, and themes keep their line.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class PerfectArea : public Component {
public:
    using Sprites = std::vector<Asset<Sprite>>;

    void SetupPerfectZone(const Sprites&) {}
    // What hangs below the theme's line moves here.
    void SetupPerfectLine(const Ref<SceneObject>&, const Sprites&) {}
};

}  // namespace gameplay
