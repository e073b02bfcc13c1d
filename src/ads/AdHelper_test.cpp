#include "ads/AdHelper.h"

#include "app/MessageBus.h"
#include "engine/testing/TestApp.h"

namespace ads {
namespace {

TEST(AdHelper, AVideoGrantsItsRewardOnceOrFails) {
    TestApp game;
    const auto bus = app::MessageBus::Instance();
    bus->Initialize();
    std::string heard;
    using enum app::MessageBusType;
    for (const auto type : {RewardForContinueGame, VideoAdsRewarded, ShowRewardFail})
        bus->Subscribe(type, {game.Owner(), [&](const app::Message& message) {
                                  heard += std::to_string(static_cast<int>(message.messageType)) + " ";
                              }});
    for (int i = 0; i < 2; ++i) AdHelper::ShowRewardedVideoAds(TypeReward::ContinueGame, "revive", "in_game");
    game.RunSeconds(0.9);
    EXPECT_EQ(heard, "");
    game.RunSeconds(0.3);
    EXPECT_EQ(std::exchange(heard, ""), "2012 2024 ");

    AdHelper::videosFail = true;
    AdHelper::ShowRewardedVideoAds(TypeReward::ContinueGame, "revive", "in_game");
    game.RunSeconds(1.2);
    EXPECT_EQ(heard, "2026 ");
}

}  // namespace
}  // namespace ads
