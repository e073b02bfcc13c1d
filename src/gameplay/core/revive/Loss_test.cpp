/*
 * Plays songs on a test board and loses them, by a wrong tap, a missed tile or a direct call, then
 * checks what follows. The fixture listens to the board's events and the signal bus and keeps what
 * it hears in fields: losses, offers, revives, ends. The tests step simulated time, answer the
 * recorded offers through their callbacks and compare those fields with the state of the board.
 */
#include "ads/testing/VideosForTests.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/testing/TestBoard.h"
#include "player/profile/PlayerDataService.h"
#include "songs/Session.h"

namespace gameplay {
namespace {

using player::PlayerDataService;

class Loss : public testing::Test, protected TestBoard {
protected:
    explicit Loss(bool isNewPlayer = false)
        : TestBoard({}, Source, {R"({ "components": [{ "is": "GamePlayLoseLogic", "gamePlay": "@board" },
            { "is": "MissedLamp", "color": "#FF0000" }] })"}) {
        // With the tutorial done the free revive steps aside and a loss reaches the offer; a new
        // player gets the free one.
        PlayerDataService::Instance()->SetTutorialDone(!isNewPlayer);
        app::MessageBus::Instance()->Initialize();
        logic = GamePlayLoseLogic::Instance();
        mark = SceneObject::Make("Mark")->AddComponent<SpriteRenderer>();
        mark->sprite = Assets::Load<Sprite>("tiles/missed");
        logic->SetSpriteLose(mark);
        GamePlayLoseLogic::OnGameLose.Add(app.Owner(), [this](const OnLoseContext& context) {
            losses.push_back(context);
            lostAt = Time::Game();
        });
        core->OnEndGame.Add(app.Owner(), [this] { ++ends; });
        bus = core->Object()->GetInParents<LifetimeScope>()->GetContainer()->Resolve<app::SignalBus>();
        bus->Subscribe<app::PlayerFailSignal>(
            {app.Owner(), [this](const app::PlayerFailSignal& signal) { failedAt = signal.TileLosePosition; }});
        bus->Subscribe<app::ShowReviveAdsPopupSignal>(
            {app.Owner(), [this](const app::ShowReviveAdsPopupSignal& signal) { offers.push_back(signal); }});
        bus->Subscribe<app::ReviveSignal>({app.Owner(), [this](const app::ReviveSignal&) { ++revives; }});
    }
    void TapLane(int lane, const Ref<TileBase>& atHeightOf) {
        const float y = atHeightOf->trans->Position().y + core->tileSizeY / 2;
        // 0.3 beside the lane's middle, so that a test can tell the point touched from the middle
        // of the lane.
        app.Press(Pixels({core->GetXByLane(lane) + 0.3f, y}));
        app.Step();
        app.Release();
    }
    // How far the middle of its lowest slot is from the line.
    float AboveLine(const Ref<TileBase>& tile) const {
        return tile->trans->Position().y + core->tileSizeY / 2 - core->syncLine->Position().y;
    }

    Ref<GamePlayLoseLogic> logic;
    Ref<SpriteRenderer> mark;
    Ref<app::SignalBus> bus;
    std::vector<OnLoseContext> losses;
    std::vector<app::ShowReviveAdsPopupSignal> offers;
    std::optional<Vector3> failedAt;
    double lostAt = 0;
    int ends = 0, revives = 0;
};

TEST_F(Loss, AWrongTapIsMarkedAndTheBoardGoesBackToWhatIsNext) {
    SetUpSong(Taps(8));
    Start();
    RunTo(1);
    Touch(TileOf(0));
    RunTo(1.2f);
    const auto next = TileOf(1);
    // Two lanes further, wrapping round: from lane 1 to 3, from lane 3 to 1.
    const int wrongLane = (next->lane + 2) % 4;
    const double begin = Time::Game();
    TapLane(wrongLane, next);
    EXPECT_TRUE(mark->Object()->IsActive());
    EXPECT_FLOAT_EQ(mark->Object()->Position().x, core->GetXByLane(wrongLane));
    EXPECT_FLOAT_EQ(mark->Object()->Position().y, next->trans->Position().y);
    EXPECT_NEAR(mark->Bounds().width, core->tileSizeX, 1e-4);
    EXPECT_NEAR(mark->Bounds().height, next->GetSizeRender().y, 1e-4);
    // The signal tells where the finger was, while the mark sits in the middle of the lane.
    EXPECT_NEAR(failedAt->x, core->GetXByLane(wrongLane) + 0.3f, 0.01);
    // The mark is there at once, but the loss itself is told about 0.8 seconds later.
    EXPECT_TRUE(losses.empty());

    app.RunSeconds(1.2);
    ASSERT_EQ(losses.size(), 1u);
    EXPECT_NEAR(lostAt - begin, 0.8, 0.05);
    EXPECT_EQ(losses[0].TileFailed, next);
    EXPECT_EQ(losses[0].LowestTile, next);
    // The board has moved so that the next tile is at the line, and the song's clock has moved
    // with it to the moment that tile is due.
    EXPECT_NEAR(AboveLine(next), 0, 1e-4);
    EXPECT_DOUBLE_EQ(core->elapsedTime, core->DueTime(*next->noteData));
    EXPECT_TRUE(mark->Object()->IsActive());
    core->Continue();
    EXPECT_FALSE(mark->Object()->IsActive());
}

