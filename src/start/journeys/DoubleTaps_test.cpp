/*
 * Taps each button twice on the same spot and compares the scene, screen and popup reached with
 * those that one tap should lead to. The steps form a closed round: each begins where the one
 * before ended, and the last returns to HOME, so the round can be repeated with a longer pause. A
 * failed step ends the test, because the later ones would start from the wrong place.
 */
#include "config/ConfigManager.h"
#include "start/testing/RankedPlayer.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {
namespace {

// What a page or popup has under the finger when it comes, or when it has gone, is not pressed by the second tap.
TEST(DoubleTaps, LeadWhereSingleOnesLead) {
    RankedPlayer somebody;
    ASSERT_TRUE(somebody.Install());
    const auto seen = [] {
        const auto views = navigation::SV_Root::Instance();
        std::string all = ToText(config::ConfigManager::Instance()->CurrentSceneType());
        for (const auto& view : {views->CurrentScreen(), views->CurrentPopup()})
            all += view.empty() ? "" : " > " + view;
        return all;
    };
    struct Step {
        const char* button;
        const char* leadsTo;
    };
    static constexpr Step way[] = {
        {"Wallet/Diamonds", "HOME > ShopPopup"},
        {"ShopPopup/Box/Close", "HOME"},
        {"Tabs/Ranking", "LEADERBOARD"},
        {"Choice/Order", "LEADERBOARD > LeaderboardSortSelectionPopup"},
        {"LeaderboardSortSelectionPopup/Box/Close", "LEADERBOARD"},
        {"TournamentCard/Card", "LEADERBOARD > TournamentPopup"},
        {"TournamentPopup/Header/Back", "LEADERBOARD"},
        {"Tabs/Home", "HOME"},
    };
    for (const double pause : {0.03, 0.1, 0.2})
        for (const auto& [button, leadsTo] : way) {
            SCOPED_TRACE(Format("{0}, {1} s between the taps", button, pause));
            const auto object = Scenes::Find(button);
            ASSERT_TRUE(object);
            // Taken before the first tap, since the button may have moved or gone by the second.
            const auto place = Phone::PlaceOf(object);
            somebody.app->Tap(place);
            somebody.app->RunSeconds(pause);
            somebody.app->Tap(place);
            somebody.app->RunSeconds(1.5);
            ASSERT_EQ(seen(), leadsTo);
        }
}

}  // namespace
}  // namespace app
