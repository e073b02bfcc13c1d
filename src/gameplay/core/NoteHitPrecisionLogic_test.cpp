/*
 * Hits tiles of a test board at chosen distances from the perfect line, or at chosen times, and
 * compares the grade, score and streak that come of it. The grading and the score component share
 * the board's object, and the fixture gathers the hit events. After laying out a song and starting
 * it, the tests read those events, the static totals in Counter, or the tiles themselves. The last
 * test stands apart and checks how a total is written.
 */
#include "gameplay/core/NoteHitPrecisionLogic.h"

#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "battle/client/ServerPlayerView.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/FeverModeController.h"
#include "gameplay/core/IncreaseScoreInGame.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/effects/hud/RollingScore.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/short/TileShort.h"

namespace gameplay {
namespace {

using enum HitPrecision;

class Grading : public testing::Test, protected TestBoard {
protected:
    Grading() {
        // Counter is static, so the totals of an earlier test would otherwise carry over into this
        // one.
        Counter::Clear();
        NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(
            app.Owner(), [&](const OnTileHit_PointerDownArgs& hit) { told.push_back(hit); });
    }
    // Pressed when its middle stands so far above the line, in tile heights.
    void PressAt(float distance, const Ref<TileBase>& tile) {
        const float line = core->perfectLine->Position().y;
        // The position of a tile is its lower edge, half a height below its middle. For a distance
        // of 0 it goes half a tile below the line, for 1.5 a whole tile above it.
        tile->trans->SetPosition(Vector2{tile->startX, line + (distance - 0.5f) * tile->tileSizeY});
        tile->Hit({});
    }