TEST_F(Loss, AMissedTileComesBackInRedWithoutAMark) {
    // A short tile, a long one and a pair, each missed in a song of its own. The pair's second
    // half is due at the same time in lane 3, so there both count as lowest.
    for (const auto& first : {Tap(1), Hold(1, 1.5f), MakeNote(NoteDataType::Dual_Single, 1, 1)}) {
        const bool isPair = first->type == NoteDataType::Dual_Single;
        SetUpSong({first, isPair ? MakeNote(NoteDataType::Dual_Single, 1, 3) : Tap(2.5f, 3), Tap(4)});
        Start();
        losses.clear();
        app.RunUntil([&] { return core->isEnded; });
        const auto missed = core->lastDieTile;
        EXPECT_EQ(missed->sprite->color, Color::Red);
        EXPECT_EQ(failedAt->XY(), missed->trans->Position().XY());
        EXPECT_EQ(logic->GetDualLowestTile().size(), isPair ? 2u : 1u);
        app.RunSeconds(1.2);
        EXPECT_FALSE(mark->Object()->IsActive());
        ASSERT_EQ(losses.size(), 1u);
        EXPECT_EQ(losses[0].LowestTile, missed);
        EXPECT_NEAR(AboveLine(missed), 0, 1e-4);
        core->Continue();
        EXPECT_EQ(missed->sprite->color, Color::White);
        core->ReplayGame();
    }
    core->CleanUpTiles();
    EXPECT_FALSE(logic->GetLowestTile());
    EXPECT_TRUE(logic->GetDualLowestTile().empty());
}

TEST_F(Loss, OnlyTheVideoThatWasAskedForRevivesAndOnlyOnce) {
    const auto reward = [this] {
        app::MessageBus::Announce(app::MessageBusType::RewardForContinueGame);
        app.Step();
        app.Step();
    };
    ads::SetUpVideos(app);
    SetUpSong(Taps(30));
    // The first pass starts the song; the second goes on from the Lose at the end of the first, so
    // the counts have to add up over two revives.
    for (const int count : {1, 2}) {
        core->isEnded ? core->Continue() : Start();
        if (core->NextTile()) Touch(core->NextTile());
        app.RunUntil([&] { return core->isEnded; });
        // Too early: the run has ended, but no offer is open yet.
        reward();
        app.RunSeconds(1.2);
        ASSERT_EQ(offers.size(), static_cast<std::size_t>(count));
        reward();
        EXPECT_TRUE(core->isEnded) << "nobody has asked for a video";

        offers.back().OnReviveAdsTrigger();
        // Pressed twice, and still the counters below rise by one.
        offers.back().OnReviveAdsTrigger();
        app.RunSeconds(1.1);
        EXPECT_FALSE(core->isEnded);
        // The offer is closed by now, so neither another reward nor its time-out may change
        // anything.
        reward();
        offers.back().OnTimeOutRevive();
        EXPECT_EQ(revives, count);
        EXPECT_EQ(core->session->NumContinue, count);
        EXPECT_EQ(Counter::cache_ads_continue, count);
        EXPECT_EQ(Counter::continue_count, count) << "or the result praises a run without a miss";
        EXPECT_EQ(ends, 0);
        core->Lose();
    }
}

TEST_F(Loss, ARefusedOfferEndsTheRunAndALateVideoChangesNothing) {
    ads::SetUpVideos(app);
    SetUpSong(Taps(4));
    Start();
    app.RunUntil([&] { return !offers.empty(); });
    offers.back().OnReviveAdsTrigger();
    offers.back().OnTimeOutRevive();
    offers.back().OnTimeOutRevive();
    EXPECT_EQ(ends, 1);
    // Long enough for the video to end, as in the test above.
    app.RunSeconds(1.1);
    EXPECT_TRUE(core->isEnded);
    EXPECT_EQ(revives, 0);
}

TEST_F(Loss, CanBeToldWithoutATile) {
    // Both tiles are null here, so listeners to OnGameLose have to expect that.
    logic->CallEndGameOnly();
    ASSERT_EQ(losses.size(), 1u);
    EXPECT_FALSE(losses[0].TileFailed || losses[0].LowestTile);
}

class FirstLoss : public Loss {
protected:
    FirstLoss() : Loss(true) {}
};

TEST_F(FirstLoss, IsForgiven) {
    SetUpSong(Taps(4));
    Start();
    app.RunUntil([&] { return !losses.empty(); });
    // The revive is announced with the loss, but the board stays ended until a second has passed.
    EXPECT_EQ(revives, 1);
    EXPECT_TRUE(core->isEnded);
    app.RunSeconds(1.1);
    EXPECT_FALSE(core->isEnded);
    EXPECT_TRUE(offers.empty());
    Touch(core->NextTile());
    EXPECT_TRUE(core->isPlaying);
    // A free revive isn't counted, so the first offer made later still begins at 0.
    EXPECT_EQ(core->session->NumContinue, 0);
}

}  // namespace
}  // namespace gameplay
