// The note mode's own offer to continue.
#include "ads/shop/ShopPopup.h"
#include "ads/testing/VideosForTests.h"
#include "engine/ui/Toggle.h"
#include "gameplay/core/Counter.h"
#include "notemode/effects/RecordView.h"
#include "notemode/scenes/ContinuePopUpControllerSyncOp3.h"
#include "start/testing/NotePhone.h"
#include "ui/navigation/SceneManager.h"

namespace notemode {
namespace {

// Lets a run on the note board fail and then answers the continue offer with diamonds, a video,
// the back key or nothing. Each test begins with exactly 20 diamonds and a started song;
// PlayAndMiss brings up the offer and stores it in offer, and GoOn checks that an accepted offer
// really leads back into play with the music in place. The last test instead opens the popup by
// hand to read its messages and see that nothing is paid when no game asked for it.
class NoteContinue : public NotePhone {
protected:
    void SetUp() override {
        ASSERT_NO_FATAL_FAILURE(Open(2));
        Settings::SetInt("OFF_ADS_TUTORIAL", 1);
        NoteModeChoices::ownContinuePopup = true;
        Profile()->AddRuby(20 - Profile()->GetRuby());
        hand->TapStart();
    }
    static Ref<player::PlayerDataService> Profile() { return player::PlayerDataService::Instance(); }
    void WaitForOffer() {
        ASSERT_TRUE(WaitFor("ContinuePopupSyncOp3"));
        app->RunSeconds(0.6);
        offer = Scenes::FindFirst<ContinuePopUpControllerSyncOp3>();
    }
    void PlayAndMiss() {
        // The hand stops after six more presses, so the next note passes unpressed and raises the
        // offer.
        ASSERT_TRUE(PlayTo(GameData().inGamePointPress + 6));
        WaitForOffer();
    }
    void GoOn() {
        ASSERT_TRUE(app->RunUntil([] { return State() == NoteState::Continue; }, 15));
        // Longer than the eight seconds an offer lasts, so a countdown that was still running
        // would end the run here.
        app->RunSeconds(9);  // no countdown is left to end it
        // The board waits in its Continue state until the due note is tapped, and the music must
        // then resume about 0.1 seconds from that note's place in the song.
        const auto due = Board().GetLastNoteCanTouch();
        app->Tap(NotePlayer::Pixels({NotePlayer::MiddleOfLane(due->indexColumn), due->Y() + 240}));
        ASSERT_EQ(State(), NoteState::Playing);
        EXPECT_NEAR(MusicAhead(due->tileIndex), 0.1, 0.06);
    }

