// Duels on the note board, the current one and the older.
#include "battle/match/PlayerInGame.h"
#include "battle/match/PlayerInGameController.h"
#include "battle/notes/NoteModeRoomLink.h"
#include "battle/notes/OnlMainGameController.h"
#include "battle/notes/OnlMainGameControllerSyncOp3.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "gameplay/core/Counter.h"
#include "notemode/board/OlderBoard.h"
#include "notemode/effects/PerfectControl.h"
#include "notemode/effects/RecordView.h"
#include "notemode/scenes/NoteModeSong.h"
#include "notemode/testing/NotePlayer.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "start/testing/DuelPhone.h"

namespace app {
namespace {

using notemode::Board;
using BoardState = notemode::DarezUzadidedaGamePlaySyncOp3::GameState;

// Plays whole duels on both boards, the current one and the older one, against the scripted
// servers, and checks the place, the messages and the way out. Begin chooses the board, finds a
// match and waits until the countdown gives way to play; after that PlayUntil lets hand press
// notes, while running the app without it means that the player misses. The link joins the board
// to the room: its place is negative until the duel is decided and then counts from 0.
class NoteDuel : public testing::Test, protected DuelPhone {
protected:
    void Begin(navigation::Scenes scene) {
        name = ToText(scene);
        // The board is chosen before the match is opened, because the match reads this choice when
        // it loads its scene.
        notemode::NoteModeChoices::battleScene = scene;
        ASSERT_TRUE(OpenQuickMatch());
        ASSERT_TRUE(WaitFor(name, 20));
        link = Scenes::FindFirst<battle::NoteModeRoomLink>();
        ASSERT_TRUE(app->RunUntil([&] { return link->controller->countdown->Object()->IsActive(); }));
        app->RunSeconds(1);
        Look(name + "-countdown");
        ASSERT_TRUE(app->RunUntil([] { return Board().gameplay->IsRunning(); }, 3));
    }
    bool PlayUntil(const std::function<bool()>& test, double seconds) {
        // Time is counted in frames, 60 to the second, and the test is asked before each one. A
        // test that is never true therefore just plays on for the given time.
        for (int frame = 0; frame < seconds * 60 && !test(); ++frame) hand.Frame();
        return test();
    }
    bool Says(const char* key) const { return Find(Localization::Get(key)) != nullptr; }
    void ExpectPlace(int place) {
        // Place counts from 0 while the result's position counts from 1, so the winner has 0 and
        // 1. The list of players must be sorted to match, with the own entry at that index. The
        // cast gives null on the older board, which skips the position check there.
        EXPECT_EQ(link->place, place);
        EXPECT_EQ(link->controller->inGamePlayerControll->listItem[size_t(place)]->m_player->sid, link->Sid());
        if (const auto current = link->controller.As<battle::OnlMainGameControllerSyncOp3>())
            EXPECT_EQ(current->result->position, place + 1);
        EXPECT_FALSE(Board().gameplay->IsRunning() || songs::CantivoNativeAudio::Instance()->IsPlay());
    }
    static void Receive(battle::MessageTypeFromServer type) {
        // Goes straight into the client's dispatcher, so the message is handled as a server push
        // without a server having to send it.
        battle::SocketIOManager::Instance()->Dispatch(Json::Object({{"type", int(type)}, {"reason", 4}}));
    }

