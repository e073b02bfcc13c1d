/*
 * Runs SceneManager on the stack of the test fixture and checks what the player would find on the
 * screen. The fixture creates a few scenes, starts the stack, initializes the manager and gathers
 * bus messages as one line of text. Each test asks for a screen or popup, lets time pass with
 * Settle or RunSeconds, and then compares the active scenes, the manager's state or the gathered
 * text. Short runs look into the middle of a change, longer ones at its end.
 */
#include "ui/navigation/SceneManager.h"

#include "app/MessageBus.h"
#include "engine/base/Time.h"
#include "engine/draw/SpriteRenderer.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/testing/StackForTests.h"

namespace navigation {
namespace {

class SceneManagerTest : public StackTest {
protected:
    // The order matters: the scenes are set up before Begin, and Initialize comes after it because
    // it needs the stack.
    SceneManagerTest() {
        for (const std::string name : {"GamePlay", "ResultUI", "MergeSceneUI_3", "ModeMenu", "MergeSceneUI_1"})
            Scene(name);
        stack->m_NotAdditiveSceneList = {"GamePlay", "ResultUI"};
        Begin();
        scenes = SceneManager::Instance();
        scenes->Initialize();
        app::MessageBus::Instance()->Initialize();
        for (const auto type : {app::MessageBusType::OnChangeScene, app::MessageBusType::OnSceneLoaded,
                                app::MessageBusType::OnPopupOpen, app::MessageBusType::OnPopupClose})
            app::MessageBus::Subscribe(type, {app->Owner(), [&](const app::Message& message) {
                                                  announced +=
                                                      ToText(message.messageType) + " " + message.data.ToText() + ", ";
                                              }});
    }
    // Hides the base's Settle, so the call to it has to be qualified or it would call itself. The
    // default second outlasts the 0.3 seconds before a game.
    void Settle(double seconds = 1) {
        app->RunSeconds(seconds);
        StackTest::Settle();
    }
    // Empties the text as it hands it over, so each check sees only what came since the last one.
    std::string Announced() { return std::exchange(announced, ""); }

