#include "config/ABTestManager.h"

#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/MultiplierSystem.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/RVDConfig.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"

namespace config {
namespace {

class TestsOfVariants : public testing::Test {
protected:
    // The player is in this test, with an option that has these data.
    static void Join(const char* test, std::string data) {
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
    Join("AB_RVD2", R"({"recommendAPI": "test", "enable": true})");
    EXPECT_EQ(Tests().ABTestRVD()->recommendAPI, "test");
    EXPECT_FALSE(ConfigManager::Instance()->configsFrb->RvdConfig);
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
    EXPECT_EQ(multiplier->TotalMultiplier(), 7);
    player::GlobalService::Instance()->CurrentSongPlayType = "battle_mode";
    EXPECT_EQ(multiplier->TotalMultiplier(), 1);
    profile->multiplier = 0;
    EXPECT_EQ(multiplier->CurrentMultiplier(), 1);
    multiplier->IncreaseMultiplier();
    EXPECT_EQ(profile->multiplier, 2);
}

}  // namespace
}  // namespace config
