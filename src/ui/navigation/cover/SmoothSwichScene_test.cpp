/*
 * Checks that Hide calls back exactly once, whether its fade runs to the end or is cut short after
 * 0.2 of its 0.5 seconds.
 */
#include "ui/navigation/cover/SmoothSwichScene.h"

#include "engine/testing/TestApp.h"

namespace navigation {
namespace {

TEST(SmoothSwichScene, WhoHidesTheCoverHearsOfItOnceAlsoWhenAnotherFadeBegins) {
    TestApp app;
    const auto cover = app.Instantiate<SmoothSwichScene>("services/cover");
    for (const bool isInterrupted : {false, true}) {
        int heard = 0;
        cover->ShowNow(true);
        cover->Hide(0.5f, {app.Owner(), [&] { ++heard; }});
        app.RunSeconds(0.2);
        EXPECT_EQ(heard, 0);
        // Show waits a frame, then its own fade kills the running one.
        if (isInterrupted) cover->Show(true, 0.2f);
        app.RunSeconds(1);
        EXPECT_EQ(heard, 1);
    }
}

}  // namespace
}  // namespace navigation
