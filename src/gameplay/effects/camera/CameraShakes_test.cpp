/*
 * Runs the two camera shakers on a test board and checks how far they go and where they come to
 * rest. The fixture switches the flags on, builds the scene and steps one frame. The first three
 * tests then send messages or signals and follow the camera's size or the shaken object's local
 * place; the last sets an offset by hand and reads the picture. The camera's size at rest is 9.6
 * and is compared exactly, so a pulse or a zoom may leave no remainder.
 */
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/draw/Camera.h"
#include "engine/draw/CameraOffset.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/effects/camera/CameraOrthographicSizeShaker.h"
#include "gameplay/effects/camera/CameraTransformShaker.h"
#include "gameplay/effects/streak/NewComboEffect.h"
#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

using app::MessageBusType;

class CameraShakes : public testing::Test, protected TestBoard {
protected:
    CameraShakes()
        : TestBoard({.drawing = true}, Source,
                    {R"({ "components": [{ "is": "CameraOrthographicSizeShaker", "_camera": "@board/Camera" }] },
                        { "parent": "@board/Camera", "components": [{ "is": "CameraOffset" }, { "is": "CameraTransformShaker" }] })",
                     [] {
                         // The flags have to stand before the components are created, since
                         // CameraTransformShaker copies them in OnCreate and does not look again.
                         const auto flags = app::Singleton::FeatureConfig();
                         flags->CameraShake.Set(true, {true, true, 5, 0.2f});
                         flags->NewUIXLongNote.Set(true);
                         flags->AllLaneStrongConfig.Set(
                             true,
                             {.CameraShakeEnabled = true, .CameraShakeIntensity = 0.5f, .CameraShakeDuration = 0.2f});
                     }}) {
        app.drawsAll = false;
        app::MessageBus::Instance()->Initialize();
        app.Step();
    }
    // By how much the camera's size shrinks at most.
    float Deepest(double seconds) {
        // Starting at 0 means that a size which only grew would give 0, not a negative depth. At
        // 60 frames a second, 0.4 seconds make 24 steps.
        float deepest = 0;
        for (int frame = 0; frame < seconds * 60; ++frame) {
            app.Step();
            deepest = std::max(deepest, 9.6f - core->cam->orthographicSize);
        }
        return deepest;
    }

    // These initializers run after the TestBoard base has built the scene and before the
    // constructor's body. signals is found through zoom, so it has to be declared after it.
    Ref<CameraOrthographicSizeShaker> zoom = Scenes::FindFirst<CameraOrthographicSizeShaker>();
    Ref<SceneObject> shaken = Scenes::FindFirst<CameraTransformShaker>()->Object();
    Ref<app::SignalBus> signals =
        zoom->Object()->GetInParents<LifetimeScope>()->GetContainer()->Resolve<app::SignalBus>();
};

TEST_F(CameraShakes, PulsesAreLimitedAndDoNotAddUp) {
    const std::tuple<MessageBusType, int, float> cases[] = {{MessageBusType::MoodChange, 0, 0},
                                                            {MessageBusType::MoodChange, 2, 2},
                                                            {MessageBusType::AllLaneStrongHit, 1, 0.5f}};
    for (const auto& [type, data, depth] : cases) {
        app::MessageBus::Announce({type, data});
        app.RunSeconds(0.05);
        // The second message comes while the first pulse is still under way. The depth must stay
        // that of a single pulse: 0.5 for the strong hit, not 1.
        app::MessageBus::Announce({type, data});
        EXPECT_NEAR(Deepest(0.4), depth, 0.01f);
        EXPECT_EQ(core->cam->orthographicSize, 9.6f);
    }
    // The milestone arrives by a static event instead of the message bus, but has to end in the
    // same kind of pulse.
    NewComboEffect::OnStreakMilestoneAchieved.Raise();
    EXPECT_NEAR(Deepest(0.4), 2, 0.01f);
}

TEST_F(CameraShakes, AZoomEndsWithTheLastOfThoseWhoAskedForItHoweverItIsCutOff) {
    // Half a second outlasts the 0.2 given in both signals, so the size is read after the zoom has
    // settled.
    const auto size = [&] { return app.RunSeconds(0.5), core->cam->orthographicSize; };
    const app::StartCameraZoomSignal start{0.5f, 0.2f};
    const app::StopCameraZoomSignal stop{0.2f};
    // A stop that nobody's start precedes must not count. If it took the counter to -1, two starts
    // and a stop would leave 0 and the size would be 9.6 again; ignored, it leaves 1 and the size
    // stays at 9.6 * 0.5 = 4.8.
    signals->Fire(stop);
    signals->Fire(start);
    signals->Fire(start);
    signals->Fire(stop);
    EXPECT_EQ(size(), 4.8f);
    signals->Fire(stop);
    // A pulse during the way back must not disturb the base size, so the end is still exactly 9.6.
    app::MessageBus::Announce({MessageBusType::AllLaneStrongHit, 1});
    EXPECT_EQ(size(), 9.6f);
    signals->Fire(start);
    EXPECT_EQ(size(), 4.8f);
    // No stop is sent here: disabling alone has to give the size back and forget the open request.
    zoom->SetEnabled(false);
    zoom->SetEnabled(true);
    EXPECT_EQ(size(), 9.6f);
}

TEST_F(CameraShakes, ASwingComesToRestAndNeverMovesTheCamera) {
    core->trans->SetPosition(Vector2{0, 500});
    // The factor scales the swing, and the first waypoint is undamped, so the widest place equals
    // the factor. With 0 the first waypoint is the resting place and the swing ends at once.
    for (const float factor : {0.4f, 0.0f}) {
        app::MessageBus::Announce({MessageBusType::EndTileLongOverlay, factor});
        float widest = 0;
        for (int frame = 0; frame < 60; ++frame) {
            app.Step();
            widest = std::max(widest, shaken->LocalPosition().XY().Length());
        }
        EXPECT_NEAR(widest, factor, 0.001f);
        EXPECT_FALSE(CameraOffset::Of(*core->cam));
        EXPECT_EQ(core->trans->Position().XY(), (Vector2{0, 500}));
    }
}

TEST_F(CameraShakes, AnOffsetMovesThePictureOfTheWorldButNotWhatHangsOnTheCamera) {
    const auto dot = [](const Ref<SceneObject>& parent, Vector2 place) {
        const auto sprite = SceneObject::Make("Dot", parent)->AddComponent<SpriteRenderer>();
        sprite->sprite = Assets::Load<Sprite>("ui/plain");
        sprite->Object()->SetLocalScale(20);
        sprite->Object()->SetLocalPosition(place);
    };
    dot(core->Object(), {0, 0});
    dot(core->trans, {0, 4});
    // Moving the offset 2 to the right shows the world 2 further left: the dot at (0, 0) appears
    // at (-2, 0), while the camera's own dot stays at (0, 4).
    shaken->SetLocalPosition(Vector2{2, 0});
    // The fixture turned full drawing off; the picture needs it for this one frame.
    app.drawsAll = true;
    app.Step();
    const auto picture = Screen::Take();
    const auto isLit = [&](Vector2 place) {
        const auto pixel = Pixels(place);
        return picture.At(RoundToInt(pixel.x), RoundToInt(pixel.y)).r > 0.5f;
    };
    EXPECT_TRUE(isLit({-2, 0}) && isLit({0, 4}));
    // These are the places where the dots would be if the offset did nothing, or if it moved the
    // camera's own dot too.
    EXPECT_FALSE(isLit({0, 0}) || isLit({-2, 4}));
}

}  // namespace
}  // namespace gameplay
