/*
 * Runs the kit's scene in a test app and checks its components by drawn colours, positions, texts
 * and logged errors. The fixture opens the scene and lets it run for half a second before each
 * test; its helpers find a component, tap an object by name and take a picture. The tests move
 * time on themselves with RunSeconds and Step, so the order of taps and waits is part of what they
 * check. The last test stands apart: it uses a simulated phone for an older splash screen, the
 * logo and the passcode's answer.
 */
#include "app/kit/RectTransformExtensions.h"
#include "app/kit/components/CurveMoveAnimation.h"
#include "app/kit/components/MobileDynamicResolution.h"
#include "app/kit/components/ParticleHelpers.h"
#include "app/kit/components/SceneHelpers.h"
#include "config/device/EnginePasscode.h"
#include "devtools/Room.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/RenderScale.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "start/IntroLogo.h"
#include "start/testing/Phone.h"
#include "ui/home/splash/SplashScreenController.h"
#include "ui/navigation/widgets/layout/LayoutHelpers.h"
#include "ui/navigation/widgets/pictures/ImageHelpers.h"
#include "ui/navigation/widgets/texts/SearchField.h"
#include "ui/navigation/widgets/texts/TextHelpers.h"

namespace devtools {
namespace {

class KitSandbox : public testing::Test {
protected:
    KitSandbox() {
        // Running the game then need not draw each frame; Look draws one when a test needs a
        // picture.
        game.drawsAll = false;
        game.RunSeconds(0.5);
    }
    template <class T>
    static Ref<T> The() {
        return Scenes::FindFirst<T>();
    }
    // Taps the first object of that name and returns; the failure below is reached only if there
    // is none.
    void Tap(const std::string& name) {
        for (const auto& rect : Scenes::FindAll<RectTransform>(false))
            if (rect->Object()->Name() == name) return game.Tap(app::Phone::PlaceOf(rect->Object()));
        FAIL() << name;
    }
    static Picture Look() {
        DrawFrame();
        return Screen::Take();
    }
    // The point is given in the object's own coordinates, so a check holds wherever the object
    // lies on the screen.
    static Color ColorAt(const Picture& picture, const Ref<SceneObject>& object, Vector2 local) {
        const auto place = Camera::Main()->WorldToScreen(WithZ(object->ToWorld(local), 0));
        return picture.At(ToInt(place.x), ToInt(place.y));
    }
    void Keep(const std::string& name) {
        // Nothing is written if the variable is unset or empty.
        if (const char* folder = std::getenv("LOOK"); folder && *folder)
            game.WritePicture(folder + ("/" + name + ".png"));
    }

