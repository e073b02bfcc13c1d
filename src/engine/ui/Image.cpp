/*
 * Draws a sprite or a plain area into the element's rectangle. Draw fits the rectangle, chooses
 * sprite and shader on the painter, and then takes one path: shape changers first, else the
 * image's type. Partial fills are worked out in shares of the rectangle, from 0 to 1 with y
 * upwards, and the same shares cut the picture, so it is cropped and not squeezed.
 */
#include "engine/ui/Image.h"

#include "engine/draw/SpriteShape.h"

namespace engine {

namespace {

constexpr float pixelsPerUnit = Sprite::PixelsPerUnit;  // a canvas counts in pixels of the sources

// Where a picture is cut to what a fill shows: a convex shape in shares of the rectangle, from its middle outwards.
struct Wedge {
    Vector2 center;
    float start;  // degrees
    float sweep;  // all of it
};

// The start depends on the direction, so that the sweep stays within the square either way. From
// the lower left corner a quarter runs from 0 up to 90 degrees, or clockwise from 90 down to 0.
Wedge WedgeOf(FillMethod method, int origin, bool clockwise) {
    // Brings any origin into 0 to 3, negative ones too: -1 becomes 3.
    const float step = static_cast<float>(((origin % 4) + 4) % 4);
    switch (method) {
        case FillMethod::Radial360:
            return {{0.5f, 0.5f}, -90 + 90 * step, 360};
        case FillMethod::Radial180: {
            static constexpr Vector2 sides[] = {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}};
            static constexpr float first[] = {0, -90, 180, 90};
            const auto side = static_cast<std::size_t>(step);
            return {sides[side], first[side] + (clockwise ? 180.0f : 0.0f), 180};
        }
        default: {
            static constexpr Vector2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
            static constexpr float first[] = {0, -90, 180, 90};
            const auto corner = static_cast<std::size_t>(step);
            return {corners[corner], first[corner] + (clockwise ? 90.0f : 0.0f), 90};
        }
    }
}

// Where a ray from within the unit square, or from its edge, leaves it.
Vector2 OnEdge(Vector2 from, float degrees) {
    const Vector2 way{Cos(degrees), Sin(degrees)};
    const auto reach = [](float place, float step) {
        // A ray along an edge may point outwards by a rounding error. Without this check its reach
        // would be 0, and the rim point would fall onto the middle.
        if (std::abs(step) < 1e-5f) return Infinity;
        return ((step > 0 ? 1 : 0) - place) / step;
    };
    // The nearer side ends the ray: from (0.5, 0.5) at 45 degrees both are 0.707 away, which gives
    // the corner (1, 1).
    const float length = std::min(reach(from.x, way.x), reach(from.y, way.y));
    return from + way * std::max(length, 0.0f);
}

// The rim of the wedge, with each corner of the square on the way.
std::vector<Vector2> RimOf(const Wedge& wedge, float amount, bool clockwise) {
    const float sign = clockwise ? -1.0f : 1.0f;
    const float end = wedge.sweep * Clamp01(amount);
    // Degrees from the start, counted in the direction of the fill. A full circle from the bottom,
    // clockwise and half filled, ends at 180; the left corners lie at 45 and 135 and join in, the
    // right ones at 225 and 315 do not.
    std::vector<float> turns{0, end};
    for (const Vector2 corner : {Vector2{0, 0}, Vector2{1, 0}, Vector2{1, 1}, Vector2{0, 1}}) {
        // A quarter starts in a corner, and from there to itself no angle exists.
        if (corner == wedge.center) continue;
        const float turn = Repeat((Angle(corner - wedge.center) - wedge.start) * sign, 360);
        // The margin keeps out corners that coincide with either end.
        if (turn > 0.01f && turn < end - 0.01f) turns.push_back(turn);
    }
    // The corners were tried in a fixed order, but the fan needs them by angle.
    std::sort(turns.begin(), turns.end());
    std::vector<Vector2> rim;
    for (const float turn : turns) rim.push_back(OnEdge(wedge.center, wedge.start + turn * sign));
    return rim;
}

// Of a sprite's picture on its sheet, whose first row is on top.
Vector2 PartAt(const Rect& part, Vector2 share) {
    return {part.x + share.x * part.width, part.y + (1 - share.y) * part.height};
}

void DrawWedge(Painter& painter, const Affine& place, const Rect& rect, const Rect& part, Tint tint,
               const std::vector<Vector2>& rim, Vector2 center) {
    std::vector<Corner> corners;
    std::vector<std::uint32_t> indices;
    const auto add = [&](Vector2 share) {
        corners.push_back({place.Point(rect.At(share)), PartAt(part, share), share, tint});
    };
    add(center);
    for (const Vector2 share : rim) add(share);
    // A fan around corner 0: a rim of three points gives 0, 1, 2 and 0, 2, 3.
    for (std::uint32_t i = 2; i < corners.size(); ++i) indices.insert(indices.end(), {0, i - 1, i});
    painter.Triangles(corners, indices);
}

// Corners arrive in the rectangle's own space, where shape changers work, and become pixels only
// here. Up to three left over at the end make no quad.
void DrawQuads(Painter& painter, const Affine& place, std::vector<Corner>& corners) {
    std::vector<std::uint32_t> indices;
    for (std::uint32_t i = 0; i + 3 < corners.size(); i += 4)
        indices.insert(indices.end(), {i, i + 1, i + 2, i, i + 2, i + 3});
    for (Corner& corner : corners) corner.position = place.Point(corner.position);
    painter.Triangles(corners, indices);
}

void UseRounding(Painter& painter, float radius, const Rect& rect) {
    static const Shader* const shader = Shader::Find("Sprite/Round");
    // Both lengths are measured in widths: a radius of 20 on 200 by 100 gives 0.1 and 0.5. Draw
    // has turned away empty rectangles, so the width is not 0.
    const std::array<Vector4, 2> values{Vector4{radius / rect.width, 0, 0, 0},
                                        Vector4{rect.height / rect.width, 0, 0, 0}};
    painter.UseShader(shader, values);
}

}  // namespace

