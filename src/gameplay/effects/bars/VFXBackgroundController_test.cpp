/*
 * Runs the effects on a test board and reads the result from the scene: bar heights, colours,
 * opacities and particle systems. The tests drive the controller from outside, with a press, a
 * raised event or a signal, so its wiring is covered along with the arithmetic.
 */
#include "gameplay/effects/bars/VFXBackgroundController.h"

#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "app/signals/ProjectSignals.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/bars/BarVisual.h"
#include "gameplay/testing/TestBoard.h"
#include "themes/ThemeShop.h"

namespace gameplay {
namespace {

struct TapBars : TestBoard {
    explicit TapBars(config::TapBarVisualizerConfig config, int width = 540)
        : TestBoard({.width = width}, Source,
                    {R"({ "template": "gameplay/tap_bars/bars", "parent": "@board/Camera" })", [config] {
                         // The controller reads the bar configuration once, in OnCreate, so the
                         // flags are set in this callback and not in the constructor's body.
                         app::Singleton::FeatureConfig()->TapBarVisualizer.Set(true, config);
                         app::Singleton::FeatureConfig()->TapAccuracyVFX.Set(true);
                     }}) {
        app::MessageBus::Instance()->Initialize();
        SetUpSong(Taps(2));
        app.Step();
    }
    // How high each bar of the upper row gets.
    std::vector<float> Peaks() {
        std::vector<float> peaks(top->ChildCount(), 0);
        for (int frame = 0; frame < 120; ++frame) {
            app.Step();
            for (int i = 0; i < top->ChildCount(); ++i) peaks[i] = std::max(peaks[i], top->Child(i)->LocalScale().y);
        }
        return peaks;
    }

    // The lookup of top goes through bars, so bars has to be declared first.
    Ref<VFXBackgroundController> bars = Scenes::FindFirst<VFXBackgroundController>();
    Ref<SceneObject> top = bars->Object()->FindChild("Top");
};

TEST(TapBars, AWaveSpreadsFromTheLaneWhoseButtonIsPressed) {
    // The wider screen doubles the row: lane 2 is centred on 2 * 8 + 4 = 20 of 32 bars and on 2 *
    // 16 + 8 = 40 of 64.
    for (const auto& [width, count, centre] : {std::array{540, 32, 20}, {878, 64, 40}}) {
        TapBars board({.WaveRange = 6, .IdleOpacity = 0.2f}, width);
        board.app.Press(board.Pixels({board.core->GetXByLane(2), -9.35f}));
        board.app.RunSeconds(0.08);
        EXPECT_EQ(board.top->GetComponent<CanvasGroup>()->alpha, 1);
        const auto peaks = board.Peaks();
        ASSERT_EQ(std::ssize(peaks), count);
        EXPECT_NEAR(peaks[centre], 7, 0.2f);
        // Half of the range times 1.2 for the fall-off is 0.6 of the way from 7 down to 1. The bar
        // at distance 7 is out of range and stays at rest.
        EXPECT_NEAR(peaks[centre - 3], 3.4f, 0.1f);
        EXPECT_EQ(peaks[centre + 7], 1);
        EXPECT_EQ(board.top->Child(centre)->LocalScale().y, 1);
        EXPECT_EQ(board.top->GetComponent<CanvasGroup>()->alpha, 0.2f);
    }
}

TEST(TapBars, TheEqualizerStaysWithinItsRowAndTakesTheColourOfTheMood) {
    TapBars board({.IsWave = false, .EnableBottomBar = false});
    EXPECT_FALSE(board.bars->Object()->FindChild("Bottom")->IsActive());
    app::MessageBus::Announce({app::MessageBusType::MoodColorChange, Color::Blue});
    board.core->OnTileHit_PointerDown.Raise(board.TileOf(0), {});
    const auto peaks = board.Peaks();
    const int centre = 8 * board.TileOf(0)->lane + 4;
    // Just the bars up to 5 away from the centre rise. In lane 0 the centre is 4, so the pattern
    // would reach -1 and is cut off there.
    for (int i = 0; i < std::ssize(peaks); ++i) EXPECT_EQ(peaks[i] > 1, std::abs(i - centre) <= 5) << i;
    board.top->Child(0)->GetComponent<BarVisual>()->SetBarColorAndOpacity(1);
    EXPECT_EQ(board.top->Child(0)->GetComponent<Image>()->color, Color::Blue);

    const auto signals = board.top->GetInParents<LifetimeScope>()->GetContainer()->Resolve<app::SignalBus>();
    // Off comes first: the controller must still hear the second signal while its own object is
    // inactive.
    for (const bool on : {false, true}) {
        signals->Fire(app::VfxToggleSignal{app::VfxId::SoundWavePerfectLine, on});
        EXPECT_EQ(board.top->IsActiveInScene(), on);
    }
}

TEST(TapBars, GoodHitsBurstOnTheLineUnlessTheThemeForbidsIt) {
    TapBars board({});
    const auto hit = [&](HitPrecision grade) {
        NoteHitPrecisionLogic::OnHitPrecisionDetermined.Raise(3, grade);
        return board.bars->Object()->GetAllInChildren<ParticleSystem>();
    };
    EXPECT_TRUE(hit(HitPrecision::GOOD).empty());
    const auto burst = hit(HitPrecision::PERFECT).at(0)->Object();
    EXPECT_LT(Distance(burst->Position().XY(), {board.core->GetXByLane(3), -4.8f}), 0.001f);
    EXPECT_NEAR(burst->Scale().x, 0.6f, 0.001f);
    // No time passes between these hits, so no burst is returned and each hit needs another one.
    for (std::size_t count = 2; count <= 6; ++count) EXPECT_EQ(hit(HitPrecision::PERFECT).size(), count);
    // Earlier bursts have to be gone by the last check, which would count them too.
    board.app.RunSeconds(1);
    themes::ThemeShop::themeSelected = "PHONK_SONIC_V2";
    // Setting the name is not enough, because the controller looks at it again only on this event.
    Scenes::FindFirst<themes::ThemeShop>()->OnThemeLoaded.Raise();
    EXPECT_TRUE(hit(HitPrecision::PERFECT).empty());
}

}  // namespace
}  // namespace gameplay
