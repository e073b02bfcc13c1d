// The note mode in the whole game, offline and by fingers.
#include "devtools/DeveloperEntry.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Dropdown.h"
#include "gameplay/core/Counter.h"
#include "notemode/effects/NoteDie.h"
#include "notemode/effects/PerfectControl.h"
#include "notemode/effects/PianoUtils.h"
#include "notemode/notes/NoteBonus.h"
#include "notemode/scenes/MainGameSceneControllerSyncOp3.h"
#include "notemode/tutorial/TutorialJun2.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "start/testing/NotePhone.h"

namespace notemode {
namespace {

using gameplay::Counter;
using player::GAME_PLAY_MODE;

// Plays the note mode from the song's start to its result with simulated fingers, and also calls
// the board directly for things a player cannot easily bring about. Open loads a song, hand
// presses notes as they fall, with its field above shifting where it presses, and PlayTo runs
// until a given number of notes has been counted. Grades, stars and score are read from counters
// shared by the whole game, and MusicAhead compares a note with the music's position. Two tests at
// the end stand apart: one starts the scene alone, the other checks only the mapping from chart
// time to music time.
class NoteMode : public NotePhone {};

// Width and height of a 9:16 phone, a taller one of about 9:19.5 and a 3:4 tablet, so that the
// layout and the finger positions hold for narrow and wide screens.
class NoteModeOn : public NoteMode, public testing::WithParamInterface<std::pair<int, int>> {};
INSTANTIATE_TEST_SUITE_P(Screens, NoteModeOn,
                         testing::Values(std::pair(540, 960), std::pair(540, 1170), std::pair(768, 1024)));

TEST_P(NoteModeOn, ThreePassesBringSixStarsInStepWithTheMusic) {
    // Has to be set before Open, which starts the game at this size.
    std::tie(width, height) = GetParam();
    ASSERT_NO_FATAL_FAILURE(Open(1));
    Look("start");
    const int count = int(CantivoGameplayData::notesData->size());
    // Includes inactive notes, so pooled ones are counted too. Comparing this number after one
    // pass and after three shows whether notes are reused or made anew.
    const auto notesMade = [] { return Board().Object()->GetAllInChildren<NoteBase>(true).size(); };
    hand->TapStart();
    ASSERT_TRUE(PlayTo(1));
    // The lead measured at the first note is the yardstick: if the last note's lead is within 0.03
    // seconds of it, notes and music have not drifted apart over the pass.
    const float first = MusicAhead(0);
    ASSERT_TRUE(PlayUntil([] {
        return Scenes::FindFirst<NoteMultiSyncOp3>() &&
               std::ranges::any_of(Scenes::FindAll<NoteMultiSyncOp3>(),
                                   [](const auto& hold) { return hold->cacheYHeight > 560 && hold->isActive; });
    }));
    Look("hold");
    ASSERT_TRUE(PlayTo(count));
    EXPECT_NEAR(MusicAhead(count - 1), first, 0.03);
    EXPECT_EQ(GameData().Star(), 3);
    const auto made = notesMade();

    ASSERT_TRUE(PlayTo(count + 9));
    Look("second-pass");
    // The second pass runs a quarter faster, which makes it the harder test of timing and reuse.
    EXPECT_FLOAT_EQ(GameData().Speed(), 1.25f);
    ASSERT_TRUE(PlayTo(3 * count));
    EXPECT_EQ(GameData().Star(), 6);
    EXPECT_LE(notesMade(), made + 1);
    EXPECT_EQ(*Counter::perfect, 3 * CantivoGameplayData::GetTotalNote());
    EXPECT_GT(*Counter::score, 5 * Counter::perfect) << "holds bring points of their own";

    // Read before the run ends. Nobody presses while the result is awaited, so the next note is
    // missed and the run closes; the saved score may be higher but not lower. Six stars are stored
    // as three crowns.
    const int score = Counter::score;
    ASSERT_TRUE(WaitFor("ResultUI", 20));
    const auto record = player::PlayerDataService::Instance()->GetSongData(Row(1));
    EXPECT_TRUE(record && record->score >= score && record->crown == 3);
}

// A finger that presses off the line moves the board to meet it, but only after four such presses.
// With 160 set after press 3, presses 4 to 6 change nothing and press 7 shifts everything by 160.
TEST_F(NoteMode, WhoPressesHighShiftsTheBoardAtHisFourthPressAndWhoPressesLowLosesNoStar) {
    ASSERT_NO_FATAL_FAILURE(Open(2));
    hand->TapStart();
    ASSERT_TRUE(PlayTo(3));
    hand->above = 160;
    ASSERT_TRUE(PlayTo(6));
    EXPECT_EQ(Board().distanTouchFalse, 0);
    ASSERT_TRUE(PlayTo(7));
    EXPECT_NEAR(Board().distanTouchFalse, 160, 1);
    EXPECT_NEAR(Board().GetLastNoteActive()->Y() - Board().GetLastNoteActive()->posNative.y, 160, 1);

    ASSERT_TRUE(PlayTo(20));
    hand->above = -200;  // so far that it shifts at once, and notes give way
    ASSERT_TRUE(PlayTo(21));
    EXPECT_NEAR(Board().distanTouchFalse, -200, 1);
    // After the jump no note may cover the lane of the next one that has to be pressed. Silent
    // notes are exempt, since nobody needs to reach them.
    for (size_t i = 1; i < Board().listNoteActive.size(); ++i)
        EXPECT_FALSE(Board().listNoteActive[i - 1]->TakesLane(Board().listNoteActive[i]->indexColumn) &&
                     !Board().listNoteActive[i]->isSilentNote);
    ASSERT_TRUE(PlayUntil([] { return GameData().inGameTrack == 3; }));
    // Silent notes count as passed too, so the number equals the length of the whole chart.
    EXPECT_EQ(GameData().inGamePointPress, std::ssize(*CantivoGameplayData::notesData));
    EXPECT_EQ(GameData().Star(), 3);
}

TEST_F(NoteMode, ABoardThatOpenedOnItsSideCanBePlayedUpright) {
    std::tie(width, height) = std::pair(1170, 540);
    ASSERT_NO_FATAL_FAILURE(Open(1));
    // The engine's screen and the device's are turned separately and must agree, or taps would be
    // converted with the wrong size. Forty perfect hits then show that lanes and line were laid
    // out anew.
    Screen::Pretend(540, 1170);
    Device().SetScreen(540, 1170);
    app->RunSeconds(0.5);
    Look("turned");
    hand->TapStart();
    ASSERT_TRUE(PlayTo(40));
    EXPECT_EQ(*Counter::perfect, 40);
}

TEST_F(NoteMode, EveryHitShowsItsGradeAndFlashesTheLine) {
    ASSERT_NO_FATAL_FAILURE(Open(1));
    const auto isLit = [](const Ref<Component>& sign) {
        return sign->Object()->GetInChildren<SpriteRenderer>()->color.a > 0.1f;
    };
    hand->TapStart();
    for (int hit = 1; hit <= 9; ++hit) {
        ASSERT_TRUE(PlayTo(hit));
        // Three frames give the flash time to appear, while it is still bright enough to be seen
        // as lit.
        for (int frame = 0; frame < 3; ++frame) hand->Frame();
        EXPECT_TRUE(std::ranges::any_of(Scenes::FindAll<PerfectEffect>(), isLit)) << hit;
        EXPECT_TRUE(isLit(Scenes::FindFirst<LineCenterEffectOp2>())) << hit;
    }
    Scenes::FindFirst<PerfectControl>()->ShowStatus(0);
    EXPECT_TRUE(std::ranges::any_of(Scenes::FindAll<PerfectEffect>(), [](const auto& sign) {
        return sign->Object()->template GetInChildren<SpriteRenderer>()->sprite ==
               Assets::Load<Sprite>("board/grade_0");
    }));

    // Lanes count from 0 but the spark objects from 1. Unused sparks are parked beyond x = 1200,
    // off the board. When shown they stand in the middle of their lane: lane * 270 - 405 gives
    // -405, -135, 135 and 405.
    const int lane = Board().GetLastNoteCanTouch()->indexColumn;
    const auto sparks = Board().perfectRoot->FindChild(Format("Answer/Lane{0}", lane + 1));
    Board().SetEffectPerfect(*Board().GetLastNoteCanTouch(), 2);
    EXPECT_GT(sparks->LocalPosition().x, 1200) << "only for perfect hits";
    ASSERT_TRUE(devtools::RunEntry("Note mode/Sparks on the lanes"));
    app->Step();
    Look("lane-sparks");
    EXPECT_EQ(sparks->LocalPosition().x, float(lane * 270 - 405));
    EXPECT_GT(sparks->GetComponent<ParticleSystem>()->ParticleCount(), 0);
}

TEST_F(NoteMode, EachKindOfSmoothnessGradesAndPaysInItsOwnWay) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    // The same three presses, 200 too high, are graded by each option. Options 0 and 3 call them
    // good, 1 and 2 perfect; option 0 pays 3 points each, 9 in all, and the others 5 each, 15 in
    // all. Option 3 thus grades as 0 does but pays as 1 does, and only option 2 shows the line.
    const std::tuple<int, int, int, int, bool> cases[] = {
        {0, 0, 3, 9, false}, {1, 3, 0, 15, false}, {2, 3, 0, 15, true}, {3, 0, 3, 15, false}};
    for (const auto& [option, perfect, good, score, showsLine] : cases) {
        SCOPED_TRACE(option);
        // Set before the song is started, so that each new run takes up its own option.
        Settings::SetInt("ABgameplayjuly7", option);
        PlayNoteSong(Row(1), GAME_PLAY_MODE::NORMAL);
        ASSERT_NO_FATAL_FAILURE(WaitForBoard());
        hand->above = 200;  // too high for a perfect hit
        hand->TapStart();
        ASSERT_TRUE(PlayTo(3));
        EXPECT_EQ(std::tuple(*Counter::perfect, *Counter::good, *Counter::score), std::tuple(perfect, good, score));
        const auto line = Board().noteCamera->Object()->FindChild("PointStart/Line");
        EXPECT_EQ(line->IsActiveInScene() && line->GetComponent<SpriteRenderer>()->color.a > 0.1f, showsLine);
        EXPECT_EQ(Board().perfectImage->IsActive(), perfect == 0);
        // Ends the run by hand, so that the next case can start a song from a finished one.
        Board().gameplay->ProcessGameOverEvent();
        ASSERT_TRUE(WaitFor("ResultUI"));
        app->RunSeconds(1);
    }
}

TEST_F(NoteMode, TheConsolesAutoPlayHitsPerfectlyAndTheGameCanBeHeldForALesson) {
    ASSERT_NO_FATAL_FAILURE(Open(1));
    const auto game = Board().gameplay;
    game->GMSetAutoPlay(true);
    hand->TapStart();
    ASSERT_TRUE(app->RunUntil([] { return GameData().inGamePointPress >= 12; }));
    game->GMSetAutoPlay(false);
    EXPECT_GE(*Counter::perfect, 12);
    EXPECT_EQ(Counter::good + Counter::bad, 0);

    const auto due = Board().GetLastNoteCanTouch();
    const auto tapDue = [&] {
        app->Tap(NotePlayer::Pixels({NotePlayer::MiddleOfLane(due->indexColumn), due->Y() + 240}));
    };
    // While the game is held for a lesson, a tap on the due note must leave it clickable. After
    // continuing, the very same tap has to count.
    game->TutorialGame();
    tapDue();
    EXPECT_TRUE(due->isClickable) << "a lesson's notes are its own";
    game->GMContinueGame();
    tapDue();
    EXPECT_TRUE(!due->isClickable && State() == NoteState::Playing);

    // Once the counter is reset, the next note made is the chart's first again, with index 0.
    game->ResetNumtileGeneratedFlowCoffLoop();
    game->GenerateNextTile2();
    EXPECT_EQ(Board().GetLastNoteGenerate()->tileIndex, 0);
}

TEST_F(NoteMode, AScriptCanMoveThingsShowNotesAndFreeAFinger) {
    ASSERT_NO_FATAL_FAILURE(Open(1));
    const auto shown = [] {
        return std::ranges::count_if(Board().listNoteActive,
                                     [](const auto& note) { return note->Object()->IsActive(); });
    };
    for (const auto& note : Board().listNoteActive) note->Object()->SetActive(false);
    Board().SetEntryInActiveListNoteActive(3);
    EXPECT_EQ(shown(), 3);
    // Asking for more notes than exist must show all there are and not run past the list.
    Board().SetEntryInActiveListNoteActive(1000);
    EXPECT_EQ(shown(), Board().GetCountNoteActive());

    const auto finger = MakeShared<TouchCover>(70);
    finger->phase = TouchPhase::Moved;
    const auto hold = Board().poolRoot->GetInChildren<NoteMultiSyncOp3>(true);
    // Clears the hold's flag and then sends the finger's move: only a hold still tied to this
    // finger is set active again, so the flag tells whether the tie exists.
    const auto isHeld = [&] {
        hold->isActive = false;
        Board().ProcessControlTouch(finger);
        return hold->isActive;
    };
    // Letting go has to name the right note. Clearing for another note keeps the tie, and clearing
    // for this hold removes it.
    Board().CacheTouchForNote(finger, hold);
    Board().ClearCacheTouchForNote(finger, nullptr);
    EXPECT_TRUE(isHeld()) << "it holds another note";
    Board().ClearCacheTouchForNote(finger, hold);
    EXPECT_FALSE(isHeld());

    const auto light = Scenes::FindFirst<NoteTouchEffect>();
    light->spriteRenderer->SetEnabled(false);
    // The callback is given by name and must run only when the move is over: not yet at 0.1 of the
    // 0.2 seconds, but by 0.3, with the object at its target of 90.
    PianoUtils::DoTweenMoveEasyType(light->Object(), light->Object(), {}, {0, 90, 0}, "OnShowBegins", Ease::Linear,
                                    0.2f);
    app->RunSeconds(0.1);
    EXPECT_FALSE(light->spriteRenderer->IsEnabled());
    app->RunSeconds(0.2);
    EXPECT_TRUE(light->spriteRenderer->IsEnabled() && light->Object()->LocalPosition().y == 90);
}

TEST_F(NoteMode, ALessonCanEndInTheSongAtOnce) {
    ASSERT_NO_FATAL_FAILURE(Open(1));
    ASSERT_TRUE(devtools::RunEntry("Note mode/First lesson"));
    app->RunSeconds(0.2);
    // The back key must not slip past the lesson into play; only the lesson's own start call does
    // that, and it does so at once.
    app->Back();
    EXPECT_NE(State(), NoteState::Playing);
    Scenes::FindFirst<TutorialAb1>()->OnStartGame();
    EXPECT_EQ(State(), NoteState::Playing);
    app->RunSeconds(0.2);
    EXPECT_TRUE(PlayTo(2));
}

TEST_F(NoteMode, AWrongTapEndsInTheResultAndPlayAgainComesBack) {
    ASSERT_NO_FATAL_FAILURE(Open(1));
    hand->TapStart();
    ASSERT_TRUE(PlayTo(4));
    const auto tapBeside = [&](const Ref<NoteBase>& note) {
        // Flipping the lowest bit swaps lane 0 with 1 and 2 with 3, so the result is a
        // neighbouring lane that exists.
        app->Tap(NotePlayer::Pixels({NotePlayer::MiddleOfLane(note->indexColumn ^ 1), note->Y() + 240}));
    };
    const auto due = Board().GetLastNoteCanTouch();
    // The entry before the due note has already been played. A tap beside it is harmless, whereas
    // one beside the due note, once that is near the line, ends the run.
    tapBeside(*(std::ranges::find(Board().listNoteActive, due) - 1));
    EXPECT_EQ(State(), NoteState::Playing) << "beside a played note nothing is wrong";
    app->RunUntil([&] { return due->Y() < NotePlayer::Line() + 300; });
    tapBeside(due);
    EXPECT_EQ(State(), NoteState::GameOver);
    EXPECT_TRUE(Scenes::FindFirst<NoteDie>());
    EXPECT_FALSE(songs::CantivoNativeAudio::Instance()->IsPlay());
    app->RunSeconds(1);
    Look("wrong");
    ASSERT_TRUE(WaitFor("ResultUI"));
    // Still the four good presses: the wrong tap must not be counted as a hit.
    EXPECT_EQ(*Counter::tile_hit, 4);

    app->RunSeconds(6);
    ASSERT_TRUE(TapText("result.again"));
    ASSERT_NO_FATAL_FAILURE(WaitForBoard());
    hand->TapStart();
    EXPECT_TRUE(PlayTo(3));
}

TEST_F(NoteMode, AfterAMissOrAPauseItGoesOnAtTheNotesPlaceInTheMusic) {
    ASSERT_NO_FATAL_FAILURE(Open(2));
    const auto scene = Scenes::FindFirst<MainGameSceneControllerSyncOp3>();
    const auto goOn = [&] {
        app->RunSeconds(0.6);
        ASSERT_EQ(State(), NoteState::Continue);
        const auto due = Board().GetLastNoteCanTouch();
        // The board's shift from earlier high presses must be gone here, with the note back at its
        // own height.
        EXPECT_EQ(due->Y(), due->posNative.y);
        app->Tap(NotePlayer::Pixels({NotePlayer::MiddleOfLane(due->indexColumn), due->Y() + 240}));
        EXPECT_NEAR(MusicAhead(due->tileIndex), 0.1, 0.06);
        EXPECT_TRUE(PlayTo(GameData().inGamePointPress + 8));
    };
    hand->TapStart();
    ASSERT_TRUE(PlayTo(2));
    // Pressing this high shifts the board before the miss, so that the continue has a shift to
    // undo.
    hand->above = 320;
    ASSERT_TRUE(PlayTo(12));
    hand->above = 0;
    bool isOver = false;
    // Takes the place of the usual handler, so the game over only sets a flag and the test can
    // continue the run itself.
    scene->gamelogic->OnGameOver.Assign(scene, [&] { isOver = true; });
    ASSERT_TRUE(app->RunUntil([&] { return isOver; }));
    const auto missed = Board().GetLastNoteCanTouch();
    const float onScreen = missed->Y() - NotePlayer::Line();
    scene->ContinueGame(false);
    // Measured from the line because undoing the shift changes the note's own height; to the
    // player's eye it must stay where it was.
    EXPECT_NEAR(missed->Y() - NotePlayer::Line(), onScreen, 1);
    ASSERT_NO_FATAL_FAILURE(goOn());
    EXPECT_EQ(scene->gamelogic->GetPriceForContinuePlaying(), 10);

    // The app goes to the background and returns. Play resumes through the same waiting state as
    // after a miss, but it is no bought continue, so the count stays at 1.
    for (const bool paused : {true, false}) {
        Board().OnPauseApp(paused);
        scene->gamelogic->OnPauseApp(paused);
    }
    ASSERT_NO_FATAL_FAILURE(goOn());
    EXPECT_EQ(scene->gamelogic->GetNumContinue(), 1);
}

TEST_F(NoteMode, ContinuesNeedFourFifthsOfTheBestAndEndAfterFour) {
    ASSERT_NO_FATAL_FAILURE(Open(1));
    hand->TapStart();
    ASSERT_TRUE(PlayTo(20));
    ASSERT_TRUE(WaitFor("ResultUI", 20)) << "a missed note ends the run";
    const int best = player::PlayerDataService::Instance()->GetSongData(Row(1))->score;
    PlayNoteSong(Row(1), GAME_PLAY_MODE::NORMAL);
    ASSERT_NO_FATAL_FAILURE(WaitForBoard());
    EXPECT_TRUE(Find(ToText(best)));
    const auto game = Board().gameplay;
    // A best of 100 would give 79 here, too little, and then 81, which is enough. With the score
    // settled, four continues are granted and the fifth is refused.
    Counter::score = best * 4 / 5 - 1;
    EXPECT_FALSE(game->CanContinue());
    *Counter::score += 2;
    for (int taken = 0; taken < 4; ++taken) {
        EXPECT_TRUE(game->CanContinue());
        game->ContinueGame(false);
    }
    EXPECT_FALSE(game->CanContinue());
}

TEST_F(NoteMode, ListeningPlaysItselfAndEarnsNothing) {
    ASSERT_NO_FATAL_FAILURE(Open(1));
    ASSERT_TRUE(TapText("notes.listen"));
    // The song must carry on through several passes with nobody pressing, while the score stays at
    // 0 and the result finds no stars or hits to count.
    ASSERT_TRUE(app->RunUntil([] { return GameData().inGameTrack >= 4; }, 90));
    EXPECT_EQ(*Counter::score, 0);
    Scenes::FindFirst<MainGameSceneControllerSyncOp3>()->EndGame();
    ASSERT_TRUE(WaitFor("ResultUI"));
    EXPECT_EQ(Counter::star + Counter::tile_hit, 0);
}

TEST_F(NoteMode, ABoxIsCollectedOnceAndGoesWithItsNote) {
    hasBoxes = true;
    ASSERT_NO_FATAL_FAILURE(Open(1));
    hand->TapStart();
    Ref<NoteBonus> box;
    ASSERT_TRUE(
        PlayUntil([&] { return (box = Scenes::FindFirst<NoteBonus>()) && box->Y() < NotePlayer::Line() + 500; }));
    Look("box");
    // Two fingers press the same box, each down and up, yet only one box may be counted. The
    // reference turns null once the box is gone along with its note.
    for (const int finger : {-7, -8})
        for (const auto kind : {FingerReport::Down, FingerReport::Up})
            Touches::Feed(
                {finger, kind, NotePlayer::Pixels({NotePlayer::MiddleOfLane(box->indexColumn), box->Y() + 240})});
    EXPECT_TRUE(PlayUntil([&] { return !box; }));
    EXPECT_EQ(Session().boxEventInGame, 1);

    const auto profile = player::PlayerDataService::Instance();
    const int diamonds = profile->GetRuby();
    const auto prize = Instantiate("notemode/box")->GetComponent<NoteBonus>();
    // Of the two kinds only the diamond changes the balance, so both together add exactly one.
    for (const auto kind : {BonusType::Life, BonusType::Diamond}) {
        prize->bonusType = kind;
        Board().gameplay->ProcessBonusTile(*prize);
    }
    EXPECT_EQ(profile->GetRuby(), diamonds + 1);
}

TEST_F(NoteMode, AChallengeFromTheDevelopersPanelEarnsNoStars) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    // The beginner's value is the goal that the board is expected to show for this song.
    Settings::SetText("CHALLENGE_WORLDSCORE", R"({"beginner": 777, "master": 9})");
    Settings::SetInt("phasethemes", 2);  // as the console's command "bg" does
    app->RunSeconds(2);
    for (int press = 0; press < 3; ++press) app->Tap({20, float(height) - 20});
    ASSERT_TRUE(devtools::RunEntry("Note mode/Choose a song"));
    app->RunSeconds(0.5);
    Look("page");
    Tap(Find("Its own continue popup")->Object());
    EXPECT_TRUE(*NoteModeChoices::ownContinuePopup);
    // Finds the list by its object's name, since the page holds several. Its third entry is the
    // older duel board.
    for (const auto& choice : Scenes::FindAll<Dropdown>())
        if (choice->Object()->Name() == "Duels") choice->Set(2);
    EXPECT_EQ(*NoteModeChoices::battleScene, navigation::Scenes::OnlMainGame);
    EXPECT_EQ(NoteModeChoices::BattleTheme(), "ROCK_THEMES");
    Tap(Find("Challenge")->Object());
    ASSERT_NO_FATAL_FAILURE(WaitForBoard());
    EXPECT_TRUE(Find("777"));
    hand->TapStart();
    // Reaching the second pass would normally have brought stars; in a challenge there must still
    // be none.
    ASSERT_TRUE(PlayUntil([] { return GameData().inGameTrack == 2; }));
    EXPECT_EQ(GameData().Star(), 0);
}

