/*
 * Turns a text into quads in three steps, keeping each result until something it depends on
 * changes: the text is shaped, broken into lines at a size that suits the box, and placed as
 * quads. The setters only drop results. A question such as Bounds or Quads runs Fit, which asks
 * Shape first, so a new version of the shared fonts is noticed there. Quads also compares the
 * generation of the shared glyph pages, because its quads point into them.
 */
#include "engine/draw/TextLayout.h"

#include "engine/base/Text.h"
#include "engine/draw/FontSet.h"
#include "engine/draw/GlyphPages.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SpriteShape.h"

namespace engine {
namespace {

constexpr int FittingSteps = 64;  // sizes tried between the smallest and the full one

// True where two styles can share one shaping. Size, wrap, alignment and line spacing are left out
// because they act later, in Fit and Place. A new field that alters the letters themselves has to
// be compared here, or SetStyle keeps a stale shaping.
bool SameLetters(const TextStyle& a, const TextStyle& b) {
    return a.font == b.font && a.language == b.language && a.bold == b.bold && a.tags == b.tags &&
           a.evenDigits == b.evenDigits && a.letterSpacing == b.letterSpacing;
}

float Widest(const std::vector<ShapedText::Line>& lines) {
    float widest = 0;
    for (const auto& line : lines) widest = std::max(widest, line.width);
    return widest;
}

// A place in whole pixels and, for small letters, the quarters that are left.
struct PixelPlace {
    // With quarters, 10.3 becomes 41 quarters, so whole 10 and quarter 1, while 10.9 rounds up to
    // 11 and 0. Because of the floor, -0.3 gives whole -1 and quarter 3, so the quarter stays
    // within 0 to 3 below zero too.
    PixelPlace(float at, bool quarters)
        : whole(static_cast<int>(quarters ? std::floor(std::round(at * 4) / 4) : std::round(at))),
          quarter(quarters ? static_cast<int>(std::round(at * 4)) - whole * 4 : 0) {}
    // The order matters: members are initialised as declared, and quarter is computed from whole.
    int whole, quarter;
};

}  // namespace

TextLayout::TextLayout() = default;
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

void TextLayout::SetText(std::string_view value) {
    if (text == value) return;
    text = value;
    shaped.reset();
    Forget();
}

void TextLayout::SetStyle(const TextStyle& value) {
    if (style == value) return;
    if (!SameLetters(style, value)) shaped.reset();
    style = value;
    Forget();
}

void TextLayout::SetBox(Vector2 size) {
    if (box == size) return;
    box = size;
    Forget();
}

ShapedText& TextLayout::Shape() {
    if (const unsigned now = FontSet::Shared().Version(); fonts != now) {
        fonts = now;
        shaped.reset();
        Forget();
    }
    if (!shaped) shaped = std::make_unique<ShapedText>(text, style);
    return *shaped;
}

// In shares of the size, so callers multiply by it. It reads shaped directly, so Shape must have
// run before. Three lines at a spacing of 1.5 are 1 + 2 * 1.5 = 4 lines high.
float TextLayout::HeightOf(size_t lineCount) const {
    if (lineCount == 0) return 0;
    const float line = shaped->Ascent() + shaped->Descent();
    return line * (1 + static_cast<float>(lineCount - 1) * style.lineSpacing);
}

float TextLayout::PreferredWidth() { return Widest(Shape().Break(0)) * style.size; }

float TextLayout::PreferredHeight(float width) {
    if (style.size <= 0) return 0;
    return HeightOf(Shape().Break(style.wrap ? width / style.size : 0).size()) * style.size;
}

void TextLayout::Fit() {
    // Shape comes before the test of fitted, since new fonts make it call Forget, which sets
    // fitted back to 0.
    const ShapedText* letters = &Shape();
    if (fitted > 0 || style.size <= 0) return;

    // Besides answering, this leaves the breaks for the tried size in lines, so each way out below
    // ends with a call at the size that is kept. The small tolerance lets a box of exactly the
    // preferred size pass in spite of rounding.
    const auto fits = [&](float size) {
        lines = letters->Break(style.wrap ? box.x / size : 0);
        const bool cutsWord = std::any_of(lines.begin(), lines.end(), [](const auto& line) { return line.cutsWord; });
        return !cutsWord && (box.x <= 0 || Widest(lines) * size <= box.x * 1.0001f) &&
               (box.y <= 0 || HeightOf(lines.size()) * size <= box.y * 1.0001f);
    };
    fitted = style.size;
    if (fits(fitted) || style.smallest <= 0 || style.smallest > style.size) return;

    const auto sizeAt = [&](int step) {
        return style.smallest + (style.size - style.smallest) * static_cast<float>(step) / FittingSteps;
    };
    // Step 64 is the full size, which has just failed, so high is a size known not to fit. Six
    // halvings leave low and high one step apart; from 20 to 60, a step is 0.625.
    int low = 0, high = FittingSteps;
    while (high - low > 1) {
        const int middle = (low + high) / 2;
        (fits(sizeAt(middle)) ? low : high) = middle;
    }
    // The last size tried may have been one that failed, and step 0 has not been tried at all, so
    // the lines are broken once more.
    fitted = sizeAt(low);
    if (fits(fitted) || (style.tags && text.find('<') != text.npos)) return;

    // As many letters as there is room for. Where there is none for the first, the box is not meant to hold the text.
    std::vector<size_t> ends;
    for (size_t at = 0; at < text.size(); ends.push_back(at)) NextCodePoint(text, at);
    const auto fitsUpTo = [&](size_t end) {
        while (end > 0 && text[end - 1] == ' ') --end;
        shortened = std::make_unique<ShapedText>(text.substr(0, end) + "…", style);
        letters = shortened.get();
        return fits(fitted);
    };
    // A binary search, which relies on every shorter beginning fitting if a longer one does. Each
    // probe shapes its beginning anew, with the "…" included in what is measured.
    const auto end = std::ranges::partition_point(ends, fitsUpTo);
    if (end != ends.begin()) {
        // The search may have ended on another probe; this makes shortened and lines belong to the
        // longest beginning that fits.
        fitsUpTo(*(end - 1));
    } else {
        shortened.reset();
        letters = shaped.get();
        fits(fitted);
    }
}

float TextLayout::FittedSize() {
    Fit();
    return fitted;
}

int TextLayout::LineCount() {
    Fit();
    return static_cast<int>(lines.size());
}

Rect TextLayout::Bounds() {
    Fit();
    const float width = Widest(lines) * fitted, height = HeightOf(lines.size()) * fitted;
    const Vector2 share = ShareOf(style.alignment);
    return {(box.x - width) * share.x, (box.y - height) * share.y, width, height};
}

void TextLayout::Draw(Painter& painter, const Affine& place, Color color, bool light) {
    const float pixelsPerUnit = place.y.Length();
    Affine upright = place;
    if (place.x.y == 0 && place.y.x == 0) upright.origin = {std::round(place.origin.x), std::round(place.origin.y)};
    for (const TextQuad& quad : Quads(pixelsPerUnit)) {
        const Color own = quad.ColorIn(color);
        const Tint tint = light ? Tint::Light(own) : Tint(own);
        if (quad.page >= 0) {
            painter.UseSheet(GlyphPages::Shared().SheetOf(quad.page));
            painter.Quad(upright, quad.place, quad.part, tint);
        } else if (quad.sprite) {
            UseSprite(painter, quad.sprite.Get());
            DrawSprite(painter, upright, quad.place, quad.sprite.Get(), tint);
        }
    }
}

const std::vector<TextQuad>& TextLayout::Quads(float pixelsPerUnit) {
    Fit();
    const unsigned generation = GlyphPages::Shared().Generation();
    // askedScale is renewed on each call, even when the old quads are returned. Drawn at 1 and
    // asked for 0.98, then 0.96, the quads are stretched; asked for 0.96 again, the scale has come
    // to rest and they are placed anew. A jump to 5 is too far to stretch and is placed at once.
    const bool changes = pixelsPerUnit != std::exchange(askedScale, pixelsPerUnit);
    if (drawnScale > 0 && pages == generation) {
        const float stretch = pixelsPerUnit / drawnScale;
        if (stretch == 1 || (changes && stretch > 0.5f && stretch < 1.5f)) return quads;
    }
    pages = generation;
    drawnScale = pixelsPerUnit;
    quads.clear();
    if (fitted * pixelsPerUnit > 0) Place(pixelsPerUnit);
    return quads;
}

void TextLayout::Forget() {
    fitted = drawnScale = 0;
    shortened.reset();
}

void TextLayout::Place(float pixelsPerUnit) {
    // The lines hold places in the text they were broken from, so this must be the same one that
    // Fit ended with.
    const ShapedText& letters = shortened ? *shortened : *shaped;
    GlyphPages& glyphs = GlyphPages::Shared();
    const float size = fitted * pixelsPerUnit;  // all lengths here are in pixels
    const float drawnSize = GlyphPages::SizeStep(size);
    const bool quarters = size < 80;
    // Beyond the sizes that glyphs are drawn in they are stretched.
    const float stretch = std::abs(drawnSize - size) > 1 ? size / drawnSize : 1;
    const float unit = 1 / pixelsPerUnit;
    const Rect bounds = Bounds();
    float base = (bounds.y + bounds.height) * pixelsPerUnit - letters.Ascent() * size;

    for (const auto& line : lines) {
        const float left = (box.x * pixelsPerUnit - line.width * size) * ShareOf(style.alignment).x;
        // Only the copy is rounded. Since base keeps its fraction, the errors do not add up from
        // line to line.
        const float baseLine = std::round(base);
        letters.Walk(line, [&](const ShapedText::Glyph& glyph, float x) {
            const TextMarkup::Look& look = letters.Markup().LookOf(glyph.character);
            TextQuad quad;
            quad.color = look.color;
            if (glyph.isSprite) {
                // Its middle lies at half the height of a capital letter.
                const float width = std::round(size * glyph.advance), height = std::round(size);
                const float below = baseLine + size * 0.35f - height / 2;
                quad.place = {std::round(left + x * size), std::round(below), width, height};
                quad.sprite = letters.SpriteOf(glyph);
                quad.page = -1;
                // Set so that ColorIn takes only the opacity from the text's colour and the sprite
                // keeps its own colours.
                quad.color = Color::White;
            } else {
                const PixelPlace across(left + (x + glyph.right) * size, quarters), up(glyph.up * size, quarters);
                const auto& drawn = glyphs.Find(glyph.face, glyph.number, drawnSize, across.quarter, up.quarter);
                // A glyph without ink, such as a space, needs no quad; this return leaves only the
                // current glyph.
                if (drawn.area.width == 0) return;
                const auto width = static_cast<float>(drawn.area.width), height = static_cast<float>(drawn.area.height);
                // The offsets from the glyph pages are in pixels of the drawn size, so they are
                // stretched, while the whole pixels already belong to the wanted size. With 30
                // above and a height of 34, the lower edge lies 4 under the baseline.
                quad.place = {static_cast<float>(across.whole) + static_cast<float>(drawn.left) * stretch,
                              baseLine + static_cast<float>(up.whole) +
                                  static_cast<float>(drawn.above - drawn.area.height) * stretch,
                              width * stretch, height * stretch};
                quad.part = {static_cast<float>(drawn.area.x) / GlyphPages::Side,
                             static_cast<float>(drawn.area.y) / GlyphPages::Side, width / GlyphPages::Side,
                             height / GlyphPages::Side};
                quad.page = drawn.page;
            }
            quad.place = {quad.place.x * unit, quad.place.y * unit, quad.place.width * unit, quad.place.height * unit};
            quads.push_back(std::move(quad));
        });
        base -= (letters.Ascent() + letters.Descent()) * style.lineSpacing * size;
    }
}

}  // namespace engine
