/*
 * Runs a real row, loaded through LevelRewardInfo, against the player's profile in a test app. One
 * test takes level 3 from locked to claimed and counts the diamonds, then switches an option on
 * and claims level 5 by way of a video.
 */
#include "ui/songs/rewards/LevelRewardItemUGUI.h"

#include "ads/testing/VideosForTests.h"
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/AbTests.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Canvas.h"

namespace songcards {
namespace {

using player::RewardLevelState;

TEST(LevelRewardItem, OpensAtItsLevelAndPaysOnce) {
    TestApp game;
    const auto config = config::ConfigManager::Instance();
    config->config_level_reward = MakeShared<config::ConfigLevelReward>();
    config->config_level_reward->LoadFromAssetPath("configLevelReward");
    app::Singleton::FeatureConfig()->PlayerLevelConfig.Set(false);
    const auto player = player::PlayerDataService::Instance();
    const auto place = SceneObject::Make("Canvas")->AddComponent<Canvas>()->Object()->AddComponent<LevelRewardInfo>();
    place->Init(3);
    // The row is loaded asynchronously, so it exists only after the app has run for a while.
    ASSERT_TRUE(game.RunUntil([&] { return bool(place->itemLevelReward); }));
    const auto row = place->itemLevelReward;
    const int diamonds = player->GetRuby();

    // At level 2 both taps must do nothing. At level 3 both fall within the 0.1 seconds that Claim
    // waits, so its second look at the state is tested too.
    for (const auto& [level, state] : {std::pair{2, RewardLevelState::Lock}, {3, RewardLevelState::Claimed}}) {
        player->GetPlayerData()->SetLevel(level);
        place->Init(3);
        row->ClaimBtnTap();
        row->ClaimBtnTap();
        game.RunSeconds(0.3);
        EXPECT_EQ(row->State(), state);
    }
    // Four taps in all may add the diamonds of level 3 only once.
    EXPECT_EQ(player->GetRuby(), diamonds + config->config_level_reward->GetLevelRewardByLevel(3)->diamond);

    // An option asks for a video first.
    app::MessageBus::Instance()->Initialize();
    ads::SetUpVideos(game);
    const auto option = MakeShared<config::AbTestModel>();
    option->abName = "AB_TEST_GET_LEVELREAWRD_WITH_ADS_AUG2";
    option->listData = {option->dataJsonStr = "1"};
    config::AbtestController::Instance()->listAllAbtestModel.push_back(option);
    player->GetPlayerData()->SetLevel(5);
    place->Init(5);
    row->ClaimBtnTap();
    // This outlasts the wait in Claim, so a state that is still Unlock shows that the row is
    // waiting for the video.
    game.RunSeconds(0.3);
    EXPECT_EQ(row->State(), RewardLevelState::Unlock);
    EXPECT_TRUE(game.RunUntil([&] { return row->State() == RewardLevelState::Claimed; }, 10));
}

}  // namespace
}  // namespace songcards
