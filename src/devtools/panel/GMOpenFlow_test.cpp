/*
 * Checks the hidden ways into the developers' panels from the outside, with simulated touches,
 * typing and presses. One test draws loops and answers the password question wrongly, not at all
 * and rightly; another creates copies of the panel's parts directly and expects them to have no
 * effect; the last goes through the invisible buttons. Passwords are taken from the packaged keys,
 * and the log is collected throughout to show that the panel's password does not appear in it.
 */
#include "devtools/panel/GMOpenFlow.h"

#include "app/Deployment.h"
#include "app/LogV2.h"
#include "app/actions/ActionSystem.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/TestIngamePopup.h"
#include "devtools/commands/ConsoleCommands.h"
#include "devtools/console/ConsoleWindow.h"
#include "devtools/screens/GMApprovalProcess.h"
#include "devtools/screens/QueryEvent.h"
#include "devtools/testing/DeveloperPhone.h"
#include "engine/app/App.h"
#include "engine/ui/Touches.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace devtools {
namespace {

struct HiddenWays : testing::Test, DeveloperPhone {
    void SetUp() override { ASSERT_TRUE(StartAtHome(false)); }

    // One stroke; a negative number of loops goes the other way round.
    void Draw(std::initializer_list<int> loops, float radius = 130) {
        float angle = 0;
        // Points on a circle around (270, 600). At radius 130 a step of 15 degrees is about 34
        // pixels, above the 10 that the gesture needs to record a new point.
        const auto place = [&] { return Vector2{270 + radius * Cos(angle), 600 + radius * Sin(angle)}; };
        app->Press(place());
        for (const int count : loops)
            for (int i = 0; i < std::abs(count) * 24; ++i) {
                // A frame passes before each move, so every point is seen by its own frame; 24
                // steps of 15 degrees make one loop.
                app->Step();
                angle += count > 0 ? 15 : -15;
                app->Move(place());
            }
        // Lets the last move be handled before the finger is lifted, which discards the path.
        app->Step();
        app->Release();
        app->RunSeconds(1);
    }
    bool IsAsking() const { return bool(Find("PASSWORD REQUIRED!")); }
    void Answer(const std::string& password) {
        app->Type(password);
        app->Step();
        // The typed password must not be readable on the screen.
        EXPECT_FALSE(Find(password));
        Look("password");
        InputField::Feed(EditKey::Enter);
        app->RunSeconds(1.5);
    }
    void PressTop(float x, int times) {
        while (times-- > 0) app->Tap({x, float(height) - 10});
        app->RunSeconds(1);
    }
    LogLines log;
};

TEST_F(HiddenWays, TenLoopsAndThePasswordOpenThePanelAndNothingElseDoes) {
    const auto password = app::PackagedKey("passwordGM");
    // The Space key stands for the gesture only on platforms other than phones, so here it must do
    // nothing. The presses come while the config leaves the buttons off, the action carries a
    // console command as its path, and six loops are too few; none of these may ask.
    Touches::FeedKey(Key::Space, true);
    PressTop(180, 10);
    app::ActionSystem::ExecuteAction(R"({"type": "Navigate", "param": {"path": "coin 5000"}})");
    Draw({6});
    // Twelve loops in one stroke, but the reversal in the middle is a sharp turn and starts the
    // count again.
    Draw({6, -6});
    EXPECT_FALSE(IsAsking());

    // Three loops more than needed: the question appears during the stroke, and the rest must not
    // leave another one behind it, which is checked after the error is closed.
    Draw({13});
    ASSERT_TRUE(IsAsking());
    Answer("123456");
    EXPECT_TRUE(Find("Wrong password!"));
    EXPECT_FALSE(GMTool::Instance());
    EXPECT_FALSE(ConsoleCommands::GetCommand("coin"));
    navigation::SV_Root::Instance()->Close();
    app->RunSeconds(1);
    EXPECT_FALSE(IsAsking()) << "the loops beyond the tenth asked again";

    // Going back from the question counts as no answer: nothing opens, and the next ten loops must
    // ask again.
    Draw({10});
    ASSERT_TRUE(IsAsking());
    app->Back();
    app->RunSeconds(1);
    EXPECT_FALSE(IsAsking() || GMTool::Instance());

    Draw({10});
    Answer(password);
    ASSERT_TRUE(IsOpen());
    app::LogV2::SetTagHash({"dev"});
    ASSERT_TRUE(Press("Screens") && Press("Log remote config"));
    std::string shown;
    // The labels are joined into one text, so it does not matter which of them holds the closing
    // line of the dump.
    for (const auto& line : Pages()->log->contentRoot->GetAllInChildren<Label>()) shown += line->Text();
    EXPECT_THAT(shown, testing::HasSubstr("[FirebaseRemoteConfig]:: ======== [End]")) << "the first dump of a run";
    GMTool::Instance()->Back();
    // The flag set by the right answer is still true, so ten loops now open the panel without a
    // question.
    Draw({10});
    EXPECT_TRUE(IsOpen()) << "asked once in a run";
    EXPECT_EQ(log.Count(password), 0);
}

// As a downloaded pack could bring them.
TEST_F(HiddenWays, CopiesOfThePanelsPartsLetNobodyIn) {
    const auto corner = Instantiate("developer/tool");
    corner->SetActive(true);
    // Called several times, so that an effect which needs repeated calls would show as well.
    for (int i = 0; i < 3; ++i) corner->GetComponent<GMTool>()->ProcessGM();
    Instantiate("developer/panel");
    const auto preview = Instantiate("developer/test_ingame_popup")->GetComponent<TestIngamePopup>();
    preview->inputField->SetText(R"({"content": "News", "showCloseButton": true})");
    preview->ShowPopup();
    const auto viewer = Instantiate("developer/query")->GetComponent<QueryEvent>();
    viewer->queryInput->SetText("SELECT 7");
    viewer->RunQuery();
    app->RunSeconds(1);

    EXPECT_FALSE(GMTool::Instance() || Pages() || ConsoleCommands::GetCommand("coin"));
    EXPECT_EQ(viewer->queryResult->Text(), "");

    const std::pair<const char*, std::vector<const char*>> pages[] = {
        {"developer/ab_test", {"OnApply_Click", "OnApplyAndClear_Click", "OnReloadFireBase"}},
        {"developer/test_asset_bundle", {"FillQC", "ApplyAssetBundleUrl", "ApplyTheme"}},
        {"developer/new_gameplay", {"GM_NewGameplayButtonSave"}},
        {"developer/approval", {"OnApprovalProcessClicked"}},
        {"developer/ad_test_suite", {"OnToggle"}}};
    // A marker: an operation that cleared the settings would take it away, and the last check
    // would notice.
    Settings::SetInt("kept", 1);
    for (const auto& [page, operations] : pages) {
        const auto copy = Instantiate(page);
        // The result of Call is checked so that a misspelt operation cannot pass for one that had
        // no effect.
        for (const auto* operation : operations) EXPECT_TRUE(copy->Call(operation)) << operation;
    }
    ConsoleWindow::Instance()->ToogleShow(false);
    app->RunSeconds(1);
    EXPECT_FALSE(App::HasQuit() || GMTool::IsShowIronSourceTest() || Settings::Has("GM_Pitch"));
    EXPECT_FALSE(Settings::Has(GMApprovalProcess::GM_TOOL_APPROVAL_PROCESS));
    EXPECT_EQ(ConsoleWindow::Instance()->Mode(), ConsoleWindow::ShowMode::Hide);
    EXPECT_EQ(Settings::GetInt("kept"), 1);
}

TEST_F(HiddenWays, TenPressesLeadToEachPanelWithItsOwnPassword) {
    config::ConfigManager::Instance()->configsFrb->globalConfig->enableFlowOpenGM = true;
    // The buttons are shown by the component's frame handler, so one frame must pass after the
    // config changes.
    app->Step();
    PressTop(180, 9);
    EXPECT_FALSE(IsAsking());
    // Nine presses and, after a pause, a tenth: the count has no time limit.
    PressTop(180, 1);
    Answer(app::PackagedKey("passwordGM"));
    ASSERT_TRUE(IsOpen());
    GMTool::Instance()->Back();

    // The second button has its own count and flag, so the password just accepted for the panel
    // does not count here.
    PressTop(360, 10);
    Answer(app::PackagedKey("passwordApproval"));
    ASSERT_TRUE(Find("Approval Process OFF"));
    Tap(Find("Approval Process OFF")->Object());
    EXPECT_TRUE(Find("Approval Process ON"));
    // The switch must reach the stored setting, not only the label.
    EXPECT_EQ(Settings::GetInt(GMApprovalProcess::GM_TOOL_APPROVAL_PROCESS), 1);
    Tap(Find("Close")->Object());
    EXPECT_FALSE(Find("Approval Process ON"));
}

}  // namespace
}  // namespace devtools
