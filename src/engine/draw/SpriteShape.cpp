/*
 * Turns a sprite and a rectangle into quads for the painter, or into loose corners. Sliced and
 * tiled drawing both go through ForFields, which cuts the rectangle and the picture into matching
 * fields; OnSheet then finds a field's place on the sheet. The Draw functions don't choose the
 * sheet themselves, so UseSprite has to be called before them.
 */
#include "engine/draw/SpriteShape.h"

namespace engine {

namespace {

constexpr int mostTiles = 64;  // each way; more would be a mistake of sizes

// `part` of a sprite's own picture, given from the lower left, on the sheet.
Rect OnSheet(const Sprite& sprite, const Rect& part) {
    // The sheet counts from the top, so the height is turned round. If the sprite begins at 0.5
    // and is 0.25 high, its lower half begins at 0.5 + 0.5 * 0.25 = 0.625.
    const Rect& whole = sprite.GetTexture()->Part();
    return {whole.x + part.x * whole.width, whole.y + (1 - part.y - part.height) * whole.height,
            part.width * whole.width, part.height * whole.height};
}

struct Borders {
    float left, bottom, right, top;  // as drawn
};

// One factor serves all four borders, so corners keep their proportions. Borders of 40 and 40
// pixels at a unit of 100 want 80; in a rectangle 60 wide the factor falls to 0.75 and they take
// 30 each, leaving no middle. The height is tested with the factor already lowered, so it can only
// shrink further.
Borders Fit(const Rect& rect, const SpriteBorder& border, float unit) {
    const float wide = border.left + border.right, high = border.bottom + border.top;
    float factor = unit / Sprite::PixelsPerUnit;
    if (wide * factor > rect.width) factor = rect.width / wide;
    if (high * factor > rect.height) factor = rect.height / high;
    return {border.left * factor, border.bottom * factor, border.right * factor, border.top * factor};
}

// Calls draw(where, part of the picture, column, row) for the nine fields that the border makes.
template <class Draw>
void ForFields(const Rect& rect, const Sprite& sprite, float unit, Draw draw) {
    if (!sprite.GetTexture()) return;
    const Borders drawn = Fit(rect, sprite.Border(), unit);
    const SpriteBorder& border = sprite.Border();
    const Vector2 pixels = sprite.PixelSize();
    const std::array<float, 4> x{rect.x, rect.x + drawn.left, rect.x + rect.width - drawn.right, rect.x + rect.width};
    const std::array<float, 4> y{rect.y, rect.y + drawn.bottom, rect.y + rect.height - drawn.top, rect.y + rect.height};
    // Shares of the picture come from the full border in pixels, not the fitted one: a border
    // drawn smaller still shows its whole part.
    const std::array<float, 4> u{0, border.left / pixels.x, 1 - border.right / pixels.x, 1};
    const std::array<float, 4> v{0, border.bottom / pixels.y, 1 - border.top / pixels.y, 1};
    for (size_t row = 0; row < 3; ++row)
        for (size_t column = 0; column < 3; ++column) {
            const Rect where = Rect::FromCorners({x[column], y[row]}, {x[column + 1], y[row + 1]});
            const Rect part = Rect::FromCorners({u[column], v[row]}, {u[column + 1], v[row + 1]});
            if (!where.Empty()) draw(where, part, column, row);  // a middle without width is stretched all the same
        }
}

void DrawPart(Painter& painter, const Affine& place, const Rect& rect, const Rect& where, const Sprite& sprite,
              const Rect& part, Tint tint) {
    // The last argument tells where the field lies within the whole rectangle, so the shares run
    // on across fields and tiles instead of starting anew in each.
    const Vector2 share = rect.ShareOf(where.Min());
    painter.Quad(place, where, OnSheet(sprite, part), tint,
                 {share.x, share.y, where.width / rect.width, where.height / rect.height});
}

}  // namespace

void UseSprite(Painter& painter, const Sprite* sprite) {
    painter.UseSheet(sprite && sprite->GetTexture() ? sprite->GetTexture()->OnSheet().Get() : nullptr);
}

void DrawSprite(Painter& painter, const Affine& place, const Rect& rect, const Sprite* sprite, Tint tint) {
    if (!sprite) {
        painter.Quad(place, rect, tint);
    } else if (const auto& texture = sprite->GetTexture()) {  // a picture of the web may have been destroyed
        painter.Quad(place, rect, texture->Part(), tint);
    }
}

void DrawSliced(Painter& painter, const Affine& place, const Rect& rect, const Sprite& sprite, Tint tint, float unit,
                bool fillCenter) {
    // A sprite without borders is all centre: one quad, or nothing if the centre is to stay open.
    if (sprite.Border() == SpriteBorder()) {
        if (fillCenter) DrawSprite(painter, place, rect, &sprite, tint);
        return;
    }
    ForFields(rect, sprite, unit, [&](const Rect& where, const Rect& part, size_t column, size_t row) {
        if (fillCenter || column != 1 || row != 1) DrawPart(painter, place, rect, where, sprite, part, tint);
    });
}

// Gives four corners a field, from the lower left by way of the upper left and upper right to the
// lower right. A unit of 0 or less means that borders are ignored and the sprite is stretched as
// one field.
std::vector<Corner> SpriteCorners(const Rect& rect, const Sprite* sprite, Tint tint, float unit) {
    std::vector<Corner> corners;
    const auto add = [&](const Rect& where, const Rect& part) {
        for (const Vector2 share : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
            const Vector2 position = where.At(share);
            // Parts on the sheet run downwards while positions run upwards, so the lower corners
            // take the far edge of the part.
            corners.push_back({position, part.At({share.x, 1 - share.y}), rect.ShareOf(position), tint});
        }
    };
    if (!sprite) {
        add(rect, {0, 0, 1, 1});
    } else if (unit <= 0 || sprite->Border() == SpriteBorder()) {
        add(rect, sprite->GetTexture()->Part());
    } else {
        ForFields(rect, *sprite, unit,
                  [&](const Rect& where, const Rect& part, size_t, size_t) { add(where, OnSheet(*sprite, part)); });
    }
    return corners;
}

void DrawTiled(Painter& painter, const Affine& place, const Rect& rect, const Sprite& sprite, Tint tint, float unit) {
    const Vector2 picture = sprite.Size() * unit;
    ForFields(rect, sprite, unit, [&](const Rect& where, const Rect& part, size_t column, size_t row) {
        // Only the middle column and row repeat; elsewhere the step is the whole field, which
        // gives corners one tile and edges a single row. A middle part of 0.6 in a picture 1 wide,
        // at unit 1, repeats every 0.6.
        Vector2 step{column == 1 ? part.width * picture.x : where.width,
                     row == 1 ? part.height * picture.y : where.height};
        // Besides limiting the count, this keeps the step above 0 when the borders take up the
        // whole picture; the loops would not end otherwise.
        step = Max(step, where.Size() / mostTiles);
        // Steps added up may stop a hair short of the edge. The factor keeps that from adding one
        // more tile of almost no width.
        for (float y = 0; y < where.height * 0.9999f; y += step.y)
            for (float x = 0; x < where.width * 0.9999f; x += step.x) {
                // The last tile is cut, and its part by the same share. In a field 1.5 wide, steps
                // of 0.6 give tiles of 0.6, 0.6 and 0.3, the last showing the left half of the
                // part.
                const Vector2 size = Min(step, where.Size() - Vector2{x, y});
                const Rect tile{where.x + x, where.y + y, size.x, size.y};
                DrawPart(painter, place, rect, tile, sprite,
                         {part.x, part.y, part.width * size.x / step.x, part.height * size.y / step.y}, tint);
            }
    });
}

}  // namespace engine
