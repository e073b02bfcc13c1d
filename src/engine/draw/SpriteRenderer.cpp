/*
 * Works out the size and place of a sprite in the world and hands them to the functions of
 * SpriteShape. Draw chooses sheet and material first, then the way of drawing by `drawMode`. Masks
 * take a shorter path, at the sprite's own size and in white.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/SpriteShape.h"

namespace engine {

Vector2 SpriteRenderer::DrawnSize() const {
    if (!sprite) return {};
    const Vector2 own = sprite->Size();
    if (drawMode == SpriteDrawMode::Simple) return own;
    // Each axis is decided by itself: a size of {3, -1} for a sprite of 2 by 1 gives 3 by 1.
    return {size.x < 0 ? own.x : size.x, size.y < 0 ? own.y : size.y};
}

Rect SpriteRenderer::LocalBounds() const {
    if (!sprite) return {};
    const Vector2 drawn = DrawnSize(), pivot = sprite->Pivot();
    // Flipping mirrors about the pivot. With a pivot of 0.25 and a width of 4, the bounds run from
    // -1 to 3, and flipped from -3 to 1.
    const float left = flipX ? 1 - pivot.x : pivot.x, below = flipY ? 1 - pivot.y : pivot.y;
    return {-left * drawn.x, -below * drawn.y, drawn.x, drawn.y};
}

void SpriteRenderer::CopyLook(const SpriteRenderer& other) {
    sortingLayer = other.sortingLayer;
    sortingOrder = other.sortingOrder;
    maskInteraction = other.maskInteraction;
    light = other.light;
    sprite = other.sprite;
    color = other.color;
    flipX = other.flipX;
    flipY = other.flipY;
    drawMode = other.drawMode;
    size = other.size;
}

void SpriteRenderer::Draw(Painter& painter, const Affine& view) {
    const Vector2 drawn = DrawnSize();
    // Without a sprite the size is zero, so this also guards the uses of `sprite` below. Written
    // as a negation, it turns away sizes that are not a number as well.
    if (!(drawn.x > 0 && drawn.y > 0) || color.a <= 0) return;
    Affine place = view * Object()->Placement();
    // The pivot is the origin of `rect`, so turning an axis round mirrors about it, in keeping
    // with LocalBounds.
    if (flipX) place.x = -place.x;
    if (flipY) place.y = -place.y;
    const Rect rect{-sprite->Pivot().x * drawn.x, -sprite->Pivot().y * drawn.y, drawn.x, drawn.y};

    UseSprite(painter, sprite.Get());
    UseMaterial(painter);
    const Tint tint = TintOf(color);
    switch (drawMode) {
        case SpriteDrawMode::Simple:
            return DrawSprite(painter, place, rect, sprite.Get(), tint);
        case SpriteDrawMode::Sliced:
            return DrawSliced(painter, place, rect, *sprite, tint);
        case SpriteDrawMode::Tiled:
            return DrawTiled(painter, place, rect, *sprite, tint);
    }
}

void SpriteRenderer::Describe(TypeBuilder<SpriteRenderer>& t) {
    t.Base<Renderer>();
    t.Fields<&SpriteRenderer::sprite, &SpriteRenderer::color, &SpriteRenderer::flipX, &SpriteRenderer::flipY,
             &SpriteRenderer::drawMode, &SpriteRenderer::size>();
}
REGISTER_COMPONENT(SpriteRenderer);

void Describe(EnumBuilder<SpriteDrawMode>& e) {
    e.Values<SpriteDrawMode::Simple, SpriteDrawMode::Sliced, SpriteDrawMode::Tiled>();
}

void SpriteMask::Draw(Painter& painter, const Affine& view) {
    if (!sprite) return;
    UseSprite(painter, sprite.Get());
    DrawSprite(painter, view * Object()->Placement(), sprite->Bounds(), sprite.Get(), Color::White);
}

void SpriteMask::Describe(TypeBuilder<SpriteMask>& t) {
    t.Base<Component>();
    t.Field<&SpriteMask::sprite>();
}
REGISTER_COMPONENT(SpriteMask);

}  // namespace engine
