#include "engine/draw/Camera.h"
#include "engine/ui/Label.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/StackForTests.h"
#include "ui/navigation/viewstack/MessageBoxPopupNew.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace navigation {
namespace {

class MessageBoxTest : public StackTest {
protected:
    MessageBoxTest() {
        Begin();
        Instantiate("services/view_stack");
        box.title = "Really?";
        box.message = "You asked for it.";
        box.messageYes = "Yes";
        box.messageNo = "No";
        box.OnYesButtonClicked = Say("yes");
        box.OnYesButtonComplete = Say("yes, closing");
        box.OnNoButtonClicked = Say("no");
        box.OnNoButtonComplete = Say("no, closing");
    }
    Callback<> Say(const std::string& what) {
        return {app->Owner(), [what] { WitnessScreen::heard.push_back(what); }};
    }
    Ref<MessageBoxPopupNew> Open() {
        SceneManager::Instance()->OpenPopup(Scenes::MessageBoxPopupNew, box);
        app->RunSeconds(1);
        return SV_Root::Instance()->top.As<MessageBoxPopupNew>();
    }
    bool IsOpen() {
        app->RunSeconds(0.5);
        return SV_Root::Instance()->HavePopup();
    }
    // Where a label lies, in pixels.
    Vector2 At(const Ref<Label>& label) {
        const auto camera = SV_Root::Instance()->svCamera;
        return camera->WorldToScreen(WithZ(label->Transform()->WorldCenter(), 0)).XY();
    }

    MessageBoxDataModel box;
};

TEST_F(MessageBoxTest, EachWayOutTellsItsOwn) {
    const auto view = Open();
    EXPECT_EQ(view->lblTitle->Text(), "Really?");
    const Vector2 yes = At(view->lblYes), no = At(view->lblNo), beside{270, 40};

    app->Press(yes);
    app->Step();
    app->Release();
    app->Tap(no);  // too late
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(Heard(), "yes, yes, closing");

    Open();
    app->Tap(no);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(Heard(), "no, no, closing");

    Open();
    app->Tap(At(view->lblTitle));
    EXPECT_TRUE(IsOpen());
    app->Tap(beside);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(Heard(), "no, closing");

    Open();
    app->Back();
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(Heard(), "no, closing");

    // One that must be answered.
    box.keyBack = Say("back");
    Open();
    app->Tap(beside);
    app->Back();
    app->RunSeconds(0.1);
    app->Back();
    EXPECT_TRUE(IsOpen());
    EXPECT_EQ(Heard(), "back, back");
}

TEST_F(MessageBoxTest, ClosesByItselfWhenItShould) {
    box.timeAutoClose = 2;
    Open();
    app->Back();
    box.timeAutoClose = 0;
    app->RunSeconds(0.5);
    Open();
    app->RunSeconds(3);
    EXPECT_TRUE(IsOpen()) << "the time of another box";
    app->Back();
    app->RunSeconds(0.5);
    box.timeAutoClose = 2;
    Open();
    EXPECT_TRUE(IsOpen());
    app->RunSeconds(2);
    EXPECT_FALSE(IsOpen());
}

TEST_F(MessageBoxTest, AsksBeforeTheGameIsLeft) {
    SceneManager::Instance()->QuitGame();
    SceneManager::Instance()->QuitGame();
    app->RunSeconds(1);
    const auto view = SV_Root::Instance()->top.As<MessageBoxPopupNew>();
    EXPECT_EQ(view->lblMessage->Text(), "Do you want to quit the game?");
    app->Back();
    EXPECT_FALSE(IsOpen() || App::HasQuit());
    SceneManager::Instance()->QuitGame();
    app->RunSeconds(1);
    app->Tap(At(view->lblYes));
    EXPECT_TRUE(App::HasQuit());
}

}  // namespace
}  // namespace navigation