    std::string name;
    notemode::NotePlayer hand{*app};
    Ref<battle::NoteModeRoomLink> link;
};

class NoteDuelOn : public NoteDuel, public testing::WithParamInterface<navigation::Scenes> {};
INSTANTIATE_TEST_SUITE_P(Boards, NoteDuelOn,
                         testing::Values(navigation::Scenes::OnlMainGameSyncOp3, navigation::Scenes::OnlMainGame));

// Both boards must put a steady player first, though only the older one shows the winning text at
// the moment the place is known.
TEST_P(NoteDuelOn, ASkilledPlayerWins) {
    ASSERT_NO_FATAL_FAILURE(Begin(GetParam()));
    ASSERT_TRUE(PlayUntil([] { return notemode::GameData().Star() == 2; }, 90));
    PlayUntil([] { return false; }, 1);
    Look(name + "-play");
    // The room's copy of the score may trail the board's own by a few notes, hence the margin of
    // 25.
    EXPECT_NEAR(link->GetCurrentPlayer()->score, *gameplay::Counter::score, 25);
    ASSERT_TRUE(PlayUntil([&] { return link->place >= 0; }, 240));
    EXPECT_EQ(Says("duel.won"), GetParam() == navigation::Scenes::OnlMainGame);
    app->RunSeconds(6);
    Look(name + "-won");
    ExpectPlace(0);
    // This is the text for a player who has fallen and waits for the others, as the next test
    // shows; a winner must not see it.
    EXPECT_FALSE(Says("191"));
}

// One note is pressed and then none, so the player falls while the others go on. The place arrives
// only when they are done, and it is 3, the fourth and last. Leaving works by a button on the
// older board and by the back key on the current one, and both must also close the connection.
TEST_P(NoteDuelOn, WhoFallsWaitsForTheOthersIsLastAndLeaves) {
    ASSERT_NO_FATAL_FAILURE(Begin(GetParam()));
    ASSERT_TRUE(PlayUntil([] { return notemode::GameData().inGamePointPress == 1; }, 10));
    ASSERT_TRUE(app->RunUntil([&] { return Says("191"); }));
    app->RunSeconds(1);
    EXPECT_EQ(link->GetCurrentPlayer()->Status(), battle::PLAYER_VIEW_STATUS::DIE);
    ASSERT_TRUE(app->RunUntil([&] { return link->place >= 0; }, 20));
    app->RunSeconds(4);
    Look(name + "-lost");
    ExpectPlace(3);
    if (GetParam() == navigation::Scenes::OnlMainGame)
        TapText("duel.leave");
    else
        app->Back();
    EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
    EXPECT_FALSE(battle::SocketIOManager::Instance()->IsConnected());
}

TEST_P(NoteDuelOn, WhateverEndsTheRoomStopsTheBoardAndShowsOneBoxThatLeadsHome) {
    using Push = battle::MessageTypeFromServer;
    // Three ways to lose the room, each with its own message: the connection breaks, the player is
    // removed, or the room reports an error.
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"195", [&] { servers.Fault("battle", {.cut = 0, .times = 1}); }},
        {"190", [] { Receive(Push::OnPlayerWasKicked); }},
        {"189", [] { Receive(Push::OnRoomErrorToPlay); }}};
    for (const auto& [key, happen] : cases) {
        SCOPED_TRACE(key);
        ASSERT_NO_FATAL_FAILURE(Begin(GetParam()));
        ASSERT_TRUE(PlayUntil([] { return notemode::GameData().inGamePointPress >= 2; }, 10));
        happen();
        // The hand keeps pressing meanwhile, so the board has to stop because of the event and not
        // because a note was missed.
        ASSERT_TRUE(PlayUntil([] { return !Board().gameplay->IsRunning(); }, 3));
        app->RunSeconds(2);
        EXPECT_EQ(Board().gameplay->CurrentState(), BoardState::Paused);
        EXPECT_FALSE(songs::CantivoNativeAudio::Instance()->IsPlay());
        EXPECT_EQ(ConfirmBox(), Localization::Get(key));
        // Fatal, since the next case begins its new match from home.
        ASSERT_TRUE(IsAt("MergeSceneUI_3"));
    }
}

TEST_P(NoteDuelOn, ASongThatDoesNotLoadCanBeTriedAgainOrLeft) {
    notemode::NoteModeChoices::battleScene = GetParam();
    battle::ScriptedRival ada(servers, "Ada");
    ASSERT_TRUE(OpenRoom());
    Seat(ada);
    auto song = Song("first-light");
    // The ending .invalid is reserved and never resolves, so loading fails on the first try and on
    // the retry as well.
    song.midFile = "https://songs.invalid/nowhere.mid";
    lobby->ChooseSong(song);
    app->RunSeconds(1.1);
    Tap(lobby->playOnlineBtn->Object());
    ASSERT_TRUE(WaitFor(ToText(GetParam()), 20));
    ASSERT_TRUE(app->RunUntil([&] { return Says("126"); }));
    app->RunSeconds(0.5);
    ASSERT_TRUE(TapText("answer.retry"));
    // The message has to vanish as soon as the retry begins; otherwise the wait below would be
    // satisfied by the old one.
    EXPECT_FALSE(Says("126"));
    ASSERT_TRUE(app->RunUntil([&] { return Says("126"); }));
    ASSERT_TRUE(TapText("song.loading.home") && WaitFor("MergeSceneUI_3"));
}

