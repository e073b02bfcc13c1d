/*
 * Checks that a player's profile survives being saved and loaded, and that finished songs change
 * it as expected. The first tests go through WriteRecord and ReadRecord, including a profile in an
 * older layout, and later ones call the profile's methods directly. The fixture at the end feeds
 * song results into UpdateSongDataScore and collects the level-up messages they cause. The case
 * tables run on a single profile, so a row starts from what the rows before it have left, and
 * their order matters.
 */
#include "app/MessageBus.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/MultiplierSystem.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Record.h"
#include "engine/testing/TestApp.h"
#include "player/PlayModes.h"
#include "player/profile/PlayerDataRecords.h"
#include "songs/catalogue/ConfigSongData.h"

namespace player {
namespace {

// The flag decides where a song's count begins: a first entry added with false stands at 0, one
// added with true at 1. The second Add of song 4 then moves it from 0 to 1. A song that was never
// added gives -1, which keeps it apart from one that stands at 0.
TEST(PlayerDataRecords, CountersGrowFromTheirFirstEntry) {
    ListSongEndlessInfo endless;
    endless.Add(4, false);
    EXPECT_EQ(endless.GetTotalPlay(4), 0);
    endless.Add(4, false);
    endless.Add(6, true);
    EXPECT_EQ(endless.GetTotalPlay(4), 1);
    EXPECT_EQ(endless.GetTotalPlay(6), 1);
    EXPECT_EQ(endless.GetTotalPlay(5), -1);

    // UpdateView puts item 9 at 3 and AddView makes that 4. AddView also creates a missing entry,
    // so item 2 starts at 1. Asking for the views of item 1 gives 0 without creating an entry,
    // which is why GetItemData still returns null afterwards.
    SpecialSongData special;
    special.UpdateView(9, 3);
    special.AddView(9);
    special.AddView(2);
    EXPECT_EQ(special.GetViewItemData(9), 4);
    EXPECT_EQ(special.GetViewItemData(2), 1);
    EXPECT_EQ(special.GetViewItemData(1), 0);
    EXPECT_EQ(special.GetItemData(1), nullptr);
}

// Written, read into a new one and written again.
template <class T>
void ExpectSameThroughJson(const T& record, std::string_view part) {
    // The two texts are compared rather than the two records, so T needs no equality operator. A
    // member missing from both writing and reading would not show up that way, so the caller also
    // names a part that the first text must contain.
    const auto text = WriteRecord(record);
    EXPECT_NE(text.find(part), text.npos) << text;
    T back;
    // A failure here leaves only this helper; the calling test carries on with its next line.
    ASSERT_TRUE(ReadRecord(text, back)) << text;
    EXPECT_EQ(WriteRecord(back), text);
}

TEST(PlayerDataRecords, GoThroughJson) {
    QuestPack quests;
    quests.quests = {{.packId = 3, .questType = QuestType::Reach3Stars, .requirement = 2.5f, .valueForQuest = "17"}};
    quests.quests[0].rewards = {QuestRewardType::SHIELD, 2};
    // The quest type is stored as its number, 21 for Reach3Stars, so giving the enumerator another
    // value would change the meaning of quests already saved.
    ExpectSameThroughJson(quests, R"("questType":21)");

    PlayerDataModel profile;
    profile.SetCoin(30);
    profile.currentQuests = MakeShared<QuestPack>(quests);
    profile.sotdList.Set(4, "17|abc");
    profile.song_buy.Set("17", 638000000000000000);
    profile.SaveSongCheckpoint("17", 800, 1);
    profile.SongData().Set("17", MakeShared<PlayerSongModel>(PlayerSongModel{.id = 17, .star = 3, .score = 900}));
    profile.ShopData();
    profile.BattleModeRanking()->allAvatar = {"a", "b"};
    profile.SyncLocalData()->GetRewardSongData()->SongRewardedNew = {{17, "abc"}};
    profile.GiveAwayRewardsData.CooldownDate = DateTime(2025, 6, 2);
    profile.AppShortcutReturnData.launchedType = LaunchedType::Mission;
    profile.SetFirstDateSOTD(DateTime(2025, 6, 2));
    // These calls pin how different kinds of value are stored: the integer key 4 becomes the text
    // "4", a date is written month first with a twelve-hour clock, and a text that was not set is
    // written as null instead of being left out.
    ExpectSameThroughJson(profile, R"("coin":30)");
    ExpectSameThroughJson(profile, R"("sotdList":{"4":"17|abc"})");
    ExpectSameThroughJson(profile, R"("firstDateSOTD":"6/2/2025 12:00:00 AM")");
    ExpectSameThroughJson(profile, R"("appsflyer_id":null)");

    CloudLoginResult answer;
    answer.data = MakeShared<PlayerDataModel>(profile);
    ExpectSameThroughJson(answer, R"("is_new":false)");
}

// A member that is renamed or forgotten would be lost to every player and to the cloud.
TEST(PlayerDataModel, GivesBackAllThatASavedProfileHolds) {
    // The values differ from a new profile's wherever possible, so that a member that is not read
    // shows up as a difference. Some have to agree with each other: IdToString, Star, Crown and
    // Score inside a song repeat its id, star, crown and score, because they are worked out when
    // writing and ignored when reading.
    const auto saved = ReadJson(R"({
        "is_need_save": true, "is_need_sync": true, "questCycle": 2, "multiplier": 3, "huntingWord": "LAMP",
        "AppShortcutReturnData": {"launchedType": 2, "completed": true, "currentSongCount": 1, "targetSongToReward": 3,
            "lastSongCountShowInPopup": 1, "adsShowedFirstTime": true, "check2ndTime": true},
        "GiveAwayRewardsData": {"CountSongStart": 8, "ShowedCount": 1, "DeclineDayCount": 2, "CooldownDate": null,
            "LastSongIndex": 4, "LastThemeIndex": 5},
        "currentQuests": {"quests": [{"packId": 1, "questType": 14, "requirement": 2, "rewards": {"type": 4, "quantity": 2},
            "count": 1, "valueForQuest": "chopin"}], "previousPack": 3},
        "inventory": {"boostShield": 1, "boostCheckpoint": 2, "boostMultiplier": 3, "infShield": 4, "infCheckpoint": 5,
            "infMultiplier": 6},
        "huntedLetters": ["L", "A"], "countCycleWordHunt": 5, "claimedWordHunts": [1, 2],
        "wordHuntLastCycleTime": "6/2/2025 1:00:00 PM", "sotdList": {"4": "17|abc"}, "firstDateSOTD": "6/2/2025 12:00:00 AM",
        "tutorial2Step": 2, "isQuestTutDone": true, "lastNewSongPlayed": "a", "last3StarsPlayed": "b",
        "userFirstPlayDate": "6/1/2025 12:00:00 AM", "index_update": 9, "tournament_id": "t", "crownsTournament": 4,
        "crownsOldTournament": 5, "claimedPersonalReward": 1, "oldClaimedPersonalReward": 2, "first_score": 700,
        "tournamentUsername": "Ada", "appsflyer_id": "af",
        "listSongPlayed": [{"songID": 17, "lykID": "abc", "lastTimePlayed": 1750000000}],
        "listSongPlayedKid": [{"songID": 18, "lykID": "", "lastTimePlayed": 5}], "favorite": ["17"], "favoriteKid": ["18"],
        "demographicData": {"1": "x"}, "kidModeAvatarId": 2, "kidProfileName": "Bo", "dailyMix_ListSongPlayed": [17],
        "dailyMix_ListSong": [18], "device_id": "d", "device_sync_name": "e", "facebook_id": "1", "facebook_name": "2",
        "facebook_firstName": "3", "facebook_middleName": "4", "facebook_lastName": "5", "facebook_location": "6",
        "birth_day": "7", "email": "8", "device_model": "9", "device_name": "10", "device_os": "11", "country": "de",
        "username": "Ada", "avatarId": "avatar_2", "isCreated": true, "unlockedAvatars": {"avatar_9": "avatar_9"},
        "account_type": "apple", "linked_accounts": {"apple": {"type": "apple", "facebook_id": "", "account_id": "5",
            "name": "Ada", "email": "a@b"}},
        "total_friend": 3, "one_signal": "o", "one_signal_user_id": "p", "push_id": "q", "coin": 30, "coin_achive": 90,
        "ruby": 12, "total_ruby": 40, "rubies_achive": 41, "rubies_spend": -29, "level": 6, "exp_next_level": 7,
        "levelNew": 8, "xp": 9, "IsMigrated": true, "gacha_key": 2, "elo_system": 120, "online_win": 3, "online_lose": 4,
        "last_time_disconnect": 638000000000000000, "last_login": 1750000001, "song_data": null,
        "new_song_data": {"17": {"id": 17, "star": 3, "crown": 1, "score": 900, "Accuracy": 97.5, "scoreMult": 1800,
            "numAdsCheckPoint": 1, "unlockMethod": 6, "songUnlockType": "video", "lykId": "abc", "isFavourite": true,
            "isWatchRewarded": true, "highScoreCount": 2, "playedCount": 5, "played": true, "IdToString": "17", "Star": 3,
            "Crown": 1, "Score": 900}},
        "song_data_kid": {}, "songCheckpointsMap": {"17": {"songId": "17", "score": 500, "star": 2}},
        "songCheckpointsMapKid": {"18": {"songId": "18", "score": 5, "star": 1}}, "song_buy": {"17": 638000000000000000},
        "songpack_buy": {"2": 638000000000000001}, "last_song_played_id": "17", "last_song_played_id_new": "17|abc",
        "count_free_song_played_continues": 4, "is_user_in_offer_song_pack_reward": true,
        "lastTimeClaimSongPackReward": 638000000000000002, "numDayClaimSongPackReward": 1, "level_reward_claimed": [2, 4],
        "sync_local_data": {"current_game_time": 638000000000000003, "songFirstPlayed": ["abc"],
            "muteUser": {"listUserIdMuted": ["u"]},
            "countVideoAdsSongUnlock": {"listWatched": [{"id": 17, "videoWatchedCount": 2}]},
            "shopData": {"currentTileId": 102, "currentThemeId": 202, "shopItemProgress": [{"itemId": 1, "progressAmount": 2}]},
            "wordHuntReward": true, "wordHuntCycle": 2, "CurrentSongShard": 3, "CurrentDailyShard": 4,
            "LastDate": "2025-06-02T00:00:00.0000000",
            "battleModeRanking": {"curRank": 1, "curSeason": 2, "curPoints": 3, "total_battle": 4, "total_win": 5,
                "curAvatarType": "a", "curAvatarFrameType": "b", "allAvatar": ["a"],
                "history": [{"season": 1, "rank": 2, "claimed": true}],
                "battleRankingTrace": {"isPlayed": true, "lastTimePlayed": 6}},
            "RewardSongData": {"CurrentWatched": 1, "CurrentDailyClaim": 2, "DayOfYear": 3, "Year": 2025,
                "SongRewarded": [4], "SongRewardedNew": [{"id": 17, "lykId": "abc"}]},
            "CountVideoAdsSongUnlock": {"listWatched": [{"id": 17, "videoWatchedCount": 2}]}},
        "countAlbums": {"2": 1}, "countArtist": {"chopin": 2}, "countGenre": {"classic": 3}, "cacheRatingPopupCount": 1,
        "ratingPopupShowCount": 2, "dailyRewardAds": {"timeCache": 638000000000000004, "isActive": true, "realActive": true},
        "dailyRewardNormal": {"timeOpen": 638000000000000005, "currentClaimed": 3, "claimed": true, "loop": true},
        "ratingPopupCount": 3
    })");
    ASSERT_TRUE(saved);
    PlayerDataModel profile;
    ASSERT_TRUE(ReadRecord(*saved, profile));
    const auto written = ReadJson(WriteRecord(profile));
    // Both directions are needed. This loop finds a saved member that is lost or changed; the next
    // one finds a member the profile writes but the text above lacks, so a new member of
    // PlayerDataModel fails the test until it is added there.
    for (const auto& [name, value] : saved->Members())
        EXPECT_TRUE((*written)[name] == value) << name << (*written)[name].Write();
    for (const auto& [name, value] : written->Members()) EXPECT_TRUE(saved->Has(name)) << name;
}

// Covers input that must not make reading fail: songs as a list of Key and Value pairs, a key that
// appears twice, an unknown member, a null list and a number given as text.
TEST(PlayerDataModel, ReadsWhatOlderGamesHaveSaved) {
    TestApp game;
    const auto profile = ReadRecord<PlayerDataModel>(R"({
        "song_data": [{"Key": "17", "Value": {"id": 17, "star": 2, "score": 5}}, {"Key": "17", "Value": {"id": 17}}],
        "last_song_played_id": "77", "elo_system": 0, "is_this_known": [1], "favorite": null, "level": "4",
        "ratingPopupCount": 9
    })");
    ASSERT_TRUE(profile);
    // The result of reading is const, and the setter further down needs a profile it can change.
    auto copy = *profile;
    // Song 17 is listed twice, the second time without stars. The 2 stars of the first entry must
    // survive that.
    EXPECT_EQ(copy.SongStarAndCrownCount("17"), 2);
    // A stored rating of 0 is answered with 100, the value a player starts from.
    EXPECT_EQ(copy.Elo_system(), 100);
    EXPECT_EQ(copy.level, 4);
    EXPECT_EQ(copy.coin, 0);
    // Only the old last_song_played_id is present, so its text "77" is turned into the id. Once a
    // new id has been set, that one is used instead.
    EXPECT_EQ(copy.LastSongPlayNewID()->id, 77);
    copy.SetLastSongPlayNewID({{123, "abc"}});
    EXPECT_EQ(copy.LastSongPlayNewID()->lykId, "abc");

