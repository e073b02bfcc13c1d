// The device's clock is wrong at one start, and right at the next.
#include "app/KeshGDKServiceLoader.h"
#include "battle/match/MatchRules.h"
#include "events/EventTools.h"
#include "events/IDailySongChoiceService.h"
#include "events/SOTDService.h"
#include "events/challenge/SongChallengeController.h"
#include "events/giveaway/GiveAwayRewardsService.h"
#include "events/weekly/WeeklyChallengeController.h"
#include "start/roots/RootScopes.h"
#include "start/roots/SceneRoots.h"
#include "start/testing/EventPlayer.h"

namespace app {
namespace {

using namespace events;

// Puts a profile on disk that was written 400 days ahead, goes back to the real day and checks
// that nothing dated in the future blocks the player.
class WrongDate : public testing::Test, protected EventPlayer {
protected:
    // Looked up anew at each call, because the service belongs to the container of the home scene
    // that is open now, and a second start brings another one.
    static auto DailyChoice() {
        return Scenes::FindFirst<HomeSceneLifetimeScope>()->GetContainer()->Resolve<IDailySongChoiceService>();
    }
    // An ASSERT in here ends just this helper, so the callers wrap it in ASSERT_NO_FATAL_FAILURE
    // to stop the test as well.
    void LookIntoTheEvents() {
        ASSERT_TRUE(Choose("tab.events"));
        ASSERT_TRUE(Choose("weekly.title", 3));
    }
};

TEST_F(WrongDate, AtOneStartStopsNothing) {
    ASSERT_TRUE(Install());
    const auto today = now;
    now = today.AddDays(400);
    ASSERT_TRUE(ComeHome());
    DailyChoice()->SelectSong(events::LockedSongs()[0]->id);
    auto& daily = *Profile().SyncLocalData();
    battle::ShardsOfToday() = 100;
    *daily.GetRewardSongData() = {.CurrentDailyClaim = 7};
    Profile().GiveAwayRewardsData = {.CountSongStart = 100, .CooldownDate = now};
    // The second start can find the values of the wrong day only if they are written now.
    player::PlayerDataService::Instance()->ForceSave(true);
    ASSERT_NO_FATAL_FAILURE(LookIntoTheEvents());

    now = today;
    ASSERT_TRUE(ComeHome());
    EXPECT_EQ(battle::ShardsOfToday(), 0);
    // Read through Profile() again, since the reference taken above belongs to the first start.
    EXPECT_EQ(Profile().SyncLocalData()->GetRewardSongData()->CurrentDailyClaim, 0);
    EXPECT_TRUE(KeshGDKServiceLoader::GetService<GiveAwayRewardsService>()->CanShowGiveAwayPopup());
    EXPECT_FALSE(DailyChoice()->HasSelectedSongToday());
    const auto session = player::GlobalService::Instance();
    EXPECT_EQ(session->SOTDService()->sotdModel->EndOfSOTD, EndOfGameDay());
    const auto challenge = SongChallengeController::Of(Scenes::FindFirst<GameRootLifetimeScope>()->GetContainer());
    // The challenge ends at the midnight after today: a start at any hour of 5 January gives 6
    // January, 0:00.
    EXPECT_EQ(challenge->GetEndTime(), today.Date().AddDays(1));
    ASSERT_NO_FATAL_FAILURE(LookIntoTheEvents());
    ASSERT_TRUE(WeeklyChallengeController::Instance()->CurrentInfo());
    EXPECT_EQ(WeeklyChallengeController::Instance()->CurrentInfo()->CurrentChallengeConfig.End(),
              DateTime(2027, 1, 11));
}

}  // namespace
}  // namespace app
