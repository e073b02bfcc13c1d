/*
 * Checks the fill of the bar that hangs on the board, with and without crowns. Make sets the flag
 * first and then builds manager, bar and song; hits and star changes come through the manager, and
 * Hit waits until the fill has settled.
 */
#include "gameplay/effects/hud/StarCrownBar.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "gameplay/effects/StarCrownManager.h"
#include "gameplay/testing/TestBoard.h"
#include "player/profile/PlayerDataService.h"

namespace gameplay {
namespace {

class StarBar : public testing::Test, protected TestBoard {
protected:
    StarBar() { player::PlayerDataService::Instance()->SetTutorialDone(true); }
    void Make(bool hasCrowns) {
        app::Singleton::UseCodeDefaults()->PostGameplayMode.Set(hasCrowns);
        stars = core->Object()->AddComponent<StarCrownManager>();
        bar = app.Instantiate<StarCrownBar>("gameplay/star_bar");
        bar->Object()->SetParent(core->trans, Keep::Local);
        const auto notes = Taps(50);
        SetUpSong(notes);
        stars->OnGameSetUp(notes, song, 30);
    }
    void Hit(int count) {
        for (int i = 0; i < count; ++i) StarCrownManager::onTileRemoved.Raise();
        app.RunSeconds(0.6);
    }

    Ref<StarCrownManager> stars;
    Ref<StarCrownBar> bar;
};

TEST_F(StarBar, FillsFromStarToStarAndStaysFullWithoutCrowns) {
    const struct {
        bool hasCrowns;
        int star, hits;
        float filled;
    } cases[] = {
        {true, 0, 0, 0},        {true, 0, 3, 3 / 90.0f}, {true, 1, 15, 2 / 6.0f},  {true, 2, 19, 3 / 6.0f},
        {true, 3, 8, 3.5f / 6}, {true, 6, 0, 1},         {false, 0, 15, 1 / 3.0f}, {false, 2, 0, 2 / 3.0f},
        {false, 3, 0, 1},       {false, 4, 9, 1},
    };
    // With crowns a segment is a sixth of the bar, without them a third. Three of 15 hits towards
    // the first star give a fifth of a sixth, 3/90; 19 hits from the second star end at the third,
    // 3/6.
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.star) + " stars, " + std::to_string(c.hits) + " hits");
        Make(c.hasCrowns);
        stars->UpdateStar(c.star, false);
        Hit(c.hits);
        EXPECT_NEAR(bar->GetPercentByStar(c.star), c.filled, 0.001f);
        if (c.hits > 0) EXPECT_NEAR(bar->Progress(), c.filled, 0.001f);
        // The next row makes its own manager and bar, so those of this row have to go first.
        DestroyNow(bar->Object());
        Destroy(stars);
        app.Step();
    }
}

TEST_F(StarBar, RunsThroughStarsByItself) {
    Make(true);
    std::vector<int> passed;
    StarCrownManager::onStarChange.Add(app.Owner(), [&](int star, bool) { passed.push_back(star); });
    bar->UpdateProgress(0, 0.5f, 1);
    app.RunSeconds(1.2);
    // Half of six segments is three, so the fill passes 1/6, 2/6 and 3/6 on its way.
    EXPECT_EQ(passed, (std::vector{1, 2, 3}));
    EXPECT_FLOAT_EQ(bar->Progress(), 0.5f);
}

}  // namespace
}  // namespace gameplay
