/*
 * Opens hidden windows of several sizes one after another and checks the picture's size, the way
 * from window to picture coordinates, and one drawn frame read back.
 */
#include "engine/draw/Screen.h"

#include "engine/draw/Painter.h"

namespace engine {
namespace {

// Large windows are drawn into a smaller picture; touches and pictures taken count in its pixels.
TEST(Screen, DrawsNoMoreAcrossThanAPhone) {
    struct Case {
        int width, height, drawnWidth, drawnHeight;
    };
    for (const auto& [width, height, drawnWidth, drawnHeight] :
         {Case{540, 1080, 540, 1080}, {2160, 4320, 1080, 2160}, {1920, 1080, 1920, 1080}, {3840, 2160, 1920, 1080}}) {
        // The first round creates the window; later ones find it open and resize it, so they also
        // cover drawing into a target.
        ASSERT_TRUE(Screen::Open({.width = width, .height = height, .hidden = true}));
        EXPECT_EQ(Screen::Width(), drawnWidth);
        EXPECT_EQ(Screen::Height(), drawnHeight);
        EXPECT_EQ(Screen::FromWindow(0, 0), (Vector2{0, drawnHeight * 1.0f}));
        EXPECT_EQ(Screen::FromWindow(width * 1.0f, height * 1.0f), (Vector2{drawnWidth * 1.0f, 0}));

        Painter painter;
        painter.Begin(Screen::Width(), Screen::Height());
        painter.Clear(Color::Blue);
        painter.Quad({}, {0, 0, 10, 10}, Color::Red);  // lower left
        painter.End();
        Screen::Show();
        const Picture picture = Screen::Take();
        EXPECT_EQ(picture.At(9, 9), Color::Red);
        // The red square covers rows 0 to 9 from below, so row 11 must show the background.
        EXPECT_EQ(picture.At(9, 11), Color::Blue);
    }
}

}  // namespace
}  // namespace engine
