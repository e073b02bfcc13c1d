// The note mode's themes, their notes and effects, and the scores to beat.
#include "app/Deployment.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Picture.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/testing/LocalServer.h"
#include "engine/ui/Toggle.h"
#include "gameplay/core/Counter.h"
#include "gameplay/effects/rivals/ProgressScoreInGame.h"
#include "notemode/board/ProgessFriendPoint.h"
#include "notemode/effects/NoteDie.h"
#include "notemode/notes/ThemedNotes.h"
#include "notemode/themes/ChooseTiles.h"
#include "notemode/themes/CoastThemes.h"
#include "notemode/themes/IndependenceDayAPThemes.h"
#include "notemode/themes/IndipendentEffectActionThemes.h"
#include "notemode/themes/NormalActionPhaseThemes.h"
#include "notemode/themes/PopularThemes.h"
#include "notemode/themes/RockThemes.h"
#include "notemode/themes/SummerThemes.h"
#include "notemode/themes/ValleyThemes.h"
#include "notemode/themes/WorldCupThemes.h"
#include "rankings/songs/LevelRankingService.h"
#include "start/testing/NotePhone.h"
#include "themes/decor/Motions.h"
#include "themes/decor/SpectrumController.h"

namespace notemode {
namespace {

// One app serves a whole test: themes are opened one after another in it, so session choices,
// settings and stored scores carry over from one opening to the next.
class NoteThemes : public NotePhone {
protected:
    // Starts the app only if the test has not done so, which lets a test call ComeHome first and
    // prepare settings. A failing assertion leaves just this function, so callers wrap it in
    // ASSERT_NO_FATAL_FAILURE to stop as well.
    void OpenIn(const std::string& id) {
        if (!app) ComeHome();
        // A set instance means that a game is still open. It is brought to its end, and its result
        // screen is awaited, before the next song is started.
        if (*InGameUIControllerSyncOp3::Instance) {
            Board().gameplay->ProcessGameOverEvent();
            ASSERT_TRUE(WaitFor("ResultUI"));
            app->RunSeconds(1);
        }
        PlayNoteSong(Row(1, id), player::GAME_PLAY_MODE::NORMAL);
        WaitForBoard();
    }
    // The default time is only enough for the change itself to arrive. Tests that look at fades or
    // delayed effects pass longer times.
    void Phase(int phase, double seconds = 0.1) {
        Board().gameplay->ShowRecordProgress(phase);
        app->RunSeconds(seconds);
    }
    // Theme<Component>() serves where the kind of theme does not matter, as in Things.
    template <class T>
    static Ref<T> Theme() {
        return (*CantivoGameplayData::currentThemes).As<T>();
    }
    // The names of the scenery's things that are shown.
    static std::set<std::string> Things() {
        // Only direct children count. The set sorts by name, which fixes the order within a phase
        // in the texts of ThemeCase.
        std::set<std::string> shown;
        for (const auto& thing : Theme<Component>()->Object()->FindChild("Lake/Bank/Decor/Things")->Children())
            if (thing->IsActive()) shown.insert(thing->Name());
        return shown;
    }
    static int CountShown(const std::vector<Ref<SceneObject>>& objects) {
        return int(std::ranges::count_if(objects, [](const auto& each) { return each->IsActive(); }));
    }
    // Stops in the middle of a hold: one that is touched, not finished and already more than 600
    // along. Tap notes fail the cast and are passed over. At that moment the list of active notes
    // has at least one hold, so a following NotesAre really checks the hold's type.
    bool PlayIntoAHold() {
        return PlayUntil([] {
            return std::ranges::any_of(Board().listNoteActive, [](const auto& note) {
                const auto hold = note.template As<NoteMultiSyncOp3>();
                return hold && hold->isActive && !hold->isMoveComplete && hold->cacheYHeight > 600;
            });
        });
    }
};

struct ThemeCase {
    const char* id;
    bool (*hasItsClass)();
    // Written as phase:name, separated by blanks, with only the things that appear during that
    // phase. A thing may come twice: "2:Petals 4:Stars 5:Petals" means that Petals came in phase
    // 2, was hidden again before phase 5 and then returned.
    const char* brought;  // by the phases 0 to 6
    // Null means that the theme plays with the plain notes; the test then expects no choice of
    // lamps and leaves out the switch to plain ones.
    bool (*hasItsNotes)() = nullptr;
};

// Compares the exact dynamic type, so a class derived from T does not pass, as it could with a
// cast. There must be a current theme, since the reference is followed unchecked.
template <class T>
bool ThemeIs() {
    const auto& theme = **CantivoGameplayData::currentThemes;
    return typeid(theme) == typeid(T);
}
// The isLongNote flag decides which of the two exact types a note must have. An empty board also
// gives true, so call it only when notes are out.
template <class Tap, class Hold>
bool NotesAre() {
    return std::ranges::all_of(Board().listNoteActive, [](const auto& note) {
        const auto& made = *note;
        return typeid(made) == (note->isLongNote ? typeid(Hold) : typeid(Tap));
    });
}
constexpr auto areRound = NotesAre<POPULAR_simple_note, POPULAR_multi_note>;
constexpr auto arePlain = NotesAre<NoteSimpleSyncOp3, NoteMultiSyncOp3>;
// Shared because several themes bring the same things. Mind the similar ids in the table: BLUE_SKY
// goes with the valley's list, BLUESKY with the coast's.
constexpr const char *dusk = "1:Lanterns 2:Petals 4:Stars 5:Petals", *coast = "1:Gulls 3:Spray 3:Surf",
                     *valley = "1:Leaves 3:Birds", *raft = "1:Fountains 3:Notes0 3:Notes1",
                     *race = "1:Cloud1 1:Cloud2 2:Smoke1 2:Smoke2", *fog = "1:Phase1 2:Phase2";

// The first seven rows have no notes of their own. INDEPENDENCEDAY mixes plain taps with its own
// holds and brings none of the things, hence the empty text.
const ThemeCase themeCases[] = {
    {"DEFAULT", ThemeIs<NormalActionPhaseThemes>, dusk},
    {"NORMAL", ThemeIs<NormalActionPhaseThemes>, dusk},
    {"PIANO_THEMES", ThemeIs<PianoActionPhaseThemes>, coast},
    {"BLUE_SKY", ThemeIs<BlueSkyActionPhaseThemes>, valley},
    {"SUMMER_PLAIN", ThemeIs<SummerActionPhaseThemes>, "2:Gulls"},
    {"ROCK_THEMES", ThemeIs<RockThemesActionThemes>, raft},
    {"WORLDCUP_PLAIN", ThemeIs<WorldCupThemesActionThemes>, race},
    {"INDEPENDENCEDAY", ThemeIs<IndependenceDayAPThemes>, "", NotesAre<NoteSimpleSyncOp3, NoteMulti_SliceSprite>},
    {"POPULAR", ThemeIs<PopularActionPhaseThemes>, fog, areRound},
    {"POPULAR_FADED", ThemeIs<PopularFadedActionPhaseThemes>, fog, areRound},
    {"BLUESKY", ThemeIs<BlueSkyReskinThemesActionThemes>, coast, NotesAre<BLUESKY_simple_note, BLUESKY_multi_note>},
    {"VALLEY", ThemeIs<ValleyReskinThemesActionThemes>, valley, areRound},
    {"SUMMER", ThemeIs<SummerReskinThemesActionThemes>, "2:Gulls", areRound},
    {"ROCKCONCERT", ThemeIs<RockReskinThemesActionThemes>, raft, areRound},
    {"WORLDCUP", ThemeIs<WorldCupReskinThemesActionThemes>, race, areRound},
};

TEST_F(NoteThemes, EachGoesThroughAllPhasesWithBothKindsOfNotes) {
    for (const auto& theme : themeCases) {
        SCOPED_TRACE(theme.id);
        ASSERT_NO_FATAL_FAILURE(OpenIn(theme.id));
        ASSERT_TRUE(theme.hasItsClass());
        EXPECT_EQ(Session().OffStyleTile(), !theme.hasItsNotes);
        // The choice of lamps is offered for themes with their own notes, POPULAR excepted. The
        // std::string makes this a comparison of text; two plain pointers would be compared by
        // address.
        EXPECT_EQ(Find(Localization::Get("notes.plain_lamps")) != nullptr,
                  theme.hasItsNotes && theme.id != std::string("POPULAR"));
        EXPECT_NEAR(Board().perfectImage->GetComponent<SpriteRenderer>()->Bounds().width, 10.8, 0.01);
        Look(Format("{0}-start", theme.id));

        std::vector<std::string> brought;
        for (int phase = 0; phase <= 6; ++phase) {
            // Taken anew before each phase, so what is already on show is not counted as brought.
            const auto before = Things();
            Phase(phase, 2.2);
            for (const auto& thing : Things())
                if (!before.contains(thing)) brought.push_back(Format("{0}:{1}", phase, thing));
        }
        EXPECT_EQ(Join(brought, " "), theme.brought);

        hand->TapStart();
        ASSERT_TRUE(PlayIntoAHold());
        EXPECT_TRUE(theme.hasItsNotes ? theme.hasItsNotes() : arePlain());
        Look(Format("{0}-play", theme.id));
        if (!theme.hasItsNotes) continue;
        // The session keeps the choice and the message tells the running game about it. Playing on
        // into another hold then shows that both kinds of notes have followed.
        Session().SetStylesTiles(0);
        app::MessageBus::Announce({app::MessageBusType::ChangeTilesThems, 0});
        app->Step();
        ASSERT_TRUE(PlayIntoAHold());
        EXPECT_TRUE(arePlain());
    }
}

TEST_F(NoteThemes, TheFirstChoiceOfLampsCountsAndIsKept) {
    ASSERT_NO_FATAL_FAILURE(OpenIn("VALLEY"));
    // Kept to see whether the notes get replaced: it must still be there after the choice has
    // opened, because only a tap on it may change the lamps.
    const auto first = Board().listNoteActive.front();
    app->RunSeconds(0.2);
    EXPECT_TRUE(first) << "opening the choice is no choice";
    ASSERT_TRUE(TapText("notes.plain_lamps"));
    app->RunSeconds(0.2);
    EXPECT_TRUE(arePlain());
    // Choosing lamps must not start the game, although it is a tap on the start screen.
    EXPECT_NE(State(), NoteState::Playing);

    // The second opening proves that the choice outlives a game: plain notes are there at once and
    // the toggle already stands on.
    ASSERT_NO_FATAL_FAILURE(OpenIn("VALLEY"));
    EXPECT_TRUE(arePlain() && Scenes::FindFirst<ChooseTiles>()->toogleCurrent->IsOn());
    ASSERT_TRUE(TapText("notes.theme_lamps"));
    app->RunSeconds(0.2);
    EXPECT_TRUE(areRound());

    hand->TapStart();
    ASSERT_TRUE(PlayTo(3));
    const auto due = Board().GetLastNoteCanTouch();
    // The ^ 1 swaps lanes in pairs, 0 with 1 and 2 with 3, so a due note in lane 2 gives a tap in
    // lane 3. The tap thus misses the due note and brings up the mark for a wrong touch.
    app->Tap(NotePlayer::Pixels({NotePlayer::MiddleOfLane(due->indexColumn ^ 1), due->Y() + 240}));
    const auto mark = Scenes::FindFirst<NoteDie>();
    ASSERT_TRUE(mark);
    EXPECT_TRUE(mark->Object()->FindChild("Themed")->IsActive());
    app->RunSeconds(0.9);
    Look("themed-wrong");
}

TEST_F(NoteThemes, EffectsComeWhereRoundLampsAreTouchedAndAllAreFreedAgain) {
    ASSERT_NO_FATAL_FAILURE(OpenIn("SUMMER"));
    const auto pool = Theme<IndipendentEffectActionThemes>()->effectTouch;
    // Fetched before play begins, since the note that can be touched changes as soon as this one
    // has been hit.
    const auto lamp = Board().GetLastNoteCanTouch();
    hand->TapStart();
    ASSERT_TRUE(PlayTo(1));
    // The touched lamp is made invisible and the effect stands in its place. The distance is
    // measured in x and y only, with some room because the lamp keeps moving.
    EXPECT_EQ(lamp->sprite->color.a, 0);
    EXPECT_NEAR((pool->effectSimpleNotes[0]->Position().XY() - lamp->addAvatar->Object()->Position().XY()).Length(), 0,
                0.6);
    for (int frame = 0; frame < 7; ++frame) hand->Frame();
    Look("tap-effect");
    ASSERT_TRUE(PlayIntoAHold());
    EXPECT_EQ(CountShown(pool->effectMultiNotes), 1) << "a hold reports once";
    ASSERT_TRUE(PlayTo(40));
    // Touches set a lamp's opacity to 0. After forty notes, those still to be played must be fully
    // visible again.
    for (const auto& note : Board().listNoteActive) EXPECT_TRUE(note->isFinish || note->sprite->color.a == 1);
    Board().gameplay->ChangeStatusToGameOver();
    app->RunSeconds(0.5);
    EXPECT_EQ(CountShown(pool->effectMultiNotes) + CountShown(pool->effectSimpleNotes), 0);

    // Four holds ask for effects and three are shown, so the fourth goes without. Ending number 4
    // must therefore take nothing from the others.
    for (int note = 1; note <= 4; ++note) pool->ShowEffectTouch({0.5f, 0.5f, 0}, note, true);
    pool->EndedEffectLong(4);
    EXPECT_EQ(CountShown(pool->effectMultiNotes), 3) << "the fourth has got none";
    // Ending the same hold twice frees one effect, not two: the count goes from 3 to 2.
    for (int twice = 0; twice < 2; ++twice) pool->EndedEffectLong(2);
    EXPECT_EQ(CountShown(pool->effectMultiNotes), 2);
    // The taps lie at x = 0, 50 and so on up to 300. The first effect can only end up to the right
    // of the last if it was used again after it, so effects for taps are reused in turn, unlike
    // those for holds.
    for (int tap = 0; tap <= 6; ++tap) pool->ShowEffectTouch({float(tap) * 50, 0, 0}, tap, false);
    EXPECT_GT(pool->effectSimpleNotes.front()->Position().x, pool->effectSimpleNotes.back()->Position().x);
}

TEST_F(NoteThemes, TheSpeedMovesTheEffectsOfHolds) {
    ASSERT_NO_FATAL_FAILURE(OpenIn("DEFAULT"));
    // The speeds lie on and around the steps. POPULAR_FADED still leaves the offset alone at 2500
    // and changes it at 2501, while WORLDCUP has already changed at 4500. Which side a limit
    // belongs to differs between themes.
    const std::tuple<const char*, float, float> cases[] = {
        {"POPULAR_FADED", 2500, 7}, {"POPULAR_FADED", 2501, 100}, {"POPULAR_FADED", 2801, 200}, {"BLUESKY", 2500, 315},
        {"BLUESKY", 2800, 515},     {"VALLEY", 2650, 340},        {"VALLEY", 3300, 550},        {"VALLEY", 3501, 740},
        {"WORLDCUP", 4499, -0.19f}, {"WORLDCUP", 4500, -0.15f},   {"WORLDCUP", 5000, -0.13f}};
    for (const auto& [id, speed, expected] : cases) {
        // A fresh copy for each row, apart from the theme on the board, so no row sees what an
        // earlier speed has set.
        const auto theme =
            Instantiate(std::string("ThemesActionPhase/") + id)->GetComponent<IndipendentEffectActionThemes>();
        const auto pool = theme->effectTouch;
        // A starting value that shows whether the theme touched the offset: the first row expects
        // to find 7 again.
        pool->AddYNoMulti = 7;
        theme->OnChangeCameraSpeed(speed);
        const float pivot = pool->getListMulti().back()->GetComponent<ParticleSystem>()->pivot.y;
        // A negative expectation is meant for the pivot of the last hold effect, a positive one
        // for the offset.
        EXPECT_EQ(expected < 0 ? pivot : pool->AddYNoMulti, expected) << id << " " << speed;
        Destroy(theme->Object());
    }
}

TEST_F(NoteThemes, WhatRunsByItselfComesInItsTime) {
    // Waits at most the given seconds and tells whether the condition came true. The limits bound
    // delays that the themes run by themselves.
    const auto comes = [&](const auto& test, double seconds) { return app->RunUntil(test, seconds); };
    ASSERT_NO_FATAL_FAILURE(OpenIn("INDEPENDENCEDAY"));
    const auto town = Theme<IndependenceDayAPThemes>();
    // Phase 1 starts the wait for the planes: nothing after 4.9 seconds, but flying within 9.3
    // more, thus by 14.2 in all. The copy below gets the same 14.2 in one piece.
    Phase(1, 4.9);
    EXPECT_FALSE(town->planes->IsPlaying() || town->fireworks[0]->pars->IsAlive());
    EXPECT_TRUE(comes([&] { return town->planes->IsPlaying(); }, 9.3));
    Phase(2);
    EXPECT_TRUE(comes([&] { return town->fireworks[2]->pars->IsAlive(); }, 3.5));
    const auto tried = Instantiate("ThemesActionPhase/INDEPENDENCEDAY")->GetComponent<IndependenceDayAPThemes>();
    // Sets off both fireworks and planes without any phase being announced.
    tried->OnTest();
    EXPECT_TRUE(comes([&] { return tried->fireworks[0]->pars->IsAlive(); }, 4.5));
    EXPECT_TRUE(comes([&] { return tried->planes->IsPlaying(); }, 14.2));

    ASSERT_NO_FATAL_FAILURE(OpenIn("SUMMER_PLAIN"));
    const auto beach = Theme<SummerActionPhaseThemes>();
    for (const int phase : {1, 3}) Phase(phase);
    EXPECT_TRUE(beach->clouds[2]->randomDelay == 17 && beach->clouds[2]->rend->color == beach->colorClouds);
    EXPECT_TRUE(comes([&] { return beach->ballAnm->IsPlaying(); }, 20));

    ASSERT_NO_FATAL_FAILURE(OpenIn("WORLDCUP_PLAIN"));
    const auto regatta = Theme<WorldCupThemesActionThemes>();
    EXPECT_TRUE(regatta->goal->IsPlaying()) << "also for a new game";
    app->RunSeconds(4.5);
    // The goal picture does not vanish when its animation ends but rests at an opacity of about
    // 0.1.
    EXPECT_TRUE(!regatta->goal->IsPlaying() && std::abs(regatta->goalRend->color.a - 0.1f) < 0.01f);

    ASSERT_NO_FATAL_FAILURE(OpenIn("ROCK_THEMES"));
    const auto band = Theme<RockThemesActionThemes>();
    // The two lights must take turns. Going 0, 1, 0 shows that the first comes back and that the
    // change is not made just once.
    for (const size_t lit : {0u, 1u, 0u})
        EXPECT_TRUE(
            comes([&] { return band->effects[lit]->color.a == 1 && band->effects[1 - lit]->color.a < 0.05f; }, 4.2));
    hand->TapStart();
    ASSERT_TRUE(PlayIntoAHold());
    EXPECT_TRUE(band->spectrum->IsHit());

    ASSERT_NO_FATAL_FAILURE(OpenIn("NORMAL"));
    const auto lake = Theme<NormalActionPhaseThemes>();
    EXPECT_FALSE(lake->particleWinter->Object()->IsActive());
    // Switched on while the theme is already open: the snow must appear without opening it again.
    config::ConfigManager::Instance()->configs->usesnowingame = true;
    Phase(1);
    EXPECT_TRUE(lake->particleWinter->Object()->IsActive());
    EXPECT_TRUE(lake->bgAnimator->IsIn("Warm") && lake->particleBubble->most == 10);
    // The longer time lets the warm view fade in completely. The limit on bubbles grows from 10 in
    // phase 1 to 100 here.
    Phase(3, 1.5);
    EXPECT_EQ(lake->Object()->FindChild("Lake/View/Warm")->GetComponent<SpriteRenderer>()->color.a, 1);
    EXPECT_EQ(lake->particleBubble->most, 100);
}

TEST_F(NoteThemes, StretchedNotesAndMarksKeepTheirMeasures) {
    ASSERT_NO_FATAL_FAILURE(OpenIn("DEFAULT"));
    const auto hold = Instantiate("notemode/lamps/ribbed_hold")->GetComponent<BLUESKY_multi_note>();
    // For a length of 480 the head sits at 390 and the point at 320, which is 90 and 160 short of
    // the full length.
    hold->ForceCut(480);
    EXPECT_EQ(hold->middleNew->LocalScale().y, 100);
    EXPECT_EQ(hold->topNew->LocalPosition().y, 390);
    EXPECT_EQ(hold->pointTop->LocalPosition().y, 320);
    EXPECT_NE(hold->sprite->material, hold->mtile);
    hold->EffectWhenFinish();
    EXPECT_FALSE(hold->topNew->IsActive() || hold->middleNew->IsActive() || hold->botNew->IsActive());

    const auto mark = Instantiate("notemode/older_wrong_tap")->GetComponent<NoteDieOp4>();
    // 480 is the greatest height still marked as a tap; 481 already gets the stretched mark with
    // top and bottom.
    mark->Setup(480);
    EXPECT_TRUE(mark->noteSimple->IsActive() && !mark->top->IsActive());
    mark->Setup(481);
    EXPECT_TRUE(!mark->noteSimple->IsActive() && mark->bot->IsActive());
    // The expected place is 75 + 326.4 = 401.4. Counting with 4.81 instead would give 402.08,
    // which is outside the tolerance.
    EXPECT_NEAR(mark->top->LocalPosition().y, 75 + 68 * 4.8, 0.01);
    mark->FadeOut(0.2f, 0.2f);
    // Longer than the two times of 0.2 together, so the fade is over.
    app->RunSeconds(0.5);
    EXPECT_EQ(mark->top->GetComponent<SpriteRenderer>()->color.a, 0);
}

TEST_F(NoteThemes, NotesAndMarksFadeInWhicheverLookTheyHave) {
    ASSERT_NO_FATAL_FAILURE(OpenIn("DEFAULT"));
    // An object without pictures would count as unseen too, so the check for false also proves
    // that the mark has pictures.
    const auto isUnseen = [](const Ref<SceneObject>& object) {
        return std::ranges::all_of(object->GetAllInChildren<SpriteRenderer>(),
                                   [](const auto& picture) { return picture->color.a == 0; });
    };
    for (const char* theme : {"DEFAULT", "VALLEY"}) {
        // Set directly in the session, without opening a board: the mark takes its look from there
        // when it is made.
        Session().actionPhaseThemes = theme;
        const auto mark = Instantiate("notemode/wrong_tap")->GetComponent<NoteDie>();
        mark->Setup(480);
        mark->FadeOut(0.2f, 0.2f);
        // The first look falls within the fade, the second at 0.5 seconds, after both times have
        // passed.
        app->RunSeconds(0.1);
        EXPECT_FALSE(isUnseen(mark->Object())) << theme;
        app->RunSeconds(0.4);
        EXPECT_TRUE(isUnseen(mark->Object())) << theme;
    }
    const auto tap = Instantiate("notemode/tap")->GetComponent<NoteSimpleSyncOp3>();
    tap->SetVisible();
    // Despite its name, SetVisible leaves the tap half transparent and not clickable.
    EXPECT_TRUE(!tap->isClickable && tap->sprite->color.a == 0.5f);
    const auto hold = Instantiate("notemode/hold")->GetComponent<NoteMultiSyncOp3>();
    // Called through the base class, yet with different ends: the tap's sprite becomes
    // transparent, while the hold's whole object is switched off.
    for (const Ref<NoteBase>& note : {Ref<NoteBase>(tap), Ref<NoteBase>(hold)}) note->FadeOut(0.2f);
    app->RunSeconds(0.3);
    EXPECT_TRUE(tap->sprite->color.a == 0 && !hold->Object()->IsActive());
}

// A theme that keeps what it is told.
class Listener : public ActionPhaseBGMainGameController {
public:
    void OnChangeCameraSpeed(float speed) override { Hear("speed", speed); }
    void NoteTouched(bool touchOn, bool endRoundMidi) override { Hear("touch", touchOn, endRoundMidi); }
    // The last flag is not recorded here or in the next overload, so a report with true still
    // reads "4 0", where the 0 is only the default second number.
    void NoteTouched(Vector3 wPos, int tileIndex, bool) override { Hear("place", wPos.x, tileIndex); }
    void NoteTouched(const Ref<SceneObject>& target, int tileIndex, bool) override { Hear(target->Name(), tileIndex); }
    void NoteEnded(int tileIndex) override { Hear("end", tileIndex); }
    static void Describe(TypeBuilder<Listener>& t) { t.Base<ActionPhaseBGMainGameController>(); }

