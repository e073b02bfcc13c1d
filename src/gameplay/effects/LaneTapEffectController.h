// Lights up the lane under each finger that comes down while a song is played, whether there is a tile or not.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class GamePlayCore;
class LaneTapEffect;
class TileBase;

class LaneTapEffectController : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    // With autoStop it fades by itself. There may be no such lane.
    void PlayEffect(int lane, float y, bool autoStop);
    void StopEffect(int lane);
    static void Describe(TypeBuilder<LaneTapEffectController>& t);

private:
    using Tile = Ref<TileBase>;

    void LayOut();
    int LaneAt(float x) const;  // -1 beside them
    Ref<LaneTapEffect> EffectOf(int lane) const;
    void OnTileHit(const Tile& tile, Vector3 place);
    void OnTileReleased(const Tile& tile, Vector3 place);
    void OnTileCompleted(const Tile& tile);

    Ref<GamePlayCore> _gamePlayCore;
    Ref<LaneTapEffect> _laneTapEffectTemplate;
    Ref<SceneObject> _parentTransform;
    std::vector<Ref<LaneTapEffect>> _laneTapEffects;
    float width = 0;
    float laneWidth = 0;
};

}  // namespace gameplay