    const auto saved = ReadJson(WriteRecord(copy));
    // The old list is written back as null and its songs appear under new_song_data, so the same
    // song is not stored in both layouts.
    EXPECT_TRUE(saved->Has("song_data") && (*saved)["song_data"].IsNull());
    EXPECT_EQ((*saved)["new_song_data"]["17"]["Star"].Int(), 2);
    // The 9 that was read is not kept. The full profile above writes 3 beside popup counts of 1
    // and 2; here both counts are absent and 0 is written.
    EXPECT_EQ((*saved)["ratingPopupCount"].Int(-1), 0);

    // A song stored as null must be skipped by the totals, leaving the single star of song 4.
    const auto holes =
        ReadRecord<PlayerDataModel>(R"({"new_song_data": {"3": null, "4": {"star": 1}}, "ratingPopupCount": 1})");
    EXPECT_EQ(PlayerDataModel(*holes).GetTotalStar(), 1);
}

TEST(PlayerDataModel, KeepsTheBestCheckpointAndTheNewestSongs) {
    PlayerDataModel profile;
    // Stars decide before score. With 2 stars and 500 kept, 400 at equal stars loses, and so does
    // 900 with 1 star. Force replaces the checkpoint regardless, and then 3 stars with only 100
    // beat the forced 1 star with 900.
    const struct {
        int star, score;
        bool force;
        int keptStar, keptScore;
    } cases[] = {
        {2, 500, false, 2, 500}, {2, 400, false, 2, 500}, {1, 900, false, 2, 500},
        {1, 900, true, 1, 900},  {3, 100, false, 3, 100},
    };
    for (const auto& [star, score, force, keptStar, keptScore] : cases) {
        profile.SaveSongCheckpoint("7", score, star, force);
        EXPECT_EQ(profile.GetSongCheckpoint("7")->star, keptStar);
        EXPECT_EQ(profile.GetSongCheckpoint("7")->score, keptScore);
    }
    // A checkpoint asks for a local save but not for a sync with the cloud.
    EXPECT_TRUE(profile.is_need_save && !profile.is_need_sync);

    // The times are out of order on purpose, so that sorting and cutting to 120 are both tested.
    // Song 125 is the newest, since 125 % 7 is 6 and its time is 6125. The ten oldest are the
    // multiples of 7 from 0 to 63, which leaves song 70 with time 70 at the end.
    for (int i = 0; i < 130; ++i) profile.listSongPlayed.push_back({i, "", i % 7 * 1000 + i});
    EXPECT_EQ(profile.ListSongPlayed().size(), 120u);
    EXPECT_EQ(profile.ListSongPlayed().front().songID, 125);
    EXPECT_EQ(profile.ListSongPlayed().back().lastTimePlayed, 70);
}

