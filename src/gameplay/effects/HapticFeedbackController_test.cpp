/*
 * Puts a recording device in place of the real one and checks which vibrations reach it as the
 * player's setting and the spectator mode change.
 */
#include "gameplay/effects/HapticFeedbackController.h"

#include "config/AbtestController.h"
#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

// Keeps the types in the order they were played, so a test can compare the whole sequence.
class FeltPulses : public HapticsStandIn {
public:
    std::vector<HapticTypes> felt;
    void Play(HapticTypes type) override { felt.push_back(type); }
};

TEST(HapticFeedbackController, TilesFollowThePlayersSettingAndStayStillWhileOthersAreWatched) {
    TestBoard board;
    const auto device = std::make_shared<FeltPulses>();
    Haptics::Use(device);
    const auto haptics = HapticFeedbackController::Instance();
    haptics->TileHaptic();
    EXPECT_TRUE(device->felt.empty());  // nobody has asked for it
    player::GlobalService::Instance()->SetUserHapticSetting(HapticTypes::HeavyImpact);
    haptics->TileHaptic();
    board.core->isInSpectatorMode = true;
    haptics->TileHaptic();
    haptics->PlayHaptic();
    // Heavy comes from the tile before watching began and medium from PlayHaptic, which does not
    // look at the spectator mode. The watched tile adds nothing between them.
    EXPECT_EQ(device->felt, (std::vector{HapticTypes::HeavyImpact, HapticTypes::MediumImpact}));
    player::GlobalService::Instance()->SetUserHapticSetting(HapticTypes::None);
    haptics->PlayHaptic();
    EXPECT_EQ(device->felt.size(), 2);  // switched off is off, also for lamps with a vibration of their own
}

}  // namespace
}  // namespace gameplay
