#include "rankings/songs/LevelRankingService.h"

#include "assets/files/FileUtilities.h"
#include "engine/data/Settings.h"
#include "engine/device/CloudFunctions.h"
#include "engine/device/Device.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/OwnPlayer.h"
#include "rankings/friends/LeaderBoardHome.h"
#include "rankings/songs/BoardSharing.h"
#include "social/share/ShareRecords.h"

namespace rankings {
namespace {

class FriendsRanking : public testing::Test {
protected:
    FriendsRanking() {
        Device().reachability = Reachability::Local;
        player::PlayerDataService::Instance()->Init();
        // Without an id his row would be dropped from every list.
        OwnProfile().facebook_id = "me";
    }
    // Takes back the clock that the cache test sets, so that later tests do not run on its dates.
    ~FriendsRanking() override { WallClock::Use({}); }

    // Friend n has 100 * n in song "1", and something in each further song.
    void Befriend(int friends, int songs) {
        auto data = Json::Object();
        for (int n = 1; n <= friends; ++n) {
            auto& record = data.Set(ToText(n), Json::Object({{"id", ToText(n)}}));
            for (int song = 1; song <= songs; ++song)
                record.Edit("new_rank").Set(ToText(song), Json::Object({{"score", 100 * n}}));
        }
        dynamic_cast<CloudFunctionsStandIn&>(CloudFunctions::Current())
            .Answer("QueryLevelRankFriendsInParse", [data](const Json&) { return Json::Object({{"data", data}}); });
    }
    void Sync() {
        // Stays empty until the callback comes, which keeps a failed sync apart from one that has
        // not ended.
        std::optional<bool> hasWorked;
        service->SyncNewFromServer({service, [&](bool outcome) { hasWorked = outcome; }});
        ASSERT_TRUE(app.RunUntil([&] { return hasWorked.has_value(); }));
        // The cache file is written by a worker, which gets a little time here before a test goes
        // on.
        app.RunSeconds(0.1);
    }

