/*
 * Checks Painter by drawing small pictures and comparing the pixels that come back. The suite
 * opens one hidden window; SetUp then begins a picture on a target of 8 x 8 pixels and clears it
 * to black, so that a test only places its shapes and calls Finish, which ends the picture and
 * reads it. Letters turns a row into text that can be compared at a glance. CallsMade serves as
 * the second measure: it shows whether neighbours were gathered, and whether a picture was painted
 * at all.
 */
#include "engine/draw/Painter.h"

#include "engine/base/Log.h"
#include "engine/draw/ProgramsPrivate.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Shader.h"

namespace engine {
namespace {

constexpr Rect whole{0, 0, 1, 1};

// Draws into a picture of 8 x 8 pixels, which is told as one letter a pixel.
struct PainterTest : testing::Test {
    // Runs before the first fixture is built, so the window is there when the members painter and
    // target come to life.
    static void SetUpTestSuite() { ASSERT_TRUE(Screen::Open({.width = 64, .height = 64, .hidden = true})); }

    Painter painter;
    Sheet target{8, 8, Sheet::Kind::Target};

    void SetUp() override {
        painter.Begin(target);
        painter.Clear(Color::Black);
    }
    // End has to come before Read, since shapes are only gathered until then.
    Picture Finish() {
        painter.End();
        return target.Read();
    }
};

// A channel counts as lit above 200, so blends of about half strength read as a dot. Blue is not
// looked at for W: red and green together are enough.
std::string Letters(const Picture& picture, int row) {  // rows from above
    std::string text;
    for (int x = 0; x < picture.width; ++x) {
        const uint8_t* p = picture.Row(row) + x * 4;
        text += p[0] > 200 && p[1] > 200 ? 'W' : p[0] > 200 ? 'R' : p[1] > 200 ? 'G' : p[2] > 200 ? 'B' : '.';
    }
    return text;
}

// Positions count from below, rows from above: blue covers y 2 to 6, which is rows 2 to 5, and red
// y 0 to 4, which is rows 4 to 7. They meet in rows 4 and 5, where the later blue wins on the
// left. Clear adds nothing to the count of calls.
TEST_F(PainterTest, LaterShapesLieAboveAndNeighboursShareACall) {
    painter.Quad({}, {0, 0, 8, 4}, Color::Red);
    painter.Quad({}, {0, 2, 4, 4}, Color::Blue);
    const Picture picture = Finish();
    EXPECT_EQ(Letters(picture, 0), "........");
    EXPECT_EQ(Letters(picture, 2), "BBBB....");
    EXPECT_EQ(Letters(picture, 4), "BBBBRRRR");
    EXPECT_EQ(Letters(picture, 7), "RRRRRRRR");
    EXPECT_EQ(painter.CallsMade(), 1);
}

TEST_F(PainterTest, SheetsStandUprightOnScreensAndOnSheets) {
    Picture flag(2, 2);  // red above, green below, left half clear
    for (int i = 0; i < 2; ++i) flag.Row(i)[4 + i] = flag.Row(i)[7] = 255;
    Sheet sheet(flag);
    painter.UseSheet(&sheet);
    painter.Quad({}, {0, 0, 8, 8}, whole, Color::White);
    const Picture picture = Finish();
    // The sheet's two columns blend into each other over the quad. Their centres lie at x = 2 and
    // x = 6, so the pixel at 4 gets (4.5 - 2) / 4 = 0.625 of red, or 159, which is below the limit
    // in Letters; the pixel at 5 gets 0.875, or 223, and reads as R.
    EXPECT_EQ(Letters(picture, 0), ".....RRR");
    EXPECT_EQ(Letters(picture, 7), ".....GGG");

    // The finished target now serves as a sheet itself, which shows that a painted picture is not
    // upside down when it is painted on.
    painter.Begin(Screen::Width(), Screen::Height());
    painter.UseSheet(&target);
    painter.Quad({}, {0, 0, 8, 8}, whole, Color::White);
    painter.End();
    const Picture screen = Screen::Take();
    // The quad stands in the window's lower left corner, so its top row is eight rows above the
    // end of the picture.
    EXPECT_EQ(Letters(screen, screen.height - 8).substr(0, 8), ".....RRR");
    EXPECT_EQ(Letters(screen, screen.height - 1).substr(0, 8), ".....GGG");
}

// A white disc's edge over white must not darken it, nor may light darken anything.
TEST_F(PainterTest, HalfOpaqueEdgesHaveNoRim) {
    Picture half(1, 1);
    // Colours are already multiplied by their opacity here, so this is white at half opacity. Over
    // white it gives 128 + 127 = 255; taken as grey and multiplied once more it would give 64 +
    // 127 = 191, a dark rim.
    half.pixels = {128, 128, 128, 128};
    Sheet sheet(half);
    painter.Clear(Color::White);
    painter.UseSheet(&sheet);
    painter.Quad({}, {0, 0, 4, 8}, whole, Color::White);
    // Light has an opacity of zero, so it takes nothing away from the white behind it and the sum
    // stays at the upper limit.
    painter.Quad({}, {4, 0, 4, 4}, whole, Tint::Light({0.5f, 0.5f, 0.5f, 1}));
    const Picture picture = Finish();
    for (const uint8_t channel : picture.pixels) EXPECT_GE(channel, 254);
    // Light differs from a plain shape only in its tint, which belongs to the corners and not to
    // the Look, so both go into one call.
    EXPECT_EQ(painter.CallsMade(), 1);
}

// The two clips share x 2 to 4 and y 4 to 8, where red shows. After one PopClip the outer clip
// holds again and cuts green off left of x = 2. The surplus PopClip must leave the whole picture
// as the clip, so blue reaches the first column.
TEST_F(PainterTest, ClipsShrinkWithinEachOther) {
    painter.PushClip({2, 0, 6, 8});
    painter.PushClip({0, 4, 4, 8});
    painter.Quad({}, {0, 0, 8, 8}, Color::Red);
    painter.PopClip();
    painter.Quad({}, {0, 0, 8, 2}, Color::Green);
    painter.PopClip();
    painter.PopClip();  // one too many
    painter.Quad({}, {0, 0, 1, 8}, Color::Blue);
    const Picture picture = Finish();
    EXPECT_EQ(Letters(picture, 0), "B.RR....");
    EXPECT_EQ(Letters(picture, 5), "B.......");
    EXPECT_EQ(Letters(picture, 7), "B.GGGGGG");
}

// White over black makes the red channel the share that is seen. It is taken at pixel centres: the
// outermost pixel, i = 7, lies 0.5 pixels inside the edge and shows 0.5 / 4 = 0.125, while from i
// = 3 inwards the shape is whole. For the top, i counts rows from below.
TEST_F(PainterTest, AClipFadesTowardsItsUpperOrItsRightEdge) {
    const auto share = [](const Picture& picture, int x, int row) {
        return picture.pixels[static_cast<std::size_t>(row * 8 + x) * 4] / 255.0;
    };
    for (const bool isTop : {false, true}) {
        SetUp();
        painter.PushClip({0, 0, 8, 8}, isTop ? 4 : 0, isTop ? 0 : 4);
        painter.Quad({}, {0, 0, 8, 8}, Color::White);
        painter.PopClip();
        const Picture picture = Finish();
        for (int i = 0; i < 8; ++i)
            EXPECT_NEAR(isTop ? share(picture, 2, 7 - i) : share(picture, i, 2), std::min(1.0, (7.5 - i) / 4), 0.01)
                << i;
    }
}

TEST_F(PainterTest, MasksNestAndGo) {
    const auto fill = [&](Color color) { painter.Quad({}, {0, 0, 8, 8}, color); };
    painter.BeginMask();
    painter.Quad({}, {0, 0, 6, 8}, Color::White);
    painter.EndMask();
    fill(Color::Red);
    painter.BeginMask();
    painter.Quad({}, {4, 0, 4, 4}, Color::White);  // only 4 to 6 lie in both
    painter.EndMask();
    fill(Color::Green);
    painter.DropMask();
    painter.BeginMask();  // the former one has left nothing behind
    painter.Quad({}, {0, 0, 1, 4}, Color::White);
    painter.EndMask();
    fill(Color::Blue);
    painter.DropMask();
    // Only the first mask, x 0 to 6, is still in force, so turned inside out it lets white through
    // at the last two pixels alone.
    painter.ShowOutsideMask(true);
    painter.Quad({}, {0, 0, 8, 1}, Color::White);
    painter.DropMask();
    const Picture picture = Finish();
    EXPECT_EQ(Letters(picture, 0), "RRRRRR..");
    EXPECT_EQ(Letters(picture, 5), "BRRRGG..");
    EXPECT_EQ(Letters(picture, 7), "BRRRGGWW");
}

// The mask covers the left half. The bands lie two pixels high above each other from below, so
// rows 7, 5 and 3 each cut through another one.
TEST_F(PainterTest, SpritesGoByTheirMask) {
    painter.BeginSpriteMasks();
    painter.Quad({}, {0, 0, 4, 8}, Color::White);
    painter.EndSpriteMasks();
    const std::array<std::pair<Painter::SpriteMask, Color>, 3> bands{{{Painter::SpriteMask::Inside, Color::Red},
                                                                      {Painter::SpriteMask::Outside, Color::Green},
                                                                      {Painter::SpriteMask::Ignore, Color::Blue}}};
    for (size_t i = 0; i < bands.size(); ++i) {
        painter.UseSpriteMask(bands[i].first);
        painter.Quad({}, {0, static_cast<float>(i * 2), 8, 2}, bands[i].second);
    }
    const Picture picture = Finish();
    EXPECT_EQ(Letters(picture, 7), "RRRR....");
    EXPECT_EQ(Letters(picture, 5), "....GGGG");
    EXPECT_EQ(Letters(picture, 3), "BBBBBBBB");
}

// What each frame of a menu that stands still costs: nothing, until anything in it changes.
TEST_F(PainterTest, APictureThatIsThereIsNotPaintedAgain) {
    Sheet letters(8, 8, Sheet::Kind::Coverage), other(8, 8, Sheet::Kind::Coverage);
    const Shader* shader = Shader::Find("Custom/SpriteGradient");
    Color color = Color::Red, background = Color::Black;
    Sheet* sheet = &letters;
    float left = 0, top = 8, shade = 0;
    bool isMasked = false, isWhole = true;
    // Paints the same picture from the captured variables each time and tells whether the graphics
    // card had to do anything. Screen::Show must agree with that.
    const auto isPainted = [&] {
        painter.Begin(Screen::Width(), Screen::Height());
        if (!isWhole) painter.PushClip({0, 0, 4, 4});
        painter.Clear(background);
        painter.UseSheet(sheet);
        painter.Quad({}, {left, 0, 2, 2}, whole, color);
        painter.PushClip({0, 0, 8, top});
        painter.UseShader(shader, std::array<Vector4, 2>{Vector4{shade, 0, 0, 1}, Vector4{}});
        painter.Quad({}, {4, 0, 2, 2}, Color::White);
        painter.UseShader(nullptr);
        if (isMasked) painter.BeginMask();
        painter.Quad({}, {0, 4, 2, 2}, Color::White);
        painter.End();
        EXPECT_EQ(Screen::Show(), painter.CallsMade() > 0);
        return painter.CallsMade() > 0;
    };
    const auto fillTarget = [&](Color with) {
        painter.Begin(target);
        painter.Clear(with);
        // Gives CallsMade something to count, as Clear alone adds no call.
        painter.Quad({}, {0, 0, 1, 1}, with);
        painter.End();
        return painter.CallsMade() > 0;
    };
    const uint8_t dot = 255;
    // The changes add up, and their order matters: the letter must be written while `letters` is
    // still the sheet in use, and the target must be in use before drawing into it can change the
    // screen's picture.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"a colour", [&] { color = Color::Green; }},
        {"the background", [&] { background = Color::Blue; }},
        {"a place", [&] { left = 1; }},
        {"a clip", [&] { top = 7; }},
        {"a shader's value", [&] { shade = 1; }},
        {"a mask", [&] { isMasked = true; }},
        {"a letter on its page", [&] { letters.Write(3, 3, 1, 1, &dot, 1); }},
        {"another sheet", [&] { sheet = &other; }},
        {"a picture that the game draws", [&] { sheet = &target; }},
        {"what it has drawn there", [&] { EXPECT_TRUE(fillTarget(Color::Red)); }},
        {"a window that lost its picture", &Screen::Forget}};
    EXPECT_TRUE(isPainted());
    for (const auto& [what, change] : changes) {
        EXPECT_FALSE(isPainted()) << "before " << what;
        change();
        EXPECT_TRUE(isPainted()) << what;
    }
    // The target still holds this red picture although the screen was painted since, so what was
    // drawn last is remembered for each of them apart.
    EXPECT_FALSE(fillTarget(Color::Red));
    EXPECT_FALSE(isPainted());

