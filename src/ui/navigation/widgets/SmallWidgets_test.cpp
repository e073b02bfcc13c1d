/*
 * Checks small widgets for texts, pictures, sprites, particles and buttons, on bare objects from
 * OnNewObject or on trees and templates that a test loads. Each test declares its TestApp first,
 * so the app is destroyed after the test's other locals. Time is moved by hand with Step and
 * RunSeconds, and the seconds within a test add up, so a run put in or taken out shifts the checks
 * that follow it. The tests that announce a message initialise the MessageBus before they make the
 * widget that has to hear it.
 */
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/GameSettingInitial.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Localization.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TreeForTests.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Label.h"
#include "ui/navigation/widgets/buttons/SpriteButton.h"
#include "ui/navigation/widgets/buttons/UseFacebookWithConfig.h"
#include "ui/navigation/widgets/effects/EffectWidgets.h"
#include "ui/navigation/widgets/effects/ParticleWidgets.h"
#include "ui/navigation/widgets/layout/SpriteAspect.h"
#include "ui/navigation/widgets/layout/TransformAnchor2D.h"
#include "ui/navigation/widgets/pictures/ImageShapes.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"
#include "ui/navigation/widgets/texts/SmallLabels.h"
#include "ui/navigation/widgets/texts/TextColorLerp.h"
#include "ui/navigation/widgets/texts/TextCor.h"
#include "ui/navigation/widgets/texts/TextHelpers.h"
#include "ui/navigation/widgets/texts/ToastController.h"

