/*
 * Drives the message popups through simulated touches, back keys and time, and checks which
 * callbacks are heard and in which order. The fixture loads the view stack and prepares a box
 * whose callbacks each note their own words; a test changes that box, opens it, acts and compares
 * the words with Heard(). The helpers Open and IsOpen also let time pass, which the timing tests
 * have to count in.
 */
#include "engine/draw/Camera.h"
#include "engine/ui/Label.h"
#include "ui/navigation/MessageBuyNewSongPopup.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/testing/StackForTests.h"
#include "ui/navigation/viewstack/MessageBoxPopupNew.h"
#include "ui/navigation/viewstack/MessagePopup.h"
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
    // The text is copied into the callback, which runs long after this call has returned. An
    // expectation on Heard() lists only what was noted since the one before.
    Callback<> Say(const std::string& what) {
        return {app->Owner(), [what] { WitnessScreen::heard.push_back(what); }};
    }
    // Passes on the box as it is now, then runs one second so that it can load and come in before
    // top is read.
    Ref<MessageBoxPopupNew> Open() {
        SceneManager::Instance()->OpenPopup(Scenes::MessageBoxPopupNew, box);
        app->RunSeconds(1);
        return SV_Root::Instance()->top.As<MessageBoxPopupNew>();
    }
    // Lets half a second pass first, so that a box on its way out has gone. That time also counts
    // towards timeAutoClose.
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

// The view from the first opening is used again for the third one, so this relies on the box's
// object being kept between openings.
TEST_F(MessageBoxTest, EachWayOutTellsItsOwn) {
    const auto view = Open();
    EXPECT_EQ(view->lblTitle->Text(), "Really?");
    const Vector2 yes = At(view->lblYes), no = At(view->lblNo), beside{270, 40};

    // The tap on "no" comes while the box is already closing after "yes", and must add nothing to
    // what is heard.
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
    // The title lies inside the box, so touching it must not close anything. The tap beside it
    // acts as the back key does: "no, closing" is heard without the "no" of the button.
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
    // With keyBack set, neither the tap nor the back keys may close the box. They are three
    // attempts, but only two "back" are expected.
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
    // The first box was closed after one second with its two seconds still running. This wait is
    // long enough for that timer to run out, so a leftover one would close the second box here.
    app->RunSeconds(3);
    EXPECT_TRUE(IsOpen()) << "the time of another box";
    app->Back();
    app->RunSeconds(0.5);
    box.timeAutoClose = 2;
    Open();
    // Only 1.5 s have passed since opening: 1 in Open and 0.5 in IsOpen. That is less than 2 s,
    // and the two seconds that follow are enough even if the timer began at the end of Open.
    EXPECT_TRUE(IsOpen());
    app->RunSeconds(2);
    EXPECT_FALSE(IsOpen());
}

TEST_F(MessageBoxTest, AsksBeforeTheGameIsLeft) {
    SceneManager::Instance()->QuitGame();
    // Asking twice must give one box only: a single back key below has to leave neither a box nor
    // a game that has quit.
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

// Its data, the button pressed, and what was heard until it had gone.
TEST_F(MessageBoxTest, AnswersOfEachTypeHaveTheirCalls) {
    using Data = MessagePopup::MessagePopupData;
    Data data{.title = "News", .content = "Good ones."};
    data.OnYes = Say("yes");
    data.OnNo = Say("no");
    data.OnConfirm = Say("confirm");
    data.OnOK = Say("ok");
    data.OnClose = Say("close");
    data.OnShowComplete = Say("there");
    data.OnHideComplete = Say("gone");
    auto confirming = data;
    // Confirming must then leave out "close", while "gone" is still heard, because hiding reports
    // separately.
    confirming.clearCloseCallback = true;
    confirming.type = MessagePopupType::Confirm;

    // The number of answers is the count of active children in the row, and isOpen is the state
    // after the press, before the test closes the popup itself.
    struct Case {
        Value data;
        void (MessagePopup::*press)();
        std::string heard;
        int answers;
        bool isOpen;
    };
    LogLines lines;
    // The methods are called directly, so "ok" can be tried on a YesNo popup that shows two other
    // answers. In the last two cases there is no data: "yes" then does nothing and the popup
    // stays, while "ok" still closes it.
    for (const auto& [given, press, heard, answers, isOpen] :
         {Case{data, &MessagePopup::OnYesBtnClicked, "there, yes, close, gone", 2, false},
          Case{data, &MessagePopup::OnNoBtnClicked, "there, no, close, gone", 2, false},
          Case{data, &MessagePopup::OnOkClicked, "there, ok, close, gone", 2, false},
          Case{data, &MessagePopup::OnClose, "there, close, gone", 2, false},
          Case{confirming, &MessagePopup::OnConfirmClicked, "there, confirm, gone", 1, false},
          Case{{}, &MessagePopup::OnYesBtnClicked, "", 2, true}, Case{{}, &MessagePopup::OnOkClicked, "", 2, false}}) {
        SV_Root::Instance()->LoadPopup(PopupID::MessagePopup, given);
        app->RunSeconds(1);
        const auto view = SV_Root::Instance()->top.As<MessagePopup>();
        EXPECT_EQ(view->title->Text(), given ? "News" : "");
        const auto row = view->Object()->FindChild("Box/Answers")->Children();
        EXPECT_EQ(std::ranges::count_if(row, [](const auto& answer) { return answer->IsActive(); }), answers);
        (view.Get()->*press)();
        EXPECT_EQ(IsOpen(), isOpen);
        // Closes the one case that is still open; for the others it is a second close, which must
        // not call OnClose again.
        view->OnClose();
        app->RunSeconds(0.5);
        EXPECT_EQ(Heard(), heard);
    }
    // One warning for each of the two cases without data.
    EXPECT_EQ(lines.Count("Data is null!"), 2);
}

TEST_F(MessageBoxTest, NewSongsAreCounted) {
    for (const int count : {3, 0}) {
        SceneManager::Instance()->OpenPopup(Scenes::MessageBuyNewSongPopup, count);
        Settle();
        const auto notice = stack->GetLoadedSceneController<MessageBuyNewSongPopup>("MessageBuyNewSongPopup");
        EXPECT_EQ(notice->lbl1->Object()->IsActive(), count > 0);
        EXPECT_EQ(notice->lbl2->Object()->IsActive(), count == 0);
        // The count is checked for 0 as well, so lbl1 has to be filled even while it is hidden.
        EXPECT_NE(notice->lbl1->Text().find("<b>" + std::to_string(count) + "</b>"), std::string::npos);
        SceneManager::Instance()->CurrentScene = Scenes::MergeSceneUI_3;
        if (count > 0) {
            notice->ClickOk();
        } else {
            notice->Clocse();
        }
        Settle();
        EXPECT_FALSE(SceneManager::Instance()->HasPopup());
    }
}

}  // namespace
}  // namespace navigation
