// After a revive, sparks on the lowest tiles show where the finger has to come down. They go with the first tap.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
}  // namespace engine
namespace app {
struct Message;
}  // namespace app

namespace gameplay {

class TileBase;

class EffectTouchStart : public Component {
public:
    void ShowEffectTouch(bool show);

    void OnEnable() override;
    void OnDisable() override { Listen(false); }
    static void Describe(TypeBuilder<EffectTouchStart>& t);

private:
    void Listen(bool on);
    void FindLowestTiles();
    static Vector2 PointOf(const Ref<TileBase>& tile);
    void ShowMarkers(const std::vector<Vector2>& points);
    void StopMarkers() { ShowMarkers({}); }
    void OnClickWrong(const Ref<TileBase>& tile, Vector3 position);
    void OnTileOutOfScreen(const Ref<TileBase>&) { FindLowestTiles(); }
    void OnTileHit(const Ref<TileBase>&, Vector3) { StopMarkers(); }
    void OnGameStart(int) { StopMarkers(); }
    void OnContinueGame();
    void OnLanesMoved();
    void OnReward(const app::Message& message);

    std::vector<Ref<ParticleSystem>> listEffectTouch;  // one for each lane
    std::vector<Vector2> listPos;                      // on the lowest tiles, in the world
};

}  // namespace gameplay
