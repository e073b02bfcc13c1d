/*
 * Blends a sprite renderer from one picture to the next by moving a threshold in its material.
 * Creation fetches the material and hands it the mask settings. A change then sets the next
 * texture, runs the threshold from 1 to -1, and at the end gives the new sprite to the renderer
 * itself. Without a material there is no wipe.
 */
#include "themes/moods/ScrollTransitionSprite.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"

namespace themes {

void ScrollTransitionSprite::OnCreate() {
    if (!_renderer) _renderer = GetComponent<SpriteRenderer>();
    _material = _renderer ? _renderer->OwnMaterial() : nullptr;
    if (!_material) return;
    _material->SetTexture(MaskTexKey, _maskTexture);
    _material->SetVector(CutOffRangeKey, {_cutOffRange.x, _cutOffRange.y, 0, 0});
    _material->SetVector(ScrollSpeedKey, {_scrollSpeed.x, _scrollSpeed.y, 0, 0});
    SetMaskOffset(_maskOffset);
}

void ScrollTransitionSprite::ChangeSprite(const Asset<Sprite>& newSprite, float duration) {
    if (!_material || !newSprite) return;
    // The default stands in for a missing duration. If that is not above zero either, the picture
    // changes at once and no tween is started.
    if (duration <= 0) duration = _defaultDuration;
    if (duration <= 0) return SetMainSprite(newSprite);
    _material->SetTexture(NextTexKey, newSprite->GetTexture());
    // With a duration of 2 seconds the threshold passes 0 after one second.
    TweenValue(this, 1, -1, duration, [this](double at) { _material->SetFloat(ThresHoldKey, static_cast<float>(at)); })
        .With(Ease::Linear)
        .OnComplete(this, [this, newSprite] { SetMainSprite(newSprite); });
}

// The sprite and the threshold have to change together: back at 1 the material shows the
// renderer's own sprite, which would be the old picture if it had not been replaced.
void ScrollTransitionSprite::SetMainSprite(const Asset<Sprite>& sprite) {
    if (_renderer) _renderer->sprite = sprite;
    ResetTransitionState();
}

void ScrollTransitionSprite::ResetTransitionState() {
    if (_material) _material->SetFloat(ThresHoldKey, 1);
}

// The offset is kept in the field too, so one set before creation still reaches the material,
// through OnCreate.
void ScrollTransitionSprite::SetMaskOffset(Vector2 offset) {
    _maskOffset = offset;
    if (_material) _material->SetVector(MaskOffsetKey, {offset.x, offset.y, 0, 0});
}

void ScrollTransitionSprite::Describe(TypeBuilder<ScrollTransitionSprite>& t) {
    using S = ScrollTransitionSprite;
    t.Base<Component>();
    t.Fields<&S::_renderer, &S::_maskTexture, &S::_defaultDuration, &S::_scrollSpeed, &S::_maskOffset,
             &S::_cutOffRange>();
}
REGISTER_COMPONENT(ScrollTransitionSprite);

}  // namespace themes
