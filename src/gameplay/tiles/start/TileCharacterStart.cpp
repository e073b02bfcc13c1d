/*
 * Shows a start tile drawn from a head and a body, and gives the head its tapped face and a squash
 * when it is clicked. ShowAtLane derives the head's resting scale from the body, PlayHit animates
 * around that scale, and OnEnable puts it back with the plain faces. The base class still decides
 * whether a click starts the game.
 */
#include "gameplay/tiles/start/TileCharacterStart.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void TileCharacterStart::OnCreate() {
    if (headRenderer) originalHeadScale = headRenderer->Object()->LocalScale();
}

void TileCharacterStart::OnEnable() {
    TileStart::OnEnable();
    // A sequence left from the last tap would go on changing the scale and colour that are
    // restored below.
    hitSequence.Kill();
    if (headRenderer) {
        headRenderer->Object()->SetLocalScale(originalHeadScale);
        headRenderer->color = Color::White;
        if (headNormal) headRenderer->sprite = headNormal;
    }
    if (bodyRenderer && bodyNormal) bodyRenderer->sprite = bodyNormal;
}

void TileCharacterStart::ShowAtLane(int newLane) {
    TileStart::ShowAtLane(newLane);
    const bool isTablet = app::DeviceIdentifier::IsTablet();
    const auto core = GamePlayCore::Instance();
    const float height = isTablet ? 4.5f : 3.8f;
    if (core && sprite) app::CorHelpers::SetSize(sprite, TileBase::PictureWidth(core->tileSizeX, height), height);
    // The base has already placed the tile with its own height. The place depends on the picture's
    // height, so it is worked out again after the resize to 4.5 or 3.8.
    SetLane(newLane);
    if (!headRenderer || !bodyRenderer) return;
    const auto body = bodyRenderer->Object()->LocalScale();
    const float smaller = isTablet ? 1.15f : 1;
    originalHeadScale = {body.y / smaller, body.x / smaller, headRenderer->Object()->LocalScale().z};
    headRenderer->Object()->SetLocalScale(originalHeadScale);
}

void TileCharacterStart::SetLane(int newLane) {
    PlaceInLane(newLane, app::DeviceIdentifier::IsTablet() ? -0.1f : -yOffset);
}

void TileCharacterStart::OnPointerClick(const PointerEvent& event) {
    if (!bIsTileForPreviewUnlock) {
        // The hit comes before the base click, which can start the game and so hide the tile.
        PlayHit();
        if (headRenderer && headTappedSprite) headRenderer->sprite = headTappedSprite;
        if (bodyRenderer && bodyTappedSprite) bodyRenderer->sprite = bodyTappedSprite;
    }
    TileStart::OnPointerClick(event);
}

void TileCharacterStart::PlayHit() {
    if (!headRenderer) return;
    hitSequence.Kill();
    // Each step is a multiple of the resting scale, not of the current one, so repeated taps don't
    // drift. The shares 0.35, 0.45 and 0.2 add up to 1: with 0.3 seconds they take 0.105, 0.135
    // and 0.06.
    const auto scale = [this](float factor, float share, Ease ease) {
        return ScaleTo(headRenderer->Object(), originalHeadScale * factor, share * effectDuration).With(ease);
    };
    hitSequence = Sequence(this);
    hitSequence.Append(scale(squashScaleMultiplier, 0.35f, Ease::InSine))
        .Append(scale(stretchScaleMultiplier, 0.45f, Ease::OutSine))
        .Append(scale(1, 0.2f, Ease::OutSine))
        .Insert(0, ColorTo(headRenderer, flashColor, 0.175f * effectDuration))
        .Insert(0.175f * effectDuration, ColorTo(headRenderer, Color::White, 0.65f * effectDuration));
}

void TileCharacterStart::Describe(TypeBuilder<TileCharacterStart>& t) {
    using T = TileCharacterStart;
    t.Base<TileStart>();
    t.Fields<&T::headRenderer, &T::bodyRenderer, &T::headNormal, &T::bodyNormal, &T::headTappedSprite,
             &T::bodyTappedSprite, &T::yOffset, &T::effectDuration, &T::squashScaleMultiplier,
             &T::stretchScaleMultiplier, &T::flashColor>();
}
REGISTER_COMPONENT(TileCharacterStart);

}  // namespace gameplay