TEST(PlayerDataModel, ANewFavouriteIsToldOnce) {
    TestApp game;
    app::MessageBus::Instance()->Initialize();
    int told = 0;
    app::MessageBus::Subscribe(app::MessageBusType::FavoriteChanged,
                               {game.Owner(), [&](const app::Message&) { ++told; }});
    const auto song = MakeShared<songs::ConfigSongDataItem>();
    song->lykID = "abc";
    PlayerDataModel profile;
    // The result tells whether the song has newly become a favourite, not whether something
    // changed: repeating the call gives false, and so does the removal below, although that one
    // alters the profile.
    EXPECT_TRUE(profile.SetFavorite(song, true, "home"));
    EXPECT_FALSE(profile.SetFavorite(song, true, "home"));
    EXPECT_TRUE(profile.IsFavorite("abc"));
    // Cleared so that the check below proves that the removal itself asks for a save.
    profile.is_need_save = false;
    EXPECT_FALSE(profile.SetFavorite(song, false, "home"));
    EXPECT_TRUE(profile.is_need_save);
    EXPECT_FALSE(profile.IsFavorite("abc"));
    game.Step();
    // One message for adding and one for removing; the repeated call sends none. The count is read
    // after a frame has run, so messages delivered during that frame are included.
    EXPECT_EQ(told, 2);
}

