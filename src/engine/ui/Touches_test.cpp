/*
 * Feeds reports by hand, steps through frames one at a time and compares the records of each as
 * one line of text. The cases cover reports that are spread over several frames, the numbering of
 * fingers, letting all go, a single finger at a time, and keys.
 */
#include "engine/ui/Touches.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// What a frame shows of all fingers: "0 began 5,5; 1 ended 2,3".
std::string Frame() {
    // Each call is a frame of its own, so asking twice does not give the same answer twice.
    Touches::BeginFrame();
    static const char* const phases[] = {"began", "moved", "rests", "ended", "canceled"};
    std::string text;
    for (const Touch& touch : Touches::All())
        text += std::to_string(touch.id) + " " + phases[static_cast<int>(touch.phase)] + " " +
                std::to_string(static_cast<int>(touch.position.x)) + "; ";
    return text;
}

class TouchesTest : public testing::Test {
protected:
    // Records, queues and multiTouch are static and would otherwise carry over from one test to
    // the next.
    TouchesTest() { StaticBase::ResetAll(); }
    ~TouchesTest() override { StaticBase::ResetAll(); }
    static void Feed(std::int64_t finger, FingerReport::Kind kind, float x) { Touches::Feed({finger, kind, {x, 0}}); }
};

TEST_F(TouchesTest, NothingBetweenTwoFramesIsLost) {
    // The first frame takes only the Down. The second takes Move and Up together, hence 3 and no
    // "moved". The second Down waits until the ended record is gone, which is in the third frame.
    Feed(77, FingerReport::Down, 1);
    Feed(77, FingerReport::Move, 2);
    Feed(77, FingerReport::Up, 3);
    Feed(77, FingerReport::Down, 8);
    Feed(77, FingerReport::Up, 8);
    EXPECT_EQ(Frame(), "0 began 1; ");
    EXPECT_TRUE(Touches::WasPointerPressed());
    EXPECT_EQ(Frame(), "0 ended 3; ");
    EXPECT_TRUE(Touches::WasPointerReleased());
    EXPECT_EQ(Frame(), "0 began 8; ");
    EXPECT_EQ(Frame(), "0 ended 8; ");
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(Touches::PointerPosition(), (Vector2{8, 0}));
}

TEST_F(TouchesTest, FingersKeepTheirNumbersWhileOthersComeAndGo) {
    Feed(5, FingerReport::Down, 1);
    Feed(9, FingerReport::Down, 2);
    EXPECT_EQ(Frame(), "0 began 1; 1 began 2; ");
    Feed(5, FingerReport::Up, 1);
    Feed(9, FingerReport::Move, 4);
    EXPECT_EQ(Frame(), "0 ended 1; 1 moved 4; ");
    Feed(6, FingerReport::Down, 3);
    // Finger 9 keeps number 1 and its place in front; finger 6 gets the freed 0 but is added at
    // the end.
    EXPECT_EQ(Frame(), "1 rests 4; 0 began 3; ");
    Touches::CancelAll();
    EXPECT_EQ(Frame(), "1 canceled 4; 0 canceled 3; ");
    EXPECT_EQ(Frame(), "");
}

TEST_F(TouchesTest, AFingerThatCameDownJustBeforeAllAreLetGoDoesNotStayDown) {
    Feed(5, FingerReport::Down, 1);
    Feed(9, FingerReport::Down, 2);
    Feed(9, FingerReport::Up, 3);
    // Finger 9 has its Up in the queue already and gets no Cancel, so it ends normally at 3.
    // Finger 5 is canceled where it came down.
    Touches::CancelAll();
    EXPECT_EQ(Frame(), "0 began 1; 1 began 2; ");
    EXPECT_EQ(Frame(), "0 canceled 1; 1 ended 3; ");
    EXPECT_EQ(Frame(), "");
}

TEST_F(TouchesTest, WithoutMultiTouchASecondFingerIsNeverSeen) {
    Touches::multiTouch = false;
    Feed(1, FingerReport::Down, 1);
    Feed(2, FingerReport::Down, 2);
    EXPECT_EQ(Frame(), "0 began 1; ");
    Feed(1, FingerReport::Up, 1);
    // The first frame used up this finger's Down, so its Move finds no record even though the
    // other finger has just been lifted.
    Feed(2, FingerReport::Move, 3);
    EXPECT_EQ(Frame(), "0 ended 1; ");
    Feed(2, FingerReport::Up, 3);
    EXPECT_EQ(Frame(), "");
}

TEST_F(TouchesTest, AKeyThatCameAndWentIsSeenInTwoFrames) {
    Touches::FeedKey(Key{(1 << 30) | 270}, true);  // a phone's back key
    // Both codes must end up as one key, or this Up would not match the Down. It waits for the
    // second frame.
    Touches::FeedKey(Key::Back, false);
    Touches::BeginFrame();
    EXPECT_TRUE(Touches::WasKeyPressed(Key::Back) && Touches::IsKeyHeld(Key::Back));
    Touches::BeginFrame();
    EXPECT_TRUE(Touches::WasKeyReleased(Key::Back) && !Touches::IsKeyHeld(Key::Back));
    Touches::BeginFrame();
    EXPECT_FALSE(Touches::WasKeyReleased(Key::Back));
}

}  // namespace
}  // namespace engine