Rect Image::Fitted(const Rect& rect) const {
    if (!preserveAspect || !sprite) return rect;
    const Vector2 own = sprite->PixelSize();
    if (own.x <= 0 || own.y <= 0) return rect;
    // The smaller factor lets all of it fit: 200 by 100 in a square of 100 becomes 100 by 50,
    // centred.
    const float factor = std::min(rect.width / own.x, rect.height / own.y);
    return Rect::Around(rect.Center(), own * factor);
}

void Image::Draw(Painter& painter, const Affine& place, const Rect& whole, Color faded) {
    const Rect rect = Fitted(whole);
    if (rect.Empty()) return;
    UseSprite(painter, sprite.Get());
    if (rounding > 0 && !material) {
        // At most half the shorter side: 30 on a rectangle of 100 by 40 becomes 20. A material of
        // its own goes before rounding.
        UseRounding(painter, std::min(rounding, std::min(rect.width, rect.height) / 2), rect);
    } else {
        UseMaterial(painter);
    }
    const Tint tint(faded);
    // Changers need plain quads to work on, so this path looks at the type only for slicing; the
    // fill and fillCenter have no part in it.
    if (const auto changers = ShapeChangers(); !changers.empty()) {
        auto corners = SpriteCorners(rect, sprite.Get(), tint, type == ImageType::Sliced ? pixelsPerUnit : 0);
        for (ShapeChanger* changer : changers) changer->ChangeShape(corners, rect);
        return DrawQuads(painter, place, corners);
    }
    if (type == ImageType::Filled) return DrawFilled(painter, place, rect, tint);
    if (type == ImageType::Sliced && sprite)
        return DrawSliced(painter, place, rect, *sprite, tint, pixelsPerUnit, fillCenter);
    if (type == ImageType::Tiled && sprite) return DrawTiled(painter, place, rect, *sprite, tint, pixelsPerUnit);
    // Sliced and tiled images without a sprite end here too.
    DrawSprite(painter, place, rect, sprite.Get(), tint);
}

void Image::DrawFilled(Painter& painter, const Affine& place, const Rect& rect, Tint tint) const {
    const float amount = Clamp01(fillAmount);
    if (amount <= 0) return;
    const Rect part = sprite && sprite->GetTexture() ? sprite->GetTexture()->Part() : Rect{0, 0, 1, 1};
    // Also spares the wedge a full circle, whose first and last rays would coincide.
    if (amount >= 1) return painter.Quad(place, rect, part, tint);
    if (fillMethod == FillMethod::Horizontal || fillMethod == FillMethod::Vertical) {
        Rect shown{0, 0, 1, 1};
        const bool fromFarSide = fillOrigin == 1;
        if (fillMethod == FillMethod::Horizontal) {
            // A quarter filled from the right shows the shares from 0.75 to 1.
            shown = {fromFarSide ? 1 - amount : 0, 0, amount, 1};
        } else {
            shown = {0, fromFarSide ? 1 - amount : 0, 1, amount};
        }
        // The sheet's rows run downwards, so the cut starts at the upper left of what is shown.
        // With the lowest quarter shown, that is three quarters down the part.
        const Vector2 upper = PartAt(part, {shown.x, shown.y + shown.height});
        return painter.Quad(place, Rect::FromCorners(rect.At(shown.Min()), rect.At(shown.Max())),
                            {upper.x, upper.y, shown.width * part.width, shown.height * part.height}, tint, shown);
    }
    const Wedge wedge = WedgeOf(fillMethod, fillOrigin, fillClockwise);
    DrawWedge(painter, place, rect, part, tint, RimOf(wedge, amount, fillClockwise), wedge.center);
}

void Image::SetNativeSize() {
    if (sprite) Transform()->SetSize(sprite->PixelSize());
}

float Image::PreferredWidth() { return sprite ? sprite->PixelSize().x : 0; }

float Image::PreferredHeight(float width) {
    if (!sprite) return 0;
    const Vector2 own = sprite->PixelSize();
    // A sprite of 200 by 100 that keeps its aspect wants 150 at a width of 300, otherwise 100 at
    // any width.
    return preserveAspect && own.x > 0 ? own.y * width / own.x : own.y;
}

void Image::Describe(TypeBuilder<Image>& t) {
    t.Base<Element>();
    t.Fields<&Image::sprite, &Image::type, &Image::preserveAspect, &Image::fillCenter, &Image::rounding,
             &Image::fillAmount, &Image::fillMethod, &Image::fillOrigin, &Image::fillClockwise>();
}
REGISTER_COMPONENT(Image);

void Describe(EnumBuilder<ImageType>& e) {
    e.Values<ImageType::Simple, ImageType::Sliced, ImageType::Tiled, ImageType::Filled>();
}
void Describe(EnumBuilder<FillMethod>& e) {
    e.Values<FillMethod::Horizontal, FillMethod::Vertical, FillMethod::Radial90, FillMethod::Radial180,
             FillMethod::Radial360>();
}

}  // namespace engine