// An account type can be linked once, whatever the id. Unlinking needs both type and id to match,
// so a wrong id or an empty type removes nothing, and afterwards the type is free for another
// account.
TEST(PlayerDataModel, LinksOneAccountOfAKindAndUnlinksOnlyThatOne) {
    PlayerDataModel profile;
    EXPECT_TRUE(profile.AddLinkAccount({.type = "apple", .account_id = "5"}));
    EXPECT_FALSE(profile.AddLinkAccount({.type = "apple", .account_id = "6"}));
    EXPECT_FALSE(profile.RemoveLinkAccount("apple", "6") || profile.RemoveLinkAccount("", "5"));
    EXPECT_TRUE(profile.RemoveLinkAccount("apple", "5"));
    EXPECT_TRUE(profile.AddLinkAccount({.type = "apple", .account_id = "6"}));
}

TEST(ItemInventory, TimedBoostsRunOut) {
    TestApp game;
    ItemInventory items{.infShield = 1, .infCheckpoint = 9};
    // Each frame takes its own duration off the boosts, so the step has to come first. The 120
    // frames add up to about 2 seconds: 9 falls to about 7, while 1 runs out halfway and then
    // stays at 0 instead of going negative.
    for (int frame = 0; frame < 120; ++frame) game.Step(), items.ReduceBuffDuration();
    EXPECT_EQ(items.infShield, 0);
    EXPECT_NEAR(items.infCheckpoint, 7, 0.05);
}

