/*
 * Pins down how the options of joined tests turn into the settings that the game asks
 * ABTestManager and MultiplierSystem for. Tests are put straight into the list of the
 * AbtestController singleton, so neither a draw nor RunAbSystem takes part. Several cases ask once
 * before joining, to fix the answer for a player in no test, and then join and ask again. The
 * older experiments bypass that list: they draw from weights in configs and keep their result in
 * Settings.
 */
#include "config/ABTestManager.h"

#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/MultiplierSystem.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "config/remote/RVDConfig.h"
#include "engine/data/Settings.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"

namespace config {
namespace {

class TestsOfVariants : public testing::Test {
protected:
    // The player is in this test, with an option that has these data.
    static void Join(const char* test, std::string data) {
        // The model's focusOp is left at its initial value, so the single entry of listData is the
        // data of the chosen option.
        const auto model = MakeShared<AbTestModel>();
        model->abName = test;
        model->listData = {std::move(data)};
        AbtestController::Instance()->listAllAbtestModel.push_back(model);
    }
    static ABTestManager& Tests() { return *ABTestManager::Instance(); }

    TestApp game;
};

TEST_F(TestsOfVariants, TheirOptionsAddUp) {
    EXPECT_FALSE(Tests().ABTestNextEvolution().isUsingLeaderboard);
    Join("AB_NEXT_EVOLUTION", R"({"isUsingMission": true, "isUsingEmoticon": true})");
    Join("AB_NEXT_EVOLUTION_2", R"({"isUsingLeaderboard": true, "unlockShard": 3})");
    // The fields do not combine by one rule: the emoticon flag of the first test and the
    // leaderboard flag of the second both hold, whereas isUsingMission from the first and the 3 of
    // unlockShard from the second are expected not to come through.
    const auto& evolution = Tests().ABTestNextEvolution();
    EXPECT_TRUE(evolution.isUsingLeaderboard);
    EXPECT_TRUE(evolution.isUsingEmoticon);
    EXPECT_TRUE(evolution.isUsingBooster);
    EXPECT_FALSE(evolution.isUsingMission);
    EXPECT_EQ(evolution.unlockShard, 0);
    EXPECT_EQ(evolution.shardClaimPerRank, (std::vector{4, 3, 2, 1}));
}

TEST_F(TestsOfVariants, DecideWhereSongsComeFromAndWhetherThereIsAShop) {
    EXPECT_FALSE(Tests().EnableCosmeticShop());
    ConfigManager::Instance()->configsFrb->RvdConfig = MakeShared<RVDConfig>(RVDConfig{.recommendAPI = "settings"});
    // The option has to win over the record set just before. Asking for it also empties RvdConfig
    // in the settings, so code that reads that field afterwards must expect none.
    Join("AB_RVD2", R"({"recommendAPI": "test", "enable": true})");
    EXPECT_EQ(Tests().ABTestRVD()->recommendAPI, "test");
    EXPECT_FALSE(ConfigManager::Instance()->configsFrb->RvdConfig);
}

TEST_F(TestsOfVariants, SetWhatTheirOptionsSay) {
    EXPECT_EQ(Tests().ABATTConsentPopupOption(), -1);
    EXPECT_EQ(Tests().ABTutorialSongConfigUrl(), "");
    EXPECT_TRUE(Tests().abPerfectLineOptimization().alwaysShowOnboardingSetting);
    Join("AB_ATT_CONSENT_POPUP", "");
    Join("AB_LYK_RECOMMEND", "");
    Join("AB_NEW_TUTORIAL_SONG", "https://a/songs.txt");
    Join("AB_NO_AD_NUM_ME_START", "4");
    Join("AB_PERFECT_LINE_OPTIMIZATION2", R"({"numSongsToOnboardingAP": 5})");
    // A joined test with empty data still has an option number, 0 for both here, whereas -1 stands
    // for a player who has not joined.
    EXPECT_EQ(Tests().ABATTConsentPopupOption() + Tests().AbLYKRecommend(), 0);
    EXPECT_EQ(Tests().ABTutorialSongConfigUrl(), "https://a/songs.txt");
    EXPECT_EQ(Tests().ABTestNoISNumMeStart(), 4);
    EXPECT_EQ(Tests().abPerfectLineOptimization().numSongsToOnboardingAP, 5);

    auto& weights = ConfigManager::Instance()->configs->listPercenABTestVideoOnboarding;
    EXPECT_NE(Tests().ABTestingOnboardingVideo(), 0);  // 0, 50, 50
    // The weights count anew at the next call. The entry of 100 wins although 50 stands before it,
    // and an empty list gives 0.
    weights = {50, 0, 100};
    EXPECT_EQ(Tests().ABTestingOnboardingVideo(), 2);
    weights.clear();
    EXPECT_EQ(Tests().ABTestingOnboardingVideo(), 0);
}

// The player is new, and weights above 100 leave nothing to chance.
TEST_F(TestsOfVariants, DrawOlderExperimentsOnce) {
    auto& settings = *ConfigManager::Instance()->configs;
    settings.abTestPercent_Aug2Themes = {100};
    settings.listPercenABTestBtnPlayHome = {50, 101};
    Tests().ABThemes();
    EXPECT_EQ(Settings::GetInt("AB_TEST_THEMES", -1), 0);
    EXPECT_EQ(Settings::GetInt("CACHE_AB_TEST_BTNPLAYHOME"), 1);
    // Starts as true so that the check below proves that the call itself writes false: these
    // weights are already known under this key.
    bool changed = true;
    EXPECT_EQ(ABTestManager::GetIndexRandom({50, 101}, "ABtestmultibtnHome", changed), 1);
    EXPECT_FALSE(changed);

    settings.listPercenABTestOnBoardingSonglist = {0, 101};
    // The 1 is stored first so that the 0 read below must come from the check and not from a
    // missing key.
    Settings::SetInt("TUTORIAL_BUY_PREMIUM_SONG", 1);
    Tests().CheckABtestOnBoardingSonglist();
    EXPECT_EQ(Settings::GetInt("TUTORIAL_BUY_PREMIUM_SONG"), 0);

    // -1 and 101 force options 0 and 1 without saving them; 100 saves option 1, which is why a
    // share of 0 afterwards still gives 1. The first pair spells out its type because the element
    // type of the list is deduced from it.
    for (const auto& [share, option] : {std::pair{-1, 0}, {101, 1}, {100, 1}, {0, 1}}) {  // the third is saved
        settings.percentShop = share;
        Tests().ABShop_Sep_1();
        EXPECT_EQ(Tests().currShopOption, option) << share;
    }

    settings.ConfigSongData_Link = "new";
    settings.listPercenABTestConfigSong2 = {0, 101};
    settings.listConfigSong2 = {"a", "#"};
    LogLines lines;
    // Weight 101 picks option 1, whose entry is "#"; of the two calls just one may report the
    // skip.
    for (int i = 0; i < 2; ++i) Tests().CheckABtestConfigSep1();
    EXPECT_EQ(Settings::GetInt("CACHE_AB_TEST_CONFIG_SONGSep1"), 1);
    EXPECT_EQ(lines.Count("Skip song URL abtest"), 1);
}

TEST_F(TestsOfVariants, MultiplyScores) {
    const auto multiplier = MultiplierSystem::Instance();
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    profile->multiplier = 25;
    EXPECT_EQ(multiplier->TotalMultiplier(), 1);
    Join("AB_NEXT_EVOLUTION", R"({"isUsingMultiplier": true})");
    EXPECT_EQ(multiplier->TotalMultiplier(), 20);
    ConfigManager::Instance()->configsFrb->maxMultiplier = 4;
    profile->Inventory()->infMultiplier = 1;
    multiplier->BoostedMultiplier = 2;
    // The limit of 4 takes the place of the stored 25, and both extras come on top: 4 + 1 + 2 = 7.
    EXPECT_EQ(multiplier->TotalMultiplier(), 7);
    player::GlobalService::Instance()->CurrentSongPlayType = "battle_mode";
    EXPECT_EQ(multiplier->TotalMultiplier(), 1);
    profile->multiplier = 0;
    EXPECT_EQ(multiplier->CurrentMultiplier(), 1);
    // The step starts from the effective value 1 and not from the stored 0, so the result is 2.
    multiplier->IncreaseMultiplier();
    EXPECT_EQ(profile->multiplier, 2);
}

}  // namespace
}  // namespace config
