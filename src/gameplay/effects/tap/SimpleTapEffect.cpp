/*
 * Lays a flash over a tile or a place and completes when it has run out. SetUp sorts the subject
 * by its kind and hands it to CoverSprite or CoverPlace; PlayEffect then drives two material
 * values from curves, frame by frame. The two halves share _baseAlphaMultiplier, so SetUp belongs
 * before PlayEffect.
 */
#include "gameplay/effects/tap/SimpleTapEffect.h"

#include "app/kit/CorHelpers.h"
#include "engine/base/Time.h"
#include "engine/draw/SpriteRenderer.h"

namespace gameplay {

namespace {

constexpr const char* FlashColor = "_FlashColor";
constexpr const char* WhiteIntensity = "_WhiteIntensity";
constexpr const char* OverallAlpha = "_OverallAlpha";

bool CanFlash(const Asset<Material>& material) {
    return material && material->Has(WhiteIntensity) && material->Has(OverallAlpha);
}

}  // namespace

// A subject of another kind, or an empty reference, changes nothing: the flash stays as its last
// use left it.
void SimpleTapEffect::SetUp(const TapEffectSubject& subject) {
    if (const auto* data = std::get_if<TapEffectSetupData>(&subject)) {
        if (data->TargetSprite) CoverSprite(*data);
    } else if (const auto* sprite = std::get_if<Ref<SpriteRenderer>>(&subject)) {
        if (*sprite) CoverSprite({.TargetSprite = *sprite});
    } else if (const auto* place = std::get_if<Ref<SceneObject>>(&subject)) {
        if (*place) CoverPlace(**place);
    }
}

void SimpleTapEffect::CoverSprite(const TapEffectSetupData& data) {
    const auto& tile = data.TargetSprite;
    app::SpriteRendererExtensions::CopyProperties(_spriteRenderer, tile);
    ++_spriteRenderer->sortingOrder;
    SetFlashColor(data.Color);
    if (data.OverridePosition) {
        const auto& flash = _spriteRenderer->Object();
        // Rotation and size are settled before the bounds are measured, because the height below
        // depends on both.
        flash->SetRotation(0);
        _spriteRenderer->size = tile->Object()->LocalScale().XY();
        const auto bounds = _spriteRenderer->Bounds();
        const float height = bounds.y + bounds.height - flash->Position().y;  // above the point that it hangs on
        // Puts the upper edge on the given position. With the flash at y 1 and bounds from 0 to 3,
        // height is 2; for a position at y 10 the flash goes to 8 and its top to 10.
        flash->SetPosition(*data.OverridePosition - Vector3{0, height, 0});
    }
    // Done last, so that the copy above is taken while the tile is still visible.
    tile->SetAlpha(0);
}

void SimpleTapEffect::CoverPlace(const SceneObject& place) {
    const auto& flash = _spriteRenderer->Object();
    flash->SetPosition(place.Position());
    flash->SetRotation(0);
    flash->SetLocalScale(1);
    // An earlier flash colour may have left a lower alpha here.
    _baseAlphaMultiplier = 1;
}

void SimpleTapEffect::SetFlashColor(Color color) {
    // Without this property the alpha of the colour is ignored too, and the multiplier keeps its
    // value.
    if (!_spriteRenderer->material || !_spriteRenderer->material->Has(FlashColor)) return;
    _spriteRenderer->values.SetColor(FlashColor, color);
    _baseAlphaMultiplier = color.a;
}

void SimpleTapEffect::PlayEffect(float seconds) {
    // Nothing would be seen, but whoever waits for the effect must still get its completion.
    if (_baseAlphaMultiplier < 0.01f || !CanFlash(_spriteRenderer->material)) return Complete();
    RunRoutine(Flash(seconds));
}

Routine SimpleTapEffect::Flash(float seconds) {
    // The curves are read in seconds, not in parts of the whole: a flash of 0.3 never reaches a
    // key at 0.5. Because of the <=, even a flash of 0 seconds is shown for one frame.
    for (float elapsed = 0; elapsed <= seconds; elapsed += Time::Delta()) {
        _spriteRenderer->values.SetFloat(WhiteIntensity, _whiteIntensityCurve.At(elapsed));
        _spriteRenderer->values.SetFloat(OverallAlpha, _overallAlphaCurve.At(elapsed) * _baseAlphaMultiplier);
        co_await NextFrame();
    }
    Complete();
}

void SimpleTapEffect::Describe(TypeBuilder<SimpleTapEffect>& t) {
    t.Base<GamePlayTapEffect>();
    t.Fields<&SimpleTapEffect::_spriteRenderer, &SimpleTapEffect::_whiteIntensityCurve,
             &SimpleTapEffect::_overallAlphaCurve>();
}
REGISTER_COMPONENT(SimpleTapEffect);

}  // namespace gameplay
