#include "engine/draw/Screen.h"

#include "engine/draw/Painter.h"

namespace engine {
namespace {

// Large windows are drawn into a smaller picture; touches and pictures taken count in its pixels.
TEST(Screen, DrawsNoWiderThanAPhone) {
    for (const int width : {540, 2160}) {
        ASSERT_TRUE(Screen::Open({.width = width, .height = width * 2, .hidden = true}));
        const int drawn = std::min(width, 1080);
        EXPECT_EQ(Screen::Width(), drawn);
        EXPECT_EQ(Screen::Height(), drawn * 2);
        EXPECT_EQ(Screen::FromWindow(0, 0), (Vector2{0, drawn * 2.0f}));
        EXPECT_EQ(Screen::FromWindow(width * 1.0f, width * 2.0f), (Vector2{drawn * 1.0f, 0}));

        Painter painter;
        painter.Begin(Screen::Width(), Screen::Height());
        painter.Clear(Color::Blue);
        painter.Quad({}, {0, 0, 10, 10}, Color::Red);  // lower left
        painter.End();
        Screen::Show();
        const Picture picture = Screen::Take();
        EXPECT_EQ(picture.At(9, 9), Color::Red);
        EXPECT_EQ(picture.At(9, 11), Color::Blue);
    }
}

}  // namespace
}  // namespace engine
