// The small rules of a match, each by itself. Whole matches are among the journeys.
#include "battle/match/EmotionSystem.h"
#include "battle/match/MatchRules.h"
#include "battle/match/RenderSpriteNumber.h"
#include "battle/seasons/BattleRankingUIHelper.h"
#include "config/ABTestManager.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Assets.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/catalogue/ConfigSongData.h"

namespace battle {
namespace {

// Adds an experiment with a single set of values to the shared list. It also works in the middle
// of a test: the second emoticon test calls ShowDieEmotion before and after it, and sees an
// emoticon the second time.
void JoinTest(const std::string& name, const std::string& data) {
    const auto test = MakeShared<config::AbTestModel>();
    test->abName = name;
    test->focusOp = 0;
    test->listData = {data};
    config::AbtestController::Instance()->listAllAbtestModel.push_back(test);
}

TEST(ScorePace, SendsAtOnceAfterAQuietSpellAndThenEveryThirdOfASecond) {
    constexpr float frame = 1.0f / 60;
    const auto sentIn = [](ScorePace& pace, int frames) {
        int sent = 0;
        for (int i = 0; i < frames; ++i) {
            // A change is marked before each step, so the number sent shows the limit of the pace
            // and not a lack of news.
            pace.MarkChanged();
            sent += pace.Step(frame);
        }
        return sent;
    };
    ScorePace fresh, rested;
    EXPECT_EQ(sentIn(fresh, 1), 1);
    // 20 frames after the first send make 0.333 s, still short of 0.35.
    EXPECT_EQ(sentIn(fresh, 20), 0);
    EXPECT_FALSE(rested.Step(10));
    // Ten quiet seconds on top of the 0.35 it starts with make 10.35. That pays for 29 sends in a
    // row and leaves 0.2.
    EXPECT_EQ(sentIn(rested, 29), 29);
    // From 0.2 it takes about 9 frames to be back at 0.35 and one more to send. After that a send
    // comes about every 22 frames, since the sending frame itself adds no time. The tenth falls
    // near frame 208, and an eleventh would need about 230.
    EXPECT_EQ(sentIn(rested, 215), 10);
}

TEST(MatchShards, FollowThePlaceWithinTheLimitOfTheDay) {
    TestApp app;
    JoinTest("AB_NEXT_EVOLUTION", R"({"shardClaim": 4})");
    JoinTest("AB_NEXT_EVOLUTION_SONGSHARD_REVAMP", R"({"isUsingSongShard": true, "dailyShard": 10})");
    const auto song = MakeShared<songs::ConfigSongDataItem>();
    song->id = 17;
    const auto songs = MakeShared<songs::ConfigSongData>();
    songs->SetData({song});
    config::ConfigManager::Instance()->SetConfigSongShard(songs);
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    auto& saved = *profile->SyncLocalData();

    // The claim is 4 and the limit 10. First place after 8 shards is cut by 4 + 8 - 10 = 2 and
    // still gets 2; index 3 after 9 is cut by 3 and gets nothing. Ten shards from yesterday no
    // longer count, so the full 4 come.
    const struct {
        int place, today, daysAgo, gained;
    } cases[] = {{0, 0, 0, 4}, {1, 0, 0, 3}, {0, 8, 0, 2}, {3, 9, 0, 0}, {0, 10, 0, 0}, {0, 10, 1, 4}, {7, 0, 0, 0}};
    for (const auto& one : cases) {
        saved.CurrentSongShard = 5;
        saved.CurrentDailyShard = one.today;
        saved.LastDate = DateTime::Today().AddDays(-one.daysAgo);
        AddShardsOfPlace(one.place);
        EXPECT_EQ(saved.CurrentSongShard, 5 + one.gained) << one.place << " with " << one.today;
        EXPECT_EQ(saved.CurrentDailyShard, (one.daysAgo > 0 ? 0 : one.today) + one.gained);
    }
    // The last case left today's count at 0, so the limit cannot be the cause of the false here.
    profile->song_buy.Set("17", 1);
    EXPECT_FALSE(AddShardsOfPlace(0)) << "no song is left to win";
}

class Emotions : public testing::Test {
protected:
    // The seconds at which an emoticon appears.
    std::vector<int> Run(int seconds) {
        std::vector<int> shown;
        // Four steps make a second. A quarter is exact in binary, so the sums hit whole seconds
        // without rounding errors.
        for (int step = 1; step <= seconds * 4; ++step) {
            const bool wasShown = IsShown();
            system.Tick(0.25f);
            // Only the change from hidden to shown is noted, before Tick2 can end it. The division
            // rounds down: step 21, at 5.25 s, would be noted as 5.
            if (!wasShown && IsShown()) shown.push_back(step / 4);
            system.Tick2(0.25f);
        }
        return shown;
    }
    bool IsShown() const { return look.animator->Object()->IsActive(); }

