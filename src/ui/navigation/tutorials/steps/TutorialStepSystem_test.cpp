/*
 * Runs real tutorials against a small screen and checks what the player would see: where elements
 * stand, whether touches work and which finished signals arrive. The fixture installs the system
 * through its installer, builds three switches with a bound picture each, and collects the
 * metadata of finished steps. The tests then run the configuration, tap, let time pass or remove
 * things, and compare with the corners and child order noted beforehand. Setting LOOK in the
 * environment turns drawing on and writes a picture of the first step.
 */
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"

#include "app/scopes/SignalBusContainerExtension.h"
#include "engine/draw/Camera.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Toggle.h"
#include "ui/navigation/tutorials/steps/TutorialPointerVisual.h"
#include "ui/navigation/tutorials/steps/UITutorialStepBinding.h"
#include "ui/navigation/viewstack/SV_Root_EventMediator.h"
#include "ui/navigation/widgets/layout/ScreenPlace.h"

namespace navigation {
namespace {

// A row of three switches on a canvas of another scale than the overlay's; each has a picture that is bound to a step.
class TutorialSteps : public testing::Test {
protected:
    TutorialSteps() {
        app.drawsAll = false;
        ContainerBuilder builder;
        app::RegisterSignalBus(builder);
        app::DeclareSignal<CloseAllPopupSignal>(builder);
        Assets::Load<TutorialStepSystemInstaller>("TutorialStepSystemInstaller")->Install(builder);
        resolver = builder.Build();
        // The subscription has to follow Build, since the bus comes out of the finished container.
        resolver->Resolve<app::SignalBus>()->Subscribe<TutorialStepFinishedSignal>(
            {app.Owner(), [this](const TutorialStepFinishedSignal& signal) { finished.push_back(signal.MetaData); }});

        screen = SceneObject::Make("Screen");
        const auto canvas = screen->AddComponent<Canvas>();
        canvas->mode = CanvasMode::Camera;
        canvas->camera = SceneObject::Make("Camera")->AddComponent<Camera>();
        screen->AddComponent<CanvasScaler>()->referenceResolution = {720, 1280};
        row = SceneObject::Make("Row", screen);
        row->AddComponent<RectTransform>()->SetAnchoredPosition({-200, -300});
        row->AddComponent<RowLayout>();
        for (int i = 0; i < 3; ++i) AddSwitch();
        app.Step();
    }
    ~TutorialSteps() override { resolver->Dispose(); }

    void AddSwitch() {
        const auto button = Instantiate("parts/switch", row);
        const auto picture = Instantiate("parts/dot", button)->GetComponent<RectTransform>();
        // A pivot away from the centre makes a lift that ignored it, or failed to restore it, show
        // up as moved corners.
        picture->SetPivot({0, 0.25f});
        const auto config = tutorial->StepConfigs.emplace_back(new TutorialStepConfig);
        config->OnEnable();
        const auto binding = bindings.emplace_back(button->AddComponent<UITutorialStepBinding>());
        binding->Config = config;
        binding->TutorialStep.RectTransform = picture;
        binding->TutorialStep.OnInteractEvent = {
            {.target = button->GetComponent<Toggle>(), .call = "Set", .argument = true}};
        // The binding was added by hand, so it needs this injection to receive the bus and answer
        // when steps are gathered.
        resolver->Inject(button);
    }
    Ref<RectTransform> Picture(int i) const { return bindings[i]->TutorialStep.RectTransform; }
    bool IsLifted(int i) const { return !Picture(i)->Object()->IsChildOf(screen); }
    // Corners are compared as whole tenths of a pixel: 12.34 becomes 123, so tiny rounding
    // differences from reparenting seldom matter.
    std::vector<int> Corners(int i) const {
        const Rect rect = Picture(i)->Rect();
        const Vector2 low = PixelsOf(*Picture(i), rect.Min()) * 10, high = PixelsOf(*Picture(i), rect.Max()) * 10;
        return {RoundToInt(low.x), RoundToInt(low.y), RoundToInt(high.x), RoundToInt(high.y)};
    }
    void TapAnywhere() { app.Tap({500, 1100}); }

