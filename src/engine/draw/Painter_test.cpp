#include "engine/draw/Painter.h"

#include "engine/draw/Screen.h"
#include "engine/draw/Shader.h"

namespace engine {
namespace {

constexpr Rect whole{0, 0, 1, 1};

// A picture of 8 x 8 pixels drawn by the card, told as one letter a pixel, top row first.
struct PainterTest : testing::Test {
    static void SetUpTestSuite() { ASSERT_TRUE(Screen::Open({.width = 64, .height = 64, .hidden = true})); }

    Painter painter;
    Sheet target{8, 8, Sheet::Kind::Target};

    void SetUp() override {
        painter.Begin(target);
        painter.Clear(Color::Black);
    }
    Picture Finish() {
        painter.End();
        return target.Read();
    }
};

std::string Letters(const Picture& picture, int row) {
    std::string text;
    for (int x = 0; x < picture.width; ++x) {
        const uint8_t* p = picture.Row(row) + x * 4;
        text += p[0] > 200 && p[1] > 200 ? 'W' : p[0] > 200 ? 'R' : p[1] > 200 ? 'G' : p[2] > 200 ? 'B' : '.';
    }
    return text;
}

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

TEST_F(PainterTest, SheetsStandUpright) {
    Picture flag(2, 2);  // red above, green below, left half clear
    for (int i = 0; i < 2; ++i) flag.Row(i)[4 + i] = flag.Row(i)[7] = 255;
    Sheet sheet(flag);
    painter.UseSheet(&sheet);
    painter.Quad({}, {0, 0, 8, 8}, whole, Color::White);
    const Picture picture = Finish();
    EXPECT_EQ(Letters(picture, 0), ".....RRR");
    EXPECT_EQ(Letters(picture, 7), ".....GGG");
}

}  // namespace
}  // namespace engine
