/*
 * Checks both touch effects by running a test app for set times and comparing sizes, colours and
 * children. The first two tests use Swelling, whose width at point t of its curve is 2 * (1 + t),
 * so each expected width tells which point is shown. The third presses and moves real touches and
 * looks at the objects that GlobalTapFx makes on its canvas.
 */
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/effects/touch/GlobalTapFx.h"
#include "gameplay/effects/touch/TransformOverDuration.h"

namespace gameplay {
namespace {

class TouchEffects : public testing::Test {
protected:
    Ref<SceneObject> Build(const std::string& json) {
        // Broken JSON makes value() throw, so the test stops here and not at a later, unrelated
        // check.
        const Ref<SceneObject> root = BuildTree(ReadJson(json).value(), "test");
        World::Get().Begin(*root, nullptr);
        return root;
    }
    // Twice as wide as it is made at 0, four times at 1; and from clear to opaque.
    Ref<TransformOverDuration> Swelling(const std::string& more = "") {
        // The extra settings are put in ahead of the fixed ones, so they must end with a comma.
        return Build(R"({ "id": "it", "scale": 2, "components": [{ "is": "Image", "color": "#FF000080" },
            { "is": "TransformOverDuration", )" +
                     more + R"( "colorApplyTo": ["@it"], "sizeXOverDuration": { "curve": [[0, 1], [1, 2]] },
              "colorOverDuration": { "gradient": { "alphas": [[0, 0], [1, 1]] } } }] })")
            ->GetComponent<TransformOverDuration>();
    }

    TestApp app;
};

TEST_F(TouchEffects, APulseHoldsItsEndOrGoesBack) {
    const auto it = Swelling();
    // The start is clamped from -1 to 0. The pulse is over after 0.1 seconds and stays at point
    // 0.2: a width of 2 * 1.2 and an alpha of 0.2.
    it->PulseFromTo(-1, 0.2f, 0.1f, true);
    app.RunSeconds(0.2);
    EXPECT_FLOAT_EQ(it->Object()->LocalScale().x, 2.4f);
    EXPECT_FLOAT_EQ(it->GetComponent<Image>()->color.a, 0.2f);
    EXPECT_FALSE(it->IsEnabled());

    // The end is clamped from 7 to 1, so halfway through the pulse is at point 0.75, which is a
    // width of 3.5.
    it->PulseFromTo(0.5f, 7, 0.2f, false);
    app.Step(0.1);
    EXPECT_FLOAT_EQ(it->Object()->LocalScale().x, 3.5f);
    app.RunSeconds(0.2);
    // The scale goes back to what it was when this pulse began, 2.4, and not to the 2 it was built
    // with; the colour goes back to the built red.
    EXPECT_FLOAT_EQ(it->Object()->LocalScale().x, 2.4f);
    EXPECT_EQ(it->GetComponent<Image>()->color.g, 0);

    // Widths 3 and 4 belong to points 0.5 and 1, so each half is left at its end.
    for (const auto& [half, width] : {std::pair{&TransformOverDuration::testPulsingFirstHalf, 3.0f},
                                      {&TransformOverDuration::testPulsingSecondHalf, 4.0f}}) {
        (it.Get()->*half)();
        app.RunSeconds(0.3);
        EXPECT_FLOAT_EQ(it->Object()->LocalScale().x, width);
    }
}

TEST_F(TouchEffects, APatternRunsOnlyFromItsTemplate) {
    const std::string on = R"("StartOnAwake": true, "IsPulsing": true, )";
    struct {
        std::string settings;
        int steps;  // of 1/16 second
        float width;
    } cases[] = {
        {R"("IsPulsing": true,)", 9, 2},
        {on, 7, 2},
        {on, 9, 3},
        {on, 20, 4},
        {on, 25, 3},
        {on, 41, 4},
        {on + R"("isRepeatLoopingPattern": true,)", 41, 3},
        {on + R"("loopingPatternDurationMultiplier": [-1],)", 8, 3.5f},
        {on + R"("loopingPatternDurationMultiplier": [-1],)", 20, 2},
        {on + R"("loopingPatternAmplifierMultiplier": [2],)", 20, 6},
        // The second one blends in from where the first was cut off, at 2.5.
        {on + R"("loopingPattern": "11", "loopingPatternDurationMultiplier": [8, 1],)", 17, 2.75f},
    };
    // The widths fit positions half a second apart and a transformation of a quarter second. The
    // first starts in step 8 and already advances by that step, so step 9 is its middle: width 3.
    // Reversed, step 8 shows point 0.75, hence 3.5. Step 40 is the fifth position, where a
    // repeating pattern starts again.
    for (const auto& [settings, steps, width] : cases) {
        const auto it = Swelling(settings);
        for (int step = 0; step < steps; ++step) app.Step(1.0 / 16);
        EXPECT_NEAR(it->Object()->LocalScale().x, width, 0.001) << settings << steps;
    }
    const auto it = Swelling(on);
    const auto widthAfter = [&](int steps) {
        for (int step = 0; step < steps; ++step) app.Step(1.0 / 16);
        return it->Object()->LocalScale().x;
    };
    EXPECT_NEAR(widthAfter(9), 3, 0.001f);
    it->PausePulsing();
    EXPECT_NEAR(widthAfter(9), 3, 0.001f);
    // Sets the timers back to zero, so that 41 steps give the same width as in the repeating case
    // above.
    it->ResetTransformationState();
    it->StartPulsingIsRepeatLoopingPattern(true);
    it->IsPulsing = true;
    EXPECT_NEAR(widthAfter(41), 3, 0.001f);
}

TEST_F(TouchEffects, EachFingerHasItsLightAndLeavesAGhost) {
    const auto canvas = Build(R"({ "id": "it", "components": [{ "is": "Canvas" }, { "is": "Label" },
        { "is": "GlobalTapFx", "startTemplate": "home/finger_light", "releaseTemplate": "home/finger_light", "debugText": "@it" }] })");
    app.Step();
    app.Press({100, 100});
    // Longer than the default startDuration of 0.2, so finger 0 is held while finger 1, pressed
    // afterwards, is still starting.
    app.RunSeconds(0.3);
    app.Press({400, 900}, 1);
    app.Move({270, 600});
    app.Step();
    EXPECT_EQ(canvas->GetComponent<Label>()->Text(), "Debug:\nID 0: Hold\nID 1: Start");
    const auto placeOf = [&](const char* name) {
        return canvas->FindChild(name)->GetComponent<RectTransform>()->WorldCenter();
    };
    EXPECT_EQ(placeOf("TapFx_0_Active"), (Vector2{270, 600}));

    app.Release();
    app.Step();
    EXPECT_FALSE(canvas->FindChild("TapFx_0_Active"));
    EXPECT_EQ(placeOf("TapFx_0_Release_Ghost"), (Vector2{270, 600}));
    // Outlasts the default releaseDuration of 0.35: the ghost is gone and only the light of finger
    // 1 is left.
    app.RunSeconds(0.4);
    EXPECT_EQ(canvas->ChildCount(), 1);
    canvas->SetActive(false);
    app.Step();
    EXPECT_EQ(canvas->ChildCount(), 0);

    // No canvas lies above this one, so OnStart has to switch it off.
    const auto homeless = Build(R"({ "components": [
        { "is": "GlobalTapFx", "startTemplate": "home/finger_light", "releaseTemplate": "home/finger_light" }] })");
    app.Step();
    EXPECT_FALSE(homeless->GetComponent<GlobalTapFx>()->IsEnabled());
}

}  // namespace
}  // namespace gameplay
