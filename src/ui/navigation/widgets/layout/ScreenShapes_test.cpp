/*
 * Runs the layout components on screens and safe areas of chosen sizes and compares the scales,
 * anchors, positions and sizes that come out. What a test has to do first depends on when its
 * component acts: results of OnCreate and OnEnable can be read at once, those of OnStart and
 * OnFrame only after frames have run. The fades of CanvasGroupController are tested here too.
 */
#include "ui/navigation/widgets/layout/ScreenShapes.h"

#include "engine/device/Device.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TreeForTests.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/widgets/layout/CanvasGroupController.h"
#include "ui/navigation/widgets/layout/SafeArea.h"

namespace navigation {
namespace {

TEST(ScreenShapes, TabletsAndNarrowPhonesHaveScalesOfTheirOwn) {
    struct Case {
        int width, height;
        float tablet, byRatio;
    };
    // The shapes are 0.75, 0.5625 and 0.474. Only the first is within 0.1 of TABLET_RATIO; for
    // ScaleObjectRatio they are wider than, equal to and narrower than 9 to 16, and the equal one
    // keeps its scale of 1.
    for (const auto& [width, height, tablet, byRatio] :
         {Case{768, 1024, 0.8f, 2}, Case{540, 960, 1, 1}, Case{540, 1140, 1, 3}}) {
        TestApp app({.width = width, .height = height});
        const auto shrunk = SceneObject::Make("Tablet", app.Owner());
        shrunk->AddComponent<ResizeTablet>();
        const auto scaled = SceneObject::Make("Ratio", app.Owner());
        // ScaleObjectRatio reads its two scales in OnCreate, so the object stays inactive until
        // they are set.
        scaled->SetActive(false);
        const auto ratio = scaled->AddComponent<ScaleObjectRatio>();
        ratio->scale3_4 = {2, 2};
        ratio->scale9_19 = {3, 3};
        scaled->SetActive(true);
        app.Step();
        EXPECT_EQ(shrunk->LocalScale().x, tablet) << width;
        EXPECT_EQ(scaled->LocalScale().x, byRatio) << width;
    }
}

TEST(ScreenShapes, KeepClearOfANotch) {
    TestApp app({.width = 500, .height = 1000});
    // This area lacks 100 pixels at the top but starts at 0, and in portrait only the lower edge
    // is looked at.
    Device().safeArea = {0, 0, 500, 900};
    EXPECT_FALSE(NotchScreenUtils::IsNotchScreen(NotchScreenOrientaton::Portrait));
    Device().safeArea = {0, 50, 500, 850};
    EXPECT_TRUE(NotchScreenUtils::IsNotchScreen(NotchScreenOrientaton::Portrait));
    const auto rect = SceneObject::Make("Content", app.Owner())->AddComponent<RectTransform>();
    rect->Object()->AddComponent<DetectNotchScreen>();
    // The area begins at 50 and is 850 high, so it ends at 900 of 1000. No step is needed, as the
    // anchors are set in OnEnable.
    EXPECT_EQ(rect->AnchorMin(), (Vector2{0, 0.05f}));
    EXPECT_EQ(rect->AnchorMax(), (Vector2{1, 0.9f}));
}

TEST(CanvasGroupController, FadesAndLetsFingersThroughAtOnce) {
    TestApp app;
    const auto panel = SceneObject::Make("Panel", app.Owner());
    panel->SetActive(false);
    panel->AddComponent<CanvasGroup>();
    const auto group = panel->AddComponent<CanvasGroupController>();
    group->ToggleOnOff(true, true);
    EXPECT_FALSE(panel->IsActive() || group->isON()) << "it has never been enabled";

    panel->SetActive(true);
    group->ToggleFadeOnOff(false, 1, true);
    // The state changes at once, although the fade takes a second: half way through, the panel is
    // still active and visible.
    EXPECT_FALSE(group->isON());
    app.RunSeconds(0.5);
    EXPECT_TRUE(panel->IsActive() && group->isVisible());
    // Turned on again in the middle of fading out, it has to end at full alpha, without the
    // earlier fade switching the panel off.
    group->ToggleFadeOnOff(true, 1, true);
    app.RunSeconds(1.1);
    EXPECT_TRUE(panel->IsActive() && group->isON());
    EXPECT_EQ(panel->GetComponent<CanvasGroup>()->alpha, 1);
    group->ToggleFadeOnOff(false, 1, true);
    app.RunSeconds(1.1);
    EXPECT_FALSE(panel->IsActive() || group->isVisible());
}

TEST(ScreenShapes, ANotchMovesThingsOfTheWorldButNoElements) {
    TestApp app({.width = 500, .height = 1000});
    const struct {
        float notch;
        bool isElement;
        float y;
    } cases[] = {{0, false, 1}, {50, false, 3}, {50, true, 1}};
    // The default orientation is portrait, so the notch goes into the lower edge. Without one y
    // stays 1, with one it becomes 1 + 2 = 3, and an element stays at 1 but logs the warning.
    for (const auto& [notch, isElement, y] : cases) {
        Device().safeArea = {0, notch, 500, 900};
        // Made anew for each case, so that a warning is counted only for the object that caused
        // it.
        const LogLines lines;
        const auto object = SceneObject::Make("Moved");
        if (isElement) object->AddComponent<RectTransform>();
        object->SetLocalPosition(Vector2{0, 1});
        // The offset can still be set after the component is added, because it is not read before
        // OnStart.
        object->AddComponent<ChangePositionOnNotchScreen>()->PosOffset = {0, 2};
        app.RunSeconds(0.1);
        EXPECT_EQ(object->LocalPosition().y, y) << notch << " " << isElement;
        EXPECT_EQ(lines.Count("please use script DetectNotchScreen") > 0, isElement);
    }
}

TEST(ScreenShapes, APanelIsHigherOnNarrowerScreens) {
    // The shapes are 0.5625, 0.45 and 0.75, so the height of 100 is multiplied by 1, 1.25 and
    // 0.75. The width has to stay 40.
    for (const auto& [screen, height] : {std::pair(960, 100.0f), {1200, 125.0f}, {720, 75.0f}}) {
        TestApp app({.width = 540, .height = screen});
        const auto panel = MakeTree<RectTransform>(
            R"({ "components": [{ "is": "RectTransform", "sizeDelta": [40, 100] }, { "is": "AutoScaleNUIPanel" }] })");
        EXPECT_LT(Distance(panel->Size(), Vector2{40, height}), 1e-3f) << screen;
    }
}

TEST(ScreenShapes, CellsFollowTheirGridAndABoxItsPicture) {
    TestApp app;
    const auto grid = MakeTree<GridLayout>(R"({ "components": [{ "is": "RectTransform", "sizeDelta": [490, 100] },
        { "is": "GridLayout" }, { "is": "ResizeItemWithGroup" }] })");
    const auto box = MakeTree<Image>(R"({ "components": [{ "is": "RectTransform" }, { "is": "Image" },
        { "is": "ScaleWidthBox", "x": 2, "y": 3 }] })");
    // The cells are set only at the end of a frame: (490 - 3 * 30) / 2 = 200.
    app.RunSeconds(0.1);
    EXPECT_EQ(grid->cellSize, (Vector2{200, 200}));
    EXPECT_EQ(grid->spacing, (Vector2{30, 30}));
    // The same box gets a second sprite, which one step has to pick up: 4 by 5 pixels become 8 by
    // 15, then 10 by 5 become 20 by 15.
    for (const int width : {4, 10}) {
        box->sprite = Sprite::Make(Texture::Make(Picture(width, 5)));
        app.Step();
        EXPECT_EQ(box->Transform()->Size(), (Vector2{2.0f * static_cast<float>(width), 15}));
    }
}

}  // namespace
}  // namespace navigation
