/*
 * Checks the pieces behind the leaderboard screen: the cache in front of the fetchers, the rank-up
 * slice, the boards made of bots, and a row's look. The cache is driven through a fetcher that
 * holds its callbacks, so a test decides in which order answers and failures come. The rank and
 * row tests walk tables of cases, while the others compare a few known results. Where a test uses
 * a TestApp, it stands first in the body, and answers that need time are awaited with RunSeconds.
 */
#include "rankings/boards/LeaderboardServices.h"

#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Record.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/boards/LeaderboardItem.h"
#include "rankings/bots/LocalFileFetcher.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace rankings {
namespace {

using Board = LeaderboardServices::Board;

// Answers each fetch when the test says so.
struct HeldFetcher : Fetcher<LeaderboardServices::BoardKey, int> {
    Routine Fetch(LeaderboardServices::BoardKey, Callback<int> onSuccess, OnFetchError onError) override {
        // Neither callback runs here, so a request stays open until a test calls one of the pair
        // by its index.
        asked.emplace_back(onSuccess, onError);
        co_return;
    }
    std::vector<std::pair<Callback<int>, OnFetchError>> asked;
};

TEST(Repository, KeepsResultsUntilItIsMarkedAndFallsBackOnThem) {
    TestApp app;
    HeldFetcher source;
    Repository<LeaderboardServices::BoardKey, int> cache(&source);
    std::string got;
    // Returns how many fetches have been asked for so far: an unchanged number means that the
    // cache answered by itself.
    const auto get = [&] {
        // Reset before the call, so a result left from an earlier get cannot pass for a new one.
        got = "nothing";
        SharedRunner().RunRoutine(cache.Get({"star", "us"}, {app.Owner(), [&](int value) { got = ToText(value); }},
                                            {app.Owner(), [&](const std::string& error) { got = error; }}));
        return source.asked.size();
    };
    ASSERT_EQ(get(), 1u);
    // With nothing stored yet there is no old result to fall back on, so the error itself arrives.
    source.asked[0].second("down");
    EXPECT_EQ(got, "down");
    ASSERT_EQ(get(), 2u);
    source.asked[1].first(7);
    EXPECT_EQ(get(), 2u);
    EXPECT_EQ(got, "7");

    cache.SetIsCacheDirty(true);
    ASSERT_EQ(get(), 3u);
    // The failed fetch leaves the mark in place and hands out the stored 7, so the next get asks
    // again.
    source.asked[2].second("down");
    EXPECT_EQ(got, "7");

    // Two fetches from before a submission: one is answered before the fresh one, the other after it.
    get();
    ASSERT_EQ(get(), 5u);
    cache.SetIsCacheDirty(true);
    // This 8 was asked for before the second mark. It is stored because the cache is still dirty,
    // but it does not clear the mark, so the next get makes a sixth request.
    source.asked[3].first(8);
    ASSERT_EQ(get(), 6u);
    source.asked[5].first(9);
    // The late 8 still reaches its own caller, but the cache is clean by now and keeps the 9.
    source.asked[4].first(8);
    EXPECT_EQ(get(), 6u);
    EXPECT_EQ(got, "9");
}

TEST(RankUp, TheSliceRunsFromThreeAboveToThreeBelow) {
    // The player's own entry of 99 must not count as a rival: with 41 stars he is expected second,
    // behind the 50 alone.
    Board board{{.firebaseId = "me", .customInfo = {.star = 99}}};
    for (const int stars : {10, 50, 40, 40, 30, 29, 28, 27, 26, 25, 24, 23})
        board.push_back({.customInfo = {.star = stars}});
    // Ties rank the player below. With 40 he stands behind 50, 40 and 40, so fourth; with 41 only
    // the 50 is ahead, so second. The slice then runs from 2 - 3, held at 1, to 4 + 3 = 7.
    const struct {
        int oldStars, newStars, oldRank, newRank, firstRank, lastRank;
    } cases[] = {{40, 41, 4, 2, 1, 7}, {26, 28, 9, 7, 4, 12}, {0, 60, 13, 1, 1, 12}, {0, 11, 13, 12, 9, 12}};
    for (const auto& c : cases) {
        const auto data =
            LeaderboardServices::FindRankUp(board, {"me", "You", "", "", {.star = c.newStars}}, c.oldStars);
        ASSERT_TRUE(data) << c.newStars;
        const auto& slice = data->LeaderboardSlice;
        EXPECT_EQ(std::tuple(data->OldRank, data->NewRank, slice.front().rank, slice.back().rank),
                  std::tuple(c.oldRank, c.newRank, c.firstRank, c.lastRank));
        // The slice begins at firstRank, so the player's new place is at the difference: 2 - 1 = 1
        // in the first case.
        EXPECT_EQ(slice.at(c.newRank - c.firstRank).name, "You");
        EXPECT_EQ(data->TotalPlayersInLeaderboard, 12);
    }
    // Both 31 and 40 stars give rank 4, since the two others with 40 stay ahead. More stars
    // without a better rank give no rank-up.
    EXPECT_FALSE(LeaderboardServices::FindRankUp(board, {"me", "You", "", "", {.star = 40}}, 31));
}

TEST(BotBoards, ScoresFollowTheMultiplierAndThePlayerTiesBelow) {
    TestApp app;
    app::Singleton::FeatureConfig()->ScoreMultiplier.Set(true, {.Multiplier = 1.5f});
    auto database = *ReadRecord<LeaderboardDatabase>(R"({"leaderboardsData": {"daily_us_star_crown": {"bots": [
        {"name": "Bot Wren"}, {"name": "Bot Alder", "minScore": 3}, {"name": "Nobody", "minScore": 9},
        {"name": "Bot Heron", "minScore": 25}]}}})");
    const auto board = LocalFileFetcher().MakeBoard(database.leaderboardsData["daily_us_star_crown"]);
    // Nobody would score 13.5 and stand second, yet the 4 of Bot Alder is expected there, so that
    // entry has been left out.
    ASSERT_EQ(board.size(), 4u);
    // Halves go to the even neighbour: 25 * 1.5 = 37.5 becomes 38, while 3 * 1.5 = 4.5 becomes 4.
    EXPECT_EQ(board[0].customInfo.score, 38);
    EXPECT_EQ(board[1].customInfo.score, 4);
    EXPECT_EQ(board[2].firebaseId, "bot_Bot Wren");
    EXPECT_EQ(board[3].rank, 4);
    EXPECT_TRUE(board[1].ToString().starts_with("LeaderboardItem: { FirebaseId: bot_Bot Alder, Name: Bot Alder, "));
}

