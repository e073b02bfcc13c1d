/*
 * Plays the offer to go on through its outcomes on a test board: time running out, a refusal, a
 * video, coins and a replay. LostRun sets up a song of twenty taps with the lose logic beside it
 * and counts how often the run ends; its Lose brings a test to the moment the ring starts to run.
 * From there the tests tap parts of the screen, let seconds pass and compare the screen's state
 * with that of the board. Times are checked from both sides, a little before and a little after
 * the ring's five seconds.
 */
#include "gameplay/core/revive/ReviveScreenUI.h"

#include "ads/testing/VideosForTests.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/scopes/SignalBusContainerExtension.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/revive/CoinReviveTile.h"
#include "gameplay/effects/StarCrownManager.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/profile/PlayerDataService.h"
#include "player/wallet/CurrencyService.h"
#include "songs/Session.h"
#include "start/roots/RootScopes.h"

namespace gameplay {
namespace {

// A run that is lost, and somebody before the screen that offers to go on.
class LostRun : public TestBoard {
public:
    // Flags that a test needs go in through prepare, not after construction, because the song has
    // already been started when this constructor returns.
    explicit LostRun(const std::function<void()>& prepare = {})
        : TestBoard({}, Source,
                    {R"({ "components": [
                            { "is": "GamePlayLoseLogic", "gamePlay": "@board" }, { "is": "StarCrownManager" }] },
                        { "template": "gameplay/revive", "parent": "@board/Camera" })",
                     prepare}) {
        player::PlayerDataService::Instance()->SetTutorialDone(true);
        app::MessageBus::Instance()->Initialize();
        ads::SetUpVideos(app);
        // Hooked up before the song starts, so that no end is missed; a count, unlike a flag, also
        // shows a run that was ended twice.
        core->OnEndGame.Add(app.Owner(), [this] { ++ends; });
        screen = core->Object()->GetInChildren<ReviveScreenUI>();
        SetUpSong(Taps(20));
        app.Step();
        Start();
    }
    // Some tiles are played, the next is missed, and the ring begins to run.
    void Lose(int hits = 0) {
        // Tile i is touched at 1 + 0.25 * i, so three hits fall at 1, 1.25 and 1.5.
        for (int i = 0; i < hits; ++i) {
            RunTo(1 + 0.25f * static_cast<float>(i));
            Touch(TileOf(i));
        }
        // Set outright, so that the counter holds this run's hits whatever an earlier run or price
        // check has left in it.
        Counter::tile_hit = hits;
        app.RunUntil([&] { return core->isEnded; });
        // These 1.35 seconds lead from the loss to a running ring; the tests count their own
        // seconds from here.
        app.RunSeconds(0.3 + 0.3 + 0.75);
        EXPECT_EQ(screen->State(), ReviveScreenState::CountDown);
        EXPECT_TRUE(IsOffered());
    }
    bool IsOffered() const { return Part("Question")->IsActiveInScene(); }
    Ref<SceneObject> Part(const std::string& path) const {
        return screen->Object()->FindChild("Canvas/Content/" + path);
    }
    void Tap(const std::string& part) { app.Tap(Pixels(Part(part)->Position().XY())); }
    void TapBeside() { app.Tap(Pixels(core->trans->Position().XY() + Vector2{0, 9})); }

    Ref<ReviveScreenUI> screen;
    int ends = 0;
};

TEST(ReviveScreen, TapsBesideTakeFromTheTimeAndItsEndEndsTheRun) {
    // Each tap beside costs one second. Without taps the run still stands at 4.7 and is over at
    // 5.2; after three taps it still stands at 1.7 and is over at 2.2.
    for (const int taps : {0, 3}) {
        LostRun run;
        EXPECT_FALSE(run.IsOffered());
        run.Lose();
        for (int i = 0; i < taps; ++i) run.TapBeside();
        run.app.RunSeconds(4.7 - taps);
        EXPECT_EQ(run.ends, 0);
        run.app.RunSeconds(0.5);
        EXPECT_EQ(run.ends, 1);
        EXPECT_FALSE(run.IsOffered());
        EXPECT_EQ(run.screen->State(), ReviveScreenState::Idle);
    }
    // The refusal must end the run by itself, so no seconds are run between the tap and the check.
    LostRun run;
    run.Lose();
    run.Tap("End");
    EXPECT_EQ(run.ends, 1);
}

TEST(ReviveScreen, TheTileStandsWhereTheRunGoesOn) {
    LostRun run([] { app::Singleton::FeatureConfig()->CurrencyConfig.Set(false); });  // then it is the only one
    for (const int hits : {1, 2, 3}) {
        run.Lose(hits);
        const auto next = run.core->NextTile();
        const auto tile = run.Part("VideoTile")->Position();
        EXPECT_NEAR(tile.x, run.core->GetXByLane(next->lane), 0.01);
        // The offered tile's centre lies half a tile above the position of the tile that comes
        // next.
        EXPECT_NEAR(tile.y, next->trans->Position().y + run.core->tileSizeY / 2, 0.01);
        EXPECT_NEAR(run.Part("Pointer/Light")->Position().x, tile.x, 0.01);
        // The board is used for all three rounds, so both the run and the screen have to be put
        // back before the song starts again.
        run.core->ReplayGame();
        run.screen->ResetReviveUIState();
        run.Start();
    }

    // It is as large as the tile with which the song began.
    const auto start = run.app.Instantiate<TileStart>("gameplay/tiles/TileStart");
    const auto bus = run.core->Object()->GetInParents<LifetimeScope>()->GetContainer()->Resolve<app::SignalBus>();
    bus->Fire(app::TilesetAppliedSignal{start});
    run.app.RunSeconds(0.1);
    const auto corners = run.Part("VideoTile")->GetComponent<RectTransform>()->Corners();
    // Corners 0 and 2 lie opposite each other, so their difference is the width and height.
    const auto size = corners[2] - corners[0], wanted = start->sprite->Bounds().Size();
    EXPECT_NEAR(size.x, wanted.x, 0.01);
    EXPECT_NEAR(size.y, wanted.y, 0.01);
}

