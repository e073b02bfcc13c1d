/*
 * Moves a picture sideways with a routine started on enabling, which changes only offsetPercent,
 * and draws just the part that lies inside the rectangle.
 */
#include "ui/navigation/widgets/pictures/ScrollImage.h"

#include "engine/base/Time.h"
#include "engine/draw/SpriteShape.h"

namespace navigation {

REGISTER_COMPONENT(ScrollImage);

void ScrollImage::Describe(TypeBuilder<ScrollImage>& t) {
    using S = ScrollImage;
    t.Base<Image>();
    t.Fields<&S::offsetPercent, &S::speed, &S::min, &S::max, &S::delayTime>();
}

void ScrollImage::OnEnable() { RunRoutine(Drift()); }

Routine ScrollImage::Drift() {
    for (;;) {
        co_await NextFrame();
        offsetPercent += speed * static_cast<float>(Time::Delta());
        // Reaching a limit exactly still counts as inside; only a step beyond it triggers the
        // jump. Any overshoot is dropped, so each pass starts exactly at a limit.
        if (offsetPercent >= min && offsetPercent <= max) continue;
        offsetPercent = offsetPercent > max ? min : max;
        co_await Seconds(delayTime);
    }
}

void ScrollImage::Draw(Painter& painter, const Affine& place, const Rect& rect, Color faded) {
    if (!sprite || rect.Empty() || sprite->PixelSize().y <= 0) return;
    const Vector2 own = sprite->PixelSize();
    // The height fills the rectangle and the width follows the sprite's proportions: a 200 by 100
    // sprite in a height of 50 is 100 wide.
    const Rect whole{rect.x + rect.width * offsetPercent, rect.y, rect.height / own.y * own.x, rect.height};
    const Rect shown = whole.Intersection(rect);
    if (shown.Empty()) return;
    const Rect part = sprite->GetTexture()->Part();
    UseSprite(painter, sprite.Get());
    UseMaterial(painter);
    // The texture part is cut in the same ratio as the quad. With a picture as wide as the
    // rectangle and an offset of -0.5, its right half is drawn at the left, from share 0.5 on.
    painter.Quad(place, shown,
                 {part.x + whole.ShareOf(shown.Min()).x * part.width, part.y, shown.width / whole.width * part.width,
                  part.height},
                 faded);
}

}  // namespace navigation