    TestApp app{{.drawing = std::getenv("LOOK") != nullptr}};
    Ref<Container> resolver;
    Ref<SceneObject> screen, row;
    Asset<TutorialConfiguration> tutorial{new TutorialConfiguration};
    std::vector<Ref<UITutorialStepBinding>> bindings;
    std::vector<TutorialStepMetaData> finished;
};

TEST_F(TutorialSteps, EachElementIsLiftedAndReturnsToItsPixel) {
    const auto order = row->Children();
    const auto first = Corners(0), last = Corners(2);
    bindings[0]->TutorialStep._analyticParameters = {{"place", "home"}};
    // A disabled binding does not answer, so the tutorial has two steps, and the second one played
    // is number 2.
    bindings[1]->SetEnabled(false);
    bindings[2]->TutorialStep.Delay = 2;
    bindings[2]->TutorialStep.PointerInfo.Direction = PointerDirection::None;
    tutorial->RunTutorialSteps(resolver, "journey_ob_start");
    app.RunSeconds(0.5);
    if (const char* folder = std::getenv("LOOK")) app.WritePicture(folder + std::string("/tutorial-step.png"));
    EXPECT_TRUE(IsLifted(0) && TutorialStepSystem::IsRunning());
    EXPECT_EQ(Corners(0), first);
    const auto pointer = engine::Scenes::FindFirst<TutorialPointerVisual>();
    EXPECT_LT(Distance(pointer->Object()->Position().XY(), Picture(0)->WorldCenter()), 0.01);

    TapAnywhere();
    EXPECT_TRUE(bindings[0]->GetComponent<Toggle>()->IsOn());
    EXPECT_EQ(Corners(0), first);
    // The third element's delay is 2 seconds: after 1.8 it is still in its row with input locked,
    // and 0.3 later, at 2.1, it is lifted.
    app.RunSeconds(1.8);
    EXPECT_FALSE(IsLifted(0) || IsLifted(2) || Pointers::IsEnabled());
    app.RunSeconds(0.3);
    EXPECT_TRUE(IsLifted(2));
    EXPECT_FALSE(pointer->Object()->IsActiveInScene());

    TapAnywhere();
    EXPECT_FALSE(IsLifted(2) || TutorialStepSystem::IsRunning());
    EXPECT_EQ(Corners(2), last);
    EXPECT_EQ(row->Children(), order);
    EXPECT_FALSE(Pointers::Pick({500, 1100}).object) << "the overlay has gone";
    ASSERT_EQ(finished.size(), 2u);
    EXPECT_EQ(finished[0].AnalyticParameters.Get("place"), "home");
    // The metadata carries the overriding ID given to RunTutorialSteps, not the configuration's
    // own.
    EXPECT_EQ(finished[1].TutorialID + finished[1].StepID, "journey_ob_start" + tutorial->StepConfigs[2]->StepID());
}

TEST_F(TutorialSteps, ASceneThatCutsInLeavesTheScreenWhole) {
    const auto order = row->Children();
    const auto before = Corners(0);
    // With a delay of 5 the scene arrives while the step is still waiting. Running 6 seconds goes
    // past that delay, so a routine that had not been stopped would lift the element and fail the
    // test.
    for (const float delay : {0.0f, 5.0f}) {
        bindings[0]->TutorialStep.Delay = delay;
        tutorial->RunTutorialSteps(resolver);
        engine::Scenes::Load("Empty", engine::Scenes::Mode::Additive);
        app.RunSeconds(6);
        EXPECT_FALSE(IsLifted(0) || TutorialStepSystem::IsRunning());
        EXPECT_EQ(Corners(0), before);
        EXPECT_EQ(row->Children(), order);
        EXPECT_TRUE(Pointers::IsEnabled());
    }
    // A tutorial that is cut short must not report its step as finished.
    EXPECT_TRUE(finished.empty());
}

TEST_F(TutorialSteps, ElementsThatGoMeanwhileDoNoHarm) {
    const LogLines log;
    const auto first = Picture(0);
    tutorial->RunTutorialSteps(resolver);
    // The steps were copied into the queue when the tutorial was run, so they are still played
    // although their bindings and elements are gone.
    Destroy(bindings[0]->Object());
    Destroy(bindings[1]->Object());
    app.Step();
    EXPECT_FALSE(first) << "it has not outlived its screen";
    // The first tap finishes step 0 and the second finishes step 1, which has nothing to lift;
    // then the surviving third element comes up.
    TapAnywhere(), TapAnywhere();
    EXPECT_TRUE(IsLifted(2));
    TapAnywhere();
    EXPECT_EQ(finished.size(), 3u);
    // The destroyed switches were also targets of the tap's bindings; these calls are dropped
    // before the rest run, so nothing is logged.
    EXPECT_THAT(log.Texts(), testing::IsEmpty());
}

}  // namespace
}  // namespace navigation
