/*
 * Checks the motions in two ways: the coded ones directly on a bare object, by position and scale
 * at chosen moments, and a clip from a file through the whole stack, from opening a popup to
 * closing it.
 */
#include "ui/navigation/stack/SSuGUIBaseAnimation.h"

#include "engine/ui/RectTransform.h"
#include "ui/navigation/stack/SSAnimation.h"
#include "ui/navigation/testing/StackForTests.h"

namespace navigation {
namespace {

TEST_F(StackTest, ScreensGlideAndGrowInRealTime) {
    Begin();
    // With game time stopped, a motion that counted scaled time would never leave its start pose.
    Time::scale = 0;
    // Zero seconds checks the pose that Begin sets, 0.3 the end pose after the 0.25 s are over.
    // The places follow from a canvas of 540 by 1170, and 1.15 is the peak of the scale motion.
    const struct {
        const char* name;
        AnimType type;
        double seconds;
        Vector2 place;
        float scale;
    } cases[] = {
        {"SSuGUIHorizontalSlideAnimation", AnimType::SHOW, 0, {540, 0}, 1},
        {"SSuGUIHorizontalSlideAnimation", AnimType::SHOW, 0.125, {270, 0}, 1},
        {"SSuGUIHorizontalSlideAnimation", AnimType::HIDE, 0.3, {540, 0}, 1},
        {"SSuGUIHorizontalSlideAnimation", AnimType::HIDE_BACK, 0.3, {-270, 0}, 1},
        {"SSuGUIHorizontalSlideAnimation", AnimType::SHOW_BACK, 0, {-270, 0}, 1},
        {"SSuGUIVerticalSlideAnimation", AnimType::SHOW, 0, {0, -1170}, 1},
        {"SSuGUIVerticalSlideAnimation", AnimType::HIDE, 0.3, {0, -1170}, 1},
        {"SSuGUIVerticalSlideAnimation", AnimType::SHOW_BACK, 0.1, {0, 0}, 1},
        {"SSuGUIScaleAnimation", AnimType::SHOW, 0, {0, 0}, 0},
        {"SSuGUIScaleAnimation", AnimType::SHOW, 0.175, {0, 0}, 1.15f},
        {"SSuGUIScaleAnimation", AnimType::SHOW, 0.3, {0, 0}, 1},
        {"SSuGUIScaleAnimation", AnimType::HIDE, 0.075, {0, 0}, 1.15f},
        {"SSuGUIScaleAnimation", AnimType::HIDE, 0.3, {0, 0}, 0},
    };
    for (const auto& [name, type, seconds, place, scale] : cases) {
        const auto object = SceneObject::Make("Box");
        const auto motion = object->AddComponent(*Type::Find(name)).As<SSMotion>();
        app->Step();
        motion->Reset(type);
        EXPECT_EQ(motion->Play(type), 0.25f);
        // Steps of 0.025 s land on the moments of interest: 0.175 s is seven steps, 0.075 s three.
        app->RunSeconds(seconds, 0.025);
        EXPECT_LT(Distance(object->GetComponent<RectTransform>()->AnchoredPosition(), place), 0.1f) << name << seconds;
        EXPECT_NEAR(object->LocalScale().x, scale, 1e-3f) << name << seconds;
    }
}

TEST_F(StackTest, ScreensMoveAsTheirClipsSay) {
    Files::Write(folder + "/clips/rise.json",
                 R"({ "length": 0.5, "tracks": [{ "field": "scale", "keys": [[0, 0], [0.5, 1, "Linear"]] }] })");
    Scene("Home");
    Scene("Popup", "", R"({ "name": "Box", "components": [{ "is": "SSAnimation", "m_ShowClip": "rise" }] })");
    Begin();
    stack->Screen("Home");
    stack->PopUp("Popup");
    app->RunSeconds(0.3);
    const auto box = stack->GetRoot("Popup")->FindChild("Box");
    // A clip running from the first moment would stand at 0.6 after 0.3 s; the tolerance accepts
    // 0.35 to 0.65 and so leaves room for a later start.
    EXPECT_NEAR(box->LocalScale().x, 0.5f, 0.15f);
    EXPECT_TRUE(stack->M_IsBusy());
    Settle();
    EXPECT_EQ(box->LocalScale().x, 1);
    stack->Close();
    // 0.1 s is well below the clip's 0.5 s, so a close that played the show clip would still be
    // running here and fail the check.
    app->RunSeconds(0.1);
    EXPECT_FALSE(stack->IsSceneActive("Popup")) << "without a clip it is gone at once";
}

}  // namespace
}  // namespace navigation
