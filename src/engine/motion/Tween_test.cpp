/*
 * Checks tweens, sequences, delayed calls and routines by stepping time in frames, then reading
 * the object's place or the words that callbacks left behind. Frame() without a number advances
 * 0.1 seconds, and the expected values rest on that: a tween of 0.4 seconds is half done after
 * Frames(2). Callbacks built with Say append to one string, which Heard hands over and empties, so
 * a check sees just what came since the previous one.
 */
#include "engine/base/Format.h"
#include "engine/motion/After.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/MotionForTests.h"

namespace engine {
namespace {

// Does not place its object, so its tweens form a group of their own when tweens are killed by
// target.
class Glow : public Component {};
// Being a Placer makes this the component that places its object; the empty bodies keep it from
// moving anything itself.
class TestRect : public Component, public Placer {
public:
    void Place() override {}
    void Placed(Vector2) override {}
};

class TweenTest : public MotionTest {
protected:
    Ref<SceneObject> object = SceneObject::Make("object");
    std::string heard;

    float X() const { return object->LocalPosition().x; }
    auto Say(const std::string& word) {
        return [this, word] { heard += word + " "; };
    }
    std::string Heard() { return std::exchange(heard, ""); }
};

TEST_F(TweenTest, EasesHaveTheirShapes) {
    // Shares worked out from the formulas: InOutQuint at 0.25 is 16 * 0.25^5 = 0.015625, and
    // OutExpo at 0.1 is 1 - 2^-1 = 0.5. Values below 0 or above 1 are right for the back and
    // elastic kinds, which overshoot.
    const std::tuple<Ease, float, float> cases[] = {
        {Ease::Unset, 0.5f, 0.75f},
        {Ease::Linear, 0.3f, 0.3f},
        {Ease::InQuad, 0.25f, 0.0625f},
        {Ease::InOutCubic, 0.5f, 0.5f},
        {Ease::InOutQuint, 0.25f, 0.015625f},
        {Ease::OutExpo, 0.1f, 0.5f},
        {Ease::InElastic, 0, 0},
        {Ease::OutElastic, 1, 1},
        {Ease::OutElastic, 0.15f, 1.3535534f},
        {Ease::InOutElastic, 0.5f, 0.5f},
        {Ease::OutBack, 0.5f, 1.0876975f},
        {Ease::InOutBack, 0.25f, -0.0996818f},
        {Ease::OutBounce, 0.5f, 0.765625f},
        {Ease::InOutBounce, 0.75f, 0.8828125f},
        {Ease::OutFlash, 0.4f, 0.4f},
        {Ease::InSine, 0.5f, 0.2928932f},
        {Ease::OutCirc, 0.5f, 0.8660254f},
    };
    for (const auto& [ease, time, share] : cases) EXPECT_NEAR(Eased(ease, time), share, 1e-5) << ToText(ease);
    // Walks the eases by number, so this range must follow when the enum grows or shrinks.
    for (int ease = 0; ease <= 35; ++ease) {
        EXPECT_NEAR(Eased(static_cast<Ease>(ease), 0), 0, 1e-6) << ease;
        EXPECT_NEAR(Eased(static_cast<Ease>(ease), 1), 1, 1e-6) << ease;
    }
}

TEST_F(TweenTest, BeginsInTheNextFrameAndEndsExactly) {
    Tween tween;
    // Made inside a frame, the tween does not move in that same frame; its 0.4 seconds are then
    // the four frames that follow.
    Frame(0.1, [&] {
        tween = MoveLocalXTo(object, 10, 0.4f).OnComplete(object, Say("complete")).OnKill(object, Say("kill"));
    });
    EXPECT_EQ(X(), 0);
    Frames(2);
    // Half the time gives 1 - 0.5^2 = 0.75 of the way to 10.
    EXPECT_FLOAT_EQ(X(), 7.5f) << "out-quad where none is named";
    Frame();
    EXPECT_EQ(Heard(), "");
    Frame();
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(Heard(), "complete kill ");
    EXPECT_FALSE(tween.IsAlive());
    Frame();
    // The handle outlives its tween: calls on an ended one do nothing and repeat no callback.
    tween.Complete();
    tween.Kill();
    EXPECT_EQ(Heard(), "");

    for (int i = 0; i < 5; ++i) {
        Frame(0.1, [&] {
            KillTweens("again");
            MoveLocalXTo(object, 20, 0.4f).Named("again");
        });
    }
    EXPECT_EQ(X(), 10) << "one begun anew in every frame never moves";
}

TEST_F(TweenTest, StartsAreReadAfterTheDelay) {
    // The x start is read when the delay is over, so the 6 set meanwhile counts: after 0.3 seconds
    // it is halfway from 6 to 10, at 8. From(4) fixes the y start and shows it at once, so setting
    // y to 0 changes nothing, and halfway from 4 to 10 is 7.
    MoveLocalXTo(object, 10, 0.2f).With(Ease::Linear).Delay(0.2f);
    MoveLocalYTo(object, 10, 0.2f).With(Ease::Linear).Delay(0.2f).From(4);
    EXPECT_EQ(object->LocalPosition().y, 4);
    ScaleTo(object, 1, 0.2f).From(2);
    EXPECT_EQ(object->LocalScale(), Vector3(2, 2, 2));
    Frame();
    object->SetLocalPosition(Vector2(6, 0));
    Frames(2);
    EXPECT_FLOAT_EQ(X(), 8) << "out of the delay in the middle of the second";
    EXPECT_FLOAT_EQ(object->LocalPosition().y, 7);
    // The older tween still has to reach 10. The relative one reads its start after that, which
    // gives 10 + 5 = 15 and not 8 + 5 = 13.
    MoveLocalXTo(object, 5, 0.1f).Relative();
    Frames(2);
    EXPECT_FLOAT_EQ(X(), 15);
}

TEST_F(TweenTest, Loops) {
    struct Case {
        int times;
        Loops how;
        std::vector<float> places;
    };
    // A pass is two frames of 1 unit each. On the border between two passes Restart already shows
    // the new start, hence 1, 0, 1, 2; Incremental adds 2 per pass and ends at 6 after three. The
    // last place repeated shows that an ended tween stays put.
    const Case cases[] = {
        {2, Loops::Restart, {1, 0, 1, 2, 2}},
        {3, Loops::BackAndForth, {1, 2, 1, 0, 1, 2, 2}},
        {3, Loops::Incremental, {1, 2, 3, 4, 5, 6, 6}},
        {-1, Loops::BackAndForth, {1, 2, 1, 0, 1, 2, 1, 0, 1}},
    };
    for (const auto& [times, how, places] : cases) {
        // A tween starts from where the object stands, so the previous case must not leave its end
        // behind.
        object->SetLocalPosition(Vector2(0, 0));
        const auto tween = MoveLocalXTo(object, 2, 0.2f).With(Ease::Linear).Loop(times, how);
        std::vector<float> seen;
        for (std::size_t i = 0; i < places.size(); ++i) {
            Frame();
            // Rounded to thousandths, because the lists are compared exactly and float steps do
            // not add up exactly.
            seen.push_back(std::round(X() * 1000) / 1000);
        }
        EXPECT_EQ(seen, places) << static_cast<int>(how);
        EXPECT_EQ(tween.IsAlive(), times < 0);
        tween.Kill();
    }
}

TEST_F(TweenTest, VanishesWithOwnerOrTargetAndIgnoresActivity) {
    const auto owner = SceneObject::Make("owner");
    const auto listener = SceneObject::Make("listener");
    // Listener hears the callbacks and lives on, so the silence of "complete" comes from the kill
    // and not from a lost receiver.
    MoveLocalXTo(object, 10, 1).OwnedBy(owner).OnComplete(listener, Say("complete")).OnKill(listener, Say("kill"));
    object->SetActive(false);
    Frames(3);
    EXPECT_GT(X(), 0);
    // Losing the owner kills without completing: x stays where it was, and just "kill" is heard.
    Destroy(owner);
    const float last = X();
    Frame();
    EXPECT_EQ(X(), last);
    EXPECT_EQ(Heard(), "kill ");

    // The target goes in the middle, by its own tween.
    MoveLocalXTo(object, 20, 1).OnStep(listener, [this] { Destroy(object); }).OnKill(listener, Say("kill"));
    Frames(4);
    EXPECT_EQ(Heard(), "kill ");
}

TEST_F(TweenTest, CompleteAndKillByTargetAndName) {
    MoveLocalXTo(object, 10, 1).OnComplete(object, Say("x"));
    ScaleTo(object, 3, 1).Named(7).OnComplete(object, Say("scale"));
    int number = 0;
    TweenValue(object, 0, 100, 1, [&](int value) { number = value; }).Named("count");
    // A tween named by the number 7 is found by the text "7". Killed without true, it neither
    // jumps to its end nor reports completion.
    KillTweens("7");
    EXPECT_EQ(object->LocalScale().x, 1);
    // With true the value is brought to its end first, without a frame in between.
    KillTweens("count", true);
    EXPECT_EQ(number, 100);
    KillTweens(object, true);
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(Heard(), "x ");

    // An object and the component that places it move as one; what else it shows goes on, unless all is meant.
    const auto rect = object->AddComponent<TestRect>();
    const auto glow = object->AddComponent<Glow>();
    const auto ignore = [](double) {};
    // Starts one tween each on the object, the rect and the glow, runs the given kill and answers
    // with one digit per tween, 1 for alive. "001" means that just the glow's went on. What is
    // left is killed before the next question.
    const auto alive = [&](auto kill) {
        const Tween tweens[] = {MoveLocalXTo(object, 0, 1), TweenValue(rect, 0, 1, 1, ignore),
                                TweenValue(glow, 0, 1, 1, ignore)};
        kill();
        std::string answer;
        for (const auto& tween : tweens) answer += tween.IsAlive() ? '1' : '0';
        KillAllTweens(object);
        return answer;
    };
    EXPECT_EQ(alive([&] { KillTweens(object); }), "001");
    EXPECT_EQ(alive([&] { KillTweens(rect); }), "001");
    EXPECT_EQ(alive([&] { KillTweens(glow); }), "110");
    EXPECT_EQ(alive([&] { KillAllTweens(object); }), "000");
}

TEST_F(TweenTest, KeptOnesPlayAgainAndBackwards) {
    const auto tween = MoveLocalXTo(object, 2, 0.2f).With(Ease::Linear).Kept().Pause().OnComplete(object, Say("there"));
    Frames(3);
    EXPECT_EQ(X(), 0);
    tween.Play();
    Frames(3);
    EXPECT_EQ(X(), 2);
    EXPECT_TRUE(tween.IsComplete());
    // Being kept, the finished tween still obeys: one frame back from 2 is 1, and further frames
    // stop at 0.
    tween.PlayBackwards();
    Frame();
    EXPECT_FLOAT_EQ(X(), 1);
    Frames(4);
    EXPECT_EQ(X(), 0);
    tween.PlayForwards();
    Frame();
    // Restart puts x back at 0 at once, before the next frame.
    tween.Restart();
    EXPECT_EQ(X(), 0);
    Frames(3);
    EXPECT_EQ(X(), 2);
    // Two arrivals at the end, two words: neither the way back to 0 nor the run cut short by
    // Restart reports completion.
    EXPECT_EQ(Heard(), "there there ");
    // Already at the end, so there is nothing left to play and nothing to report.
    tween.PlayForwards();
    Frames(3);
    EXPECT_EQ(Heard(), "");
}

TEST_F(TweenTest, SequencesRunInOrder) {
    // One pass lasts 0.3 seconds: the move takes 0 to 0.2 with the scaling beside it from 0 to
    // 0.1, the move without length and "a" fall on 0.2, "b" and "c" on 0.3.
    const auto sequence = Sequence(object)
                              .Call(object, Say("begin"))
                              .Append(MoveLocalXTo(object, 2, 0.2f).With(Ease::Linear).OnComplete(object, Say("moved")))
                              .Join(ScaleTo(object, 3, 0.1f).OnComplete(object, Say("grown")))
                              .Append(MoveLocalXTo(object, 0, 0).OnComplete(object, Say("back")))
                              .Call(object, Say("a"))
                              .Wait(0.1f)
                              .Call(object, Say("b"))
                              .Call(object, Say("c"));
    sequence.OnComplete(object, Say("complete")).OnKill(object, Say("kill")).Loop(2);
    Frame();
    EXPECT_EQ(Heard(), "begin grown ");
    Frame();
    EXPECT_EQ(Heard(), "moved back a ");
    EXPECT_EQ(X(), 0);
    // Reaches 0.35 seconds, which is 0.05 into the second pass: a quarter of the move to 2, so
    // 0.5.
    Frame(0.15);
    EXPECT_EQ(Heard(), "b c begin ") << "the next pass begins at once";
    EXPECT_FLOAT_EQ(X(), 0.5f);
    // This frame spans the rest of the pass. The scaling ends before the move, yet "moved" is
    // heard first, because steps passed in one frame report in the order they were added.
    Frame(0.25);
    EXPECT_EQ(Heard(), "moved grown back a b c complete kill ") << "in the order in which they stand";
}

TEST_F(TweenTest, SequencesWithoutLengthNestedAndGoingBack) {
    // A sequence of length 0 still runs each step once.
    Sequence(object).Call(object, Say("a")).Append(MoveLocalXTo(object, 5, 0)).Call(object, Say("b"));
    Frames(2);
    EXPECT_EQ(Heard(), "a b ");
    EXPECT_EQ(X(), 5);

    // Twice there and back, between two pauses.
    const auto inner = Sequence(object).Append(MoveLocalXTo(object, 7, 0.1f).With(Ease::Linear));
    // The first frame uses up the wait; then each frame is one pass between 5 and 7, and an even
    // number of passes ends at 5.
    const auto whole = Sequence(object).Wait(0.1f).Append(inner.Loop(4, Loops::BackAndForth)).Kept();
    Frame();
    std::vector<float> seen;
    for (int i = 0; i < 4; ++i) Frame(), seen.push_back(std::round(X() * 100) / 100);
    EXPECT_EQ(seen, (std::vector<float>{7, 5, 7, 5}));
    EXPECT_TRUE(whole.IsComplete());

    const auto steps = Sequence(object);
    steps.Append(MoveLocalXTo(object, 1, 0.1f).From(0)).Append(MoveLocalXTo(object, 2, 0.1f)).Kept();
    Frames(3);
    EXPECT_EQ(X(), 2);
    // Going back, the steps are undone from last to first: one frame from 2 to 1, the next from 1
    // to 0.
    steps.PlayBackwards();
    Frame();
    EXPECT_FLOAT_EQ(X(), 1);
    Frame();
    EXPECT_EQ(X(), 0);

    // More may be added while it waits.
    const auto growing = Sequence(object);
    growing.Pause();
    for (int i = 1; i <= 3; ++i) {
        growing.Append(MoveLocalXTo(object, 10.0f * i, 0));
        Frame();
    }
    growing.Play();
    Frames(2);
    EXPECT_EQ(X(), 30);
}

TEST_F(TweenTest, RealTimeAndStandstill) {
    // With game time standing still, just the tween and the call in real time get anywhere; the
    // others wait and go on once the scale is 1 again.
    Time::scale = 0;
    MoveLocalXTo(object, 1, 0.1f);
    MoveLocalYTo(object, 1, 0.1f).InRealTime();
    After(object, 0.1, Say("game"));
    AfterReal(object, 0.1, Say("real"));
    Frames(3);
    EXPECT_EQ(object->LocalPosition().XY(), Vector2(0, 1));
    EXPECT_EQ(Heard(), "real ");
    Time::scale = 1;
    Frames(2);
    EXPECT_EQ(Heard(), "game ");
}

TEST_F(TweenTest, DelayedCallsComeInTheirOrder) {
    const auto owner = SceneObject::Make("owner");
    After(object, 0.2, Say("late"));
    auto cancelled = After(object, 0.1, Say("cancelled"));
    After(object, 0.1, Say("early"));
    After(owner, 0.1, Say("orphan"));
    // Asked for before the frame, this runs in it; "next", asked for from inside the call, has to
    // wait for another frame even with no delay.
    After(object, 0, [this] {
        heard += "now ";
        After(object, 0, Say("next"));
    });
    Destroy(owner);
    cancelled.Cancel();
    EXPECT_FALSE(cancelled.IsPending());
    Frame(0.05, [&] { After(object, 0, Say("second")); });
    EXPECT_EQ(Heard(), "now ") << "none in the frame of the call";
    Frame(0.2);
    // At 0.25 seconds all remaining calls are due and come by their time, not by when they were
    // made: "late" was asked for first. The cancelled call and the one whose owner is gone stay
    // silent.
    EXPECT_EQ(Heard(), "second next early late ");
}

TEST_F(TweenTest, RoutinesWaitForThem) {
    // The object and the string come as parameters, since a coroutine copies those into its own
    // frame, while captures would stay in the lambda.
    const auto run = [](Ref<SceneObject> moved, std::string* said) -> Task<> {
        co_await MoveLocalXTo(moved, 1, 0.2f);
        *said += "there ";
    };
    run(object, &heard);
    Frames(2);
    EXPECT_EQ(Heard(), "");
    Frames(2);
    EXPECT_EQ(Heard(), "there ");
}

}  // namespace
}  // namespace engine