    // The order of these members matters: look is made with app, and system is made from times and
    // look.
    TestApp app;
    EmotionComponent times{.PassCooldown = 4,
                           .FirstPlaceCooldown = 3,
                           .NotFirstPlaceCooldown = 8,
                           .TimeInFirstPlace = 5,
                           .TimeNotInFirstPlace = 6};
    EmotionGFXComponent look{app.Instantiate<Animator>("battle/badge")};
    EmotionSystem system{times, look};
};

TEST_F(Emotions, ComeByThemselvesAndOneThatFallsDueInItsCooldownStaysAway) {
    JoinTest("AB_NEXT_EVOLUTION", R"({"isUsingEmoticon": true})");
    system.UpdateSid("a", 1);
    EXPECT_THAT(Run(17), testing::ElementsAre(5, 10, 15));
    system.UpdateSid("b", 2);
    // A repeat at 12 would come 6 s after the first, inside the cooldown of 8, and none is
    // expected up to 30. In first place the cooldown of 3 is over before the next one is due, 5 s
    // later.
    EXPECT_THAT(Run(30), testing::ElementsAre(6));
    system.UpdateSid("c", 3);
    EXPECT_THAT(Run(8), testing::ElementsAre(6));
}

TEST_F(Emotions, LastTwoSecondsFromTheLatestAndNeedTheirOption) {
    system.ShowDieEmotion();
    EXPECT_FALSE(IsShown());

    JoinTest("AB_NEXT_EVOLUTION", R"({"isUsingEmoticon": true})");
    system.ShowDieEmotion();
    EXPECT_EQ(times.CurrentPassCooldown, 4);
    system.Tick2(1);
    system.ShowEmotion(EmotionType(9), false);
    // By now the first emoticon would be 2.9 s old, but the one that replaced it is 1.9 s old and
    // still shows. The next 0.2 s take that one past its two seconds.
    system.Tick2(1.9f);
    EXPECT_TRUE(IsShown());
    system.Tick2(0.2f);
    EXPECT_FALSE(IsShown());
}

TEST(RenderSpriteNumber, FillsItsPlacesFromTheLeftAndIgnoresWhatDoesNotFit) {
    TestApp app;
    const auto number = SceneObject::Make("Number")->AddComponent<RenderSpriteNumber>();
    number->alignCenter = true;
    for (int digit = 0; digit < 10; ++digit)
        number->phase_1.push_back(Assets::Load<Sprite>(Format("digits/{0}", digit)));
    for (int place = 0; place < 4; ++place)
        number->mainRendr.push_back(SceneObject::Make("Place", number->Object())->AddComponent<SpriteRenderer>());
    // The order counts: 0 after 9999 shows that old digits are cleared, and the last two values
    // must leave the 120 before them untouched.
    const std::pair<int, std::string> cases[] = {{9999, "9999"}, {0, "0"}, {120, "120"}, {10000, "120"}, {-1, "120"}};
    for (const auto& [value, expected] : cases) {
        number->RenderNumber(value);
        std::string shown;
        for (const auto& place : number->mainRendr)
            if (place->sprite)
                shown += char('0' + (std::ranges::find(number->phase_1, place->sprite) - number->phase_1.begin()));
        EXPECT_EQ(shown, expected);
        // Centring moves the number left by 0.16 for each digit after the first, so 120 stands at
        // -0.32 and 0 stays at 0.
        EXPECT_NEAR(number->Object()->LocalPosition().x, -0.16 * double(expected.size() - 1), 1e-5);
    }
}

TEST(BattleRankingUIHelper, ShrinksOnWiderAndOnNarrowerCanvases) {
    TestApp app;
    const auto helper = SceneObject::Make("Screen")->AddComponent<BattleRankingUIHelper>();
    helper->middle = SceneObject::Make("Middle");
    helper->bottom = SceneObject::Make("Bottom");
    for (const auto& [width, lower] : {std::pair{1176.0f, 0.45f}, {294.0f, 0.5f}}) {
        helper->ScaleFor(width);
        EXPECT_FLOAT_EQ(helper->middle->LocalScale().x, 0.5f);
        EXPECT_FLOAT_EQ(helper->bottom->LocalScale().y, lower);
    }
}

}  // namespace
}  // namespace battle
