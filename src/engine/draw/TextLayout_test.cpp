/*
 * Checks the layout through its public questions: sizes, line counts, bounds and quads, mostly
 * compared with one another or with the box. Text builds a layout in one expression. The later
 * tests depend on the order of their calls, since they watch when quads are kept and when they are
 * placed anew. The last one draws onto a sheet and counts bright pixels in the picture read back.
 */
#include "engine/draw/TextLayout.h"

#include "engine/data/Files.h"
#include "engine/draw/FontSet.h"
#include "engine/draw/GlyphPages.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"

namespace engine {
namespace {

// The order of the three setters does not matter, since nothing is laid out before a result is
// asked for. Without a box neither width nor height limits the text.
TextLayout Text(std::string_view text, const TextStyle& style = {}, Vector2 box = {}) {
    TextLayout layout;
    layout.SetText(text);
    layout.SetStyle(style);
    layout.SetBox(box);
    return layout;
}

TEST(TextLayout, ABoxOfThePreferredSizeHoldsTheText) {
    for (const float size : {0.37f, 33.0f, 186.0f}) {
        // The text may shrink to a quarter, so if rounding made the full size miss its own
        // preferred box, FittedSize would come out smaller and the exact comparison would fail.
        TextLayout text = Text("Fly me to the moon", {.size = size, .smallest = size / 4});
        const float width = text.PreferredWidth();
        text.SetBox({width, text.PreferredHeight()});
        EXPECT_EQ(text.LineCount(), 1);
        EXPECT_EQ(text.FittedSize(), size);
        // Half the width needs at least two lines; 1.9 instead of 2 leaves room for rounding.
        EXPECT_GT(text.PreferredHeight(width / 2), text.PreferredHeight() * 1.9f);
    }
}

TEST(TextLayout, ShrinksToFitItsBoxButCutsNoWord) {
    const auto fit = [](const char* words, Vector2 box, bool wrap) {
        TextLayout text = Text(words, {.size = 60, .smallest = 20, .wrap = wrap}, box);
        const Rect bounds = text.Bounds();
        // At the smallest size the text may stick out of its box, so the bounds are only held to
        // it above that.
        if (text.FittedSize() > 20) {
            EXPECT_LE(bounds.width, box.x * 1.001f);
            EXPECT_LE(bounds.height, box.y * 1.001f);
        }
        return std::pair(text.FittedSize(), text.LineCount());
    };
    EXPECT_EQ(fit("Moonlight", {400, 100}, true), std::pair(60.0f, 1));
    // The height would do for the full size, but the word is too wide and may not be cut, so it
    // has to shrink and stay on one line.
    const auto [word, wordLines] = fit("Moonlight", {200, 100}, true);
    EXPECT_EQ(wordLines, 1);
    EXPECT_TRUE(word > 30 && word < 60) << word;
    EXPECT_EQ(fit("Moonlight Sonata in two lines", {500, 160}, true).second, 2);
    EXPECT_EQ(fit("Moonlight Sonata in two lines", {500, 160}, false).second, 1);
    // Even the smallest size fails here. Step 0 of the search gives exactly 20, and shortening the
    // text does not change the size.
    EXPECT_EQ(fit("Far too much for such a box", {30, 30}, true).first, 20);
}

TEST(TextLayout, EndsEarlyWhereNotEvenTheSmallestLettersFit) {
    const TextStyle style{.size = 60, .smallest = 40, .wrap = false};
    TextLayout text = Text("Frühlingsstimmen, from an evening by the lake", style, {400, 80});
    const float whole = text.PreferredWidth();
    // The lower limit shows that the text ends near the edge of the box and not many letters too
    // early.
    EXPECT_GT(text.Bounds().width, 340);
    EXPECT_LE(text.Bounds().width, 400.1f);
    // The preferred width comes from the shaping of the whole text, which shortening leaves alone.
    EXPECT_EQ(text.PreferredWidth(), whole);
    text.SetBox({whole, 80});
    EXPECT_FLOAT_EQ(text.Bounds().width, whole) << "there is room again";
    // Marks would be torn, and a box without room says nothing.
    EXPECT_GT(Text("<b>Frühlingsstimmen</b>, from an evening", style, {300, 80}).Bounds().width, 300);
    // A line is higher than 10 at size 40, so not even the first letter with its "…" fits. The
    // whole text is then kept and sticks out.
    EXPECT_GT(Text("Frühlingsstimmen", style, {400, 10}).Bounds().width, 200);
}

TEST(TextLayout, StandsWhereItsAlignmentSays) {
    // x and y are the shares of the free space that lie left of and below the text. As y points
    // up, the upper alignment has a y of 1.
    for (const auto& [alignment, x, y] : {std::tuple(Alignment::UpperLeft, 0.0f, 1.0f),
                                          {Alignment::MiddleCenter, 0.5f, 0.5f},
                                          {Alignment::LowerRight, 1.0f, 0.0f}}) {
        const TextStyle style{.alignment = alignment};
        const Rect inBox = Text("lamp", style, {300, 200}).Bounds();
        EXPECT_FLOAT_EQ(inBox.x, (300 - inBox.width) * x);
        EXPECT_FLOAT_EQ(inBox.y, (200 - inBox.height) * y);
        const Rect free = Text("lamp", style).Bounds();  // around the point itself
        EXPECT_FLOAT_EQ(free.x, -free.width * x);
        EXPECT_FLOAT_EQ(free.y, -free.height * y);
    }
}

TEST(TextLayout, RunningNumbersStandStill) {
    for (const bool bold : {false, true}) {
        const TextStyle even{.bold = bold, .evenDigits = true};
        EXPECT_FLOAT_EQ(Text("1,111", even).PreferredWidth(), Text("8,048", even).PreferredWidth());
        // Shows that the digits of the font differ in width by themselves; otherwise the check
        // above would prove nothing.
        EXPECT_NE(Text("1,111", {.bold = bold}).PreferredWidth(), Text("8,048", {.bold = bold}).PreferredWidth());
    }
}

TEST(TextLayout, LettersAreSharpAndStretchOnlyWhileTheirScaleChanges) {
    TextLayout text = Text("Lamp", {.size = 37, .alignment = Alignment::UpperCenter}, {301, 77});
    // Sharp means that a quad covers as many pixels across as its part of the page holds, and that
    // its left and lower edges lie on whole pixels.
    const auto isSharp = [&](float scale) {
        for (const TextQuad& quad : text.Quads(scale)) {
            const float pixels = quad.place.width * scale, left = quad.place.x * scale, low = quad.place.y * scale;
            if (std::abs(pixels - quad.part.width * GlyphPages::Side) > 0.001f) return false;
            if (std::abs(left - std::round(left)) > 0.001f || std::abs(low - std::round(low)) > 0.001f) return false;
        }
        return true;
    };
    // Each call depends on the one before. The first draws at 1, the next two find a scale in
    // motion and stretch those quads, and the repeated 0.96 counts as rest. 5 is more than 1.5
    // times the drawn scale, so it is sharp at once.
    EXPECT_TRUE(isSharp(1));
    EXPECT_FALSE(isSharp(0.98f));
    EXPECT_FALSE(isSharp(0.96f));
    EXPECT_TRUE(isSharp(0.96f));
    EXPECT_TRUE(isSharp(5));
}

TEST(TextLayout, FindsItsLettersAgainWhenThePagesBeginAnew) {
    GlyphPages& pages = GlyphPages::Shared();
    TextLayout text = Text("Lamp");
    text.Quads(1);
    const unsigned before = pages.Generation();
    // Large letters in ever new sizes fill the pages until they start over. The upper limit ends
    // the loop in any case, and the assertion below then reports that nothing was tested.
    for (int size = 200; pages.Generation() == before && size < 500; ++size) {
        Text("WMQ@", {.size = static_cast<float>(size)}).Quads(1);
        pages.StartFrame();
    }
    ASSERT_NE(pages.Generation(), before);
    // Text, box and scale are as before, so only the changed generation can make Quads look its
    // letters up again. With the old quads, the part would point at whatever lies there now.
    const TextQuad quad = text.Quads(1).at(0);
    const uint8_t* pixels = pages.Pixels(quad.page);
    // Turns a place from 0 to 1 back into a row and column of the page, which holds one byte for
    // each pixel.
    const auto at = [&](float x, float y) {
        return pixels[std::lround(y * GlyphPages::Side) * GlyphPages::Side + std::lround(x * GlyphPages::Side)];
    };
    // The L has ink at its lower left and none at its upper right.
    EXPECT_GT(at(quad.part.x + 2.0f / GlyphPages::Side, quad.part.y + quad.part.height - 3.0f / GlyphPages::Side), 200);
    EXPECT_EQ(at(quad.part.x + quad.part.width - 1.0f / GlyphPages::Side, quad.part.y), 0);
}

// Draws one text of each kind; texts.png in the folder for temporary files shows them to whoever changes type.
TEST(TextLayout, IsSeenInAllScripts) {
    ASSERT_TRUE(Screen::Open({.width = 64, .height = 64, .hidden = true}));
    const Color back = *Color::FromHtml("#12404D"), letters = *Color::FromHtml("#FFF4DF");
    Sheet sheet(1080, 1030, Sheet::Kind::Target);
    Painter painter;
    painter.Begin(sheet);
    painter.Clear(back);
    // The upper edge of each text in pixels, and at the end the lower limit of the last. The box
    // has no height, so upper alignment hangs the text down from its origin.
    std::vector<float> tops{1010};
    const auto show = [&](const char* words, const TextStyle& style, float scale = 1) {
        // The box is in units, so its width is divided by the scale: at 0.5 it is 2080 units,
        // which again cover 1040 pixels.
        TextLayout text = Text(words, style, {1040 / scale, 0});
        text.Draw(painter, {{scale, 0}, {0, scale}, {20, tops.back()}}, letters);
        tops.push_back(tops.back() - text.PreferredHeight(1040 / scale) * scale - 8);
    };
    show("<b>Headline</b> 1,234", {.size = 54});
    show(
        "Touch <color=#FFB172>each lamp</color> as its flame meets the water; <b>hold</b> the long ones until their "
        "ring.",
        {.size = 42});
    show("Bài hát tiếng Việt: Nắng ấm xa dần <b>đậm</b>", {});
    show("Русский: Лунный свет, Щелкунчик <b>жирно</b>", {});
    show("العربية: ضوء القمر 123 (سوناتا) <b>عريض</b> Moonlight No. 14", {.alignment = Alignment::UpperRight});
    show("हिन्दी: चाँदनी रात का संगीत, क्षत्रिय श्रृंखला <b>मोटा</b>", {});
    // Thai puts no spaces between words, so this sentence can only be wrapped by finding the words
    // themselves.
    show("ภาษาไทย: เพลงใต้แสงจันทร์ที่ไม่มีช่องว่างระหว่างคำเลยแม้แต่น้อยและยาวมากจนต้องขึ้นบรรทัดใหม่ <b>หนา</b>", {});
    // 直骨海角 stands in this and the next two texts, each with its own language: Unicode gives these
    // characters one code each, though their usual shapes differ by region.
    show("简体中文：月光奏鸣曲，直骨海角 <b>粗体</b>", {.language = "Chinese (Simplified)"});
    show("繁體中文：月光奏鳴曲，直骨海角 <b>粗體</b>", {.language = "Chinese (Traditional)"});
    show("日本語：月光ソナタ、直骨海角。<b>太字</b>「水の上のランプ」", {.language = "Japanese"});
    show("한국어: 달빛 소나타, 물 위의 등불이 천천히 내려옵니다 그리고 노래가 시작됩니다 <b>굵게</b>",
         {.language = "Korean"});
    show("Symbols and emoji ★☆♥♪→✓ 😀🎵👍 ₫€½", {});
    show("Smallest text on a small screen, 0123456789 ไทย हिन्दी العربية 한국어 中文", {.size = 33}, 0.5f);
    show("0123456789 11:11", {.size = 60, .evenDigits = true});
    show("PERFECT", {.bold = true, .size = 66, .letterSpacing = 0.09f});
    painter.End();

    const Picture picture = sheet.Read();
    Files::Write(testing::TempDir() + "texts.png", WritePng(picture));
    for (size_t i = 0; i + 1 < tops.size(); ++i) {
        int seen = 0;
        // Counts the pixels between two upper edges. The letters have full red and the background
        // very little, so red above 0.9 is ink.
        for (int y = static_cast<int>(tops[i + 1]); y < static_cast<int>(tops[i]); ++y)
            for (int x = 0; x < picture.width; ++x) seen += picture.At(x, y).r > 0.9f;
        EXPECT_GT(seen, 300) << "line " << i;
    }
}

}  // namespace
}  // namespace engine