namespace navigation {
namespace {

template <class T>
Ref<T> OnNewObject(const Ref<SceneObject>& parent = nullptr) {
    return SceneObject::Make("Widget", parent)->AddComponent<T>();
}

TEST(MoveTextBox, OnlyALongTextRuns) {
    TestApp app;
    const auto box = app.Instantiate<MoveTextBox>("parts/moving_text");
    const auto xOf = [](const Ref<Label>& label) { return label->Transform()->AnchoredPosition().x; };
    box->onlyLongCharacter = false;
    box->SetText("Air");
    app.RunSeconds(1);
    EXPECT_FALSE(box->textB->Object()->IsActive());
    // A short text stands in the middle of a box 480 wide: one of width 80 would begin at (480 -
    // 80) / 2 = 200.
    EXPECT_NEAR(xOf(box->textA), (480 - box->textA->PreferredWidth()) / 2, 0.2);

    box->SetText("In the Hall of the Mountain King");
    app.Step();
    // One round is the width of the text and a gap of 50, which is also how far textB follows
    // behind textA.
    const float round = box->textA->PreferredWidth() + 50;
    app.RunSeconds(2, 1.0 / 500);
    // The same text set again must not start the run over: at 50 a second, the two seconds before
    // it have brought textA to -100, and there it has to stay.
    box->SetText("In the Hall of the Mountain King");
    app.Step(0);
    EXPECT_NEAR(xOf(box->textA), -100, 0.3) << "also in the shortest frames";
    EXPECT_NEAR(xOf(box->textB), round - 100, 0.3);
    EXPECT_EQ(box->textB->Text(), box->Text());
    // With the 100 already run this makes round + 50 in all, so textA has finished one round and
    // stands 50 into the next.
    app.RunSeconds(round / 50 - 1);
    EXPECT_NEAR(xOf(box->textA), -50, 2) << "in its second round";

    box->textA->Object()->AddComponent<TextColorLerp>()->SetProgress(1);
    box->AssignColorTo(Color::Red);
    // The red is looked for in textB, so it has to pass over from textA, which carries a
    // TextColorLerp at full progress.
    box->SyncColorFromA();
    EXPECT_EQ(box->textB->color, Color::Red);
    box->ResetColor();
    EXPECT_EQ(box->GetColor(), Color::White);

    const auto other = app.Instantiate<MoveTextBox>("parts/moving_text");
    for (const auto& each : {box, other}) each->SetText("The Flight of the Bumblebee, for piano");
    // Each names the other, so that they wait for one another: neither runs 0.1 seconds before
    // timeDelayRunText is over, and both run 0.2 seconds after it.
    box->partner = other, other->partner = box;
    app.Step();
    box->isRun = other->isRun = false;
    app.RunSeconds(box->timeDelayRunText - 0.1);
    EXPECT_FALSE(box->isRun || other->isRun);
    app.RunSeconds(0.3);
    EXPECT_TRUE(box->isRun && other->isRun) << "both at once";
}

TEST(ImageShapes, AGradientTintsEachCornerOfItsPicture) {
    TestApp app;
    const auto gradient = OnNewObject<CornerGradient>();
    gradient->SetCorners({Color::Red, Color::Blue, Color::White, Color::Black});
    const Color colors[] = {Color::Red, Color::Blue, Color::White, Color::Black};
    std::vector<Corner> corners;
    // The shares go round the picture in the order of the colours above, so corner i has to take
    // colour i. The tints begin as white, which leaves the gradient's colour as it is.
    for (const Vector2 share : {Vector2{0, 1}, {1, 1}, {1, 0}, {0, 0}})
        corners.push_back({.share = share, .tint = Color::White});
    gradient->ChangeShape(corners, {0, 0, 100, 100});
    for (int i = 0; i < 4; ++i) EXPECT_EQ(corners[i].tint.bytes, Tint(colors[i]).bytes) << i;
}

TEST(TextCor, CutsByCharactersAndFollowsTheLanguage) {
    TestApp app;
    app::MessageBus::Instance()->Initialize();
    config::GameSettingInitial::Instance()->defaultBoldFont = "heavy";
    Localization::Load("Key,English,Korean\n");
    Localization::Select("Korean");
    const auto text = OnNewObject<TextCor>();
    text->fontStyle = FontStyle::Bold;
    // The text has 12 characters in 17 bytes. A limit of 10 leaves seven characters and three
    // dots, 12 fits exactly, and 3, which the dots alone would fill, leaves the text whole.
    for (const auto& [limit, shown] : {std::pair(10, "Für Eli..."), {12, "Für Elise 音楽"}, {3, "Für Elise 音楽"}}) {
        text->limitChar = limit;
        // Set through the base type, because a caller that knows only a Label must get the cut as
        // well.
        Ref<Label>(text)->SetText("Für Elise 音楽");
        EXPECT_EQ(text->Text(), shown);
    }
    for (const auto& [language, font] : {std::pair("Korean", ""), {"English", "heavy"}}) {
        Localization::Select(language);
        // The font is compared after this message and not straight after Select, since the message
        // is what tells a living text of the new language.
        app::MessageBus::AnnouceHighPriorityMessage({app::MessageBusType::LanguageChanged});
        EXPECT_EQ(text->font, font);
    }
}

TEST(ToastController, ANewToastBeginsAnewAndAnotherScreenEndsIt) {
    TestApp app;
    app::MessageBus::Instance()->Initialize();
    const auto project = LifetimeScope::ProjectScope()->GetContainer();
    const auto toast = project->Instantiate("services/toast")->FindChild("Message");
    const auto fire = [&](app::ToastSignal signal) { project->Resolve<app::SignalBus>()->Fire(signal); };
    // Gives 0 for a toast that is switched off too, so a check for 0 does not tell a hidden toast
    // from one that is just beginning to appear.
    const auto alpha = [&] { return toast->IsActive() ? toast->GetComponent<CanvasGroup>()->alpha : 0; };
    app.Step();
    fire({.Message = "One"});
    app.RunSeconds(1);
    fire({.Message = std::string(30, 'w') + " " + std::string(20, 'w'), .Position = app::ToastPosition::Bottom});
    EXPECT_EQ(alpha(), 0);
    // This is 3.2 seconds after the first toast and 2.2 after the second. Had the time of the
    // first gone on counting, the second would be gone by now, as a toast without a Duration of
    // its own ends before 2.5 seconds.
    app.RunSeconds(2.2);
    EXPECT_EQ(alpha(), 1);
    EXPECT_NEAR(toast->Position().y, 150, 0.01);
    EXPECT_LE(toast->GetComponent<RectTransform>()->Width(), 1020);
    app.RunSeconds(0.3);
    EXPECT_FALSE(toast->IsActive());

    // After five of its nine seconds this toast is still fully visible, so its end below comes
    // from the message and not from its time.
    fire({.Message = "Three", .Duration = 9});
    app.RunSeconds(5);
    EXPECT_EQ(alpha(), 1);
    app::MessageBus::AnnouceHighPriorityMessage({app::MessageBusType::SetSceneType});
    EXPECT_FALSE(toast->IsActive());
}

TEST(SmallLabels, TimerRoundsUpAndEndsOnceAndLongWorldTextShrinks) {
    TestApp app;
    const auto timer = OnNewObject<UITimer>();
    timer->countText = OnNewObject<Label>();
    int ends = 0;
    timer->OnComplete.Add(app.Owner(), [&] { ++ends; });
    timer->Init(2.5f, true);
    EXPECT_EQ(timer->countText->Text(), "3s");
    app.RunSeconds(2.4);
    // The label and the number of ends are compared as one string: with 0.1 seconds left the label
    // is rounded up to "1s" and there have been 0 ends. A second later it is "0s" and 1.
    EXPECT_EQ(timer->countText->Text() + ToText(ends), "1s0");
    app.RunSeconds(1);
    EXPECT_EQ(timer->countText->Text() + ToText(ends), "0s1");

    const auto text = OnNewObject<WorldText>();
    text->fontSize = 40;
    // Each of these letters takes two bytes in UTF-8, so a length measured in bytes would come out
    // double and not lead to the same size.
    text->SetText("üüüüüüüüüüüüüüüüüüüü");
    const auto fit = text->Object()->AddComponent<BestFitTextMesh>();
    fit->defineLength = 10;
    fit->Refresh();
    EXPECT_EQ(text->fontSize, 19);
}

TEST(SpriteWidgets, FitPinAndGiveWay) {
    TestApp app;
    const auto camera = OnNewObject<Camera>();
    const auto sprite = OnNewObject<SpriteRenderer>();
    sprite->sprite = Assets::Load<Sprite>("ui/box");
    sprite->drawMode = SpriteDrawMode::Sliced;
    sprite->size = {2, 1};
    const auto object = sprite->Object();
    const auto aspect = object->AddComponent<SpriteAspect>();
    using enum SpriteAspectType;
    // The sprite is 2 by 1 and the parent 4 by 4, so the sides ask for scales of 4 / 2 = 2 and 4 /
    // 1 = 4. FitParent takes the smaller and EnvelopParent the larger.
    for (const auto& [type, scale] :
         {std::pair(FitParent, 2), {EnvelopParent, 4}, {WidthControlHeight, 1}, {HeightControlWidth, 1}}) {
        // For WidthControlHeight y begins at 3, so that the check shows it being brought to the 1
        // of x.
        object->SetLocalScale({1, type == WidthControlHeight ? 3.0f : 1.0f, 1});
        aspect->SetAspectType(type);
        aspect->UpdateTransform({4, 4});
        EXPECT_LT(Distance(object->LocalScale().XY(), Vector2::One * static_cast<float>(scale)), 1e-5) << ToText(type);
    }

    const auto pin = object->AddComponent<TransformAnchor2D>();
    pin->SetAnchor({1, 1});
    pin->SetOffset({-0.5f, -0.5f});
    pin->UpdatePosition();
    // An anchor of {1, 1} is the corner where the camera's bounds are greatest, and the offset
    // goes half a unit back inside from there.
    EXPECT_LT(Distance(object->Position().XY(), camera->WorldBounds().Max() - Vector2{0.5f, 0.5f}), 1e-4);

    app.RunSeconds(0.2);
    object->AddComponent<HitBox>();
    int clicks = 0;
    object->AddComponent<SpriteButton>()->OnButtonClicked.Add(app.Owner(), [&] { ++clicks; });
    // The press is aimed where the pin has put the object, so it has to come after UpdatePosition.
    // The loop above left the scale at 1, which makes 0.9 the pressed size.
    app.Press(camera->WorldToScreen(object->Position()).XY());
    app.RunSeconds(0.3);
    EXPECT_FLOAT_EQ(object->LocalScale().x, 0.9f);
    app.Release();
    app.RunSeconds(0.3);
    EXPECT_FLOAT_EQ(object->LocalScale().x, 1);
    EXPECT_EQ(clicks, 1);
}

TEST(EffectWidgets, OnlyParticlesOfTheMaterialGetCellsAndABoxPlaysOnce) {
    TestApp app;
    const auto setter = OnNewObject<ParticleUVSetter>();
    // Both systems lie below the setter, so the material alone decides which of them gets cells.
    const auto mine = OnNewObject<ParticleSystem>(setter->Object()),
               other = OnNewObject<ParticleSystem>(setter->Object());
    mine->material = setter->targetMaterial = Material::Make("");
    mine->Emit(3), other->Emit(3);
    other->Object()->AddComponent<ParticlePlayBox>();
    other->Emit(3);
    app.RunSeconds(0.5);
    // Three particles were emitted, so index 2 is the last of them. The cell must be among the
    // setter's own and must be missing from the system with the other material.
    EXPECT_THAT(setter->uvInfos, testing::Contains(mine->Cell(2)));
    EXPECT_EQ(other->Cell(2), Vector4());
    app.RunSeconds(0.6);
    EXPECT_FALSE(other->Object()->IsActive());

    // Narrower screens get a smaller scale: a width to height of 0.46 gives 0.33 and 0.5625 gives
    // 0.39, while 0.625 and 0.75 share 0.51.
    for (const auto& [width, height, x] :
         {std::tuple(1080, 2340, 0.33f), {1536, 2048, 0.51f}, {1600, 2560, 0.51f}, {1080, 1920, 0.39f}})
        EXPECT_EQ(EffectButton::ScaleFor(width, height).x, x) << width;
}

TEST(EffectWidgets, TheSplashIsDecoratedOnceAndOnlyByItsFlag) {
    TestApp app;
    const auto flags = app::Singleton::UseCodeDefaults();
    const auto splash = OnNewObject<FeatureSplashController>();
    const auto dot = Assets::Load<Template>("parts/dot");
    // Each call hands over both templates again and then counts what is in the scene, so the
    // copies of earlier calls are counted too.
    const auto copies = [&] {
        splash->SetIdleObjectTemplate(dot), splash->SetBackgroundEffectTemplate(dot);
        return std::ranges::count(engine::Scenes::FindAll<RectTransform>(), "Dot",
                                  [](auto& rect) { return rect->Object()->Name(); });
    };
    // EnableEffect is on here to show that it does nothing while the flag itself is off. The flag
    // alone then allows one copy, and EnableEffect adds the other without doubling the first,
    // hence 2 and not 3.
    flags->SplashScreenConfig.Set(false, {.EnableEffect = true});
    EXPECT_EQ(copies(), 0);
    flags->SplashScreenConfig.Set(true, {.EnableEffect = false});
    EXPECT_EQ(copies(), 1);
    flags->SplashScreenConfig.Set(true, {.EnableEffect = true});
    EXPECT_EQ(copies(), 2);
}

TEST(UITextHelper, CountsCharactersAndNotBytes) {
    TestApp app;
    // Listens before the tree is made, because the count is logged while the component comes to
    // life. The text has 14 characters but 17 bytes.
    const LogLines lines;
    MakeTree<UITextHelper>(
        R"({ "components": [{ "is": "Label", "text": "Für Élise, più" }, { "is": "UITextHelper" }] })");
    EXPECT_THAT(lines.Texts(), testing::Contains(testing::EndsWith(">14")));
}

TEST(UseFacebookWithConfig, HidesASignInThatTheGameDoesNotHave) {
    TestApp app;
    const auto button = OnNewObject<UseFacebookWithConfig>()->Object();
    EXPECT_FALSE(button->IsActive());
    // Switching it on from outside must fail as well, so hiding it once when it is made would not
    // be enough.
    button->SetActive(true);
    EXPECT_FALSE(button->IsActive());
}

}  // namespace
}  // namespace navigation
