/*
 * Places a text layout, which counts in pixels from a corner of its box, into the world, which
 * counts in units around the object. Measuring and drawing both go through Laid, so they use the
 * same style and box.
 */
#include "engine/draw/WorldText.h"

#include "engine/draw/Sprite.h"

namespace engine {

constexpr float unit = Sprite::PixelsPerUnit;

TextLayout& WorldText::Laid() const {
    // The fields are public and can change unnoticed, so they are handed over at each use.
    layout.SetStyle({.font = font,
                     .bold = bold,
                     .size = fontSize,
                     .smallest = smallestSize,
                     .alignment = alignment,
                     .tags = richText,
                     .evenDigits = evenDigits,
                     .letterSpacing = letterSpacing});
    layout.SetBox(size * unit);
    return layout;
}

Rect WorldText::LocalBounds() const {
    const Rect text = Laid().Bounds();
    // With a size of 2 x 1, text starting at pixel 50 lies at 50 / 100 - 1 = -0.5.
    return {text.x / unit - size.x / 2, text.y / unit - size.y / 2, text.width / unit, text.height / unit};
}

void WorldText::Draw(Painter& painter, const Affine& view) {
    UseMaterial(painter);
    // Applied first, before the object's placement: pixels become units, then the box is centred.
    const Affine box{{1 / unit, 0}, {0, 1 / unit}, size * -0.5f};
    Laid().Draw(painter, view * Object()->Placement() * box, color, light);
}

void WorldText::Describe(TypeBuilder<WorldText>& t) {
    t.Base<Renderer>();
    t.Property<&WorldText::PlainText, &WorldText::SetPlainText>("text");
    t.Fields<&WorldText::font, &WorldText::bold, &WorldText::fontSize, &WorldText::smallestSize, &WorldText::color,
             &WorldText::alignment, &WorldText::size, &WorldText::richText, &WorldText::evenDigits,
             &WorldText::letterSpacing>();
}
REGISTER_COMPONENT(WorldText);

}  // namespace engine
