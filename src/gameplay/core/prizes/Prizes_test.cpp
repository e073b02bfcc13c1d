/*
 * Plays a song in a test scene and checks when the prizes appear, how often they count and when
 * they go. Begin opens the scene and finds both components, so each test calls it before anything
 * else. Lamps and boxes are then reached through taps, events of the core and direct calls.
 */
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/prizes/BonusTile.h"
#include "gameplay/core/prizes/BonusTileManager.h"
#include "gameplay/core/prizes/EndLoopBonusControl.h"
#include "gameplay/core/prizes/TileBonus.h"
#include "gameplay/testing/SongScene.h"

namespace gameplay {
namespace {

class Prizes : public testing::Test, protected SongScene {
protected:
    Prizes() : SongScene("ode-to-joy") {}
    void Begin() {
        ASSERT_TRUE(Open());
        app.RunSeconds(1.2);
        coins = Scenes::FindFirst<EndLoopBonusControl>();
        boxes = Scenes::FindFirst<BonusTileManager>();
    }
    bool IsAtLine(const Ref<SceneObject>& lamp) const {
        // Half a tile is added because the position marks the lower edge, while it is the middle
        // that has to reach the line.
        return lamp->Position().y + core->tileSizeY / 2 <= core->syncLine->Position().y;
    }
    void TapLamp(const Ref<SceneObject>& lamp) {
        app.Tap(Pixels(lamp->Position().XY() + Vector2{0, core->tileSizeY / 2}), 10);
    }
    std::vector<Ref<BonusTile>> CoinLamps() const { return coins->Object()->GetAllInChildren<BonusTile>(); }
    // Of the first plain tile that stands.
    Ref<TileBonus> PutBoxBesideATile() {
        const auto tile = *std::ranges::find(core->activeTiles, NoteDataType::Single,
                                             [](const auto& each) { return each->noteData->type; });
        // All three entries name this tile, so it matches whichever one the manager is waiting
        // for.
        boxes->cacheIndexRandom.assign(3, tile->globalIndex);
        core->OnTile_Setup.Raise(tile);
        beside = tile;
        return core->Object()->GetInChildren<TileBonus>();
    }

    Ref<EndLoopBonusControl> coins;
    Ref<BonusTileManager> boxes;
    Ref<TileBase> beside;
};

TEST_F(Prizes, CoinLampsComeTwoSecondsBehindTheLastNoteAndCountOnce) {
    Begin();
    TapStartTile();
    const auto& last = *core->curListNote.back();
    double first = 0;
    // The frame limit ends the loop even if the pass never does.
    for (int frame = 0; frame < 60 * 120 && core->isPlaying; ++frame) {
        player->Frame();
        for (const auto& lamp : CoinLamps()) {
            if (lamp->isHit || !IsAtLine(lamp->Object())) continue;
            if (first == 0) first = core->elapsedTime;
            TapLamp(lamp->Object());
            // A second hit after the tap; it must not count, or the sum below would be above 8.
            lamp->Hit({});
        }
    }
    EXPECT_NEAR(first, core->DueTime(last) + last.durationScaleApplied + 2, 0.03);
    EXPECT_EQ(Counter::coin_collected, 8);
    EXPECT_FALSE(core->isEnded);
    EXPECT_FALSE(coins->IsActiveBonusTime());
    EXPECT_TRUE(CoinLamps().empty());
}

TEST_F(Prizes, TheBonusTimeEndsAlsoWhenARowWasPassedOver) {
    Begin();
    coins->StartBonusTime();
    ASSERT_TRUE(coins->IsActiveBonusTime());
    const float end = core->trans->Position().y + static_cast<float>(core->ScrolledBetween(0, 200));
    int most = 0;
    // Steps of 2.5 tile heights make the due row jump by 2 or 3, for example 0, 2, 5. The rows
    // between never appear, and the numbers of the lamps stop short of the total.
    for (float y = 0; y < end && coins->IsActiveBonusTime(); y += 2.5f * core->tileSizeY) {
        core->trans->SetPosition(Vector2{0, y});
        app.Step();
        most = std::max(most, static_cast<int>(CoinLamps().size()));
    }
    EXPECT_GT(most, 0);
    EXPECT_LT(most, 8);
    EXPECT_FALSE(coins->IsActiveBonusTime());
}

TEST_F(Prizes, ACoinLampBlinksThreeTimesLikeAnyOther) {
    Begin();
    const auto lamp = app.Instantiate<BonusTile>("gameplay/prizes/coin_lamp");
    lamp->Setup(0, 0, 1, "diamond");
    const auto icon = lamp->Object()->FindChild("Icon")->GetComponent<SpriteRenderer>();
    EXPECT_EQ(icon->sprite->Name(), "ui/diamond");
    lamp->LoseEffect();
    // Three fades of 0.2 seconds last 0.6: at 0.5 the third is still running, at 0.7 the icon is
    // back at full.
    app.RunSeconds(0.5);
    EXPECT_LT(icon->color.a, 0.9f);
    app.RunSeconds(0.2);
    EXPECT_EQ(icon->color.a, 1);
}

TEST_F(Prizes, ABoxHangsTwoLanesBesideItsTileAndCountsOnce) {
    Begin();
    ASSERT_EQ(boxes->cacheIndexRandom.size(), 3);
    // The manager waits for one entry at a time, so a lower number behind a higher one would come
    // too late for its box.
    EXPECT_TRUE(std::ranges::is_sorted(boxes->cacheIndexRandom));
    const auto box = PutBoxBesideATile();
    ASSERT_TRUE(box);
    // Two lanes on, wrapping round: lane 1 gives 3, and lane 3 gives 1.
    EXPECT_EQ(box->Object()->Position().XY(),
              Vector2(core->GetXByLane((beside->lane + 2) % 4), beside->trans->Position().y));
    TapStartTile();
    while (core->isPlaying && box->Object()->Position().y > core->syncLine->Position().y) player->Frame();
    TapLamp(box->Object());
    TapLamp(box->Object());
    EXPECT_EQ(Counter::bonusTileHit, 1);
    // Longer than the flight of 1.5 seconds, after which the counter appears.
    PlayFor(1.7);
    EXPECT_TRUE(core->isPlaying);
    EXPECT_EQ(boxes->Object()->FindChild("Top/Counter/Count/Number")->GetComponent<SpriteRenderer>()->sprite->Name(),
              "digits/1");
    core->Stop();
    EXPECT_FALSE(box->Object()->IsActive());
}

TEST_F(Prizes, ABoxGoesWithItsTile) {
    Begin();
    const auto box = PutBoxBesideATile();
    // No frame runs before the check, so the box has to follow within this call.
    core->OnChangePosForSync(beside, 1);
    EXPECT_EQ(box->Object()->Position().y, beside->trans->Position().y);
    core->RemoveTileForSync(beside);
    EXPECT_FALSE(box->Object()->IsActive());
}

}  // namespace
}  // namespace gameplay
