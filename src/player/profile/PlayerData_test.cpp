#include "engine/data/Record.h"
#include "player/profile/PlayerDataRecords.h"

namespace player {
namespace {

TEST(PlayerDataRecords, CountersGrowFromTheirFirstEntry) {
    ListSongEndlessInfo endless;
    endless.Add(4, false);
    EXPECT_EQ(endless.GetTotalPlay(4), 0);
    endless.Add(4, false);
    endless.Add(6, true);
    EXPECT_EQ(endless.GetTotalPlay(4), 1);
    EXPECT_EQ(endless.GetTotalPlay(6), 1);
    EXPECT_EQ(endless.GetTotalPlay(5), -1);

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
    const auto text = WriteRecord(record);
    EXPECT_NE(text.find(part), text.npos) << text;
    T back;
    ASSERT_TRUE(ReadRecord(text, back)) << text;
    EXPECT_EQ(WriteRecord(back), text);
}

TEST(PlayerDataRecords, GoThroughJson) {
    QuestPack quests;
    quests.quests = {{.packId = 3, .questType = QuestType::Reach3Stars, .requirement = 2.5f, .valueForQuest = "17"}};
    quests.quests[0].rewards = {QuestRewardType::SHIELD, 2};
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
    ExpectSameThroughJson(profile, R"("coin":30)");
    ExpectSameThroughJson(profile, R"("sotdList":{"4":"17|abc"})");
    ExpectSameThroughJson(profile, R"("firstDateSOTD":"6/2/2025 12:00:00 AM")");
    ExpectSameThroughJson(profile, R"("appsflyer_id":null)");

    CloudLoginResult answer;
    answer.data = MakeShared<PlayerDataModel>(profile);
    ExpectSameThroughJson(answer, R"("is_new":false)");
}

TEST(PlayerDataModel, TakesOverTheRecordsOfOlderProfiles) {
    const auto profile = ReadRecord<PlayerDataModel>(R"({"song_data":[{"Key":"17","Value":{"id":17,"star":2}}]})");
    ASSERT_TRUE(profile);
    auto copy = *profile;
    EXPECT_EQ(copy.SongStarAndCrownCount("17"), 2);
    EXPECT_TRUE(copy.song_data.empty());
}

}  // namespace
}  // namespace player
