// A text after shaping: which glyphs it takes, how wide they are, and where lines may end. All lengths are shares of
// the text's size, so one shaping serves every size and every box. TextLayout makes and keeps it.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/draw/TextMarkup.h"

namespace engine {

struct TextStyle;

class ShapedText {
public:
    struct Line {
        uint32_t start = 0, end = 0;  // characters, without the blanks at its end
        float width = 0;
        bool cutsWord = false;  // it ends within a word that is wider than the box
    };
    struct Glyph {
        uint32_t number = 0;     // within its face, or of the sprite
        uint32_t character = 0;  // the first that it stands for
        uint16_t face = 0;
        bool isSprite = false;
        float advance = 0, right = 0, up = 0;  // to the next glyph; from the pen to this one
    };

    ShapedText(std::string_view text, const TextStyle& style);

    const TextMarkup& Markup() const { return markup; }
    const Asset<Sprite>& SpriteOf(const Glyph& glyph) const { return sprites[glyph.number]; }
    // From base line to the top and bottom of a line, both above 0.
    float Ascent() const { return ascent; }
    float Descent() const { return descent; }

    // Lines no wider than asked, 0 being without limit. Only a single character may be wider.
    std::vector<Line> Break(float width) const;
    // Calls draw(glyph, x) for each glyph of a line from left to right.
    template <typename Draw>
    void Walk(const Line& line, Draw draw) const {
        float x = 0;
        for (const Run* run : RunsFromLeft(line))
            for (uint32_t i = run->firstGlyph; i < run->lastGlyph; ++i) {
                const Glyph& glyph = glyphs[i];
                if (glyph.character < line.start || glyph.character >= line.end) continue;
                draw(glyph, x);
                x += glyph.advance;
            }
    }

private:
    // Characters of one face, script and direction, which are shaped together.
    struct Run {
        uint32_t start = 0, end = 0;
        uint32_t firstGlyph = 0, lastGlyph = 0;
        uint32_t script = 0;
        uint16_t face = 0;
        uint8_t level = 0;  // of nested directions; odd ones run from right to left
        bool isSprite = false;
    };
    enum class End : uint8_t { Never, InWord, Allowed, Forced };

    void FindRuns(const TextStyle& style);
    void FindEnds();
    void Shape(Run& run, const TextStyle& style);
    void PlaceSprite(Run& run);
    std::vector<const Run*> RunsFromLeft(const Line& line) const;
    Line LineOf(uint32_t start, uint32_t end) const;

    TextMarkup markup;
    std::vector<Run> runs;
    std::vector<Glyph> glyphs;
    std::vector<Asset<Sprite>> sprites;
    std::vector<float> widthBefore;  // of each character, and of the end
    std::vector<End> endBefore;      // whether a line may end before a character
    float ascent = 1, descent = 0.25f, letterSpacing = 0;
};

}  // namespace engine