    Ref<NoteHitPrecisionLogic> grading = core->Object()->AddComponent<NoteHitPrecisionLogic>();
    Ref<IncreaseScoreInGame> score = core->Object()->AddComponent<IncreaseScoreInGame>();
    std::vector<OnTileHit_PointerDownArgs> told;
};

TEST_F(Grading, TheDistanceFromTheLineDecides) {
    // The score is a running total: PERFECT adds 5, GREAT 3, GOOD 2 and BAD 1. Distances sit just
    // beside the bounds, near 0.3, 0.5 and 0.75 tile heights. GOOD and BAD set the streak to 0.
    const struct {
        float distance;
        HitPrecision grade;
        int score, streak;
    } presses[] = {{0, PERFECT, 5, 1},      {-0.299f, PERFECT, 10, 2}, {0.301f, GREAT, 13, 3},
                   {-0.499f, GREAT, 16, 4}, {0.501f, GOOD, 18, 0},     {0.1f, PERFECT, 23, 1},
                   {0.749f, GOOD, 25, 0},   {1.5f, BAD, 26, 0},        {-0.751f, BAD, 27, 0}};
    SetUpSong(Taps(std::size(presses)));
    Start();
    int order = 0;
    for (const auto& [distance, grade, total, streak] : presses) {
        PressAt(distance, TileOf(order));
        EXPECT_EQ(told.back().Hit, grade) << distance;
        EXPECT_EQ(told.back().IsTooEarly, distance > 0) << distance;
        EXPECT_EQ(grading->GetHitPrecisionForNote(order++), grade);
        EXPECT_EQ(Counter::score, total);
        EXPECT_EQ(Counter::current_perfect_streak, streak);
    }
    // The longest run is kept: the first four presses, though the current streak ended at 0.
    EXPECT_EQ(Counter::perfect_streak, 4);
    EXPECT_EQ(Counter::tile_hit, 9);
    const std::array counts = {*Counter::perfect, *Counter::great, *Counter::good, *Counter::bad};
    EXPECT_EQ(counts, (std::array{3, 2, 2, 2}));
}

TEST_F(Grading, ThePressThatEndsAPauseIsOnTime) {
    SetUpSong(Taps(2));
    Start();
    core->Pause();
    app.Step();
    // Elsewhere this distance is BAD. The press that resumes the song is let off, the next one is
    // not.
    PressAt(1.5f, TileOf(0));
    EXPECT_TRUE(core->isPlaying);
    EXPECT_EQ(told.back().Hit, PERFECT);
    app.Step();
    PressAt(1.5f, TileOf(1));
    EXPECT_EQ(told.back().Hit, BAD);
}

TEST_F(Grading, TicksOfAHeldTileRepeatItsGrade) {
    SetUpSong({Hold(1, 1), Hold(2.5f, 1), Tap(4)});
    Start();
    const auto held = TileOf(0), refused = TileOf(1);
    PressAt(0.4f, held);
    // A tick raises the event, lengthens the streak and scores like the press: 11 times 3 points
    // for GREAT make 33. The count of GREAT tiles stays at 1.
    for (int i = 0; i < 10; ++i) core->OnTileHold(held, {});
    EXPECT_EQ(told.size(), 11u);
    EXPECT_EQ(Counter::current_perfect_streak, 11);
    EXPECT_EQ(Counter::great, 1);
    EXPECT_EQ(Counter::score, 33);

    core->OnTileHold(refused, {});  // graded as its press would have been
    EXPECT_EQ(Counter::great + Counter::perfect + Counter::good + Counter::bad, 2);
    EXPECT_EQ(Counter::tile_hit, 1);

    Vector3 place;
    EXPECT_TRUE(grading->GetSnapPosition(held, place));
    EXPECT_EQ(place.XY(), Vector2(core->GetXByLane(held->lane), core->perfectLine->Position().y));
    EXPECT_FALSE(grading->GetSnapPosition(TileOf(2), place));
    EXPECT_FALSE(grading->GetSnapPosition(nullptr, place));

    core->OnShieldHit(TileOf(2), {});
    EXPECT_EQ(Counter::current_perfect_streak, 0);
    EXPECT_EQ(Counter::tile_hit, 2);
}

TEST_F(Grading, MultipliersAndBonusesCount) {
    app::MessageBus::Instance()->Initialize();
    app::Singleton::FeatureConfig()->ScoreMultiplier.Set(true, {.Multiplier = 10});
    SetUpSong({Tap(1), Hold(1.5f, 1), Tap(3)});
    Start();
    PressAt(0, TileOf(0));
    EXPECT_EQ(Counter::score, 50);
    TileOf(0)->bonus = 7;  // not for a short one
    TileOf(0)->OnHitCompleted();
    TileOf(1)->bonus = 4;
    // The bonus of a long tile is added without the multiplier: 50 + 4 = 54. The press in fever
    // below brings 5 * 10 * 2 = 100 more.
    TileOf(1)->OnHitCompleted();
    EXPECT_EQ(Counter::score, 54);

    core->fever = core->Object()->AddComponent<FeverModeController>();
    core->fever->isInfeverMode = true;
    PressAt(0, TileOf(1));
    EXPECT_EQ(Counter::score, 154);
    // Together these two add 6, so the negative bonus does not cancel the positive one.
    app::MessageBus::Announce({app::MessageBusType::BonusScore, 3});
    app::MessageBus::Announce({app::MessageBusType::BonusScore, -3});
    app.Step();
    EXPECT_EQ(Counter::score, 160);
}

TEST_F(Grading, APlayerGetsWhatTheTimeOfTheTapsIsWorth) {
    UseRealTiles();
    // A delay in seconds is a longer way at a higher speed: 0.05 is still PERFECT at scale 1, but
    // 0.06 is GREAT at 1.5.
    const struct {
        float scale, late;
        HitPrecision grade;
    } players[] = {{1, 0, PERFECT}, {1, 0.05f, PERFECT}, {1, 0.09f, GREAT}, {1.5f, 0, PERFECT}, {1.5f, 0.06f, GREAT}};
    for (const auto& [scale, late, grade] : players) {
        told.clear();
        SetUpSong(Taps(40), scale);
        Start();
        for (int next = 0, held = -1; next < 40 && core->isPlaying; app.Step()) {
            // A thumb lifts one step after its press; -1 means that none is waiting to lift.
            if (held >= 0) app.Release(std::exchange(held, -1));
            const auto tile = TileOf(next);
            if (!tile || core->elapsedTime < core->DueTime(*tile->noteData) + late) continue;
            held = next++ % 2;  // two thumbs
            app.Press(Pixels(tile->trans->Position().XY() + Vector2{0, tile->tileSizeY / 2}), held);
        }
        app.Step();
        EXPECT_EQ(told.size(), 40u) << scale << " " << late;
        for (const auto& hit : told) EXPECT_EQ(hit.Hit, grade) << scale << " " << late;
        // The fortieth press is still down after the loop and must not reach into the next
        // player's song.
        app.Release(0);
        app.Release(1);
    }
}

TEST_F(Grading, LampsOfAWatchedPlayerShowWhatHisScoreTells) {
    UseRealTiles();
    app::Singleton::FeatureConfig()->DefaultTextEffect.Set(false);  // else the words come from elsewhere
    SetUpSong(Taps(4));
    Start();
    core->isInSpectatorMode = core->spectatorReady = true;
    core->inspectedPlayer = MakeShared<battle::ServerPlayerView>();
    RunTo(1);
    // The grade follows what the watched score gained since the lamp before, as the tiles are hit
    // alike: 50 gives PERFECT, 4 GREAT, and 0 BAD, which lights neither word.
    for (const auto& [lamp, gain, word] : {std::tuple(0, 50, PERFECT), {1, 4, GREAT}, {2, 0, BAD}}) {
        core->inspectedPlayer->score += gain;
        const auto tile = TileOf(lamp).As<TileShort>();
        tile->Hit(core->syncLine->Position());
        const auto isShown = [](const ObjectEffectTile& effect) { return effect.gameObject->IsActive(); };
        EXPECT_EQ(isShown(tile->perfectAnim), word == PERFECT);
        EXPECT_EQ(isShown(tile->greatAnim), word == GREAT);
    }
}

TEST(RollingScore, RunsToTheTotalWithItsThousandsParted) {
    const std::pair<int, const char*> texts[] = {
        {0, "0"}, {999, "999"}, {1005, "1,005"}, {-1500, "-1,500"}, {1000000, "1,000,000"}};
    for (const auto& [value, expected] : texts) {
        std::string text;
        RollingScore::AppendThousands(text, value);
        EXPECT_EQ(text, expected);
    }
}

}  // namespace
}  // namespace gameplay
