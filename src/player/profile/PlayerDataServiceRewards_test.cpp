/*
 * Checks purchases, granted items, daily rewards, video rewards and the song of the day against a
 * small catalogue of five songs and a profile without money. Each test acts through the shared
 * PlayerDataService and then looks at balances, at the profile's records and at whether a song is
 * open. Time is simulated by moving the stored timestamps back, not by waiting. Two tests also
 * cover the logs and counters that are kept next to the profile.
 */
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/RewardItems.h"
#include "config/device/TimeManager.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/tables/RewardTables.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestRules.h"
#include "player/session/LogActionService.h"
#include "player/session/TrivialDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"
#include "songs/unlock/SongUtilities.h"

namespace player {
namespace {

// Songs 2 to 4 have levelUnlock -1, song 1 has 0, and song 5 has -5 and is the only one with a
// price, 20 rubies. The tests rely on these differences.
class ProfileRewards : public testing::Test {
protected:
    ProfileRewards() {
        for (int id = 1; id <= 5; ++id) {
            rows.push_back(MakeShared<songs::ConfigSongDataItem>());
            rows.back()->id = id;
            rows.back()->songName = "Song " + ToText(id);
            rows.back()->levelUnlock = id == 1 ? 0 : id == 5 ? -5 : -1;
            rows.back()->priceRuby = id == 5 ? 20 : 0;
        }
        const auto catalogue = MakeShared<songs::ConfigSongData>();
        catalogue->SetData(rows);
        config->SetConfigSongData(catalogue);
        // Both balances start at 0, so the tests can name exact sums whatever a new profile is
        // given.
        service->GetPlayerData()->SetRuby(0);
        service->GetPlayerData()->SetCoin(0);
    }
    // Ids begin at 1 and the rows at 0, hence the shift by one.
    bool IsOpen(int id) const { return songs::SongUtilities::IsSongUnlock(rows[id - 1]); }

