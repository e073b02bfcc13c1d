/*
 * Shapes real texts and checks the result as a reader would see it: where lines end, in which
 * order glyphs stand, and which faces they come from. The helpers turn shaped text back into
 * UTF-8, Lines by way of Break and FromLeft by way of Walk, so that expectations can be written as
 * plain strings. The last test goes through TextLayout as well, to see a label change with the
 * language.
 */
#include "engine/draw/ShapedText.h"

#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/draw/FontSet.h"
#include "engine/draw/TextLayout.h"

namespace engine {
namespace {

std::string Utf8(std::u32string_view characters) {
    std::string text;
    for (const char32_t c : characters) AppendCodePoint(text, c);
    return text;
}

// A bar is put in only once there is some text, so an empty line shows as two bars in a row, as in
// "one||two|". An empty first line would leave no trace.
std::string Lines(const char* text, float width) {
    const ShapedText shaped(text, {});
    std::string lines;
    for (const auto& line : shaped.Break(width)) {
        if (!lines.empty()) lines += '|';
        lines += Utf8(std::u32string_view(shaped.Markup().characters).substr(line.start, line.end - line.start));
    }
    return lines;
}

TEST(ShapedText, LinesEndWhereReadersExpectIt) {
    const struct {
        const char* text;
        float width;  // of some letters of the text's size
        const char* lines;
    } cases[] = {
        {"paper lamps come down", 6, "paper lamps|come down"},
        {"paper lamps come down", 0, "paper lamps come down"},
        {"one\n\ntwo\n", 0, "one||two|"},
        {"", 5, ""},
        {"wide   blanks", 3.5f, "wide|blanks"},
        {"a Donaudampfschifffahrt", 5, "a|Donauda|mpfschifff|ahrt"},
        {"Lamps No. 1", 5, "Lamps|No. 1"},
        {"W", 0.01f, "W"},
        {"เพลงใต้แสงจันทร์", 4, "เพลงใต้|แสงจันทร์"},
        {"水の上の「ランプ」", 8, "水の上の「ラン|プ」"},
        {"물 위의 등불이", 5, "물 위의|등불이"},
    };
    for (const auto& [text, width, lines] : cases) EXPECT_EQ(Lines(text, width), lines) << text;
}

// The characters of a line as they stand from left to right.
std::string FromLeft(const char* text) {
    // `last` begins at -1 so that the first glyph, at 0, passes. Equal places pass too, for a mark
    // may have no advance of its own.
    const ShapedText shaped(text, {});
    std::u32string seen;
    float last = -1;
    shaped.Walk(shaped.Break(0).at(0), [&](const ShapedText::Glyph& glyph, float x) {
        EXPECT_GE(x, last);
        last = x;
        seen += shaped.Markup().characters[glyph.character];
    });
    return Utf8(seen);
}

TEST(ShapedText, RunsFromRightToLeftWhereTheScriptDoes) {
    EXPECT_EQ(FromLeft("אבג"), "גבא");
    EXPECT_EQ(FromLeft("אב 123 גד"), "דג 123 בא");
    EXPECT_EQ(FromLeft("Song אב 12 גד, 3 stars"), "Song 3 ,דג 12 בא stars");
    EXPECT_EQ(FromLeft("אב Moon 5 גד"), "דג Moon 5 בא");
    EXPECT_EQ(FromLeft("<b>אב</b>גד"), "דגבא");
}

// Glyph 0 of a font is the one it shows for characters it lacks, so any other number means that
// the letter was found.
TEST(ShapedText, EveryLanguageOfTheGameHasItsLetters) {
    for (const char* text : {"Für Elise, ça ¿señor? ğışİ €½", "Nắng ấm xa dần, ừ thế thôi", "Лунный свет",
                             "ضوء القمر ١٢٣،", "चाँदनी क्षत्रिय श्रृंखला", "ใต้แสงจันทร์ที่", "月光奏鸣曲，直骨", "月光奏鳴曲",
                             "月光ソナタ、「水」。", "달빛 소나타", "★☆♥♪→✓😀🎵👍"})
        for (const bool bold : {false, true}) {
            const ShapedText shaped(text, {.bold = bold});
            shaped.Walk(shaped.Break(0).at(0), [&](const ShapedText::Glyph& glyph, float) {
                EXPECT_NE(glyph.number, 0u)
                    << text << " lacks " << Utf8({&shaped.Markup().characters[glyph.character], 1});
            });
        }
}

TEST(ShapedText, TheLanguageDecidesHowSharedCharactersLook) {
    std::set<uint32_t> faces;
    for (const char* language : {"Japanese", "Korean", "Chinese (Simplified)", "Chinese (Traditional)"}) {
        const ShapedText shaped("直", {.language = language});
        shaped.Walk(shaped.Break(0).at(0), [&](const ShapedText::Glyph& glyph, float) { faces.insert(glyph.face); });
    }
    // A set keeps equal faces once, so four are left only if no two of the languages share one.
    EXPECT_EQ(faces.size(), 4u);

    // The text is set once and not again after the switch: the second Quads has to notice the new
    // language by itself.
    Settings::Open(testing::TempDir() + "text-settings");
    TextLayout label;
    label.SetText("直");
    ASSERT_TRUE(Localization::Load("KEY,Japanese,Korean\na,b,c\n"));
    Localization::Select("Japanese");
    const Rect japanese = label.Quads(1).at(0).part;
    Localization::Select("Korean");
    EXPECT_NE(label.Quads(1).at(0).part, japanese) << "a label follows the player's language";
}

}  // namespace
}  // namespace engine