TEST_F(NoteMode, ASongThatCannotBeLoadedOffersTheWayHome) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    const auto row = Row(1);
    row->urlNoteData = "https://songs.invalid/none.notes";
    PlayNoteSong(row, GAME_PLAY_MODE::NORMAL);
    // Loading may retry before it gives up, so the message is given up to a minute.
    ASSERT_TRUE(app->RunUntil([&] { return Find(Localization::Get("126")) != nullptr; }, 60));
    app->RunSeconds(0.5);
    Look("failed");
    ASSERT_TRUE(TapText("song.loading.home"));
    EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
}

TEST_F(NoteMode, SilentNotesAreCountedWhenTheMusicReachesThem) {
    ASSERT_NO_FATAL_FAILURE(Open(1));
    const auto& notes = *CantivoGameplayData::notesData;
    Board().PlaySound(notes[0], notes[0]->timeAppear, 1, 1);
    // Notes 1 and 3 are awaited as silent. When the music reaches note 2, only note 1 is counted;
    // at note 3 the count becomes 3, because note 2 in between is taken along.
    Board().RunRoutine(Board().WaitForPressSilentTiles({notes[1], notes[3]}));
    app->RunSeconds(notes[2]->timeAppear - notes[0]->timeAppear);
    EXPECT_EQ(GameData().inGamePointPress, 1);
    app->RunSeconds(notes[3]->timeAppear - notes[2]->timeAppear);
    EXPECT_EQ(GameData().inGamePointPress, 3) << "with the one between them";
}