    // Static, so it can still be read after the listener itself has been destroyed.
    static inline std::string heard;

private:
    static void Hear(const std::string& what, double first, double second = 0) {
        heard += Format("{0} {1} {2}, ", what, first, second);
    }
};
REGISTER_COMPONENT(Listener);

TEST(NoteReports, ReachTheThemeForAsLongAsItLives) {
    TestApp app;
    // Empties the record and then sends each kind of report once, so the answer holds only what
    // this round delivered.
    const auto report = [&] {
        Listener::heard.clear();
        CantivoGameplayData::OnChangeCameraSpeed(1500);
        CantivoGameplayData::NoteTouch(true, false);
        CantivoGameplayData::NoteTouch(Vector3{7, 0, 0}, 3, false);
        CantivoGameplayData::NoteTouch(app.Owner(), 4, true);
        CantivoGameplayData::NoteEnded(5);
        return Listener::heard;
    };
    const auto theme = SceneObject::Make("Theme");
    CantivoGameplayData::currentThemes = theme->AddComponent<Listener>();
    EXPECT_EQ(report(), Format("speed 1500 0, touch 1 0, place 7 3, {0} 4 0, end 5 0, ", app.Owner()->Name()));
    // The current theme is deliberately not reset. The reports that follow meet a reference to a
    // destroyed object and must go nowhere.
    Destroy(theme);
    app.Step();
    EXPECT_EQ(report(), "");
}

// ---- scores to beat

class NoteRivals : public NoteThemes {
protected:
    // The best score is written before the song opens, so that the board can read it. Friends
    // given here replace the board's own list; with none given, it keeps what it found itself.
    void OpenWith(int best, ProgessFriendPoint::Players friends = {}) {
        if (!app) ComeHome();
        Record(1)->score = best;
        PlayNoteSong(Row(1), player::GAME_PLAY_MODE::NORMAL);
        // The single = is meant: the lookup is stored in points and its success ends the wait.
        ASSERT_TRUE(app->RunUntil([&] { return bool(points = Scenes::FindFirst<ProgessFriendPoint>()); }));
        if (!friends.empty()) points->SetFriends(std::move(friends));
        WaitForBoard();
    }
    // What a tap note gets that is set up as this one of the chart, at this score.
    Asset<Sprite> MarkAt(int score, int index) {
        // The score is set without playing and must be in place before the note is set up. There
        // must be a tap note on the board, as the search result is used unchecked.
        gameplay::Counter::score = score;
        const auto note =
            *std::ranges::find(Board().listNoteActive, false, [](const auto& each) { return each->isLongNote; });
        // The same note is set up again under another index, so one note can stand for any place
        // in the chart.
        note->Setup(note->data, Board().gameplay->dafaultspawnPos, 0, index, note->indexColumn, false);
        points->UpdateProgress();
        // Null stands for no mark, which lets tests write EXPECT_FALSE(MarkAt(...)).
        return note->addAvatar->IsEnabled() ? note->addAvatar->sprite : nullptr;
    }
    // The own best has an empty id and gives "of ", which differs from "none", the answer when the
    // banner is hidden.
    std::string Banner() const {
        const auto banner = points->progressScore;
        return banner->Object()->IsActive() ? "of " + banner->currId : "none";
    }