    // With the clip set before it, Clear no longer covers the whole window. What lies around it is
    // then unknown, so even an equal picture has to be painted again.
    isWhole = false;  // may lie over anything
    EXPECT_TRUE(isPainted());
    EXPECT_TRUE(isPainted());
}

TEST_F(PainterTest, EveryShaderCompilesAndPaints) {
    const LogLines log;
    const Shader* gradient = Shader::Find("Custom/SpriteGradient");
    ASSERT_TRUE(gradient);
    painter.UseShader(gradient, std::array<Vector4, 2>{Vector4{1, 0, 0, 1}, Vector4{0, 1, 0, 1}});
    painter.Quad({}, {0, 0, 8, 8}, Color::White);
    // Equal values cost no further call, others do.
    painter.UseShader(gradient, std::array<Vector4, 2>{Vector4{1, 0, 0, 1}, Vector4{0, 1, 0, 1}});
    painter.Quad({}, {0, 0, 2, 8}, Color::White);
    const Picture picture = Finish();
    // A Look holds only the place where its values begin, so a single call means that the second
    // UseShader found the equal values of the first and pointed to them.
    EXPECT_EQ(painter.CallsMade(), 1);
    EXPECT_EQ(Letters(picture, 0), "RRRRRRRR");
    EXPECT_EQ(Letters(picture, 7), "GGGGGGGG");

    const Programs programs;  // compiles all anew
    // Guards the next check, which would also hold if there were no shaders to compile.
    EXPECT_GE(Shader::All().size(), 4u);
    EXPECT_THAT(log.Texts(), testing::IsEmpty());
}

}  // namespace
}  // namespace engine