TEST(ReviveScreen, AVideoGoesOnAndAfterOneClosedEarlyTheTimeRunsAnew) {
    LostRun run;
    run.Lose(2);
    // Three seconds here and four after the video make seven, more than the ring holds. The offer
    // can still stand at the end only if the time began anew.
    run.app.RunSeconds(3);
    run.Tap("VideoTile");
    EXPECT_EQ(run.screen->State(), ReviveScreenState::WaitRewardAds);
    run.app.RunSeconds(0.5);
    run.app.Back();
    run.app.RunSeconds(4);
    EXPECT_TRUE(run.IsOffered() && run.core->isEnded);
    EXPECT_EQ(run.ends, 0);

    // This video is not closed early, so it earns the continue.
    run.Tap("VideoTile");
    run.app.RunSeconds(1.2);
    EXPECT_FALSE(run.IsOffered() || run.core->isEnded);
    EXPECT_EQ(run.core->session->NumContinue, 1);
    run.Touch(run.core->NextTile());
    EXPECT_TRUE(run.core->isPlaying);
    run.app.RunSeconds(0.2);

    // The next loss has a whole offer of its own.
    run.app.RunUntil([&] { return run.core->isEnded; });
    // The loss takes 1.35 seconds to reach the ring and the ring takes five, so the end falls at
    // about 6.35: not yet after six seconds, but before seven.
    run.app.RunSeconds(6);
    EXPECT_TRUE(run.IsOffered());
    run.app.RunSeconds(1);
    EXPECT_EQ(run.ends, 1);
}

// --- coins

TEST(ReviveScreen, CoinsGoOnOnceAlsoWhenNobodyShowsThemFly) {
    LostRun run([&] {
        app::Singleton::FeatureConfig()->CurrencyConfig.Set(
            true, {.UsingReviveWithCoins = true, .ReviveCostType = config::ReviveCostType::Progressive});
    });
    const auto purse =
        Scenes::FindFirst<app::GameRootLifetimeScope>()->GetContainer()->Resolve<player::CurrencyModel>();
    const auto tile = run.screen->Object()->GetInChildren<CoinReviveTile>(true);
    // The price rises with the hits, from 50 at none to 120 at twenty, and stays there at
    // twenty-five.
    for (const auto& [hits, price] : {std::pair{0, 50}, {10, 68}, {20, 120}, {25, 120}}) {
        Counter::tile_hit = hits;
        EXPECT_EQ(tile->CalculateRevivePrice(), price);
    }
    Counter::tile_hit = 0;

    // One coin short of the 50 that a run without hits costs, so the first tap must change
    // nothing.
    purse->ModifyCurrency(player::CurrencyType::Coin, 49);
    run.Lose();
    run.Tap("CoinTile");
    EXPECT_EQ(run.screen->State(), ReviveScreenState::CountDown) << "too few";
    purse->ModifyCurrency(player::CurrencyType::Coin, 100);
    run.Tap("CoinTile");
    // The second tap must not pay again: 49 + 100 - 50 leaves 99.
    run.Tap("CoinTile");
    EXPECT_EQ(purse->GetCurrencyBalance(player::CurrencyType::Coin), 99);
    EXPECT_EQ(run.screen->State(), ReviveScreenState::Idle);
    // Longer than the ring would have lasted, so a countdown left running would show up as an
    // ended run.
    run.app.RunSeconds(6);
    EXPECT_FALSE(run.core->isEnded || run.IsOffered());
    EXPECT_EQ(run.core->session->NumContinue, 1);
    EXPECT_EQ(Counter::continue_count, 1);
    EXPECT_EQ(run.ends, 0);
}

TEST(ReviveScreen, SoonAfterItsBeginASongCanBeBegunAnew) {
    const auto prepare = [] { app::Singleton::FeatureConfig()->Replay.Set(true, {.MaximumReplayPerSession = 1}); };
    for (const int hits : {2, 3}) {
        LostRun run(prepare);
        run.Lose(hits);
        // The button comes with a delay; without this wait, finding it hidden would prove nothing.
        run.app.RunSeconds(0.6);
        // Two hits of twenty tiles are just a tenth, three are 0.15 and too many.
        ASSERT_EQ(run.Part("Replay")->IsActiveInScene(), hits == 2) << "only in the first tenth";
        if (hits > 2) continue;
        const auto stars = StarCrownManager::Instance();
        // A star is given first, so that the zero after the replay shows a reset and not just an
        // untouched count.
        stars->UpdateStar(1, true);
        run.Tap("Replay");
        EXPECT_FALSE(run.IsOffered());
        run.app.RunSeconds(0.4);
        EXPECT_FALSE(run.core->isEnded);
        EXPECT_EQ(stars->currentStar, 0);
        EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlayType, "fail_replay");
        run.Start();
        // One hit is well within the first tenth, so it is the limit of one replay that hides the
        // button now.
        run.Lose(1);
        run.app.RunSeconds(0.6);
        EXPECT_FALSE(run.Part("Replay")->IsActiveInScene()) << "once in a visit";
    }
}

}  // namespace
}  // namespace gameplay