TEST_F(NoteMode, TheMusicFadesOutAndAfterALessonStartsAtTheNoteThatIsHit) {
    ASSERT_NO_FATAL_FAILURE(Open(1));
    const auto music = songs::CantivoNativeAudio::Instance();
    const auto& notes = *CantivoGameplayData::notesData;
    const auto hit = [&](size_t note) { Board().PlaySound(notes[note], notes[note]->timeAppear, 1, 1); };
    EXPECT_GT(Board().audio1->GetCurrentClipTime(), notes.back()->timeAppear);
    hit(0);
    Board().FadeOutSound();
    // The fade takes ten seconds: halfway the volume must lie clearly between full and silent, and
    // at 10.1 seconds it must be exactly 0.
    app->RunSeconds(5);
    EXPECT_GT(music->GetCurrentVolume(), 0.1);
    EXPECT_LT(music->GetCurrentVolume(), 0.9);
    app->RunSeconds(5.1);
    EXPECT_EQ(music->GetCurrentVolume(), 0);

    Board().audio1->PauseForTutorial();
    EXPECT_FALSE(music->IsPlay());
    // The music was stopped near the beginning and has to jump to note 9, not go on from where it
    // was paused.
    hit(9);
    EXPECT_TRUE(music->IsPlay());
    EXPECT_NEAR(MusicAhead(9), 0.1, 0.02);
}