TEST(BotBoards, DailyStarsLeaveNoGapSoThatARankUpComes) {
    TestApp app;
    // A set drops equal totals, so its size tells how many different star counts occur.
    std::set<int> stars;
    const auto take = [&](const Board& board) {
        for (const auto& item : board) stars.insert(item.customInfo.star);
    };
    SharedRunner().RunRoutine(
        LeaderboardServices::Instance()->GetStarLeaderboard("GLOBAL", "daily", false, {app.Owner(), take}, {}));
    // The board must not arrive at once: nothing after 0.25 s, all of it by 0.35 s.
    app.RunSeconds(0.25);
    EXPECT_TRUE(stars.empty());
    app.RunSeconds(0.1);
    // 46 different totals with 45 as the highest cover each number from 0 to 45, given that none
    // is negative. This check also guards the next line, which needs a set that is not empty.
    ASSERT_EQ(stars.size(), 46u);
    EXPECT_EQ(*stars.rbegin(), 45);
}

TEST(LeaderboardRow, ShowsRankStateAndChest) {
    TestApp app;
    // One row serves all cases, so each must also undo what the one before it left, such as the
    // frame of rank 3 when 999 follows.
    const auto row = app.Instantiate<LeaderboardItem>("rankings/leaderboard_row");
    const auto part = [&](const char* path) { return row->Object()->FindChild(path); };
    const struct {
        int rank;
        bool isSelf, isWeekly, isLit, isShare;
        const char* text;
        int state;
    } cases[] = {{1, false, false, false, false, "1", 5},        {3, false, true, false, false, "3", 9},
                 {999, false, true, true, false, "999", 8},      {1200, false, false, false, false, "Top\n37%", 2},
                 {-1, true, false, true, false, "Top\n99%", 12}, {2, true, false, false, true, "Top\n37%", 0},
                 {5, true, true, true, false, "5", 6},           {5, true, true, false, false, "5", 7}};
    LeaderboardItemViewModel model;
    // Stays the same for all cases, yet rank -1 shows 99% instead of 37%. Rank 2 shows the
    // percentage only because that case is a share.
    model.RankPercentage = 0.37f;
    for (const auto& c : cases) {
        model.Rank = c.rank, model.IsSelf = c.isSelf, model.IsWeeklyChallenge = c.isWeekly;
        row->SetLeaderboardItemViewModel(model, c.isShare, c.isLit);
        EXPECT_EQ(part("Place/Number")->GetComponent<Label>()->Text(), c.text);
        EXPECT_EQ(row->GetComponent<navigation::VisualState>()->state(), c.state) << c.rank;
        EXPECT_EQ(part("Avatar/Frame")->IsActive(), c.rank >= 1 && c.rank <= 3);
    }

    int opened = 0;
    app::MessageBus::Instance()->Initialize();
    app::MessageBus::Subscribe(app::MessageBusType::ShowWeeklyChallengeInfo,
                               {app.Owner(), [&](const app::Message&) { ++opened; }});
    // The row has no chest data yet, so this click must send nothing. The subscription already
    // stands, and a message from here would make the count 2.
    row->OnRewardChestButtonClick();
    model.RewardChestData = {Assets::Load<Sprite>("rankings/chest_gold"), app::MessageBusType::ShowWeeklyChallengeInfo};
    row->SetLeaderboardItemViewModel(model, false, false);
    row->OnRewardChestButtonClick();
    app.RunSeconds(0.1);
    EXPECT_TRUE(part("Chest")->IsActive());
    EXPECT_EQ(opened, 1);
}

}  // namespace
}  // namespace rankings
