/*
 * Lays a flick across the board and changes its look with the direction. SetupVisuals places the
 * tile, picks the material and makes it opaque again, while SetupFlickUI shows the matching arrows
 * and remembers them so they can be hidden later. Feedback for a hit starts the dissolve.
 */
#include "gameplay/tiles/wide/TileAllLaneFlick.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/tiles/wide/DissolveEffect.h"
#include "gameplay/tiles/wide/FlickArrowsScaling.h"
#include "gameplay/tiles/wide/WideTile.h"

namespace gameplay {

float TileAllLaneFlick::GetMinSwipeDistance() const {
    const auto& feature = app::Singleton::FeatureConfig()->AllLaneFlickNote;
    return feature.IsEnabled() ? feature.Config().FlickDistance : _defaultMinFlickDistance;
}

void TileAllLaneFlick::SetupVisuals(float x, float y) {
    trans->SetPosition(Vector2{x, y});
    CenterWideTile(*this);
    SetupMainSpriteMaterial(Direction());
    KillTweens(sprite);
    sprite->SetAlpha(1);
    ShowMainSpriteOutsideFever();
}

void TileAllLaneFlick::SetupMainSpriteMaterial(FlickDirection direction) {
    // The material comes before the dissolve's Setup, or the dissolve would go on writing to the
    // previous one. Without an entry for this direction the sprite keeps what it has.
    if (const auto material = _mainSpriteMaterials.Get(direction)) sprite->material = material;
    if (!_dissolveEffect) return;
    _dissolveEffect->Setup();
    _dissolveEffect->Reset();
}

void TileAllLaneFlick::SetupFlickUI(FlickDirection direction) {
    if (_flickArrowsScaling) _flickArrowsScaling->Setup();
    _currentFlickArrowOverlay = _flickArrowOverlays.Get(direction);
    for (const auto& [way, arrows] : _flickArrowOverlays) Show(arrows, way == direction);
}

void TileAllLaneFlick::SetSize(float sizeX, float) {
    ScaleWidePicture(*this, _scaleX * sizeX);
    const auto& picture = sprite->Object();
    // Multiplies the scale the picture has by now, so it follows the sizing: 2 with a padding of
    // 0.9 becomes 1.8.
    if (_isUsePadding) picture->SetLocalScale(picture->LocalScale() * WithZ(_paddingTile, 1));
}

float TileAllLaneFlick::GetYTop() const { return TopOfWideTile(*this); }

void TileAllLaneFlick::DoHitEffect(Vector3 position) {
    TileFlick::DoHitEffect(position);
    // Comes after the base's effect, so that a tween on the sprite cannot fade the picture while
    // it dissolves.
    KillTweens(sprite);
    sprite->SetAlpha(1);
}

void TileAllLaneFlick::ProcessHitFeedback() {
    TileFlick::ProcessHitFeedback();
    if (_dissolveEffect) _dissolveEffect->StartDissolve();
}

void Describe(EnumBuilder<TileAllLaneFlick::VisualVariantType>& e) {
    using enum TileAllLaneFlick::VisualVariantType;
    e.Values<Light, Dark>();
}

void TileAllLaneFlick::Describe(TypeBuilder<TileAllLaneFlick>& t) {
    using T = TileAllLaneFlick;
    t.Base<TileFlick>();
    t.Fields<&T::_scaleX, &T::_visualVariantType, &T::_mainSpriteMaterials, &T::_flickArrowOverlays,
             &T::_flickArrowsScaling, &T::_dissolveEffect>();
}
REGISTER_COMPONENT(TileAllLaneFlick);

}  // namespace gameplay
