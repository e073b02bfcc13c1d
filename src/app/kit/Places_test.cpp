/*
 * Checks the helpers that move objects and rectangles and those that ease values. The placement
 * tests set a position or an edge through a helper and read the outcome back from the object
 * itself. The easing tests compare each curve with a table, then check the calls that blend
 * numbers and vectors along a curve.
 */
#include "app/kit/CorHelpers.h"
#include "app/kit/EaseCalculator.h"
#include "app/kit/RectTransformExtensions.h"
#include "engine/draw/Camera.h"
#include "engine/testing/TestApp.h"

namespace app {
namespace {

TEST(CorHelpers, MoveOneCoordinateAtATime) {
    const TestApp game;
    const auto object = SceneObject::Make("tile");
    object->SetPosition(Vector2(1, 2));
    // X goes from 1 to 4 and Y from 2 to -1, while Z is set and not added to. One coordinate must
    // not disturb the others.
    CorHelpers::AddX(object, 3);
    CorHelpers::AddY(object, -3);
    CorHelpers::SetLocalZ(object, 5);
    CorHelpers::SetLocalScaleZ(object, 7);
    EXPECT_EQ(object->Position(), Vector3(4, -1, 5));
    EXPECT_EQ(object->LocalScale(), Vector3(1, 1, 7));

    const auto camera = SceneObject::Make("camera")->AddComponent<Camera>();
    // The size is half the height of the view: around the origin it reaches from -5 to 5, and half
    // the width is 5 times the aspect.
    camera->orthographicSize = 5;
    Vector3 lowest, highest;
    CorHelpers::GetViewMinMax(camera, lowest, highest);
    EXPECT_EQ(lowest.y, -5);
    EXPECT_EQ(highest.x, 5 * camera->Aspect());
}

// A rectangle of 100 by 40 about the middle of its parent.
class Places : public testing::Test {
protected:
    // The parent's size of 1000 by 1000 is what the edge test subtracts its margins from.
    Places() {
        const auto parent = SceneObject::Make("page")->AddComponent<RectTransform>();
        parent->SetSize({1000, 1000});
        rect = SceneObject::Make("part", parent->Object())->AddComponent<RectTransform>();
        rect->SetSize({100, 40});
    }
    // Members are built before the constructor's body runs, so the game is there when the body
    // makes its objects.
    const TestApp game;
    Ref<RectTransform> rect;
};

TEST_F(Places, OfCorners) {
    using R = RectTransformExtensions;
    const struct {
        void (*place)(R::Transform, Vector2);
        // The way from the lower left of the rectangle to the corner that the function places,
        // given its size of 100 by 40.
        Vector2 corner;
    } cases[] = {{&R::SetLeftBottomPosition, {0, 0}},
                 {&R::SetLeftTopPosition, {0, 40}},
                 {&R::SetRightBottomPosition, {100, 0}},
                 {&R::SetRightTopPosition, {100, 40}}};
    for (const auto& [place, corner] : cases) {
        place(rect, {10, 20});
        const auto area = rect->AreaInParent();
        // The named corner must land on (10, 20). For the right top one the area therefore starts
        // at (-90, -20).
        EXPECT_EQ(Vector2(area.x, area.y) + corner, Vector2(10, 20));
    }
    // Pivot and both anchors move to one point. With the anchors together, the size delta set
    // below is the size itself.
    R::SetPivotAndAnchors(rect, {0, 1});
    EXPECT_EQ(rect->Pivot(), rect->AnchorMax());
    R::SetDefaultScale(rect);
    R::SetSizeDelta(rect, {50, 60});
    // The width takes over the height of 60 before the height becomes 70, so the order of these
    // two lines decides the result.
    R::SetWidth(rect, R::GetHeight(rect));
    R::SetHeight(rect, 70);
    EXPECT_EQ(R::GetSize(rect), Vector2(60, 70));
    EXPECT_EQ(R::GetWidth(rect), 60);
}

TEST_F(Places, OfEdges) {
    using Offset = RectTransformExtensionsOffset;
    // Anchors at opposite corners stretch the rectangle over its parent, so the margins decide its
    // size: 1000 - 10 - 30 = 960 wide and 1000 - 20 - 40 = 940 high.
    rect->SetAnchors({0, 0}, {1, 1});
    Offset::SetLeft(rect, 10);
    Offset::SetBottom(rect, 20);
    Offset::SetRight(rect, 30);
    Offset::SetTop(rect, 40);
    EXPECT_EQ(rect->Size(), Vector2(960, 940));
    EXPECT_FALSE(RectTransformExtension::IsCornersVisibleFrom(rect)) << "no camera looks at it";
}

TEST(EaseCalculator, FollowsEachCurve) {
    using E = EaseCalculator;
    // At a quarter of the time.
    const struct {
        float (*curve)(float);
        Ease ease;
        // Rounded to four places. The back and elastic curves go below 0 here, so a result is not
        // bound to lie between 0 and 1.
        float quarter;
    } cases[] = {
        {&E::EaseInSine, Ease::InSine, 0.0761f},         {&E::EaseOutSine, Ease::OutSine, 0.3827f},
        {&E::EaseInOutSine, Ease::InOutSine, 0.1464f},   {&E::EaseInQuad, Ease::InQuad, 0.0625f},
        {&E::EaseOutQuad, Ease::OutQuad, 0.4375f},       {&E::EaseInOutQuad, Ease::InOutQuad, 0.125f},
        {&E::EaseInCubic, Ease::InCubic, 0.0156f},       {&E::EaseOutCubic, Ease::OutCubic, 0.5781f},
        {&E::EaseInOutCubic, Ease::InOutCubic, 0.0625f}, {&E::EaseInQuart, Ease::InQuart, 0.0039f},
        {&E::EaseOutQuart, Ease::OutQuart, 0.6836f},     {&E::EaseInOutQuart, Ease::InOutQuart, 0.0313f},
        {&E::EaseInQuint, Ease::InQuint, 0.001f},        {&E::EaseOutQuint, Ease::OutQuint, 0.7627f},
        {&E::EaseInOutQuint, Ease::InOutQuint, 0.0156f}, {&E::EaseInExpo, Ease::InExpo, 0.0055f},
        {&E::EaseOutExpo, Ease::OutExpo, 0.8232f},       {&E::EaseInOutExpo, Ease::InOutExpo, 0.0156f},
        {&E::EaseInCirc, Ease::InCirc, 0.0318f},         {&E::EaseOutCirc, Ease::OutCirc, 0.6614f},
        {&E::EaseInOutCirc, Ease::InOutCirc, 0.067f},    {&E::EaseInElastic, Ease::InElastic, -0.0055f},
        {&E::EaseOutElastic, Ease::OutElastic, 0.9116f}, {&E::EaseInOutElastic, Ease::InOutElastic, 0.012f},
        {&E::EaseInBack, Ease::InBack, -0.0641f},        {&E::EaseOutBack, Ease::OutBack, 0.8174f},
        {&E::EaseInOutBack, Ease::InOutBack, -0.0997f},  {&E::EaseInBounce, Ease::InBounce, 0.0273f},
        {&E::EaseOutBounce, Ease::OutBounce, 0.4727f},   {&E::EaseInOutBounce, Ease::InOutBounce, 0.1172f},
    };
    for (const auto& [curve, ease, quarter] : cases) {
        // The tolerance allows for the rounding in the table. The line after it asks for exact
        // equality, as choosing by Ease must lead to the very same function.
        EXPECT_NEAR(curve(0.25f), quarter, 1e-4) << ToText(ease);
        EXPECT_EQ(E::CalculatorProgress(0.25f, ease), curve(0.25f)) << ToText(ease);
    }
    // Values without a curve of their own, even one outside the enum, give the time back
    // unchanged.
    for (const auto ease : {Ease::Unset, Ease::Linear, Ease::Flash, static_cast<Ease>(99)})
        EXPECT_EQ(E::CalculatorProgress(0.25f, ease), 0.25f);
}

TEST(EaseCalculator, KeepsValuesBetweenTheirEnds) {
    using E = EaseCalculator;
    // A progress of 1.5 is held at 1 and one of -1 at 0, so the results are the ends themselves.
    EXPECT_EQ(E::GetFloatValue(10, 20, 1.5f, Ease::OutQuad), 20);
    EXPECT_EQ(E::GetFloatValue(10, 20, -1, Ease::OutQuad), 10);
    // Half the time squared is 0.25, and a quarter of the way from 10 to 20 is 12.5.
    EXPECT_EQ(E::GetFloatValue(10, 20, 4, 2, Ease::InQuad), 12.5f);  // two of four seconds
    // Each coordinate goes a quarter of its own way: 0 rises to 1 and 4 falls to 3. In the next
    // line Z has equal ends and stays at 8.
    EXPECT_EQ(E::GetVector2Value({0, 4}, {4, 0}, 4, 2, Ease::InQuad), Vector2(1, 3));
    EXPECT_EQ(E::GetVector3Value({0, 4, 8}, {4, 0, 8}, 4, 2, Ease::InQuad), Vector3(1, 3, 8));
}

}  // namespace
}  // namespace app
