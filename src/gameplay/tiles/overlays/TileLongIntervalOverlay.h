// Marks the beats along a held tile, in the look of the feature flag NewUIXLongNote. When the hold ends it announces
// EndTileLongOverlay with the strength of a shake, which grows with the number of beats.
#pragma once
#include <vector>

#include "gameplay/tiles/TileOverlay.h"

namespace engine {
class ParticleSystem;
struct PointerEvent;
}  // namespace engine

namespace gameplay {

class IntervalMarker;

struct IntervalMarkerData {
    Ref<IntervalMarker> markerComponent;
    float yPosition = 0;  // above the tile's lower end
};

class TileLongIntervalOverlay : public TileOverlay {
public:
    void SetUp(const Ref<TileBase>& tile) override;
    void OnFrame() override;
    static void Describe(TypeBuilder<TileLongIntervalOverlay>& t);

private:
    void Leave(TileBase& tile) override;
    void PrepareMarkers(const Ref<TileBase>& tile, float length);
    void HidePieces();
    void OnTilePointerDown(const Ref<TileBase>& tile, Vector3 position);
    void OnTileDrag(const PointerEvent& event);
    void OnTilePointerUp(const Ref<TileBase>& tile, Vector3 position);
    void OnTileCompleted(const Ref<TileBase>& tile);
    static Routine FinishSoon(Ref<TileLongIntervalOverlay> overlay, int setUp);

    Ref<IntervalMarker> _markerTemplate;
    int _maxMarkers = 5;                                   // beats that count; the last one has no marker
    std::vector<Ref<ParticleSystem>> _endEffectTemplates;  // by level; with one, the overlay stays a frame longer
    Ref<SceneObject> _tailMask;                            // shown while it is held
    Vector3 _offSet;                                       // of the held place from the finger

    std::vector<IntervalMarkerData> _markers;
    Ref<ParticleSystem> _endEffect;
    Vector2 _positionScreen;
    float _cameraShakeIntensity = 0;
    int _currentActivatedMarker = -1;
    int _activeMarkerCount = 0;
    bool _isHold = false;
    int setUps = 0;
};

}  // namespace gameplay