    // Declared first, so that it is built before the services below are fetched and destroyed
    // after their references are gone.
    TestApp game;
    Ref<config::ConfigManager> config = config::ConfigManager::Instance();
    Ref<PlayerDataService> service = PlayerDataService::Instance();
    PlayerDataService::SongList rows;
};

TEST_F(ProfileRewards, SongsAndAlbumsAreBoughtOnceAndCounted) {
    LogActionService::Instance()->Init();
    // One ruby short of the price of 20.
    service->AddRuby(19);
    EXPECT_FALSE(service->BuySong(rows[4]) || IsOpen(5));
    service->AddRuby(31);
    EXPECT_TRUE(service->BuySong(rows[4]) && IsOpen(5) && service->IsSongBought());
    // 30 rubies are left here, so it is the ownership and not the price that refuses the second
    // purchase.
    EXPECT_FALSE(service->BuySong(rows[4]));

    const auto album = MakeShared<songs::ConfigSongPackItem>();
    album->id = 7;
    album->str_songID = "2,3";
    // The check asks for the songs of the album, none of which is owned yet.
    EXPECT_FALSE(service->CheckSongPackBought(album));
    EXPECT_TRUE(service->BuySongPack(album) && service->CheckSongPackBought(album) && IsOpen(2) && IsOpen(3));
    EXPECT_FALSE(service->BuySongPack(album));
    // 19 and 31 make 50; the song takes 20 and the album its default price of 15.
    EXPECT_EQ(service->GetRuby(), 15);

    auto& actions = LogActionService::Instance()->GetLogAction();
    actions.LogReceiveRuby(5, RubyReceiveType::From_Rewarded);
    actions.LogReceiveRuby(0, RubyReceiveType::From_Quest);
    // The price of the album is not part of this sum.
    EXPECT_EQ(actions.spent_for_song, 20);
    actions.SetPremiumSongPurchased();
    EXPECT_THAT(actions.list_song_name_purchased, testing::UnorderedElementsAre("Song 2", "Song 3", "Song 5"));
    EXPECT_EQ(actions.ruby_from_other, actions.ruby_receive);
    LogActionService::Instance()->Save();
    // A newly built service has none of the shared one's state in memory, so it shows what was
    // saved.
    EXPECT_TRUE(LogActionService().GetLogAction().HasUpdateData());
    LogActionService::Instance()->LogAllActionForCor();
    EXPECT_FALSE(LogActionService().GetLogAction().HasUpdateData()) << "the next start does not tell it again";
}

TEST_F(ProfileRewards, ItemsThatAreUsedUpComeOnlyTheFirstTime) {
    const auto coins = MakeShared<config::ItemBaseData>(config::ItemType::COIN);
    coins->Value = 10;
    coins->Consumable = true;
    const auto song = MakeShared<config::ItemSongData>(config::ItemType::UNLOCK_SONG);
    song->SongList = {"4"};
    // Not the first purchase: the consumable coins are left out and the null item is skipped, but
    // the song opens.
    service->UpdatePlayerData({coins, nullptr, song}, false);
    EXPECT_TRUE(IsOpen(4));
    // Now the coins come too, once. The song is already owned and is passed over.
    service->UpdatePlayerData({coins, song}, true);
    EXPECT_EQ(service->GetCoin(), 10);
}

TEST_F(ProfileRewards, AnAlbumAmongTheItemsBringsItsSongs) {
    config->configSongPack = MakeShared<songs::ConfigSongPack>();
    config->configSongPack->LoadFromAssetPath("albums");
    const auto album = MakeShared<config::ItemBaseData>(config::ItemType::UNLOCK_SONGPACK);
    album->Value = 1;
    service->UpdatePlayerData({album}, false);
    // Pack 1 of the "albums" asset has song 4 but not song 3; a change to that asset has to keep
    // this.
    EXPECT_TRUE(IsOpen(4) && !IsOpen(3));
    EXPECT_TRUE(service->CheckSongPackBought(config->configSongPack->GetPackById(1)));
}

TEST_F(ProfileRewards, TheProfilesListTellsTheSongOfTheDay) {
    const auto profile = service->GetPlayerData();
    EXPECT_FALSE(service->GetTodaySOTD());
    profile->SetFirstDateSOTD(config::TimeManager::Instance()->GameTime().Date().AddDays(-2));
    // The first date lies two days back, so only key 2 is today's. The entry under key 1 gives no
    // song; the others are tried without and with a bar.
    for (const auto& [day, entry, id] : {std::tuple(1, "2|", 0), {2, "3", 3}, {2, "4|", 4}}) {
        profile->sotdList.Set(day, entry);
        const auto song = service->GetTodaySOTD();
        EXPECT_EQ(song ? song->id : 0, id) << entry;
    }
}

TEST_F(ProfileRewards, AnOlderPackOfMissionsGivesBoostsOnly) {
    const auto inventory = service->GetPlayerData()->Inventory();
    // Three kinds with an amount of 2 each, of which only the shield may arrive.
    for (const auto type : {QuestRewardType::SONG_SHARD, QuestRewardType::SHIELD, QuestRewardType::INF_SHIELD})
        Reward(QuestRewardPack{type, 2}, "pack");
    EXPECT_EQ(inventory->boostShield, 2);
    EXPECT_EQ(inventory->infShield, 0);
    EXPECT_EQ(service->GetPlayerData()->SyncLocalData()->CurrentSongShard, 0) << "no shards are in use";
}

// Each round claims a day, tries the same day once more, and then moves to the next.
TEST_F(ProfileRewards, OneDailyRewardADayForTwentyEightDays) {
    config->config_daily_reward = MakeShared<config::ConfigDailyReward>();
    config->config_daily_reward->LoadFromAssetPath("configDailyReward");
    for (int day = 1; day <= 28; ++day) {
        const auto before = std::pair(service->GetCoin(), service->GetRuby());
        service->UpdateDayClaimDailyReward(day);
        const auto after = std::pair(service->GetCoin(), service->GetRuby());
        // Holds only while each day of the asset ends in coins or rubies; a day that gave just a
        // song would fail here.
        EXPECT_NE(before, after) << day;
        service->ResetDailyRewardState();
        // The reset above ran on the date of the claim, so this second claim must pay nothing.
        service->UpdateDayClaimDailyReward(day);
        EXPECT_EQ(after, std::pair(service->GetCoin(), service->GetRuby())) << day;
        EXPECT_EQ(service->GetUserDailyReward()->loop, day == 28);
        // Day 28 is stored as 0, which is what the remainder gives.
        EXPECT_EQ(service->GetUserDailyReward()->currentClaimed, day % 28);
        // Puts the claim on yesterday's date, so that the reset below opens the next day.
        service->GetUserDailyReward()->timeOpen -= Span::PerDay;
        service->ResetDailyRewardState();
    }
}

TEST_F(ProfileRewards, DoubleExperienceLastsHalfAnHour) {
    for (const auto& [minutes, isActive] : {std::pair{29, true}, {31, false}, {-5, false}}) {
        service->UpdateStateDailyRewardAds(true);
        // Makes the video 29 or 31 minutes old, on either side of the limit. With -5 it lies in
        // the future, as after a clock that was set back.
        service->GetDailyRewardAdsData()->timeCache -= minutes * Span::PerMinute;
        service->UpdateRealRewardAdsWhenPlaySong();
        EXPECT_EQ(service->IsActveDailyRewardWithAdsForDoubleExp(), isActive) << minutes;
    }
}

TEST_F(ProfileRewards, AVideoOpensAPackOfSongsOnceADay) {
    app::Singleton::FeatureConfig()->SongPackReward.Set(true, {.amountSongsOffer = {2, 5}});
    EXPECT_EQ(service->GetListSongPackReward(true).size(), 2u);
    // Song 1 does not have levelUnlock -1, so the pack of two begins with song 2.
    EXPECT_EQ(service->SongIdUnlockTracking(), "2, 3");
    EXPECT_EQ(rows[1]->levelUnlock, -1) << "the offer holds copies";
    service->OnClaimSongPackReward();
    EXPECT_TRUE(IsOpen(2) && IsOpen(3) && !IsOpen(4));
    EXPECT_FALSE(service->CanOfferSongPackReward());
    service->GetListSongPackReward(true);
    // The second pack could hold five songs, but only song 4 is left to offer.
    EXPECT_EQ(service->SongNameUnlockTracking(), "Song 4");
    EXPECT_EQ(service->NumSongUnlockTracking(), "song_package_2");
}

TEST_F(ProfileRewards, TheSmallFileOfCountersComesBack) {
    const auto counters = TrivialDataService::Instance();
    counters->Data().EventSampling()["song_start"] = 3;
    counters->Save();
    // Reads the counters in again, so the 3 below has to come from what was saved.
    counters->InitData();
    EXPECT_EQ(counters->Data().EventSampling().Get("song_start"), 3);
}

}  // namespace
}  // namespace player
