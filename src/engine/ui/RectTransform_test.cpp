/*
 * Checks rectangles by where they end up on a screen of 1080x2340 and not by their stored values.
 * The first tests hang elements on a panel and change anchors, sizes and positions from both
 * sides. A later one reads the whole state of an element, spoils it and writes it back. The last
 * follows a corner element through canvas scaling and into the world before a camera.
 */
#include "engine/draw/Camera.h"
#include "engine/testing/UiForTests.h"

namespace engine {
namespace {

using RectTransformTest = UiTest;

// Two decimals at most, so that small float errors do not fail a comparison of text.
std::string Text(const Rect& r) { return Format("{0:0.##},{1:0.##} {2:0.##}x{3:0.##}", r.x, r.y, r.width, r.height); }
Rect OnScreen(const Ref<RectTransform>& rect) { return rect->Object()->Placement().Around(rect->Rect()); }

TEST_F(RectTransformTest, HangsOnItsAnchorsInAnyOrderOfSetting) {
    // The panel is centred on its position and covers 340 to 740 across and 1070 to 1270 upwards;
    // the expected places below follow from that.
    const auto panel = MakeRect("panel", {540, 1170}, {400, 200});
    const auto rect = SceneObject::Make("rect", panel->Object())->AddComponent<RectTransform>();
    struct Case {
        const char* what;
        Vector2 min, max, pivot, position, delta;
        const char* expected;
    };
    // Two of them traced: filling, 400 - 20 = 380 wide from 340 + 10 = 350; hanging, the top at
    // 1270 - 10 = 1260 and so the lower edge at 1210. Anchors may lie outside 0..1: -1 is one
    // panel width left of its left edge, 340 - 400 = -60.
    const Case cases[] = {
        {"in the middle", {.5f, .5f}, {.5f, .5f}, {.5f, .5f}, {0, 0}, {100, 50}, "490,1145 100x50"},
        {"filling all but 10 units", {0, 0}, {1, 1}, {.5f, .5f}, {0, 0}, {-20, -20}, "350,1080 380x180"},
        {"hanging from the top", {.5f, 1}, {.5f, 1}, {.5f, 1}, {0, -10}, {100, 50}, "490,1210 100x50"},
        {"beyond the parent", {-1, 0}, {0, 1}, {0, 0}, {0, 0}, {0, 0}, "-60,1070 400x200"},
        {"right edge, pivot outside", {1, 0}, {1, 1}, {2, .5f}, {0, 0}, {50, 0}, "640,1070 50x200"},
    };
    // One rectangle serves all cases, so each starts from the values that the one before left.
    for (const Case& each : cases) {
        std::array<std::function<void()>, 5> settings{
            [&] { rect->SetAnchorMin(each.min); }, [&] { rect->SetAnchorMax(each.max); },
            [&] { rect->SetPivot(each.pivot); }, [&] { rect->SetAnchoredPosition(each.position); },
            [&] { rect->SetSizeDelta(each.delta); }};
        for (int order = 0; order < 5; ++order) {
            std::rotate(settings.begin(), settings.begin() + 1, settings.end());
            for (const auto& set : settings) set();
            EXPECT_EQ(Text(OnScreen(rect)), each.expected) << each.what;
        }
    }
}

TEST_F(RectTransformTest, FollowsItsParentAndThePositionOfItsObject) {
    const auto panel = MakeRect("panel", {540, 1170}, {400, 200});
    const auto corner = SceneObject::Make("corner", panel->Object())->AddComponent<RectTransform>();
    // With anchors and pivot at {1, 1}, its upper right corner sits on the panel's, at 740,1270;
    // less its 40 units that is 700,1230.
    corner->SetAnchors({1, 1});
    corner->SetPivot({1, 1});
    corner->SetSizeDelta({40, 40});
    EXPECT_EQ(Text(OnScreen(corner)), "700,1230 40x40");
    // The panel grows about its middle, so its right edge moves by half the gain, from 740 to 840.
    panel->SetSize({600, 200});
    EXPECT_EQ(Text(OnScreen(corner)), "800,1230 40x40");
    // With the pivot at its lower left corner the panel now reaches from 100,100 to 700,300.
    panel->SetPivot({0, 0});
    panel->Object()->SetPosition(Vector2{100, 100});
    EXPECT_EQ(Text(OnScreen(corner)), "660,260 40x40");
    // Moving the object rewrites the anchored position: 650 - 700 = -50 and 290 - 300 = -10.
    corner->Object()->SetPosition(Vector2{650, 290});
    EXPECT_EQ(corner->AnchoredPosition(), (Vector2{-50, -10}));
    // That distance is kept when the panel grows: its corner comes to 800,400 and the element to
    // 750,390.
    panel->SetSize({700, 300});
    EXPECT_EQ(corner->Object()->Position().XY(), (Vector2{750, 390}));
}

// A tutorial lifts an element into another canvas and gives it back.
TEST_F(RectTransformTest, AllThatWasReadPutsItBackWhereItWas) {
    const auto panel = MakeRect("panel", {300, 700}, {400, 200});
    panel->SetAnchors({0.2f, 0.1f}, {0.9f, 0.6f});
    const auto rect = SceneObject::Make("rect", panel->Object())->AddComponent<RectTransform>();
    rect->SetAnchors({0.25f, 0}, {0.75f, 1.5f});
    rect->SetPivot({0.3f, 0.8f});
    rect->SetOffsets({-13, 7}, {5, 11});
    // Mirrored, since a negative scale must survive the round trip as well.
    rect->Object()->SetLocalScale({-1, 1, 1});
    const auto before = rect->Corners();

    // All is read before anything is changed, and that includes values that depend on one another,
    // such as the offsets and the size delta.
    const auto min = rect->AnchorMin(), max = rect->AnchorMax(), pivot = rect->Pivot(), delta = rect->SizeDelta();
    const auto place = rect->AnchoredPosition(), low = rect->OffsetMin(), high = rect->OffsetMax();
    const auto local = rect->Object()->LocalPosition();
    const auto overlay = SceneObject::Make("overlay")->AddComponent<Canvas>();
    // Under another parent the anchors, pivot, size and place get other values, so nothing can
    // come out right just by being left over.
    rect->Object()->SetParent(overlay->Object(), Keep::Local);
    rect->SetAnchors({0.5f, 0.5f});
    rect->SetPivot({0.5f, 0.5f});
    rect->SetSize({100, 100});
    rect->Object()->SetLocalPosition(Vector2{12, 13});

    rect->Object()->SetParent(panel->Object());
    rect->SetAnchorMin(min);
    rect->SetAnchorMax(max);
    rect->SetPivot(pivot);
    rect->SetAnchoredPosition(place);
    rect->SetSizeDelta(delta);
    // The offsets and the local position say again what is already set; they must agree with it
    // and move nothing.
    rect->SetOffsetMin(low);
    rect->SetOffsetMax(high);
    rect->Object()->SetLocalPosition(local);
    rect->Object()->SetLocalScale({-1, 1, 1});
    const auto after = rect->Corners();
    // Compared by distance, as the sums back and forth leave rounding errors.
    for (std::size_t i = 0; i < 4; ++i) EXPECT_LT(Distance(before[i], after[i]), 0.001f) << i;
}

TEST_F(RectTransformTest, CanvasesFillWhatTheyAreMadeFor) {
    const auto scaler = canvas->Object()->AddComponent<CanvasScaler>();
    scaler->referenceResolution = {540, 1000};
    scaler->screenMatchMode = ScreenMatchMode::MatchWidthOrHeight;
    const auto corner = SceneObject::Make("corner", canvas->Object())->AddComponent<RectTransform>();
    corner->SetAnchors({1, 1});
    Frame();
    // The width decides: 1080 / 540 is a scale of 2, and 2340 / 2 gives a height of 1170.
    EXPECT_EQ(canvas->Object()->GetComponent<RectTransform>()->Size(), (Vector2{540, 1170}));
    EXPECT_EQ(corner->Object()->Position().XY(), (Vector2{1080, 2340}));
    scaler->screenMatchMode = ScreenMatchMode::Shrink;
    Frame();
    // Here the larger of the two ratios counts, 2340 / 1000 over 1080 / 540.
    EXPECT_NEAR(canvas->ScaleFactor(), 2.34f, 1e-4f);
    EXPECT_LT(Distance(corner->Object()->Position().XY(), {1080, 2340}), 0.01f);

    // Before a camera that moves and turns, elements have true places in the world.
    const auto camera = SceneObject::Make("camera")->AddComponent<Camera>();
    camera->orthographicSize = 10;
    camera->Object()->SetPosition(Vector2{3, 50});
    canvas->mode = CanvasMode::Camera;
    canvas->camera = camera;
    Frame();
    // The orthographic size is half the height seen: the top lies at 50 + 10, and the right edge
    // at 3 plus 10 times the screen's width over its height.
    EXPECT_LT(Distance(corner->Object()->Position().XY(), {3 + 10 * 1080 / 2340.0f, 60}), 0.001f);
    camera->Object()->SetPosition(Vector2{3, 70});
    Frame();
    EXPECT_NEAR(corner->Object()->Position().y, 80, 0.001f);
    // The element is centred on the corner of the screen, so a pixel 10 inside it still hits.
    EXPECT_TRUE(corner->ContainsScreenPoint({1070, 2330}, camera));
}

}  // namespace
}  // namespace engine