    TestApp app;
    Ref<LevelRankingService> service = LevelRankingService::Instance();
};

TEST_F(FriendsRanking, OnlyAResultThatMovesHimUpPassesSomebody) {
    service->Initial();
    service->AddorUpdateMeScore("1", 0, 1, 50);
    EXPECT_EQ(service->GetRankMeBySong("1"), -1) << "the friends have not come yet";
    Befriend(3, 1);
    Sync();
    // The friends have 300, 200 and 100. With 50 he is last and has nobody below; 250 puts him
    // above friend 2; 260 does not move him; 10 does not lower his best; 900 puts him above friend
    // 3.
    for (const auto& [score, rank, passed] :
         {std::tuple{50, 3, ""}, {250, 1, "2"}, {260, 1, ""}, {10, 1, ""}, {900, 0, "3"}}) {
        service->AddorUpdateMeScore("1", 0, 1, score);
        const auto below = service->GetYouBeatPlayerBySong("1");
        EXPECT_EQ(service->GetRankMeBySong("1"), rank) << score;
        EXPECT_EQ(below ? below->player_id : "", passed) << score;
    }
}

TEST_F(FriendsRanking, ASongThatEndsBeforeTheFriendsHaveComeCounts) {
    Befriend(3, 1);
    service->SyncNewFromServer();
    // Saved after the query was sent, so it can count only because the player's row is loaded
    // again when the answer comes. His 250 then stands behind the 300 of friend 3.
    OwnProfile().SetSongData("1", MakeShared<player::PlayerSongModel>(player::PlayerSongModel{.id = 1, .score = 250}));
    ASSERT_TRUE(app.RunUntil([&] { return service->IsSyncFinish(); }));
    EXPECT_EQ(service->GetRankMeBySong("1"), 1);
}

TEST_F(FriendsRanking, ARebuildTakesAHundredAndOneEntriesAFrame) {
    Befriend(25, 10);
    service->SyncNewFromServer();
    // A set, because the same size is seen in many frames while waiting and sorting.
    std::set<size_t> seen;
    ASSERT_TRUE(app.RunUntil([&] {
        size_t entries = 0;
        for (const auto& [id, song] : service->infoAllSong.DicSong()) entries += song->listPlayer.size();
        seen.insert(entries);
        return service->IsSyncFinish();
    }));
    // 25 friends with 10 songs make 250 entries: none before the answer, then 101, 202 and the
    // rest.
    EXPECT_EQ(seen, (std::set<size_t>{0, 101, 202, 250}));
}

TEST_F(FriendsRanking, TheCacheServesForTwoDaysAndOfflineForGood) {
    const auto setDay = [](int day) {
        WallClock::Use({[=] { return DateTime(2027, 3, day, 12); }, [](DateTime) { return Span(); }});
    };
    setDay(1);
    Befriend(3, 1);
    Sync();
    const auto friendsOn = [&](int day, bool isOnline) {
        setDay(day);
        Device().reachability = isOnline ? Reachability::Local : Reachability::None;
        // While the row exists OnLoadLocal returns at once, so this lets the cache be read again.
        service->playerMe = nullptr;
        service->Initial();
        return service->infoAllSong.GetListPlayerBySongId("1").size();
    };
    // The file dates from 1 March. The 3rd is its last day online, and reading it must not renew
    // the date, or the 4th would still find three friends.
    EXPECT_EQ(friendsOn(3, true), 3u);
    EXPECT_EQ(friendsOn(4, true), 0u);
    EXPECT_EQ(friendsOn(20, false), 3u);
    // The date is good again on the 1st, but text that cannot be decoded into records leaves the
    // store empty.
    assets::FileUtilities::SaveFile("rubbish", "LocalRankCache");
    EXPECT_EQ(friendsOn(1, true), 0u);
}

TEST_F(FriendsRanking, AFailedQueryIsTold) {
    // No answer was prepared, so there are no records to read and the sync ends in failure.
    Sync();
    EXPECT_TRUE(service->IsFailSyncData() && !service->IsSyncFinish());
}

TEST_F(FriendsRanking, AllSongsCanBeOrderedInOneGo) {
    Befriend(3, 2);
    Sync();
    const auto friends = service->infoAllSong.GetAllFriendByList();
    // Emptied so that whatever is found below was entered by the call under test.
    service->infoAllSong.DicSong().Clear();
    service->playerMe->new_rank->Set("2", {.score = 250});
    service->UpdateNewRankingData(friends);
    // He has a result in song 2 only, where 250 puts him behind 300; in song 1 he has no place.
    EXPECT_EQ(std::pair(service->GetRankMeBySong("1"), service->GetRankMeBySong("2")), std::pair(-1, 1));
    // His own row joined just the list that was passed in, not the stored friends.
    EXPECT_EQ(service->infoAllSong.GetAllFriend().Count(), 3u);
}

TEST_F(FriendsRanking, TestersAreAskedForAndThePushIdsAreKept) {
    std::vector<std::string> asked;
    dynamic_cast<CloudFunctionsStandIn&>(CloudFunctions::Current())
        .Answer("QueryLevelRankFriendsInParse", [&](const Json& parameters) {
            for (const auto& id : parameters["friends_id"].Items()) asked.push_back(id.Text());
            return Json::Object();
        });
    service->AddFriendTester({"a", "b"});
    service->QueryLevelRankFriendsInParse({"b", "c"});
    app.RunSeconds(0.2);
    // The tester b is also among the friends and is asked for once; a comes behind them.
    EXPECT_EQ(asked, (std::vector<std::string>{"b", "c", "a"}));
    EXPECT_TRUE(service->GetListFriends().empty()) << "the account's own";

    service->IdsAvailable("user", "token");
    EXPECT_EQ(OwnProfile().one_signal_user_id.value_or("") + " " + OwnProfile().one_signal, "user token");

    const LogLines log;
    for (const bool isTold : {true, false}) {
        service->SetDebugLocal(isTold);
        assets::FileUtilities::DeleteFile("LocalRankCache");
        service->LoadLocalFromCache();
    }
    // The file is missing both times, but only the round with the setting on may log it.
    EXPECT_EQ(log.Count("Khong co du lieu local phan ranking level"), 1);
}

TEST_F(FriendsRanking, SharesAndPanelsShowHisNeighbours) {
    struct Case {
        int count, place;  // 0: he is not on the board
        std::vector<int> shared;
        int indexMe;
        std::vector<int> panel;
    };
    // As fifth of ten he is shared with 6 and 4, and his index 2 is the middle of the three, while
    // the panel lists 4, 5, 6. A board of one still shares three ranks, though the panel has one
    // row. Off a board of 100 he is shared as 500 with the last two, and the panel stays empty.
    for (const auto& c : {Case{3, 1, {1, 2, 3}, 1, {1, 2, 3}}, Case{1, 1, {1, 2, 3}, 1, {1}},
                          Case{2, 2, {1, 2, 3}, 2, {1, 2}}, Case{10, 5, {5, 6, 4}, 2, {4, 5, 6}},
                          Case{10, 10, {10, 9, 8}, 3, {8, 9, 10}}, Case{100, 0, {500, 100, 99}, 3, {}}}) {
        AllSongRanking::Players players;
        for (int rank = 1; rank <= c.count; ++rank) {
            const auto player = players.emplace_back(MakeShared<OnePlayerRankingData>());
            player->id = rank == c.place ? "me" : ToText(rank);
            // The level repeats the rank, so that the panel's rows can be told apart by it.
            player->level = rank;
        }
        // The rank of 500 shows up only in the case where he is not on the board.
        const auto request = BoardShare({}, EntriesOf(players), BoardEntry{.id = "me", .rank = 500});
        std::vector<int> shared, panel;
        for (const auto& row : request.rawDataUser) {
            shared.push_back(row.rank);
            EXPECT_EQ(row.fbId.has_value(), row.me) << "nobody else's id is given away";
        }
        int myrank = 0;
        Shared<OnePlayerRankingData> me;
        for (const auto& player : LeaderBoardHome::GetListUserAroundMe(players, myrank, me))
            panel.push_back(player->level);
        EXPECT_EQ(std::tie(shared, request.indexMe, panel, myrank), std::tie(c.shared, c.indexMe, c.panel, c.place));
    }
}

}  // namespace
}  // namespace rankings