// ---- results

class ResultsTest : public testing::Test {
protected:
    // The members are already constructed when this body runs, so the subscription can use the
    // game's owner and the callback can fill levels through this.
    ResultsTest() {
        app::MessageBus::Subscribe(app::MessageBusType::UserLevelChanged,
                                   {game.Owner(), [this](const app::Message& message) {
                                        levels.push_back(message.data.Get<LevelUpVFXData>()->NewLevel);
                                    }});
    }
    // Clears the save flag first, so that a test can tell whether this result set it again. Crown
    // comes before star here, the reverse of their order in PlayerSongModel. Songs finished
    // through this helper share the content id "abc".
    UpdateSongDataResult Finish(int id, int crown, int star, int score) {
        profile.is_need_save = false;
        return profile.UpdateSongDataScore(id, crown, star, score, false, "abc");
    }

    TestApp game;
    PlayerDataModel profile;
    std::vector<int> levels;
};

TEST_F(ResultsTest, RaiseTheRecordAndGiveExperience) {
    // A result counts as new when stars, crowns or score improve, so the fourth row is new with
    // 850 although 900 stays the kept score. Stars, crowns and score are kept separately, each at
    // its best. In the last row RepeatedStar is 3 although only 2 stars came with the crown.
    const struct {
        int crown, star, score;
        bool isNew;
        int newStar, repeatedStar, newCrown, gained, keptScore;
    } cases[] = {
        {0, 1, 800, true, 1, 0, 0, 10, 800},    // the first time
        {0, 1, 700, false, 0, 1, 0, 5, 800},    // nothing new is worth something, too
        {0, 3, 900, true, 2, 1, 0, 25, 900},    // new stars
        {1, 3, 850, true, 0, 3, 1, 35, 900},    // a crown
        {1, 2, 1000, true, 0, 3, 0, 20, 1000},  // a better score alone
    };
    // A level this high needs 6000 experience, far more than the 95 the rows give together. No
    // level-up takes experience away, so the difference in xp is exactly what a row gained.
    profile.levelNew = 99;
    for (const auto& one : cases) {
        SCOPED_TRACE(one.score);
        const int before = profile.xp;
        const auto result = Finish(17, one.crown, one.star, one.score);
        EXPECT_EQ(result.IsNewHighScore, one.isNew);
        EXPECT_EQ(result.NewStar, one.newStar);
        EXPECT_EQ(result.RepeatedStar, one.repeatedStar);
        EXPECT_EQ(result.NewCrown, one.newCrown);
        EXPECT_EQ(profile.xp - before, one.gained);
        EXPECT_EQ(profile.GetPlayerSongData("17")->score, one.keptScore);
        EXPECT_TRUE(profile.is_need_save);
    }
    // Only a better score on a song already marked as played raises highScoreCount, so the
    // improvements in the table above have left it at 0 and this one makes it 1.
    profile.MarkSongPlayed("17");
    Finish(17, 0, 0, 2000);
    EXPECT_EQ(profile.GetPlayerSongData("17")->highScoreCount, 1);
    EXPECT_EQ(profile.first_score, 2000);

    // Song 17 was finished with the same content id and holds 3 stars. Finding 1 star here shows
    // that id 0 has a record of its own.
    Finish(0, 0, 1, 10);  // a song that only its content id tells apart
    EXPECT_EQ(profile.GetPlayerSongData(0, "abc")->star, 1);
}