    Ref<ContinuePopUpControllerSyncOp3> offer;
};

// Prices rise 5, 10, 15. The first is paid, 20 - 5 = 15; the second offer is taken with a video
// and leaves 15; one diamond is then removed, so 14 is just too few for the third.
TEST_F(NoteContinue, DiamondsAndAVideoEachContinueOnceAndTooFewDiamondsOpenTheShop) {
    ASSERT_NO_FATAL_FAILURE(PlayAndMiss());
    Look("continue");
    ASSERT_TRUE(Find("x 5"));
    Tap(Find("x 5")->Object());
    // The offer has been answered by the tap above. A second continue, a late video reward and a
    // finish must all be ignored, or diamonds would be taken twice, two continues counted or the
    // run ended.
    offer->ContinueGame();
    app::MessageBus::Announce(app::MessageBusType::RewardForContinueGame);
    offer->FinishGame();
    ASSERT_NO_FATAL_FAILURE(GoOn());
    EXPECT_EQ(Profile()->GetRuby(), 15);
    EXPECT_EQ(Board().gameplay->GetNumContinue(), 1);

    ASSERT_NO_FATAL_FAILURE(PlayAndMiss());
    EXPECT_TRUE(Find("x 10"));
    // The video outlasts the offer's eight seconds, so the countdown must not end the run while it
    // plays.
    ads::Videos().script.length = 9;
    ASSERT_TRUE(TapText("revive.go_on"));
    ASSERT_NO_FATAL_FAILURE(GoOn());
    EXPECT_EQ(Profile()->GetRuby(), 15);
    EXPECT_EQ(Board().gameplay->GetNumContinue(), 2);

    Profile()->AddRuby(-1);
    ASSERT_NO_FATAL_FAILURE(PlayAndMiss());
    EXPECT_FALSE(Find(Localization::Get("revive.go_on")));
    Look("continue-later");
    ASSERT_TRUE(Find("x 15"));
    Tap(Find("x 15")->Object());
    // Again past the countdown: the offer has to wait beneath the open shop without charging
    // anything, so that it can still be answered after the shop is closed.
    app->RunSeconds(9);
    EXPECT_TRUE(Scenes::FindFirst<ads::ShopPopup>() && IsAt("ContinuePopupSyncOp3"));
    EXPECT_EQ(Profile()->GetRuby(), 14);
    app->Back();
    app->RunSeconds(1);
    ASSERT_TRUE(TapText("revive.end"));
    EXPECT_TRUE(WaitFor("ResultUI"));
}

TEST_F(NoteContinue, WithoutAnAnswerTheRunEndsAfterEightSeconds) {
    ASSERT_NO_FATAL_FAILURE(PlayAndMiss());
    // The helper has already used 0.6 seconds of the offer, so this looks up to 7.6 and the next
    // line up to 9.6, which puts the end at eight on either side.
    EXPECT_FALSE(WaitFor("ResultUI", 7));
    EXPECT_TRUE(WaitFor("ResultUI", 2));
}

// The first press turns to a second page and stops the countdown, as ten quiet seconds show; only
// the second press ends the run.
TEST_F(NoteContinue, TheBackKeyAsksOnceMore) {
    ASSERT_NO_FATAL_FAILURE(PlayAndMiss());
    app->Back();
    EXPECT_FALSE(WaitFor("ResultUI", 10));
    EXPECT_TRUE(Find(Localization::Get("notes.really_end")));
    Look("continue-again");
    app->Back();
    EXPECT_TRUE(WaitFor("ResultUI", 2));
}

TEST_F(NoteContinue, WithoutItsSecondPageTheBackKeyEndsTheRun) {
    // Switched off before the miss, because the popup picks its page when it opens.
    config::ConfigManager::Instance()->configsFrb->improveContinue = false;
    ASSERT_NO_FATAL_FAILURE(PlayAndMiss());
    EXPECT_TRUE(offer->objPup1->IsActive() && !offer->objPup2->IsActive());
    app->Back();
    EXPECT_TRUE(WaitFor("ResultUI", 2));
}

TEST_F(NoteContinue, ItTellsWhatIsNearestAndTakesNothingWithoutAGame) {
    Board().gameplay->PauseGame();
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ContinuePopupSyncOp3, "no scene");
    ASSERT_NO_FATAL_FAILURE(WaitForOffer());
    Record(2)->score = 500;
    // Entry star + 1 holds the points to the next star: with 4 stars that is 60, with 2 it is 30.
    GameData().pointToNextStar = {0, 10, 20, 30, 40, 60, 90};
    const auto told = [&] {
        std::string text;
        for (const auto& label : {offer->lbEncourageMessage, offer->lbSupportiveMessage})
            if (label->Object()->IsActive()) text += label->Text();
        for (const auto& [row, sign] : {std::pair(offer->starView, "*"), {offer->crownView, "^"}})
            for (const auto& mark : row->recordItem)
                if (mark->Object()->IsActiveInScene() && mark->IsOn()) text += sign;
        return text;
    };
    const auto say = [](const char* before, int number, const char* after) {
        return Localization::Get(before) + ToText(number) + Localization::Get(after);
    };
    // Against a best of 500, a score of 500 equals it and 491 is 9 short. Further off, the next
    // star is named, and the marks include the one to be won: 2 stars show three, 4 show two
    // crowns. With all six there is nothing left to tell. One popup serves every case, so
    // leftovers of the one before would show up.
    const std::tuple<int, int, std::string> cases[] = {{500, 0, say("45", 500, "46")},
                                                       {491, 0, say("43", 9, "44")},
                                                       {100, 6, ""},
                                                       {100, 4, say("47", 60, "48") + "^^"},
                                                       {100, 2, say("47", 30, "48") + "***"}};
    for (const auto& [score, star, expected] : cases) {
        gameplay::Counter::score = score;
        GameData().SetStar(star);
        offer->OnSet({});
        EXPECT_EQ(told(), expected);
    }
    app->Step();
    Look("continue-stars");
    // No game is waiting to go on, so the 20 diamonds must remain untouched.
    offer->ContinueGame();
    EXPECT_EQ(Profile()->GetRuby(), 20);

    const auto row = offer->starView;
    row->ShowNumRecord(4, true);
    // Fading takes 0.5 seconds: at 0.3 the marks must still be showing, and at 0.6 the row must be
    // switched off.
    row->SetVisible(false, 0.5f);
    app->RunSeconds(0.3);
    EXPECT_TRUE(told().ends_with("***"));
    app->RunSeconds(0.3);
    EXPECT_FALSE(row->Object()->IsActive());
}

}  // namespace
}  // namespace notemode
