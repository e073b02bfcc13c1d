// A text laid out in a box: labels and texts in the world each hold one, tell it text, style and box, ask for its
// preferred size, and draw it.
//
//     text.SetText("Fly me to the <b>moon</b>");
//     text.SetStyle({.size = 48, .alignment = Alignment::UpperCenter});
//     text.SetBox({600, 120});
//     text.Draw(painter, place, Color::White);
//
// Telling it again what it knows costs nothing, and work is done when somebody asks for its result. Letters are
// shaped once; another size or box only breaks the lines anew. Any script may stand in any text. Main thread only.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Affine.h"
#include "engine/base/Color.h"
#include "engine/base/Rect.h"
#include "engine/draw/Alignment.h"
#include "engine/draw/ShapedText.h"

namespace engine {

class Painter;

struct TextStyle {
    std::string font;      // a name in data/settings/fonts.json; empty is the game's own
    std::string language;  // by its English name, as in FontSet; empty is the player's
    bool bold = false;
    float size = 36;     // units an em
    float smallest = 0;  // above 0: the text shrinks as far as this to fit its box ("best fit"), then ends early in "…"
    Alignment alignment = Alignment::UpperLeft;
    bool wrap = true;         // break lines at the box's width
    bool tags = true;         // <b>, <color=...> and <sprite name=...>; off for what players have written
    bool evenDigits = false;  // all digits equally wide, so that a running number stands still
    float letterSpacing = 0;  // added after each letter, as a share of the size
    float lineSpacing = 1;    // distance of the lines, as a share of the usual one
    bool operator==(const TextStyle&) const = default;
};

// A letter or a sprite, ready to be drawn.
struct TextQuad {
    Rect place;    // units from the box's lower left corner, y up
    Rect part;     // of the page, 0..1, counted from its first row, which is on top
    int page = 0;  // of GlyphPages; -1 for a sprite
    Asset<Sprite> sprite;
    std::optional<Color> color;  // where it is not the text's

    // The colour to draw with, given the text's own, which also fades sprites and what a tag has coloured.
    Color ColorIn(const Color& text) const { return color ? color->WithAlpha(color->a * text.a) : text; }
};

class TextLayout {
public:
    TextLayout();
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

    void SetText(std::string_view text);
    void SetStyle(const TextStyle& style);
    // Without a width (0) lines end only where the text says so, and align around x 0; likewise the height.
    void SetBox(Vector2 size);
    const std::string& Text() const { return text; }
    const TextStyle& Style() const { return style; }
    Vector2 Box() const { return box; }

    // At the style's full size. The height is that of the lines into which the given width breaks the text.
    float PreferredWidth();
    float PreferredHeight(float width = 0);
    // Within the present box: the size after shrinking, the number of lines, and the rectangle that they fill.
    float FittedSize();
    int LineCount();
    Rect Bounds();

    // Draws the text, with the lower left corner of its box at the place's origin. An upright text is moved to whole
    // pixels, so that letters are sharp. While its scale changes they are stretched, and sharp again one frame after
    // it has come to rest. Light only brightens what lies behind it.
    void Draw(Painter& painter, const Affine& place, Color color, bool light = false);
    // The same for those who draw by themselves: what to draw at this many pixels a unit, until the next call.
    const std::vector<TextQuad>& Quads(float pixelsPerUnit);

private:
    ShapedText& Shape();
    void Fit();
    float HeightOf(size_t lineCount) const;
    void Place(float pixelsPerUnit);
    void Forget();

    std::string text;
    TextStyle style;
    Vector2 box;

    // Each is made from the one before when it is asked for.
    std::unique_ptr<ShapedText> shaped;
    std::unique_ptr<ShapedText> shortened;  // where not even the smallest letters fit
    std::vector<ShapedText::Line> lines;
    float fitted = 0;  // the size, 0 until the lines are known
    std::vector<TextQuad> quads;
    float drawnScale = 0, askedScale = 0;  // 0 until there are quads
    unsigned fonts = 0, pages = 0;
};

}  // namespace engine