    Ref<ProgessFriendPoint> points;
};

TEST_F(NoteRivals, TheOwnBestIsMarkedOnce) {
    ASSERT_NO_FATAL_FAILURE(OpenWith(1000));
    EXPECT_EQ(Banner(), "of ");
    // With a best of 1000, 15 points short is too early and 10 short brings the mark. At 995 it
    // does not come again, and at 1000 the banner goes too.
    EXPECT_FALSE(MarkAt(985, 10));
    EXPECT_EQ(MarkAt(990, 11), points->meScore);
    app->Step();
    Look("best");
    EXPECT_FALSE(MarkAt(995, 12));
    EXPECT_EQ(Banner(), "of ");
    EXPECT_FALSE(MarkAt(1000, 13));
    EXPECT_EQ(Banner(), "none") << "it has been beaten";
}

TEST_F(NoteRivals, FriendsComeInTurnButNotCloseTogether) {
    // Given out of order on purpose: the lowest score, ada's 200, must come first, and the friend
    // with 0 must not come at all.
    ASSERT_NO_FATAL_FAILURE(
        OpenWith(90, {{"cy", "Cy", 400}, {"bo", "Bo", 210}, {"ada", "Ada", 200}, {"nil", "Nil", 0}}));
    EXPECT_EQ(Banner(), "of ada");
    EXPECT_EQ(MarkAt(190, 40), points->avatarDefault);
    // Bo's 210 is only 5 points away, but note 43 is too near the mark on note 40. By 300 Bo has
    // been passed without a mark, and Cy follows at 390.
    EXPECT_FALSE(MarkAt(205, 43));
    EXPECT_EQ(Banner(), "of bo");
    EXPECT_FALSE(MarkAt(300, 60));
    EXPECT_EQ(MarkAt(390, 80), points->avatarDefault);
    EXPECT_FALSE(MarkAt(399, 85));
    EXPECT_EQ(Banner(), "of cy");
    EXPECT_FALSE(MarkAt(400, 90));
    EXPECT_EQ(Banner(), "none") << "nobody is left to beat";
}

TEST_F(NoteRivals, AFriendsPictureReplacesTheLampWhereItArrives) {
    LocalServer server;
    // The unusual width of 50 identifies this picture later on, both in the banner and on the
    // note.
    server.Answer("/ada/picture", {.body = WritePng(Picture(50, 20))});
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    // The app has to be running before the host is set, and the host has to be set before the song
    // opens and asks for pictures.
    app::UseHost("social", server.Address(""));
    ASSERT_NO_FATAL_FAILURE(OpenWith(90, {{"bo", "Bo", 210}, {"ada", "Ada", 200}}));
    EXPECT_EQ(points->ListPlayerRankingForAddToNotes().size(), 2u);
    // The note is set up only once the picture has arrived at the banner, since until then the
    // default picture could be used.
    ASSERT_TRUE(app->RunUntil([&] { return points->progressScore->avatar->sprite->PixelSize().x == 50; }));
    const auto mark = MarkAt(190, 40);
    ASSERT_TRUE(mark);
    EXPECT_EQ(mark->PixelSize().x, 50);
}

TEST_F(NoteRivals, AmongFriendsTheOwnBestIsPassedOnceAndTheBannerGoesOn) {
    // The entry with the empty id is the player among the friends. It gets the picture for the own
    // best, and the banner then moves on to Cy.
    ASSERT_NO_FATAL_FAILURE(OpenWith(200, {{"cy", "Cy", 400}, {"", "", 200}}));
    for (int note = 10; note < 15; ++note) EXPECT_FALSE(MarkAt(50, note));
    EXPECT_EQ(MarkAt(200, 40), points->meScore);
    EXPECT_EQ(Banner(), "of cy");
    EXPECT_EQ(MarkAt(395, 80), points->avatarDefault);
    // Cy has been marked at 395 and is not marked again, although 396 is still below 400.
    for (int note = 81; note < 84; ++note) EXPECT_FALSE(MarkAt(396, note));
}

TEST_F(NoteRivals, TheSongsRankingGivesTheFriendsAndTheOwnBestStandsAmongThem) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    rankings::SongPlayers friends;
    for (const auto& [id, score] : {std::pair("ada", 150), {"cy", 400}})
        friends.push_back(MakeShared<rankings::InfoPlayerInSong>(id, id, 0, 1, score, score, 1, 1, ""));
    const auto songId = Row(1)->GetCorrectSongId();
    // Stored under the song's own id before the song opens. As OpenWith gets no friends here, the
    // board must take them from this ranking.
    rankings::LevelRankingService::Instance()->infoAllSong.DicSong().Set(
        songId, MakeShared<rankings::InfoInASong>(songId, friends));
    ASSERT_NO_FATAL_FAILURE(OpenWith(300));
    // The order is ada 150, the own best 300, cy 400, and each is marked 5 points before being
    // reached: at 145, 295 and 395.
    EXPECT_EQ(MarkAt(145, 20), points->avatarDefault);
    EXPECT_EQ(MarkAt(295, 40), points->meScore);
    for (int note = 41; note < 44; ++note) EXPECT_FALSE(MarkAt(305, note));
    EXPECT_EQ(Banner(), "of cy");
    EXPECT_EQ(MarkAt(395, 80), points->avatarDefault);
}

TEST_F(NoteRivals, WithoutASettingEachPlayerIsDrawnOnce) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    // With -1 the configuration leaves the matter open and a draw decides. Either result is fine,
    // but the twenty repeats must agree with the first.
    config::ConfigManager::Instance()->configs->defaultAbFriendInGame = -1;
    const bool drawn = ProgessFriendPoint::CheckNeedShow();
    for (int again = 0; again < 20; ++again) EXPECT_EQ(ProgessFriendPoint::CheckNeedShow(), drawn);
    // Stored before the song opens, 0 turns the display off. The object is still found, but even
    // at the own best of 1000 it shows neither banner nor mark.
    Settings::SetInt("AB_ADDFRIEND_AVATAR_IN_GAMEPLAY", 0);
    Record(1)->score = 1000;
    ASSERT_NO_FATAL_FAILURE(OpenIn("DEFAULT"));
    points = Scenes::FindFirst<ProgessFriendPoint>();
    EXPECT_TRUE(Banner() == "none" && !MarkAt(1000, 10));
}

}  // namespace
}  // namespace notemode
