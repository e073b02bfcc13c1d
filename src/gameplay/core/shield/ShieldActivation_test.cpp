/*
 * Plays shields in a whole song scene, from the first miss to a lost run, a replay, a revive or a
 * quit. JoinTest comes before Begin, because the scene settles while it opens whether there are
 * shields. After Begin the run is going, and misses come by themselves when nobody taps, so most
 * waits are for a state and not for a time.
 */
#include "gameplay/core/shield/ShieldActivation.h"

#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "config/AbtestController.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/LifetimeScope.h"
#include "gameplay/core/Counter.h"
#include "gameplay/effects/hud/SpriteNumberItem.h"
#include "gameplay/testing/SongScene.h"
#include "ui/navigation/viewstack/MessagePopup.h"

namespace gameplay {
namespace {

class Shields : public testing::Test, protected SongScene {
protected:
    static void JoinTest(const std::string& data = "") {
        const auto test = MakeShared<config::AbTestModel>();
        test->abName = "AB_GAMEPLAY_SHIELD_V2";
        test->listData = {data};
        // Replaces the whole list, so that the player is in this test and in no other.
        config::AbtestController::Instance()->listAllAbtestModel = {test};
    }
    void Begin() {
        // A failed ASSERT leaves this helper, not the test that called it.
        ASSERT_TRUE(Open());
        shield = core->shield;
        app::MessageBus::Subscribe(app::MessageBusType::EndGame,
                                   {app.Owner(), [this](const app::Message&) { hasQuit = true; }});
        app.RunSeconds(1.2);
        TapStartTile();
    }
    void AwaitWindow() {
        ASSERT_TRUE(app.RunUntil([&] { return shield->IsShieldActive(); }));
    }
    std::string Digit() const {
        // The digit is read from the sprite that is drawn, which also covers the way from timer to
        // number item.
        return shield->Object()->GetInChildren<SpriteNumberItem>()->GetComponent<SpriteRenderer>()->sprite->Name();
    }

    Ref<ShieldActivation> shield;
    bool hasQuit = false;
};

TEST_F(Shields, GoOneByOneAndThenTheRunIsOver) {
    JoinTest(R"({ "newGameplay": true, "countdown": 2 })");
    Begin();
    for (int left = 5; left >= 0; --left) {
        ASSERT_TRUE(app.RunUntil([&] { return shield->RemainingShields() <= left; }));
        // A window of 2 seconds plus the buffer starts above 2, and the limit keeps the digit
        // there. With a buffer of 0.65, 0.15 seconds are left after 2.5, and these round up to 1.
        EXPECT_EQ(Digit(), "digits/2");
        app.RunSeconds(2.5);
        EXPECT_EQ(Digit(), "digits/1");
        EXPECT_EQ(shield->RemainingShields(), left);
        EXPECT_TRUE(core->isPlaying);
    }
    // More than the six that were paid for, since misses inside a window count as bad too.
    EXPECT_GT(Counter::bad, 6);
    EXPECT_EQ(Counter::continue_count, 6);
    ASSERT_TRUE(app.RunUntil([&] { return core->isEnded; }));
    EXPECT_FALSE(play->CanContinue());
}

TEST_F(Shields, TakeAWrongPressAndAreAllThereInAReplay) {
    JoinTest();
    Begin();
    PlayFor(3);
    const auto tile = core->NextTile();
    // Raised by hand, as a real press would have to aim beside a tile.
    tile->OnTileHit_Wrong.Raise(tile, {});
    EXPECT_TRUE(core->isPlaying && tile->isShieldHit);
    EXPECT_EQ(shield->RemainingShields(), 5);
    // Sent on the bus of the play scene's own container, where the shield has subscribed. It fills
    // the stock from 5 back to 6 and closes the open window.
    play->Object()->GetInParents<LifetimeScope>()->GetContainer()->Resolve<app::SignalBus>()->Fire(app::ReplaySignal());
    EXPECT_EQ(shield->RemainingShields(), 6);
    EXPECT_FALSE(shield->IsShieldActive());
}

TEST_F(Shields, AreNotThereForOtherPlayers) {
    Begin();
    EXPECT_FALSE(Scenes::FindFirst<ShieldActivation>());
    ASSERT_TRUE(app.RunUntil([&] { return core->isEnded; }));
    EXPECT_EQ(Counter::bad, 0);
    EXPECT_TRUE(play->CanContinue());
}

TEST_F(Shields, OutsideTheTestAreFollowedByAReviveThatBringsOneMore) {
    config::ConfigManager::Instance()->configsFrb->maxContinuePerGame = 1;
    Begin();
    shield->isOnlyForAbTest = false;
    // Has the board look at the shield again after the flag has changed, and before the first
    // miss.
    core->CheckShieldGameplay();
    AwaitWindow();
    ASSERT_TRUE(app.RunUntil([&] { return core->isEnded; }));
    EXPECT_TRUE(play->CanContinue());
    app.RunSeconds(2);
    core->ActivateShield();
    play->OnCallBackWhenContinueGame(true);
    app.RunSeconds(1);
    TapNext();
    EXPECT_TRUE(shield->IsShieldActive());
    // The one from the revive has already been spent on the window that is open now.
    EXPECT_EQ(shield->RemainingShields(), 0);
}

TEST_F(Shields, TheirQuestionDoesNotBringALostRunBack) {
    JoinTest();
    Begin();
    // With nothing in stock the next miss ends the run.
    shield->realremainShield = 0;
    ASSERT_TRUE(app.RunUntil([&] { return core->isEnded; }));
    shield->QuitGameplay();
    app.RunSeconds(0.5);
    EXPECT_FALSE(Scenes::FindFirst<navigation::MessagePopup>());
    EXPECT_TRUE(core->isEnded);
}

TEST_F(Shields, AskOnceBeforeThePlayerLeaves) {
    using navigation::MessagePopup;
    JoinTest();
    Begin();
    AwaitWindow();
    for (const bool leaves : {false, true}) {
        play->OnKeyBack();
        // The second request for the same question; it must not open another popup.
        shield->QuitGameplay();
        // The board's frames stand still behind the question, and the window with them, so the
        // shield is still active after this wait.
        app.RunSeconds(5);
        EXPECT_FALSE(core->isPlaying);
        ASSERT_TRUE(shield->IsShieldActive());
        core->NextTile()->Hit({});
        EXPECT_FALSE(core->isPlaying) << "a press behind the question";
        const auto popup = Scenes::FindFirst<MessagePopup>();
        ASSERT_TRUE(popup);
        leaves ? popup->OnYesBtnClicked() : popup->OnNoBtnClicked();
        // Quitting takes effect at once, while playing on is given a second in which the popup can
        // go. That none is found then also shows that the two requests opened just one.
        app.RunSeconds(leaves ? 0.05 : 1);
        EXPECT_EQ(core->isPlaying, !leaves);
        EXPECT_EQ(hasQuit, leaves);
        if (!leaves) EXPECT_FALSE(Scenes::FindFirst<MessagePopup>());
    }
}

}  // namespace
}  // namespace gameplay
