/*
 * Runs the canvas bar on a test board and checks its fill, its cards, its look and when it shows.
 * The tests raise the manager's and the game's events by hand, let simulated time pass and then
 * read the result, so the waits have to outlast the bar's own delays. Begin has to come before the
 * events, since the bar subscribes only when it starts.
 */
#include "gameplay/effects/hud/StarCrownBarUI.h"

#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/ConfigManager.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/ReviveConfig.h"
#include "engine/draw/Material.h"
#include "engine/ui/Image.h"
#include "gameplay/effects/StarCrownManager.h"
#include "gameplay/effects/hud/StarCrownBarVisualizer.h"
#include "gameplay/effects/hud/StarSongCard.h"
#include "gameplay/testing/TestBoard.h"
#include "player/PlayModes.h"
#include "player/session/GlobalService.h"

namespace gameplay {
namespace {

class CanvasBar : public testing::Test, protected TestBoard {
protected:
    CanvasBar()
        : TestBoard({}, Source,
                    {R"({ "components": [{ "is": "StarCrownManager" }, { "is": "Canvas" }],
                          "children": [{ "template": "gameplay/canvas_bar/bar" }] })",
                     [] { app::Singleton::FeatureConfig()->NewProgressBar.Set(true, {{}, true, true}); }}) {
        app::MessageBus::Instance()->Initialize();
        song->difficulty = "HARD";
        // Ten hits lie between neighbouring stars up to the fourth, then twenty, then none between
        // the fifth and the sixth, so that the lower limit of one hit is tried too.
        stars->pointToNextStar = {0, 10, 20, 30, 40, 60, 60};
        bar->SetActive(true);
    }
    void Begin() {
        app.Step();
        EXPECT_FALSE(bar->Object()->IsActive());
        core->OnGameStart.Raise(0);
    }
    void Hit(int count) {
        for (int i = 0; i < count; ++i) StarCrownManager::onTileRemoved.Raise();
        for (int i = 0; i > count; --i) StarCrownManager::onTileRemovedForSync.Raise();
        // Outlasts the wait for the next frame and the 0.1 second tween.
        app.RunSeconds(0.2);
    }
    std::string Slots() const {
        std::string slots;
        // The status serves as an index, so the order of the letters depends on the enum's values.
        // Cards are read here even while the bar is hidden.
        for (const auto& slot : bar->Object()->GetAllInChildren<StarSongCard>(true))
            slots += "*.W"[static_cast<int>(slot->Status())];
        return slots;
    }

    Ref<StarCrownManager> stars = StarCrownManager::Instance();
    Ref<StarCrownBarUI> bar = Scenes::FindAll<StarCrownBarUI>().at(0);
};

TEST_F(CanvasBar, FillsInThirdsAndAnewForTheCrowns) {
    Begin();
    const struct {
        bool isEndless;
        int star, hits;
        float filled;
    } cases[] = {{false, 0, 3, 0.1f}, {false, 1, 5, 0.5f},    {false, 1, 25, 2 / 3.0f}, {false, 2, -4, 2 / 3.0f},
                 {false, 3, 1, 1},    {true, 3, 5, 1 / 6.0f}, {true, 4, 10, 0.5f},      {true, 5, 0, 2 / 3.0f},
                 {true, 5, 1, 1},     {true, 6, 1, 1}};
    // Each star change restarts the count, so a row stands for itself. Star 4 with 10 of 20 hits
    // is halfway from 1/3 to 2/3, 0.5. Star 3 is full at first, but in endless mode 5 of 10 hits
    // give half a third, 1/6.
    for (const auto& c : cases) {
        if (c.isEndless && c.star == 3) {
            app::MessageBus::Announce(app::MessageBusType::GameplayEndlessStart);
            app.Step();
            EXPECT_EQ(bar->Progress(), 0);
        }
        stars->UpdateStar(c.star, false);
        Hit(c.hits);
        EXPECT_NEAR(bar->GetPercentByStar(c.star), c.filled, 0.001f) << c.star << " stars, " << c.hits;
        // Without a new hit no tween begins, so the fill shown may still be the one from before.
        if (c.hits > 0) EXPECT_NEAR(bar->Progress(), c.filled, 0.001f) << c.star << " stars, " << c.hits;
    }
}

