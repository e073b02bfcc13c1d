// Lets a held tile dissolve at the finger. The tile adds it when its theme or remote config wants that.
// Stub: tiles keep their shape, and are filled as usual.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"
#include "gameplay/tiles/TileLongDissolveConfig.h"

namespace app {
class SignalBus;
}

namespace gameplay {

class TileDissolveEffectHandler : public Component {
public:
    // True: from now on it is what runs the tile's holds and completes them.
    bool Initialize(const Ref<app::SignalBus>&, const std::optional<TileLongDissolveConfig>&) { return false; }
    static void Describe(TypeBuilder<TileDissolveEffectHandler>& t) { t.Base<Component>(); }
};

}  // namespace gameplay
