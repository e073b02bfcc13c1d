/*
 * Checks the scales and positions that ScaleToFill arrives at under its four rules, and that it
 * follows the window and informs its listeners; ScaleObjectByScreen and ScaleFitTile are tested
 * here as well. The first test calls Scale by hand and never steps the app, while the others need
 * frames to pass before they look at results.
 */
#include "ui/navigation/widgets/layout/ScaleToFill.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TreeForTests.h"
#include "ui/navigation/widgets/layout/ScreenShapes.h"

namespace navigation {
namespace {

// A picture of 10.8 x 23.4 units, below an object that is already twice as large as it was drawn.
TEST(ScaleToFill, CoversScreensOfEveryShape) {
    TestApp app;
    const auto camera = SceneObject::Make("Camera")->AddComponent<Camera>();
    camera->orthographicSize = 10;
    using enum ScaleToFillRule;
    // The view is 20 * shape + 0.1 wide and 20.1 high. At 0.4 that is 8.1 by 20.1: Default takes
    // the larger of 8.1 / 10.8 = 0.75 and 20.1 / 23.4 = 0.859, while FollowScaleX takes 0.75 and
    // moves the picture down by 1.275.
    const struct {
        ScaleToFillRule rule;
        float shape;  // width to height
        Vector3 scale;
        float moved = 0;
    } cases[] = {
        {Default, 0.4f, {20.1f / 23.4f, 20.1f / 23.4f, 20.1f / 23.4f}},
        {Default, 0.75f, {15.1f / 10.8f, 15.1f / 10.8f, 15.1f / 10.8f}},
        {FollowScaleX, 0.75f, {15.1f / 10.8f, 15.1f / 10.8f, 15.1f / 10.8f}},
        {FollowScaleX, 0.4f, {8.1f / 10.8f, 8.1f / 10.8f, 8.1f / 10.8f}, -(20.1f - 8.1f * 23.4f / 10.8f) / 2},
        {FollowXFillYUp, 0.75f, {15.1f / 10.8f, 2, 15.1f / 10.8f}},
        {FitXY, 0.75f, {15.1f / 10.8f, 20.1f / 23.4f, 15.1f / 10.8f}},
    };
    for (const auto& [rule, shape, scale, moved] : cases) {
        camera->aspect = shape;
        const auto object = SceneObject::Make("Background");
        // This scale must cancel out: the picture is measured at 21.6 units, and 2 * 8.1 / 21.6 is
        // again 0.75.
        object->SetLocalScale(2);
        const auto picture = SceneObject::Make("Picture", object)->AddComponent<SpriteRenderer>();
        picture->Object()->SetLocalScale(1);
        const auto fill = object->AddComponent<ScaleToFill>();
        fill->scaleRule = rule;
        int changes = 0;
        fill->OnSizeChanged.Add(app.Owner(), [&] { ++changes; });
        fill->Scale();
        fill->mainCam = camera;
        fill->spriteRenderers = {picture};
        // Without a sprite the picture has no extent. It is measured all the same, which sets
        // trans, but Scale returns before it raises the event.
        fill->Scale();
        EXPECT_EQ(changes, 0) << "neither without a camera nor without a picture";
        // Scale measures only while trans is unset; otherwise the empty size from before would
        // stay in use.
        fill->trans = nullptr;
        picture->drawMode = SpriteDrawMode::Sliced;
        picture->size = {10.8f, 23.4f};
        picture->sprite = Sprite::Make(Texture::Make(Picture(4, 4)));
        fill->Scale();
        EXPECT_EQ(changes, 1);
        // A second run has to end at the same scale and place as the first.
        fill->Scale();
        EXPECT_LT(Distance(fill->GetCurrentScale(), scale), 1e-4f) << int(rule) << " " << shape;
        EXPECT_NEAR(picture->Object()->LocalPosition().y, moved, 1e-4f) << int(rule) << " " << shape;
    }
}

TEST(ScaleToFill, FollowsTheWindow) {
    TestApp app;
    const auto cover = Instantiate("services/cover");
    const auto picture = cover->GetInChildren<SpriteRenderer>();
    const auto view = cover->GetInChildren<Camera>();
    // The first fit waits for the end of a frame, and OnFrame ignores changes of the view until
    // that fit is done.
    app.Step();
    for (const auto& [width, height] : {std::pair(540, 1170), {1170, 540}, {768, 1024}}) {
        Screen::Pretend(width, height);
        app.Step();
        EXPECT_GE(picture->Bounds().Size().x, view->WorldBounds().Size().x) << width << " x " << height;
        EXPECT_GE(picture->Bounds().Size().y, view->WorldBounds().Size().y) << width << " x " << height;
    }
}

TEST(ScaleObjectByScreen, KnowsTheCommonShapes) {
    const struct {
        int width, height;
        bool useFullScale;
        float scale;
    } cases[] = {{1080, 1920, true, 1}, {1080, 2160, true, 2}, {1200, 1600, true, 3},  {1200, 1800, true, 4},
                 {1080, 2280, true, 5}, {1080, 2520, true, 1}, {1080, 2340, false, 2}, {1200, 1600, false, 7}};
    // 1080 by 2520 is 0.429, which is near none of the listed shapes, so vec_9_16 applies. Without
    // useFullScale, 1080 by 2340 is narrow enough for vec_9_18.
    for (const auto& [width, height, useFullScale, scale] : cases) {
        TestApp app({.width = width, .height = height});
        const auto shape = SceneObject::Make("Shape")->AddComponent<ScaleObjectByScreen>();
        // No vector holds a 7, so it shows where the scale was left alone.
        shape->Object()->SetLocalScale(7);
        shape->vec_9_16 = {1, 0, 0};
        shape->vec_9_18 = {2, 0, 0};
        shape->vec_3_4 = {3, 0, 0};
        shape->vec_2_3 = {4, 0, 0};
        shape->vec_9_19 = {5, 0, 0};
        shape->useFullScale = useFullScale;
        app.Step();
        EXPECT_EQ(shape->Object()->LocalScale().x, scale) << width << " x " << height;
    }
}

TEST(ScaleToFill, EffectsFollowABackgroundOrATile) {
    TestApp app;
    const auto fill = MakeTree<ScaleToFill>(R"({ "children": [
        { "id": "view", "components": [{ "is": "Camera", "orthographicSize": 9.95 }] },
        { "id": "back", "components": [
            { "is": "SpriteRenderer", "sprite": "ui/coin", "drawMode": "Sliced", "size": [5.025, 5] },
            { "is": "ScaleToFill", "mainCam": "@view", "spriteRenderers": ["@back"], "scaleRule": "FitXY" }] },
        { "name": "Effect", "id": "effect", "scale": 3,
          "components": [{ "is": "ScaleEffectFlowScaleFill", "target": "@back", "scales": ["@effect"] }] }] })");
    fill->mainCam->aspect = 0.5f;
    // The view is 2 * 9.95 + 0.1 = 20 high and 10.05 wide, so the background's scale becomes (2,
    // 4). One change makes 6 and 12 out of the effect's 3; a second one would multiply them again.
    app.RunSeconds(0.1);
    const auto effect = fill->Object()->Parent()->FindChild("Effect");
    EXPECT_LT(Distance(effect->LocalScale(), Vector3{6, 1, 12}), 1e-3f) << "it lies flat: its depth is the height";

    const auto fit = effect->AddComponent<ScaleFitTile>();
    fit->Target = fill->spriteRenderers.front();
    fit->Width = 2.01f;
    fit->WidthRatio = 0.5f;
    // The target is 5.025 * 2 = 10.05 wide; half of that divided by 2.01 is 2.5, and y and z are
    // set to 1.
    app.Step();
    EXPECT_LT(Distance(effect->LocalScale(), Vector3{2.5f, 1, 1}), 1e-3f);
}

}  // namespace
}  // namespace navigation