TEST_F(ResultsTest, CountWithoutTheMultiplier) {
    // The multiplier takes effect only through this variant and its setting, so both have to be in
    // place before the first result arrives.
    const auto variant = MakeShared<config::AbTestModel>();
    variant->abName = "AB_NEXT_EVOLUTION";
    variant->listData = {R"({"isUsingMultiplier": true})"};
    config::AbtestController::Instance()->listAllAbtestModel.push_back(variant);
    config::MultiplierSystem::Instance()->BoostedMultiplier = 2;
    Finish(17, 0, 1, 3000);
    EXPECT_FALSE(Finish(17, 0, 1, 2900).IsNewHighScore);
    // With a boost of 2 the score is stored as a third, 3000 becoming 1000, while scoreMult keeps
    // the number as it was played. The later 2900 stays below either way and is no new high score.
    EXPECT_EQ(profile.GetPlayerSongData("17")->score, 1000);
    EXPECT_EQ(profile.GetPlayerSongData("17")->scoreMult, 3000);
}

TEST_F(ResultsTest, LiftThePlayerOverSeveralLevelsAtOnce) {
    profile.levelNew = 5;
    profile.xp = 40;
    Finish(1, 2, 3, 1);
    EXPECT_EQ(profile.levelNew, 6);
    EXPECT_EQ(profile.xp, 60);
    // One level gained sends one message, carrying the level reached.
    EXPECT_EQ(levels, std::vector{6});

    profile.levelNew = 98;
    // Song 1 already has 3 stars, so this weaker result gives the 5 for nothing new and makes
    // 12050. Levels 98 and 99 take 6000 each and level 100 takes the last 50, which ends at level
    // 101 with exactly 0 left.
    profile.xp = 6000 + 6000 + 45;
    Finish(1, 0, 1, 1);
    EXPECT_EQ(profile.levelNew, 101);  // from 100 on each level takes 50
    EXPECT_EQ(profile.xp, 0);
    EXPECT_EQ(levels.back(), 101);
    EXPECT_EQ(profile.NextLevelXP(), 50);
}