// Covers what the older board does differently: its static pause and continue calls, its call-out
// sprites, its star row and background, and its own use of the continue offer.
TEST_F(NoteDuel, TheOlderTwinsKeepToTheirOwnRules) {
    using notemode::DarezUzadidedaGamePlay;
    DarezUzadidedaGamePlay::GMPauseGame();  // nothing, without its board
    ASSERT_NO_FATAL_FAILURE(Begin(navigation::Scenes::OnlMainGame));
    const auto game = *DarezUzadidedaGamePlay::m_Instance;
    EXPECT_EQ((*notemode::InGameUIController::Instance).Get(), &Board());
    // Counts notes whose isSilentNote is false, that is, the ones to be pressed; silent ones may
    // be in the list besides.
    EXPECT_EQ(std::ranges::count(Board().listNoteActive, false, [](const auto& note) { return note->isSilentNote; }),
              6);
    const auto callOut = Scenes::FindFirst<notemode::LineCenterEffectOp1>();
    callOut->ShowStatus(0);
    EXPECT_FALSE(callOut->spriteImage->sprite);
    callOut->ShowNormal();
    EXPECT_EQ(callOut->spriteImage->sprite, callOut->lstSprite[0]);

    // The first star changes several things at once: the call-out takes its fourth sprite, the
    // star row appears while the crowns stay hidden, and the background moves to its Warm state
    // shortly after.
    ASSERT_TRUE(PlayUntil([] { return notemode::GameData().Star() == 1; }, 60));
    EXPECT_EQ(callOut->spriteImage->sprite, callOut->lstSprite[3]);
    EXPECT_TRUE(game->recordviewStars->Object()->IsActive() && !game->recordviewCrowns->Object()->IsActive());
    PlayUntil([] { return false; }, 0.2);
    EXPECT_TRUE(game->bgAnimator->IsIn("Warm"));
    EXPECT_EQ(game->lbScoreDisplay->Text(), ToText(*gameplay::Counter::score));
    EXPECT_EQ(gameplay::Counter::Count(gameplay::Counter::KeyScore, 0), *gameplay::Counter::score);

    DarezUzadidedaGamePlay::GMPauseGame();
    EXPECT_EQ(game->CurrentState(), BoardState::Paused);
    DarezUzadidedaGamePlay::GMContinueGame();
    app->Tap({5, 5});
    EXPECT_EQ(game->CurrentState(), BoardState::Playing);

    // A duel's board raises no game over by itself; where one comes, the offer works as it does alone.
    notemode::NoteModeChoices::ownContinuePopup = true;
    // The length of this list limits the continues, so a single entry allows one. The second game
    // over below must therefore end the run with no new offer.
    config::ConfigManager::Instance()->configs->valueContinue = {0};
    player::PlayerDataService::Instance()->AddRuby(5);
    game->ProcessGameOverEvent();
    ASSERT_TRUE(WaitFor("ContinuePopupSyncOp3"));
    app->RunSeconds(0.6);
    Tap(Find("x 5")->Object());
    app->RunSeconds(0.7);
    EXPECT_EQ(game->CurrentState(), BoardState::Continue);
    game->ProcessGameOverEvent();
    EXPECT_FALSE(Board().gameStarted) << "its list allows one";
}

// A room's song can come with a link chosen by another player. The chart link made from it keeps
// that host, swaps the ending .mid for .notes and adds a part after #, so it cannot end like the
// plain chart name and be taken for a chart that is already stored.
TEST_F(NoteDuel, AnotherPlayersLinkCannotNameAChartInTheCache) {
    auto song = Song("fur-elise");
    song.midFile = "https://elsewhere.invalid/fur-elise.mid";
    song.musicMidi.clear();
    const auto link = notemode::ForNoteBoard(*battle::RowOfRoomSong(song), "NORMAL")->urlNoteData;
    EXPECT_TRUE(link.starts_with("https://elsewhere.invalid/fur-elise.notes#")) << link;
    EXPECT_FALSE(link.ends_with("/fur-elise.notes"));
}

}  // namespace
}  // namespace app
