/*
 * Runs the sliced background inside a whole song scene and checks it at chosen moments of its
 * waves. The fixture opens a song, empties its mood list and lets the first wave end; the tests
 * then drive phases, fever, growing cells, moods and taps. The times they wait follow from the
 * wave's own delays, so a change to those values moves the checks as well.
 */
#include "gameplay/effects/SliceAnim.h"

#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/testing/TreeForTests.h"
#include "gameplay/effects/StarCrownManager.h"
#include "gameplay/testing/SongScene.h"
#include "player/session/GlobalService.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeController.h"

namespace gameplay {
namespace {

// A song without moods, as players bring them.
class Slices : public testing::Test, protected SongScene {
protected:
    // The LOOK variable turns drawing on and names the folder for the picture that the first test
    // writes.
    Slices() : SongScene("first-light", {.drawing = std::getenv("LOOK") != nullptr}) {
        app.drawsAll = false;
        Open();
        player::GlobalService::Instance()->moodMapListNew.clear();
        play->GetComponent<themes::CosmeticController>()->OnParsedMidiCompleted();
        slices = Scenes::FindFirst<SliceAnim>();
        // Longer than the 2.85 seconds after which the first phase puts its whole picture in
        // place.
        app.RunSeconds(3);
    }
    std::string Main() const { return slices->mainSpr->sprite->Name(); }
    // Column 4 is where the wave begins, so by default only the row decides how long a cell waits.
    Ref<SpriteRenderer> Cell(int row, int column = 4) const { return slices->sliceAnimRows[row].cols[column]; }
    bool IsCutFrom(const char* picture) const {
        // Slices have textures of their own but share the sheet of their picture, so the sheets
        // are compared.
        return Cell(0)->sprite->GetTexture()->OnSheet() == Assets::Load<Sprite>(picture)->GetTexture()->OnSheet();
    }

    Ref<SliceAnim> slices;
};

TEST_F(Slices, AStarBringsTheNextSkyFromTheWaterUpwards) {
    ASSERT_TRUE(slices);
    // The first and the last cell are opposite corners; together they must cover the picture
    // exactly.
    const auto grid = Cell(0, 0)->Bounds().Union(Cell(15, 8)->Bounds()), whole = slices->mainSpr->Bounds();
    EXPECT_LT(Distance(grid.Min(), whole.Min()) + Distance(grid.Max(), whole.Max()), 0.001f);
    EXPECT_TRUE(whole.Contains(core->cam->WorldBounds().Max()));
    StarCrownManager::Instance()->UpdateStar(1, true);
    app.RunSeconds(0.5);
    if (const char* folder = std::getenv("LOOK")) app.WritePicture(folder + std::string("/slices.png"));
    // Row 12 starts at once and is halfway through its second, while row 0 waits 1.2 seconds and
    // is still clear.
    EXPECT_GT(Cell(12)->color.a, 0.9f);
    EXPECT_EQ(Cell(0)->color.a, 0);
    StarCrownManager::Instance()->UpdateStar(2, true);
    // The first wave would have changed the picture 2.35 seconds after the second star, the second
    // does so after 2.85. At 2.7 the picture of phase 1 must therefore still lie below.
    app.RunSeconds(2.7);
    EXPECT_EQ(Main(), "backgrounds/warm") << "the first wave's end does not come";
    app.RunSeconds(0.2);
    EXPECT_EQ(Main(), "backgrounds/bright");
    EXPECT_TRUE(IsCutFrom("backgrounds/bright"));
    // A repeated phase is ignored; a new wave would have made this cell clear at once.
    slices->RunPhase(2);
    EXPECT_EQ(Cell(0)->color, Color::White);
    // Past the end of the list the last picture is taken.
    slices->RunPhase(9);
    app.RunSeconds(3);
    EXPECT_EQ(Main(), "backgrounds/finale");
    play->GetComponent<LifetimeScope>()->GetContainer()->Resolve<app::SignalBus>()->Fire(app::ReplaySignal());
    EXPECT_EQ(slices->curPhase, 0);
}

TEST_F(Slices, AfterFeverComesThePhaseThatWasReachedMeanwhile) {
    // Leaving fever plans to switch the grid off after about 1.5 seconds. Entering it again at
    // once must cancel that, and 3 seconds are enough to see it.
    slices->RunBgFeverMode(false);
    slices->RunBgFeverMode(true);
    app.RunSeconds(3);
    EXPECT_TRUE(Cell(0)->Object()->IsActiveInScene()) << "the end of the fever before is void";
    EXPECT_TRUE(IsCutFrom("backgrounds/finale"));
    // Changes the phase during fever without a wave, so only the way out can bring it up.
    slices->SetPhaseForBackup(3);
    slices->RunBgFeverMode(false);
    app.RunSeconds(3);
    EXPECT_EQ(Main(), "backgrounds/deep");
    EXPECT_FALSE(Cell(0)->Object()->IsActiveInScene());
}

TEST_F(Slices, CanGrowInsteadOfFadingIn) {
    slices = MakeTree<SliceAnim>(
        R"({ "template": "themes/SliceAnim", "components": [{ "is": "SliceAnim", "SquareScalingAnim": true }] })");
    slices->Init();
    app.RunSeconds(0.25);
    // As with fading, row 0 is still waiting and row 12 has begun, but here the colour is full
    // from the start.
    EXPECT_EQ(Cell(0)->Object()->LocalScale().x, 0);
    EXPECT_GT(Cell(12)->Object()->LocalScale().x, 0);
    EXPECT_EQ(Cell(12)->color, Color::White);
    app.RunSeconds(3);
    EXPECT_EQ(Cell(0)->Object()->LocalScale().x, 1);
}

TEST_F(Slices, CanFollowMoodsAndTaps) {
    const auto session = player::GlobalService::Instance();
    // Mood 77 lies past the map and falls back to its last entry.
    slices->RunRoutine(slices->DelayChangeBG(0.1f, 77));
    app.RunSeconds(0.2);
    EXPECT_EQ(Main(), "backgrounds/finale");
    slices->RunNewMood(1);
    EXPECT_EQ(session->bgIdxMoodChange, 1);
    slices->ChangeBackgroundColor(Color::Red);
    // Just over the 4 seconds of the colour change. The picture of the new mood must arrive in
    // that time although the change stopped the cell tweens.
    app.RunSeconds(4.1);
    EXPECT_EQ(Cell(3)->color, Color::Red);
    EXPECT_EQ(Main(), "backgrounds/warm");

    const auto tile = core->NextTile();
    session->speedChangeBG = 0.5f;
    tile->currentScale = 1;
    tile->trans->SetPosition(slices->Object()->ToWorld({-1.5f, 0}));
    slices->CaclFakeDis(tile);
    // The tile stands over row 5, column 3. Row 7, column 0 is 2 + 3 cells away, and 5 steps of
    // 0.5 make 2.5.
    EXPECT_EQ(slices->sliceAnimRows[5].dis[3], 0);
    EXPECT_EQ(slices->sliceAnimRows[7].dis[0], 2.5f);
}

}  // namespace
}  // namespace gameplay