    Ref<SceneManager> scenes;
    std::string announced;
};

TEST_F(SceneManagerTest, LeadsFromHomeThroughASongToItsResult) {
    scenes->OpenScene(Scenes::MergeSceneUI_3, MergeSceneType::HOME);
    Settle();
    EXPECT_EQ(Announced(), "OnChangeScene MergeSceneUI_3, OnSceneLoaded MergeSceneUI_3, ");

    scenes->SetSmoothChangeToMainGame();
    // A second tap: both requests are announced, but the game loads once.
    scenes->SetSmoothChangeToMainGame();
    // The change is due after 0.01 and 0.3 seconds, so at 0.2 the old scene must still be current.
    app->RunSeconds(0.2);
    EXPECT_EQ(scenes->CurrentScene, Scenes::MergeSceneUI_3) << "the sound of the start comes first";
    Settle();
    EXPECT_TRUE(stack->IsSceneActive("GamePlay") && !stack->IsSceneActive("MergeSceneUI_3"));
    EXPECT_EQ(Announced(), "OnChangeScene GamePlay, OnChangeScene GamePlay, OnSceneLoaded GamePlay, ");

    scenes->OpenScene(Scenes::ResultUI);
    app->RunSeconds(0.1);
    // Midway through the detour the menu is already there while the game has not yet gone.
    EXPECT_TRUE(stack->IsSceneActive("MainMenu_OP3") && stack->IsSceneActive("GamePlay"));
    Settle();
    EXPECT_TRUE(stack->IsSceneActive("ResultUI") && !stack->GetRoot("GamePlay"));
    // Announced twice, once when asked for and once more on the way through the menu, but loaded
    // once.
    EXPECT_EQ(Announced(), "OnChangeScene ResultUI, OnChangeScene ResultUI, OnSceneLoaded ResultUI, ");
    EXPECT_EQ(scenes->BeforeScene, Scenes::GamePlay);

    scenes->OpenScene(Scenes::GamePlay, "replay");
    Settle();
    Time::scale = 0;  // left while it stands still
    scenes->OpenScene(Scenes::MergeSceneUI_3, MergeSceneType::HOME);
    // Game time is stopped, so a step that waited for it would never end.
    Settle(2);
    EXPECT_TRUE(stack->IsSceneActive("MergeSceneUI_3") && !stack->GetRoot("GamePlay"));
}

TEST_F(SceneManagerTest, StaysWhereItIsWhenAScreenCannotBeShown) {
    scenes->OpenScene(Scenes::ModeMenu);
    Settle();
    scenes->OpenScene(Scenes::MergeSceneUI_3);
    Settle();
    LogLines lines;
    // The second round shows that the first was undone completely. Had END stayed current, Change
    // would drop the repeated request, and the message below would be counted once instead of
    // twice.
    for (int attempt = 0; attempt < 2; ++attempt) {
        scenes->OpenScene(Scenes::END);
        scenes->OpenPopup(Scenes::SurvayPopUp);
        Settle();
        // The popup that failed was counted at first, and its callback has to bring the count back
        // to 0.
        EXPECT_TRUE(stack->IsSceneActive("MergeSceneUI_3") && !scenes->IsPopUpShow());
        EXPECT_EQ(scenes->CurrentScene, Scenes::MergeSceneUI_3);
        EXPECT_EQ(scenes->BeforeScene, Scenes::ModeMenu);
    }
    EXPECT_EQ(lines.Count("There is no scene END"), 2);

    // There is no menu either, and the result opens all the same.
    scenes->OpenScene(Scenes::GamePlay);
    Settle();
    scenes->OpenScene(Scenes::ResultUI);
    Settle();
    EXPECT_TRUE(stack->IsSceneActive("ResultUI"));
}

TEST_F(SceneManagerTest, TheBackKeyClosesPopupsAndWaitsForWhoeverIsBusy) {
    Scene("ThanksPopUp");
    scenes->OpenScene(Scenes::ModeMenu);
    Settle();
    scenes->OpenPopup(Scenes::ThanksPopUp);
    Settle();
    // With a time-out of its own, 1 second, the overlay still stands at 0.5, where the key must
    // have done nothing. The Settle after that carries it past its end.
    scenes->SetLoadingVisible(true, 1);
    app->Back();
    Settle(0.5);
    EXPECT_TRUE(scenes->HasPopup() && scenes->blockBackBtn);
    Settle();
    app->Back();
    Settle();
    // The first key that counts takes only the popup away; the screen below stays.
    EXPECT_TRUE(!scenes->HasPopup() && !scenes->IsPopUpShow() && scenes->CurrentScene == Scenes::ModeMenu);
    // Cleared so that the index below counts from the next key on.
    WitnessScreen::heard.clear();
    app->Back();
    Settle();
    EXPECT_EQ(scenes->CurrentScene, Scenes::MergeSceneUI_1);
    EXPECT_EQ(WitnessScreen::heard.at(1), "MergeSceneUI_1 set SOCIAL");
}

TEST_F(SceneManagerTest, PopupsThatWaitComeInTheirOrderAlsoAfterARestart) {
    using enum StackPopUpShowFlow;
    Scene("ThanksPopUp");
    Scene("SurvayPopUp");
    int calls = 0;
    const Callback<> count(app->Owner(), [&] { ++calls; });
    scenes->RegisterPopupFlowShow(Scenes::SurvayPopUp, Rating, 3);
    scenes->RegisterPopupFlowShow(Scenes::GiftPopUp, DailyQuestPopup, MessageBoxDataModel(), count);
    scenes->RegisterPopupFlowShow(Scenes::ThanksPopUp, SpecialGift, "first");
    // The flow already waits, so the entry keeps ThanksPopUp and only its data becomes "second".
    scenes->RegisterPopupFlowShow(Scenes::GamePlay, SpecialGift, "second");
    // DailyQuestPopup has the lowest number, so it comes first although it was registered second,
    // and its callback is the one counted.
    EXPECT_TRUE(scenes->ShowPopUpWithFlow());
    EXPECT_EQ(calls, 1);
    scenes->RegisterPopupFlowShow(Scenes::GiftPopUp, DailyQuestPopup, {}, count);
    scenes->CompletedPopupFlow(DailyQuestPopup);  // it has been seen some other way

    // Pausing writes the file. Clearing the list and initializing again then stand in for a
    // restart.
    App::PauseApp(true);
    App::PauseApp(false);
    SceneManager::listPopUpStack->clear();
    scenes->Initialize();
    // Rating and SpecialGift are left, so two calls find a popup and the third does not.
    EXPECT_TRUE(scenes->ShowPopUpWithFlow() && scenes->ShowPopUpWithFlow() && !scenes->ShowPopUpWithFlow());
    Settle();
    const auto heard = Heard();
    EXPECT_LT(heard.find("SurvayPopUp set 3"), heard.find("ThanksPopUp set second")) << heard;
}

TEST_F(SceneManagerTest, TheCoverHidesOneScreenUntilTheNextIsThere) {
    Instantiate("services/cover");
    const auto cover = SmoothSwichScene::Instance();
    const auto picture = cover->objBG->GetComponent<SpriteRenderer>();
    // The cover counts as open when its picture is switched off, not merely transparent.
    const auto isOpen = [&] { return !picture->IsEnabled(); };
    app->Step();
    // Uncovering what is not covered must leave it open.
    cover->Show(false, 0.2f);
    app->RunSeconds(0.1);
    EXPECT_TRUE(isOpen());

    cover->Show(true, 5);
    app->RunSeconds(0.25);
    EXPECT_EQ(picture->color.a, 1);
    scenes->OpenScene(Scenes::END);  // which is not there
    // The failed change uncovers within 0.2 seconds, so 0.4 is enough.
    app->RunSeconds(0.4);
    EXPECT_TRUE(isOpen()) << "or the player would look at it for ever";

    int calls = 0;
    cover->ShowFunc({app->Owner(), [&] { ++calls; }});
    app->RunSeconds(0.05);
    // Uncovered again while ShowFunc is still under way; its callback must nevertheless run
    // exactly once.
    cover->Show(false, 0.2f);
    app->RunSeconds(0.4);
    EXPECT_TRUE(calls == 1 && isOpen());

    scenes->OpenScene(Scenes::MergeSceneUI_3);
    Settle();
    // Held from before the reset, so that it can be seen to go empty when the old home screen is
    // destroyed.
    const auto home = stack->GetRoot("MergeSceneUI_3");
    cover->ResetSongList();
    app->RunSeconds(1);
    EXPECT_TRUE(!home && stack->IsSceneActive("Empty") && !isOpen());
    // The way back from the empty scene must not depend on game time either.
    Time::scale = 0;
    app->RunSeconds(2);
    EXPECT_TRUE(stack->IsSceneActive("MergeSceneUI_3"));
}

}  // namespace
}  // namespace navigation
