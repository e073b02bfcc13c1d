#include "ui/navigation/widgets/layout/ScreenShapes.h"

#include "engine/device/Device.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Canvas.h"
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
    for (const auto& [width, height, tablet, byRatio] :
         {Case{768, 1024, 0.8f, 2}, Case{540, 960, 1, 1}, Case{540, 1140, 1, 3}}) {
        TestApp app({.width = width, .height = height});
        const auto shrunk = SceneObject::Make("Tablet", app.Owner());
        shrunk->AddComponent<ResizeTablet>();
        const auto scaled = SceneObject::Make("Ratio", app.Owner());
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
    Device().safeArea = {0, 0, 500, 900};
    EXPECT_FALSE(NotchScreenUtils::IsNotchScreen(NotchScreenOrientaton::Portrait));
    Device().safeArea = {0, 50, 500, 850};
    EXPECT_TRUE(NotchScreenUtils::IsNotchScreen(NotchScreenOrientaton::Portrait));
    const auto rect = SceneObject::Make("Content", app.Owner())->AddComponent<RectTransform>();
    rect->Object()->AddComponent<DetectNotchScreen>();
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
    EXPECT_FALSE(group->isON());
    app.RunSeconds(0.5);
    EXPECT_TRUE(panel->IsActive() && group->isVisible());
    group->ToggleFadeOnOff(true, 1, true);
    app.RunSeconds(1.1);
    EXPECT_TRUE(panel->IsActive() && group->isON());
    EXPECT_EQ(panel->GetComponent<CanvasGroup>()->alpha, 1);
    group->ToggleFadeOnOff(false, 1, true);
    app.RunSeconds(1.1);
    EXPECT_FALSE(panel->IsActive() || group->isVisible());
}

}  // namespace
}  // namespace navigation