    // Must stay above game: members are built in order of declaration, so it is there before the
    // app starts and outlives it.
    LogLines lines;
    TestApp game{{.drawing = true, .scene = "KitSandbox"}};
};

TEST_F(KitSandbox, ItsComponentsDoWhatTheirCellsSay) {
    int hits = 0;
    // Adds 1 for a hit on the roof and 0 for a hit on something else.
    The<app::OnParticleCollisionEventHandler>()->OnParticleCollisionEvent.Add(
        game.Owner(), [&](Ref<SceneObject> hit) { hits += hit->Name() == "Roof"; });
    const auto hand = The<navigation::CircleEffect>()->handIcon;
    EXPECT_EQ(hand->color.a, 0);
    Tap("Bell");
    game.RunSeconds(2.5);
    Keep("kit");

    EXPECT_GT(hand->color.a, 0.8f);
    EXPECT_GT(hits, 2);
    EXPECT_LT(hits, 20) << "each particle once, and only those over the roof";
    EXPECT_TRUE(The<navigation::TextArea>()->lable->Object()->IsActive());
    EXPECT_EQ(The<app::CopyImageFromTarget>()->GetComponent<Image>()->sprite->Name(), "ui/gift");
    const auto fitter = The<navigation::PreferredImageToText>();
    EXPECT_NEAR(fitter->rectImg->Width(), fitter->textFolow->PreferredWidth() + 10, 0.01);
    const auto cutOut = The<navigation::CutoffMaskImage>();
    // Both colours below come from this one picture, so they belong to the same moment.
    const auto picture = Look();
    EXPECT_GT(ColorAt(picture, cutOut->Object(), {100, 0}).r, 0.9f);
    EXPECT_LT(ColorAt(picture, cutOut->Object(), {0, 0}).r, 0.3f);

    const auto rect = cutOut->Transform();
    EXPECT_TRUE(app::RectTransformExtension::IsVisible(rect));
    // The corner goes to (900, 0), while the position becomes (1020, -85): the object's pivot lies
    // 120 to the right of its corner and 85 below it.
    app::RectTransformExtensions::SetLeftTopPosition(rect, {900, 0});
    EXPECT_EQ(rect->Object()->LocalPosition().XY(), (Vector2{1020, -85}));
    EXPECT_FALSE(app::RectTransformExtension::IsVisible(rect));
    EXPECT_EQ(lines.Texts(LogKind::Error), std::vector<std::string>());
}

TEST_F(KitSandbox, AGradientColoursTheLettersAndLeavesThemInPlace) {
    const auto effect = Scenes::FindAll<navigation::GradientTextEffect>().at(1);
    // Adds up the colours on a grid with steps of 2, over a strip 60 high. From -120 to -60 these
    // are 30 * 30 = 900 points, so the shapes of single letters matter less.
    const auto sum = [&](float from, float to) {
        const auto picture = Look();
        Color all = Color::Clear;
        for (float x = from; x < to; x += 2)
            for (float y = -30; y < 30; y += 2) all = all + ColorAt(picture, effect->Object(), {x, y});
        return all;
    };
    effect->colors = {Color::Red, Color::Blue};
    // Red on the left fades to blue on the right, so the left end must hold clearly more red.
    EXPECT_GT(sum(-120, -60).r, 1.5f * sum(60, 120).r);
    effect->colors = {Color::White};
    // A gradient of white alone should change nothing. If the effect moved or dropped letters,
    // this sum would differ from the one with the effect switched off.
    const float unchanged = sum(-120, 120).g;
    effect->SetEnabled(false);
    EXPECT_NEAR(sum(-120, 120).g / unchanged, 1, 0.05);
}

TEST_F(KitSandbox, AStarFliesAnewEachTimeAndReportsAfterItsEffects) {
    const auto star = The<app::CurveMoveAnimation>();
    const auto start = star->Object()->Position();
    int ends = 0;
    // The first flight is cut off after half a second by the next one and never reports, so three
    // flights give two ends.
    for (const double seconds : {0.5, 2.0, 2.0}) {
        star->PlayAnimation({game.Owner(), [&] { ++ends; }});
        // Starting puts the star back at once, even from the middle of a flight or from its
        // target.
        EXPECT_NEAR(Distance(star->Object()->Position(), start), 0, 0.001);
        game.RunSeconds(0.5);
        EXPECT_GT(star->Object()->Position().y, star->targetPoint->Position().y) << "in a bow";
        EXPECT_FALSE(star->bigStarEffectStep1->Object()->IsActive());
        game.RunSeconds(seconds - 0.5);
    }
    EXPECT_EQ(ends, 2);
    EXPECT_NEAR(Distance(star->Object()->Position(), star->targetPoint->Position()), 0, 0.001);
}

TEST_F(KitSandbox, TheSearchFieldUnfoldsAndOffersToClear) {
    const auto search = The<navigation::SearchField>();
    std::string typed;
    search->onValueChanged.Add(game.Owner(), [&](std::string text) { typed = text; });
    Tap("Select");
    game.RunSeconds(0.3);
    InputField::Feed("moon");
    game.RunSeconds(0.1);
    Keep("kit-search");
    EXPECT_EQ(typed, "moon");
    // No time runs between the tap and the checks, so clearing has to report the empty text and
    // hide the button at once.
    Tap("Clear");
    EXPECT_EQ(typed, "");
    EXPECT_FALSE(search->buttonClear->Object()->IsActive());
}

TEST_F(KitSandbox, SlowFramesAreDrawnSmallerDownToAFloorAndLookTheSame) {
    // Taken before the scaler exists, as the full-size picture that the small one is compared
    // with.
    const auto whole = Look();
    const auto scaler = game.Owner()->AddComponent<app::MobileDynamicResolution>();
    scaler->_minRawWidth = 324;
    scaler->_minRawHeight = 100;
    scaler->_screenText = SceneObject::Make("Read-out")->AddComponent<Label>();
    scaler->_showDebugInfo = true;
    // Pretends that frames take the given time, lets the game run, and returns the scale of width
    // and height as one text.
    const auto after = [&](double milliseconds, double seconds) {
        FrameTiming::Latest().cpuFrameTime = milliseconds;
        game.RunSeconds(seconds);
        return Format("{0:F2} {1:F2}", RenderScale::Current().x, RenderScale::Current().y);
    };
    EXPECT_EQ(after(0, 1), "1.00 1.00");
    // Slow frames for 0.4 s cost a single step of 0.05.
    EXPECT_EQ(after(30, 0.4), "0.95 0.95");
    EXPECT_THAT(scaler->_screenText->Text(), testing::StartsWith("Scale: 0.950x0.950\nResolution: "));
    // Width and height stop at floors of their own: 324 at a scale of 0.60 means a full width of
    // 540, while the height goes on down to 0.50.
    EXPECT_EQ(after(30, 6), "0.60 0.50");
    // Frames of 15 ms lie in between: they neither shrink the picture further nor let it grow.
    EXPECT_EQ(after(15, 2), "0.60 0.50");

    Keep("kit-half");
    const auto small = Look();
    const auto cutOut = The<navigation::CutoffMaskImage>()->Object();
    for (const Vector2 place : {Vector2{100, 0}, {0, 0}, {0, -900}, {-450, 500}})
        EXPECT_NEAR(ColorAt(small, cutOut, place).r, ColorAt(whole, cutOut, place).r, 0.1);
    // Quick frames bring the scale back, all the way to full size.
    after(5, 6);
    EXPECT_EQ(RenderScale::Current(), Vector2::One);
}

TEST_F(KitSandbox, AnOverlayCameraLiesOverTheScenesThatComeAfterIt) {
    const auto overlay = game.Owner()->AddComponent<Camera>();
    game.Owner()->AddComponent<app::URPCameraOverlay>();
    // Raised before the other scene comes, so the overlay has to go by this camera's depth and
    // cannot pass with a small fixed one.
    The<app::CameraBase>()->GetComponent<Camera>()->depth = 7;
    Scenes::Load("Empty", Scenes::Mode::Additive);
    game.Step();
    EXPECT_GT(overlay->depth, 7);
    Scenes::Unload("Empty");
    game.Step();
    // When the added scene goes, the overlay's camera is switched off but not removed.
    EXPECT_FALSE(overlay->IsEnabled());
}

TEST(OlderStart, ItsSplashLeadsHomeAndItsLogoEnds) {
    app::Phone phone;
    phone.KnowTheGame();
    phone.TurnOn();
    phone.app->RunSeconds(0.1);
    Scenes::FindFirst<app::IntroLogo>()->ShowSplashScreenAnimation();
    ASSERT_TRUE(phone.WaitFor("MergeSceneUI_3"));
    Settings::SetInt("IS_NEW_USER", 1);

    Scenes::Load("OlderSplash", Scenes::Mode::Additive);
    phone.app->RunSeconds(0.1);
    const auto splash = Scenes::FindFirst<home::SplashScreenController>();
    splash->Initialize();
    splash->ShowMessage("No way in");
    EXPECT_TRUE(phone.Find("No way in"));
    splash->HideMessage();
    splash->ShowRetryButton();
    EXPECT_TRUE(phone.Find(Localization::Get("answer.retry")));
    splash->HideRetryButton();
    EXPECT_FALSE(phone.Find(Localization::Get("answer.retry")));
    // Made only now, so that a start logged earlier in this test is not counted.
    LogLines lines;
    splash->EnterGame();
    phone.app->RunSeconds(1);
    EXPECT_EQ(lines.Count("FN Game Start"), 1);

    std::string answer;
    *config::EnginePasscode::onEvaluatePolicyFinished = {phone.app->Owner(), [&](std::string text) { answer = text; }};
    // The handler is in place before the call, and no frame runs before the check: the answer has
    // to come within the call itself.
    config::EnginePasscode::EvaluatePolicy();
    EXPECT_EQ(answer, "Passcode not set");
}

}  // namespace
}  // namespace devtools