TEST(NoteScene, OnItsOwnItTakesTheFirstSong) {
    TestApp app({.scene = "MainGameSyncOp3"});
    // No home scene has chosen a song here, so the board must find one itself. Both its instance
    // and its readiness for touches are awaited before the first tap.
    ASSERT_TRUE(app.RunUntil([] { return *InGameUIControllerSyncOp3::Instance && Board().canTouch; }));
    NotePlayer hand(app);
    hand.TapStart();
    // The comma runs one frame of the hand at each check, so the condition itself does the
    // playing.
    app.RunUntil([&] { return hand.Frame(), GameData().inGamePointPress >= 2; });
    EXPECT_GE(GameData().inGamePointPress, 2);
}

TEST(SongSections, AnyRowGivesAMapFromChartToMusic) {
    // Each part's chart time is divided by its speed. For 45 that is 30 + 15 / 1.25 = 42; for 70
    // it is 30 + 30 / 1.25 + 10 / 1.5 = 60.667. A single speed holds for all parts, 70 / 2 = 35. A
    // speed below zero, or none at all, leaves chart and music time equal.
    const std::tuple<const char*, const char*, float, float> cases[] = {{"0;30;60", "1;1.25;1.5", 45, 42},
                                                                        {"0;30;60", "1;1.25;1.5", 70, 60.667f},
                                                                        {"0;30;60", "2", 70, 35},
                                                                        {"0;30", "0;-1", 70, 70},
                                                                        {"", "", 70, 70}};
    for (const auto& [starts, speeds, chart, music] : cases) {
        songs::ConfigSongDataItem song;
        song.UpdateSongTrackClip(starts);
        song.UpdateSongSpeed(speeds);
        EXPECT_NEAR(SongSections::Of(song).MusicTime(chart), music, 0.001) << starts << " " << speeds;
    }
}

}  // namespace
}  // namespace notemode
