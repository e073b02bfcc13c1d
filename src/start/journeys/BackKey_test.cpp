/*
 * Presses the back key with several things lying over a page and checks that one press removes
 * just the foremost. The fixture describes what is on view as text from back to front, such as
 * "LEVEL_JOURNEY > RateMessagePopup > hand". A helper takes a list of such texts and, for each,
 * compares, presses back and lets the game settle, so the list reads as the expected way out. The
 * other tests check that a press during the loading of a song leaves no popup behind, and that a
 * navigation clears what is open without the key.
 */
#include "app/actions/ActionSystem.h"
#include "battle/menus/ModeMenuController.h"
#include "config/ConfigManager.h"
#include "player/level/IPlayerLevelService.h"
#include "start/roots/RootScopes.h"
#include "start/testing/Phone.h"
#include "ui/home/journey/LevelTutorialSystem.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {
namespace {

using navigation::MergeSceneType;
using navigation::SceneManager;
using navigation::SV_Root;
using navigation::TutorialStepSystem;

// Somebody at home, with a gift that waits in his journey.
class BackKey : public testing::Test, protected Phone {
protected:
    void SetUp() override {
        KnowTheGame();
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        const auto services = Scenes::FindFirst<GameRootLifetimeScope>()->GetContainer();
        // The experience brings the gift that the journey page offers later. The service comes
        // from the game's root scope, so the game must be running by now.
        services->Resolve<player::IPlayerLevelService>()->AddExp(200);
        app->RunSeconds(2);
    }
    // From the page to what lies in front.
    std::string Seen() const {
        std::string all = ToText(config::ConfigManager::Instance()->CurrentSceneType());
        // The arguments are evaluated even when the thing is not there, so CurrentPopup() is also
        // called without a popup. The order of the calls below is the order in the text.
        const auto add = [&](bool isThere, const std::string& what) { all += isThere ? " > " + what : ""; };
        add(bool(Find(Localization::Get("journey.collect"))), "gifts");
        add(bool(Find(Localization::Get("duel.guide"))), "guide");
        add(IsAt("ThanksPopUp"), "thanks");
        add(SV_Root::Instance()->HavePopup(), SV_Root::Instance()->CurrentPopup());
        add(TutorialStepSystem::IsRunning(), "hand");
        add(SceneManager::Instance()->GetIsLoadingShield(), "waiting");
        return all;
    }
    void Open(MergeSceneType page) {
        MessageBus::Announce({MessageBusType::SetSceneType, page});
        app->RunSeconds(2);
    }
    void MeetTheHand() {
        // Reset before the page opens, so that the hand appears again; the tests call this helper
        // several times in one game.
        Settings::SetInt(home::LevelTutorialSystem::MAP_ONBOARD_TRIGGER_KEY, 0);
        Open(MergeSceneType::LEVEL_JOURNEY);
        ASSERT_TRUE(app->RunUntil(TutorialStepSystem::IsRunning, 5));
        app->RunSeconds(1.6);
    }
    // Each time the one thing in front goes; what waits is not hurried.
    void Leave(std::initializer_list<const char*> places) {
        // The comparison comes before the press, so what the last press leads to is not checked
        // here. It shows in the next list or in a check of its own.
        for (const std::string place : places) {
            EXPECT_EQ(Seen(), place);
            Look(place);
            app->Back();
            app->RunSeconds(1.2);
        }
    }
};

TEST_F(BackKey, ClosesTheOneThingInFront) {
    ASSERT_NO_FATAL_FAILURE(MeetTheHand());
    Leave({"LEVEL_JOURNEY > hand", "LEVEL_JOURNEY"});

    ASSERT_NO_FATAL_FAILURE(MeetTheHand());
    // The popup is loaded after the hand has come, yet the hand stays in front and goes first.
    SV_Root::Instance()->LoadPopup(navigation::PopupID::RateMessagePopup);
    app->RunSeconds(1);
    Leave({"LEVEL_JOURNEY > RateMessagePopup > hand", "LEVEL_JOURNEY > RateMessagePopup", "LEVEL_JOURNEY"});

    ASSERT_NO_FATAL_FAILURE(MeetTheHand());
    // This tap, unlike the back key, follows the hand: the gifts open and the hand is gone.
    app->Tap({30, 600});
    app->RunSeconds(1.5);
    Leave({"LEVEL_JOURNEY > gifts", "LEVEL_JOURNEY"});

    Settings::SetInt("PREF_BATTLE_TUT", 1);  // no further lesson follows the guide
    Open(MergeSceneType::ONLINE);
    Leave({"ONLINE > guide", "ONLINE"});

    SceneManager::Instance()->OpenPopup(navigation::Scenes::ThanksPopUp);
    // The press under the shield must do nothing. After 1 + 1.2 + 1 = 3.2 seconds the shield has
    // gone by itself, and the popup beneath is still there for the next press. The page is HOME
    // because the last press above led there from ONLINE.
    SceneManager::Instance()->SetLoadingVisible(true, 3);
    app->RunSeconds(1);
    Leave({"HOME > thanks > waiting"});
    app->RunSeconds(1);
    Leave({"HOME > thanks", "HOME"});
    EXPECT_TRUE(Find(Localization::Get("367"))) << "at the end it asks whether to quit";
}

TEST_F(BackKey, LeavesNoQuestionOverASong) {
    ActionSystem::ExecuteAction(R"({"type": "PlaySong", "param": {"songID": 1}})");
    app->RunSeconds(0.1);
    // Pressed while the song is still loading, when the home's question about quitting could
    // otherwise be left over the song.
    app->Back();
    ASSERT_TRUE(WaitFor("GamePlay"));
    EXPECT_FALSE(SV_Root::Instance()->HavePopup());
}

TEST_F(BackKey, IsNotNeededWhereANotificationLeads) {
    ASSERT_NO_FATAL_FAILURE(MeetTheHand());
    SceneManager::Instance()->OpenPopup(navigation::Scenes::ThanksPopUp);
    SV_Root::Instance()->LoadPopup(navigation::PopupID::RateMessagePopup);
    app->RunSeconds(1);
    // Hand, popup and popup scene are all open now; the one navigation has to remove the three of
    // them.
    ActionSystem::ExecuteAction(R"({"type": "Navigate", "param": {"path": "HOME"}})");
    app->RunSeconds(2);
    EXPECT_EQ(Seen(), "HOME");
}

}  // namespace
}  // namespace app