TEST_F(CanvasBar, StarsArriveAlsoWhileItIsHiddenButNotAfterAReplay) {
    Begin();
    stars->UpdateStar(1, true);
    core->OnEndGame.Raise();
    app.RunSeconds(1);
    // The delay of a second is over, but the card's animation has not arrived yet.
    EXPECT_EQ(Slots(), "...");
    app.RunSeconds(0.5);
    EXPECT_EQ(Slots(), "*..");
    core->OnGameStart.Raise(1);
    Hit(4);
    // The manual star change counted as one hit, so four more make 5 of 10, halfway between 1/3
    // and 2/3.
    EXPECT_NEAR(bar->Progress(), 0.5f, 0.001f);
    stars->UpdateStar(5, true);
    app.RunSeconds(1.5);
    EXPECT_EQ(Slots(), "*W.");
    stars->UpdateStar(6, true);
    // The sixth star's call is still waiting here, and the replay has to cancel it.
    bar->Object()->GetInParents<LifetimeScope>()->GetContainer()->Resolve<app::SignalBus>()->Fire(app::ReplaySignal());
    app.RunSeconds(2);
    EXPECT_EQ(Slots(), "...");
    EXPECT_EQ(bar->Progress(), 0);
}

TEST_F(CanvasBar, ATimedFillAwardsTheStarsOnItsWay) {
    Begin();
    std::vector<int> awarded;
    StarCrownManager::onStarChange.Add(app.Owner(), [&](int star, bool) { awarded.push_back(star); });
    bar->UpdateProgress(0, 1, 1);
    app.RunSeconds(1.1);
    EXPECT_EQ(awarded, (std::vector{1, 2, 3}));
}

TEST_F(CanvasBar, IsDressedForTheDifficulty) {
    Begin();
    const auto fill = bar->Object()->FindChild("Fill");
    const auto look = bar->GetComponent<StarCrownBarVisualizer>();
    look->ApplyDifficultyStyle("Expert");
    app.Step();
    EXPECT_EQ(fill->GetComponent<Image>()->material, Assets::Load<Material>("bar_hard"));
    // The bar was dressed for HARD already; one child means that no earlier effect is left beside
    // the new one.
    EXPECT_EQ(fill->FindChild("End/Special")->ChildCount(), 1);
    look->ApplyDifficultyStyle("unheard of");
    app.Step();
    EXPECT_EQ(fill->GetComponent<Image>()->material, Assets::Load<Material>("bar_normal"));
    EXPECT_EQ(fill->FindChild("End/Special")->ChildCount(), 0);
}

TEST_F(CanvasBar, MakesWayForTheOfferOfAReviveAndForThatOfATriedTheme) {
    Begin();
    const auto isShown = [&](Event<>& event) {
        event.Raise();
        return bar->Object()->IsActive();
    };
    EXPECT_TRUE(isShown(core->OnLoseGame));
    // The bar asks for this setting at each event, so it can change in the middle of the test.
    config::ConfigManager::Instance()->configsFrb->revive_ui =
        MakeShared<config::ReviveUIConfig>(config::ReviveUIConfig{.overlay = true});
    EXPECT_FALSE(isShown(core->OnLoseGame));
    EXPECT_TRUE(isShown(core->OnContinueGame));
    EXPECT_TRUE(isShown(core->OnEndTrialTheme));
    player::GlobalService::Instance()->SetPlayMode(player::GAME_PLAY_MODE::TRIALTHEMES);
    EXPECT_FALSE(isShown(core->OnEndTrialTheme));
}

TEST_F(CanvasBar, CanBeSwitchedOff) {
    // Has to be set before Begin, as the bar reads it only once, on its start.
    config::ConfigManager::Instance()->configsFrb->enableStarCrownBar = false;
    Begin();
    EXPECT_FALSE(bar->Object()->IsActive());
}

}  // namespace
}  // namespace gameplay