TEST_F(ResultsTest, AddUpToTotals) {
    EXPECT_EQ(profile.GetTotalRanking(), 100);
    // Out of range on purpose: the totals count at most 3 stars and 3 crowns for a song. The score
    // of -1 below neither lowers the total score nor counts as a song played.
    profile.SetSongData("1", MakeShared<PlayerSongModel>(PlayerSongModel{.id = 1, .star = 4, .crown = 5, .score = 7}));
    profile.SetSongData("2", MakeShared<PlayerSongModel>(PlayerSongModel{.id = 2, .score = -1}));
    EXPECT_EQ(profile.GetTotalStar(), 3);
    EXPECT_EQ(profile.GetTotalCrown(), 3);
    EXPECT_EQ(profile.GetTotalScore(), 7);
    EXPECT_EQ(profile.GetTotalUniqueSongPlayed(), 1);
    EXPECT_EQ(profile.GetTotalRanking(), 30100);

    profile.MigrateToNewLevelSystem();
    // The migration counts all five crowns, unlike GetTotalCrown, but only three of the four
    // stars. Of the 65 experience, 50 pay for the step to level 2 and 15 remain.
    EXPECT_EQ(profile.levelNew, 2);  // 15 for three stars and 50 for five crowns
    EXPECT_EQ(profile.xp, 15);

    const auto holder = config::ConfigManager::Instance();
    // The setting alone changes nothing: without a catalogue to compare with, no song is treated
    // as removed.
    holder->configs->ENABLE_REMOVE_OLDSONGS = true;
    EXPECT_EQ(profile.GetTotalRanking(), 30100);  // there is no catalogue
    const auto catalogue = MakeShared<songs::ConfigSongData>();
    catalogue->records = {MakeShared<songs::ConfigSongDataItem>()};
    // The catalogue knows only song 2, which adds nothing to the ranking. Song 1 no longer counts,
    // so the ranking falls back to the 100 of an empty profile, but its record is kept.
    catalogue->records[0]->id = 2;
    holder->SetConfigSongData(catalogue);
    EXPECT_EQ(profile.GetTotalRanking(), 100);
    EXPECT_EQ(profile.PlayerSongCount(), 2);  // the catalogue may be another one tomorrow
}

}  // namespace
}  // namespace player
