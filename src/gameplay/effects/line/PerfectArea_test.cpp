/*
 * Tests the hit area in its three looks: a tinted line, the line of a season and a band on a
 * canvas. The fixture loads a board from a template, and ChangeSky announces a background index
 * and steps the app before anything is checked. Each test chooses its look through a setup call on
 * the area and then compares colours, pictures or alpha.
 */
#include "gameplay/effects/PerfectArea.h"

#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/ProjectSignals.h"
#include "config/flags/FeatureConfig.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/line/PerfectLine.h"
#include "gameplay/effects/line/PerfectZone.h"
#include "gameplay/testing/TestBoard.h"
#include "themes/ThemeShop.h"

namespace gameplay {
namespace {

class HitLine : public testing::Test, protected TestBoard {
protected:
    HitLine() : TestBoard({}, Source, {R"({ "template": "PerfectArea" })"}) {
        app::MessageBus::Instance()->Initialize();
    }
    void ChangeSky(int index) {
        app::MessageBus::Announce({app::MessageBusType::ChangeSprite, index});
        app.Step();
    }
    Ref<SpriteRenderer> Shown() const { return area->Object()->GetInChildren<SpriteRenderer>(); }

    Ref<PerfectArea> area = Scenes::FindFirst<PerfectArea>();
    // The middle sky has no picture, so index 1 tests what happens when there is nothing to take a
    // tint from.
    PerfectArea::Sprites skies{Assets::Load<Sprite>("backgrounds/calm"), nullptr,
                               Assets::Load<Sprite>("backgrounds/finale")};
};

TEST_F(HitLine, TakesTheTintOfEachSkyAndWhatHungOnTheThemesLine) {
    const auto line = SceneObject::Make("Line"), flake = SceneObject::Make("Flake", line);
    // Moved away from its parent first, so that the check below can tell whether the world
    // position survives the change of parent.
    flake->SetPosition(Vector2{1, 2});
    area->SetupPerfectLine(line, skies);
    EXPECT_TRUE(flake->GetInParents<PerfectLine>());
    EXPECT_EQ(flake->Position().XY(), (Vector2{1, 2}));
    EXPECT_GT(Shown()->color.b, Shown()->color.r);
    EXPECT_NEAR(Shown()->color.ToHsv().value, 0.82f, 0.001f);
    ChangeSky(1);
    EXPECT_EQ(Shown()->color, Color::White);
    // Index 2 is the last sky. 3 and -1 have no tint, so the reddish one of index 2 has to stay.
    for (const int index : {2, 3, -1}) {
        ChangeSky(index);
        EXPECT_GT(Shown()->color.r, Shown()->color.b) << index;
    }
    const auto signals = Scenes::FindFirst<themes::ThemeShop>()->Object()->GetInParents<LifetimeScope>();
    // The glow listens on the injected signal bus, not on the message bus, so the bus is resolved
    // from the scope around the shop.
    signals->GetContainer()->Resolve<app::SignalBus>()->Fire(app::VfxToggleSignal{app::VfxId::GlowPerfectLine, false});
    EXPECT_FALSE(area->Object()->FindChild("Line/Glow")->IsActive());
}

TEST_F(HitLine, OfTheSeasonChangesItsPicture) {
    themes::ThemeShop::themeSelected = "HALLOWEEN";
    area->SetupPerfectLine(nullptr, skies);
    EXPECT_FALSE(area->Object()->GetInChildren<PerfectLine>());
    const auto first = Shown()->sprite;
    ChangeSky(1);
    EXPECT_NE(Shown()->sprite, first);
    // There is no sky 7. The tinted line ignores such an index, but this look is expected to
    // return to its first picture.
    ChangeSky(7);
    EXPECT_EQ(Shown()->sprite, first);
}

TEST_F(HitLine, AsABandStaysLitOnlyWhileATileIsHeld) {
    SetUpSong({Tap(1), Hold(2, 1)});
    area->SetupPerfectZone(skies);
    Start();
    app.Step();
    EXPECT_FALSE(Shown());
    const auto group = area->Object()->GetInChildren<CanvasGroup>();
    const auto band = area->Object()->GetInChildren<Image>();
    // PerfectZone::Setup takes half of tileSizeY when SnapPerfectZone is off, so 2.4 means tiles
    // 4.8 high.
    EXPECT_EQ(band->GetComponent<RectTransform>()->Size(), (Vector2{0.5f, 2.4f}));
    const float resting = group->alpha, own = band->color.a;
    const auto tap = TileOf(0), hold = TileOf(1);
    const auto press = [](const Ref<TileBase>& tile, HitPrecision grade) {
        NoteHitPrecisionLogic::OnTileHit_PointerDown.Raise({.Tile = tile, .Hit = grade});
    };
    press(tap, HitPrecision::PERFECT);
    EXPECT_EQ(group->alpha, 1);
    // Shorter than the default fade of 0.3 seconds, so the hold is pressed while the tap's fade
    // still runs. Unless that fade is killed, alpha sinks below 0.85.
    app.RunSeconds(0.1);
    press(hold, HitPrecision::GREAT);
    app.RunSeconds(0.5);
    EXPECT_EQ(group->alpha, 0.85f);
    core->OnTileHit_Completed.Raise(hold);
    app.RunSeconds(0.5);
    EXPECT_EQ(group->alpha, resting);
    ChangeSky(2);
    // Index 9 is out of range and must leave the tint of index 2 in place.
    ChangeSky(9);
    EXPECT_NEAR(band->color.r, 0.9f, 0.001f);
    EXPECT_EQ(band->color.a, own);
}

}  // namespace
}  // namespace gameplay
