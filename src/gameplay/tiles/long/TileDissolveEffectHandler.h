// Lets a held tile dissolve at the finger, while the camera zooms in a little. The tile adds it when its theme or
// remote config wants that; from then on it runs the tile's holds, and completes them when the note's time is up,
// little of the body is left, or the finger lets go.
#pragma once
#include <memory>
#include <optional>

#include "engine/scene/Component.h"
#include "gameplay/tiles/TileLongDissolveConfig.h"
#include "gameplay/tiles/long/LongTileDissolveStrategy.h"

namespace engine {
struct PointerEvent;
}
namespace app {
class SignalBus;
}

namespace gameplay {

class TileDissolveEffectHandler : public Component {
public:
    // False without a long tile on its object.
    bool Initialize(const Ref<app::SignalBus>& signalBus, const std::optional<TileLongDissolveConfig>& config);
    static bool ShouldUseDissolve(const std::optional<TileLongDissolveConfig>& ofTheme);
    static std::shared_ptr<LongTileDissolveStrategy> GetDissolveStrategy(DissolveEffectType type);
    float GetCompletePercent() const;

    void OnDisable() override;
    static void Describe(TypeBuilder<TileDissolveEffectHandler>& t) { t.Base<Component>(); }

private:
    void OnDissolveStart(Vector3 worldPosition);
    void OnDissolveDragUpdate(const PointerEvent& event);
    void OnDissolveUpdate();
    void OnDissolveStop();
    void Complete();

    Ref<TileLongDefault> _tileLongDefault;
    std::shared_ptr<LongTileDissolveStrategy> _dissolveStrategy;
    Ref<app::SignalBus> _signalBus;
    double _holdStartTime = 0;  // on the board's clock
    float _noteDuration = 0;
    Vector3 _currentScreenPos;
    bool _isActive = false;
    bool isOpen = false;  // pressed, and not complete yet
};

}  // namespace gameplay
