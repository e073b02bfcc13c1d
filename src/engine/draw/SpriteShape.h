// Lays a sprite over a rectangle of any size; the world's sprites and the screens' images both draw with it.
#pragma once
#include "engine/draw/Painter.h"
#include "engine/draw/Sprite.h"

namespace engine {

// `place` leads from the rectangle's space to pixels. Use the sprite's sheet and shader before: UseSprite does.
void UseSprite(Painter& painter, const Sprite* sprite);  // none: a plain area

void DrawSprite(Painter& painter, const Affine& place, const Rect& rect, const Sprite* sprite, Tint tint);
// The border keeps its width, `unit` to a unit of the sprite; where it does not fit, all four sides shrink by one
// factor.
void DrawSliced(Painter& painter, const Affine& place, const Rect& rect, const Sprite& sprite, Tint tint,
                float unit = 1, bool fillCenter = true);
// Border as above, the middle repeated at its own size.
void DrawTiled(Painter& painter, const Affine& place, const Rect& rect, const Sprite& sprite, Tint tint,
               float unit = 1);

// The same as corners in the rectangle's own space, four to a quad, for those who bend or colour them before they are
// drawn. Without a border, or a unit of 0, it is one quad.
std::vector<Corner> SpriteCorners(const Rect& rect, const Sprite* sprite, Tint tint, float unit = 0);

}  // namespace engine
