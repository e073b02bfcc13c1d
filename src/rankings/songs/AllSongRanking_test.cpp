/*
 * Checks the order of song lists, the player's own updates, the ranking of friends and the reading
 * of ranking records from JSON. Each test sets up its own TestApp and, where it needs one, a store
 * filled by hand. The friends' test also prepares LevelRankingService, because the store takes the
 * player from there.
 */
#include "rankings/songs/AllSongRanking.h"

#include "config/AbtestController.h"
#include "config/remote/AbTestRecords.h"
#include "engine/data/Record.h"
#include "engine/testing/TestApp.h"
#include "rankings/songs/LevelRankingService.h"

namespace rankings {
namespace {

Shared<InfoPlayerInSong> Result(const char* name, int score, int crown, int star, int scoreMult = 0,
                                int multiplier = 1) {
    // The record takes crown and star before score, unlike this helper, and the name serves as the
    // id too.
    return MakeShared<InfoPlayerInSong>(name, name, crown, star, score, scoreMult, multiplier, 1, "us");
}

std::string NamesOf(const SongPlayers& list) {
    std::string names;
    // The last name is followed by a space as well, so the expected strings end in one.
    for (const auto& entry : list) names += entry->player_name + " ";
    return names;
}

TEST(AllSongRanking, ASongIsOrderedByScoreCrownsStarsAndName) {
    TestApp app;
    AllSongRanking store;
    const SongPlayers players{Result("Three", 900, 1, 3), Result("Amy", 900, 3, 0),  Result("Low", 10, 0, 1, 5000, 5),
                              Result("Four", 900, 1, 0),  Result("Top", 1000, 0, 1), Result("bob", 900, 3, 0)};
    store.DicSong().Set("7", MakeShared<InfoInASong>("7", players));
    // At 900 points the 3 crowns of bob and Amy go before the 1 of Four and Three, and Four
    // without stars goes before Three with 3.
    EXPECT_EQ(NamesOf(store.GetListPlayerBySongId("7")), "Top bob Amy Four Three Low ");
    // Low has a multiplier of 5 while the current one is 1, so it is left out.
    EXPECT_EQ(NamesOf(store.GetListPlayerBySongIdWithCurMult("7")), "Top bob Amy Four Three ");
    EXPECT_TRUE(store.GetListPlayerBySongId("8").empty());

    const auto variant = MakeShared<config::AbTestModel>();
    variant->abName = "AB_NEXT_EVOLUTION";
    variant->listData = {R"({"isUsingMultiplier": true})"};
    config::AbtestController::Instance()->listAllAbtestModel.push_back(variant);
    // Now scoreMult decides first: Low has 5000, and the others all have 0 and keep their order.
    EXPECT_EQ(NamesOf(store.GetListPlayerBySongId("7")), "Low Top bob Amy Four Three ");
}

TEST(AllSongRanking, ThePlayersOwnResultOnlyImproves) {
    TestApp app;
    AllSongRanking store;
    EXPECT_TRUE(store.AddorUpdateMeScore("7", Result("Me", 500, 0, 3)));
    const auto song = store.DicSong().Get("7");
    song->AddOrUpdatePlayer(Result("Rival", 100, 0, 1));
    song->AddOrUpdatePlayer(Result("Rival", 700, 0, 3));
    EXPECT_FALSE(store.AddorUpdateMeScore("7", Result("Me", 400, 0, 2)));
    // Only the crown is better, but it brings its 2 stars along, and the 500 points stay. Sorting
    // then puts Rival's 700 first and the player at 1.
    EXPECT_TRUE(store.AddorUpdateMeScore("7", Result("Me", 400, 1, 2)));
    const auto me = song->listPlayer.at(1);
    EXPECT_EQ(std::tuple(me->score, me->crown, me->star, song->rankMe), std::tuple(500, 1, 2, 1));
    // 800 points pass Rival's 700, so rankMe goes from 1 to 0. The crown stays although this run
    // had none.
    EXPECT_TRUE(store.AddorUpdateMeScore("7", Result("Me", 800, 0, 3)));
    EXPECT_EQ(std::tuple(me->crown, me->star, song->rankMeOld, song->rankMe), std::tuple(1, 3, 1, 0));
}

TEST(AllSongRanking, FriendsAreReadRankedAndSaved) {
    TestApp app;
    // The friend that is null is dropped. For b, the score in new_rank is expected to win over the
    // one in rank.
    const auto answer = ReadRecord<CloudFriendDataResult>(R"({"data": {"gone": null,
        "a": {"id": "a", "totalCrown": 1, "level": 2, "rank": [{"Key": "7", "Value": {"score": 5}}]},
        "b": {"id": "b", "totalCrown": 2, "rank": [{"Key": "7", "Value": {"score": 5}}], "new_rank": {"7": {"score": 6}}}}})");
    ASSERT_EQ(answer->data.Count(), 2u);
    AllSongRanking store;
    store.dicFriend = answer->data;
    store.AddorUpdateMeScore("7", Result("Me", 500, 0, 3));
    const auto saved = ToJson(store);
    // Only lastUpdate and dicFriend are written, so the song added above does not come back.
    EXPECT_EQ(saved.Size(), 2u);
    store = *ReadRecord<AllSongRanking>(saved);
    EXPECT_EQ(store.dicFriend.Get("a")->RankDict().Get("7").score, 5);
    EXPECT_EQ(store.dicFriend.Get("b")->RankDict().Get("7").score, 6);

    EXPECT_EQ(store.GetMeRankInFriendLeaderBoard(), -1);
    const auto me = MakeShared<OnePlayerRankingData>();
    me->id = "me", me->totalCrown = 1, me->level = 2, me->totalStar = 1;
    LevelRankingService::Instance()->Initial();
    LevelRankingService::Instance()->playerMe = me;
    // b leads with 2 crowns. The player equals a in crowns and level but is placed before it, so
    // the list tells apart what the comparer on the next line calls equal.
    EXPECT_EQ(store.GetMeRankInFriendLeaderBoard(), 2);
    EXPECT_EQ(OnePlayerRankingComparer::Compare(*me, *store.dicFriend.Get("a")), 0);
    EXPECT_EQ(store.GetFriendInIndexRank(3)->id, "a");
    EXPECT_FALSE(store.GetFriendInIndexRank(4) || store.GetFriendInIndexRank(0));
}

TEST(RankingRecords, ListsOfTheWorldAreReadWithoutGaps) {
    auto world = *ReadRecord<GlobalRankingData>(
        R"({"data": [{"user_id": "a", "level": 9}, null, {"user_id": "b", "total_crown": 1, "total_star": 5000000000}]})");
    SortBy<GlobalRankingComparer>(world.data);
    ASSERT_EQ(world.data.size(), 2u);
    // b comes first, as its crown outweighs a's level of 9. Its stars need more than 32 bits.
    EXPECT_EQ(world.data[0]->total_star, 5'000'000'000);
    EXPECT_EQ(ReadRecord<SongRankingGlobal>(R"({"data": [null, {"rank": 4}]})")->data.at(0)->rank, 4);
}

}  // namespace
}  // namespace rankings
