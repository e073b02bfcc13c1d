// A flick as wide as the board, thrown from wherever the thumb is. It has a picture of its own, arrows and a material
// for each direction, and dissolves that way instead of fading. Its hit box is the template's.
#pragma once
#include "engine/base/Dictionary.h"
#include "engine/draw/Material.h"
#include "gameplay/tiles/flick/TileFlick.h"

namespace gameplay {

class DissolveEffect;
class FlickArrowsScaling;

class TileAllLaneFlick : public TileFlick {
public:
    enum class VisualVariantType : int { Light = 0, Dark = 1 };
    VisualVariantType VisualVariant() const { return _visualVariantType; }

    float GetMinSwipeDistance() const override;
    void SetupVisuals(float x, float y) override;
    void SetupFlickUI(FlickDirection direction) override;
    void ProcessHitFeedback() override;
    void HideDirectionVisualOverlay() override { Show(_currentFlickArrowOverlay, false); }
    void SetSize(float sizeX, float sizeY) override;
    void SetBoxSize(float, float, float) override {}
    void UpdateLanePos(int, float) override {}
    void DoHitEffect(Vector3 position) override;
    float GetYTop() const override;
    static void Describe(TypeBuilder<TileAllLaneFlick>& t);

private:
    void SetupMainSpriteMaterial(FlickDirection direction);

    float _scaleX = 4;  // in lanes
    VisualVariantType _visualVariantType = VisualVariantType::Light;
    Dictionary<FlickDirection, Asset<Material>> _mainSpriteMaterials;
    Dictionary<FlickDirection, Ref<SceneObject>> _flickArrowOverlays;
    Ref<FlickArrowsScaling> _flickArrowsScaling;
    Ref<DissolveEffect> _dissolveEffect;
    Ref<SceneObject> _currentFlickArrowOverlay;
};
void Describe(EnumBuilder<TileAllLaneFlick::VisualVariantType>& e);

}  // namespace gameplay
