// Whatever a player meets while a song is on, and whatever happens to him there: when he does what the screen says, the
// song goes on, with its music. Each state is tried with one event; BOARD_STATES=all tries all events in all states,
// and LOOK=folder writes a picture of each marker.
#include "ads/testing/VideosForTests.h"
#include "app/registry/Singleton.h"
#include "config/AbtestController.h"
#include "config/GameConst.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/ReviveConfig.h"
#include "engine/device/AudioDevices.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Screen.h"
#include "engine/draw/WorldText.h"
#include "engine/ui/Button.h"
#include "gameplay/core/scene/BoardHints.h"
#include "gameplay/core/shield/ShieldActivation.h"
#include "gameplay/effects/hints/EffectTouchStart.h"
#include "gameplay/testing/SongScene.h"
#include "gameplay/testing/TestBoard.h"
#include "songs/audio/CantivoNativeAudio.h"

namespace gameplay {
namespace {

using songs::CantivoNativeAudio;

// One run of the song scene with a chart made by hand. A test brings it to some state and lets one
// event happen, and GoOnAsTold then goes by what the screen shows, answering with an empty string
// or the reason why the song did not go on.
class Evening : public SongScene {
public:
    // The name says both state and event. It heads the failure messages and, when LOOK is set,
    // becomes the name of the picture, and only then is anything drawn.
    explicit Evening(std::string name)
        : SongScene("mountain-king", {.drawing = std::getenv("LOOK") != nullptr}), name(std::move(name)) {
        app.drawsAll = false;
        song->ActionPhase = "DEFAULT";
        for (const char* output : {"NORMAL_SYNC", "HEADSET_SYNC"}) Settings::SetFloat(output, 0);
        ads::SetUpVideos(app);
    }

    // --- a song of two taps, a lamp of this kind, and more taps

    void OpenWith(NoteDataType kind) {
        // The scene opens with its own song first, because the lamp is copied from a note of that
        // chart and the clip is used again. Only then is the board set up with the chart made
        // here.
        ASSERT_TRUE(Open());
        app.RunSeconds(1.2);
        NoteList chart{TestBoard::Tap(1, 0), TestBoard::Tap(1.5f, 3)};
        // A Dual_Single_Flick is not looked for in the chart: a Single_Flick serves as its model,
        // and the copies get their type below.
        const auto written = kind == NoteDataType::Dual_Single_Flick ? NoteDataType::Single_Flick : kind;
        const auto note = std::ranges::find(core->noteDatas, written, &NoteData::type);
        ASSERT_TRUE(note != core->noteDatas.end());
        // A dual kind becomes two lamps at the same moment. Both are copies of one note and start
        // out in one lane, so the second, made when count is 1, is moved to the partner lane.
        for (int count = IsDual(kind) ? 2 : 1; count > 0; --count) {
            const auto& lamp = chart.emplace_back(MakeShared<NoteData>(**note));
            lamp->type = kind;
            lamp->timeAppear = lamp->timeAppearScaleApplied = 2.5f;
            if (IsDual(kind) && count == 1) lamp->laneIndex = GamePlayCore::GetDualLane(lamp->laneIndex);
        }
        // The further taps wait for the lamp's end. With a lamp of 1 s the end is 3.5, and the
        // taps come at 4.25, 4.75, 5.25 and so on, through lanes 0, 1, 2, 3 and round again.
        const float end = 2.5f + (*note)->durationScaleApplied;
        for (int i = 0; i < taps; ++i)
            chart.push_back(TestBoard::Tap(end + 0.75f + 0.5f * static_cast<float>(i), i % 4));
        // The order is the place in the chart: the opening taps are 0 and 1, the lamp is 2, and a
        // pair is 2 and 3. PlayToLamp relies on this.
        for (std::size_t i = 0; i < chart.size(); ++i) chart[i]->noteOrder = static_cast<int>(i);
        core->Setup("0", "1", false, chart, core->source->Clip(), nullptr, {}, 1900, 1, nullptr);
    }
    void BeginWith(NoteDataType kind) {
        // An ASSERT in OpenWith leaves only OpenWith. This wrapper makes the failure end BeginWith
        // too, before a start tile is tapped that may not be there.
        ASSERT_NO_FATAL_FAILURE(OpenWith(kind));
        TapStartTile();
        ASSERT_TRUE(core->isPlaying);
    }
    // Until the lamp is the next one, and its foot stands so high over the line.
    void PlayToLamp(float height = 3) {
        // An order of 2 or more means that both opening taps are behind. It is also true for the
        // taps after the lamp, so a lamp already played does not keep the loop running.
        const auto isNext = [&] {
            const auto next = core->NextTile();
            return next && next->noteData->noteOrder >= 2 &&
                   next->trans->Position().y < core->syncLine->Position().y + height;
        };
        while (core->isPlaying && !isNext()) player->Frame();
    }
    // The short runs let the scene react, once while it is paused and once after it has come back.
    void BeAway() {
        App::PauseApp(true);
        app.RunSeconds(0.2);
        App::PauseApp(false);
        app.RunSeconds(0.2);
    }
    // Nobody plays, so the lamps pass untouched until the board counts the run as ended. If that
    // takes more than 10 s, the test fails.
    void LookAway() {
        ASSERT_TRUE(app.RunUntil([&] { return core->isEnded; }, 10));
    }
    // Two lanes further on, round the edge: a lamp in lane 1 gives 3, one in lane 3 gives 1. With
    // no lamp left, lane 0 is tapped.
    void TapBeside() {
        app.Tap(Pixels(
            {core->GetXByLane(core->NextTile() ? (core->NextTile()->lane + 2) % 4 : 0), core->syncLine->Position().y}));
    }

    // --- what the screen says

    // Empty, or what kept the song from going on.
    std::string GoOnAsTold() {
        // When the scene has been left there is no board to ask any more, so the answer of
        // FollowTheScreen stands, be it empty or a fault.
        if (const auto fault = FollowTheScreen(); !fault.empty() || !core) return fault;
        if (IsMarkerShown()) return "the marker shows while the song is played";
        PlayFor(2.5);
        if (!core->isPlaying)
            return Format("lost by {0} at {1}", *GamePlaySceneController::reasonGameLose,
                          core->lastDieTile ? core->lastDieTile->noteData->ToString() : "no lamp");
        const auto music = CantivoNativeAudio::Instance();
        // The distance between music and board is taken before the last 0.1 s is played, and the
        // clip must have moved on after it. Audio at 4.0 with the board at 3.8 is 0.2 apart and
        // fails, while 0.1 passes.
        const double before = music->GetCurrentTimeInClip();
        const double apart = core->GetAudioTime() - core->elapsedTime;
        PlayFor(0.1);
        if (music->GetCurrentTimeInClip() <= before || music->GetCurrentVolume() != 1) return "no music is heard";
        return std::abs(apart) > 0.15 ? Format("the music is {0} s ahead", apart) : "";
    }
    // Until the song is played, or its scene is left.
    std::string FollowTheScreen() {
        // Remembered outside the board, since the scene can vanish while time runs below. Leaving
        // before the start tile was touched is a fair end, leaving afterwards means that the run
        // was lost to the player.
        bool hasBegun = core && core->noteStartClicked;
        for (double waited = 0; waited < 12; waited += 0.1) {
            if (!core) return hasBegun ? "the run is over" : "";
            if (core->isPlaying) return {};
            hasBegun = core->noteStartClicked;
            // The first text that can be tapped takes this turn, for the conditions stop there.
            // Marker and start tile are looked at only when none was found, so a popup lying over
            // the board is answered first.
            if (!TapText("song.leave.no") && !TapText("revive.go_on") &&
                !(play->IsEndLessPopupShowing() && TapText("endless.yes"))) {
                if (IsMarkerShown()) return FollowTheMarker();
                if (!core->noteStartClicked && play->startTile->Object()->IsActive()) TapStartTile();
            }
            app.RunSeconds(0.1);
        }
        return "nothing leads on";
    }
    bool IsMarkerShown() const { return core->noteResume->Object()->Parent()->IsActiveInScene(); }
    // First the marker's place is measured, then its words are read, and last they are obeyed. The
    // touch has to come last, because it sets the board moving and the positions would no longer
    // belong together.
    std::string FollowTheMarker() {
        app.RunSeconds(0.5);  // its words come
        if (const char* folder = std::getenv("LOOK")) app.WritePicture(Format("{0}/{1}.png", folder, name));
        // The marker's own position is its foot. The finger goes half a tile higher, and that
        // point has to be within the four edges of the board.
        const auto foot = core->noteResume->Object()->Parent()->Position().XY();
        const Vector2 middle = foot + Vector2{0, core->tileSizeY / 2};
        if (middle.x < core->left->Position().x || middle.x > core->right->Position().x ||
            middle.y < core->bottom->Position().y || middle.y > core->top->Position().y)
            return "the marker is out of sight";
        // The lamp is sought by its lane's middle and its height, with 0.05 to spare, and one that
        // is already hit does not count.
        const auto lamp = std::ranges::find_if(core->activeTiles, [&](const Ref<TileBase>& tile) {
            return !tile->isHit && Distance({core->GetXByLane(tile->lane), tile->trans->Position().y}, foot) < 0.05f;
        });
        const auto next = core->NextTile();
        const bool isNextSeen = next && next->trans->Position().y < core->top->Position().y - core->tileSizeY;
        // A marker without a lamp is a fault only if the next lamp stands at least one tile's
        // height below the top. Before that there is nothing it could lie on.
        if (lamp == core->activeTiles.end() && isNextSeen) return "the marker lies beside its lamp";
        const auto middleAt = [&](float y) { return next ? next->GetPosXByY(y) : foot.x; };
        // The middle of the lamp is compared at two heights, one tile apart. If it is at 1.0 at
        // the foot and at 1.4 above, it leans by 0.4, and an upright marker would not cover it.
        if (core->noteResume->IsEnabled() && std::abs(middleAt(foot.y + core->tileSizeY) - middleAt(foot.y)) > 0.3f)
            return "the marker lies across its lamp";

        // One particle system within a quarter of a tile from the lamp is enough. Slides are left
        // out, and isAtLamp may use next without asking, because isStraight is false when there is
        // none.
        const auto sparks = Scenes::FindFirst<EffectTouchStart>()->Object()->GetAllInChildren<ParticleSystem>();
        const auto isAtLamp = [&](const auto& each) {
            return std::abs(each->Object()->Position().x - next->trans->Position().x) < core->tileSizeX / 4;
        };
        const bool isStraight = next && next->noteData->type != NoteDataType::Slide;
        if (isStraight && !sparks.empty() && std::ranges::none_of(sparks, isAtLamp))
            return "the sparks lie beside the lamp";

        // Counted before the touch, to compare afterwards: going on must not be paid for with a
        // shield.
        const int shields = core->shield->RemainingShields();
        const auto text = Scenes::FindFirst<BoardHints>()->Object()->GetInChildren<WorldText>();
        const float line = core->perfectLine->Position().y;
        const auto written = text->Bounds();
        // Words from 2 to 3 are struck by a line at 2.5, but not by one at 3.2 or one that just
        // touches their edge.
        if (written.y < line && line < written.y + written.height) return "the line strikes the words through";
        const auto words = text->Text();
        if (words == Localization::Get("song.hint.swipe")) {
            const auto way = SwipeDetector::GetDirectionVector(GetNoteDirection(*(*lamp)->noteData));
            app.Press(Pixels(middle));
            // The distances are measured from the middle and do not add up: the finger ends 180
            // pixels away, having gone there in three moves with a frame before each, so that it
            // is a swipe and not a leap.
            for (const float far : {60.0f, 120.0f, 180.0f}) {
                app.Step();
                app.Move(Pixels(middle) + way * far);
            }
            app.Step();
            app.Release();
        } else {
            app.Tap(Pixels(middle));
        }
        if (core->shield->RemainingShields() != shields) return "it costs a shield";
        return core->isPlaying ? "" : words + " does not help";
    }

    // How many taps follow the lamp. OpenWith reads it, so a test that wants a shorter pass must
    // set it before.
    int taps = 12;
    const std::string name;
};

// A plain function pointer, so the events can capture nothing: whatever they need they take from
// the Evening.
struct Happening {
    const char* name;
    void (*happens)(Evening&);
};
// The order matters. The short form picks an event by its place, counted from 0, so a new one put
// in between would give the states below other events. At the end it changes only what the
// remainder in TryAll yields.
const Happening Happenings[] = {
    {"nothing", [](Evening&) {}},
    {"the app was away", [](Evening& it) { it.BeAway(); }},
    {"the back key", [](Evening& it) { it.app.Back(), it.app.RunSeconds(1.5); }},
    {"a window of another shape", [](Evening& it) { Screen::Pretend(1170, 1170), it.app.RunSeconds(0.3); }},
    {"headphones",
     [](Evening& it) {
         dynamic_cast<AudioDevicesStandIn&>(AudioDevices::Current()).PlugIn("Buds;TYPE_BLUETOOTH_A2DP");
         it.app.RunSeconds(0.1);
     }},
    {"a tap beside the lamps", [](Evening& it) { it.TapBeside(); }},
    {"a tap on the lamp",
     [](Evening& it) {
         // In the middle of the lane and 1.5 above the lamp's foot. With no lamp left nothing is
         // tapped.
         if (const auto next = it.core->NextTile())
             it.app.Tap(it.Pixels({it.core->GetXByLane(next->lane), next->trans->Position().y + 1.5f}));
     }},
    {"the back key, and the app away", [](Evening& it) { it.app.Back(), it.app.RunSeconds(1.5), it.BeAway(); }},
};

// Brings a new scene to the state once for each event it tries, so that no event meets a board
// which another has changed. Without BOARD_STATES it is the single event at shortForm, and numbers
// past the end go round: 9 of 8 events is the one at 1.
void TryAll(const std::string& state, const std::function<void(Evening&)>& reach, std::size_t shortForm) {
    const bool all = std::getenv("BOARD_STATES");
    for (std::size_t i = 0; i < std::size(Happenings); ++i) {
        if (!all && i != shortForm % std::size(Happenings)) continue;
        Evening evening(state + ", then " + Happenings[i].name);
        SCOPED_TRACE(evening.name);
        // The state was not reached, so neither the event nor the verdict would mean anything.
        ASSERT_NO_FATAL_FAILURE(reach(evening));
        Happenings[i].happens(evening);
        EXPECT_EQ(evening.GoOnAsTold(), "");
    }
}

// In the tests below the place of a kind also chooses its event in the short form. With twelve
// kinds and eight events, Spam, at 8, begins the round again.
constexpr NoteDataType Kinds[] = {
    NoteDataType::Single,   NoteDataType::Multi,          NoteDataType::Dual_Single,       NoteDataType::Slide,
    NoteDataType::Big_Tile, NoteDataType::Single_Flick,   NoteDataType::Dual_Single_Flick, NoteDataType::Wavy,
    NoteDataType::Spam,     NoteDataType::All_Lane_Flick, NoteDataType::All_Lane_Strong,   NoteDataType::Trace_Tile};

TEST(BoardStates, AnInterruptedBoardGoesOnBeforeEachKindOfLamp) {
    for (std::size_t i = 0; i < std::size(Kinds); ++i)
        TryAll(
            Format("interrupted before {0}", Kinds[i]),
            [&](Evening& it) {
                ASSERT_NO_FATAL_FAILURE(it.BeginWith(Kinds[i]));
                it.PlayToLamp();
                it.BeAway();
            },
            i);
}

// The shift by 3 pairs each kind with another event than the test above does: Single, at 0, meets
// the window of another shape here and nothing there.
TEST(BoardStates, ARevivedBoardGoesOnBeforeEachKindOfLamp) {
    for (std::size_t i = 0; i < std::size(Kinds); ++i)
        TryAll(
            Format("revived before {0}", Kinds[i]),
            [&](Evening& it) {
                ASSERT_NO_FATAL_FAILURE(it.BeginWith(Kinds[i]));
                it.PlayToLamp();
                it.LookAway();
                // The condition does the tapping itself: it is tried again until the button has
                // come, and ends with the first tap that finds it.
                ASSERT_TRUE(it.app.RunUntil([&] { return it.TapText("revive.go_on"); }, 3));
                ASSERT_TRUE(it.app.RunUntil([&] { return !it.core->isEnded; }, 5));
                it.app.RunSeconds(0.3);
            },
            i + 3);
}

// Replaces the whole list of tests by this one. It has to come before BeginWith, because
// GamePlaySceneController::OnEnable asks for the test and keeps the answer.
void JoinShieldTest() {
    const auto test = MakeShared<config::AbTestModel>();
    test->abName = "AB_GAMEPLAY_SHIELD_V2";
    test->listData = {""};
    config::AbtestController::Instance()->listAllAbtestModel = {test};
}

// The configuration is written before the song is opened, then the run is lost at the lamp.
// Without hasLesson the revive lesson is there but switched off.
void LoseFirstSong(Evening& it, bool hasLesson = true) {
    auto& remote = *config::ConfigManager::Instance()->configsFrb;
    remote.TutorialFlow = MakeShared<config::TutorialFlowConfig>(config::TutorialFlowConfig{.freeRevive = true});
    remote.revive_tutorial =
        MakeShared<config::ReviveTutorialConfig>(config::ReviveTutorialConfig{.enable = hasLesson});
    Settings::SetInt(config::GameConst::IS_NEW_USER, 0);
    ASSERT_NO_FATAL_FAILURE(it.BeginWith(NoteDataType::Single));
    it.PlayToLamp();
    it.LookAway();
}

// Two taps after the lamp instead of twelve bring the end of the pass sooner. The test then says
// how long to wait after it; one that is true at once stays right behind the pass.
void PlayPassTo(Evening& it, const std::function<bool()>& test) {
    it.taps = 2;
    ASSERT_NO_FATAL_FAILURE(it.BeginWith(NoteDataType::Single));
    ASSERT_TRUE(it.PlayPass());
    ASSERT_TRUE(it.app.RunUntil(test));
}

TEST(BoardStates, ABoardGoesOnFromWhereverElseItStands) {
    const struct {
        const char* name;
        std::function<void(Evening&)> reach;
        // The place in Happenings of the event tried in the short form: 7, for example, is the
        // back key with the app away after it.
        std::size_t shortForm;
    } states[] = {
        {"waiting for the start", [](Evening& it) { it.OpenWith(NoteDataType::Single); }, 3},
        {"playing", [](Evening& it) { it.BeginWith(NoteDataType::Single), it.PlayFor(1); }, 7},
        {"interrupted before a lamp is to be seen",
         [](Evening& it) { it.BeginWith(NoteDataType::Single), it.BeAway(); }, 3},
        {"interrupted while a lamp is held",
         [](Evening& it) {
             it.BeginWith(NoteDataType::Multi);
             // The lamp is due at 2.5 s and the player goes on until 2.8, so the break falls 0.3 s
             // into holding it. The loop also ends when no lamp is left on the board.
             it.PlayToLamp();
             while (!it.core->activeTiles.empty() && it.core->elapsedTime < 2.8) it.player->Frame();
             it.BeAway();
         },
         1},
        {"interrupted with a lamp's foot on the line",
         [](Evening& it) { it.BeginWith(NoteDataType::Single), it.PlayToLamp(0.9f), it.BeAway(); }, 0},
        {"lost", [](Evening& it) { it.BeginWith(NoteDataType::Single), it.LookAway(), it.app.RunSeconds(1.5); }, 1},
        {"asked whether to leave",
         [](Evening& it) { it.BeginWith(NoteDataType::Single), it.PlayFor(1), it.app.Back(), it.app.RunSeconds(0.6); },
         3},
        {"replayed",
         [](Evening& it) {
             app::Singleton::FeatureConfig()->Replay.Set(true);
             it.BeginWith(NoteDataType::Single);
             it.LookAway();
             it.app.RunSeconds(3);
             // The button is known by the name of its object and its click is raised directly,
             // wherever it lies on the screen.
             for (const auto& button : Scenes::FindAll<Button>())
                 if (button->Object()->Name() == "Replay") button->OnClick.Raise();
             it.app.RunSeconds(1);
             // A replay must lead back to a board that waits for its start tile. Were the old run
             // still going, GoOnAsTold would prove nothing about the replay.
             ASSERT_FALSE(it.core->noteStartClicked);
         },
         2},
        {"between two passes", [](Evening& it) { PlayPassTo(it, [] { return true; }); }, 1},
        {"asked to play on", [](Evening& it) { PlayPassTo(it, [&] { return it.play->IsEndLessPopupShowing(); }); }, 1},
        {"a new player's loss", [](Evening& it) { LoseFirstSong(it); }, 3},
        {"the same without the lesson", [](Evening& it) { LoseFirstSong(it, false); }, 0},
        {"the same in the test of shields", [](Evening& it) { JoinShieldTest(), LoseFirstSong(it); }, 0},
        {"interrupted before a flick in the test of shields",
         [](Evening& it) {
             // Here the marker may ask for a swipe, and FollowTheMarker makes sure that the swipe
             // costs no shield.
             JoinShieldTest();
             it.BeginWith(NoteDataType::Single_Flick);
             it.PlayToLamp();
             it.BeAway();
         },
         0},
    };
    for (const auto& state : states) TryAll(state.name, state.reach, state.shortForm);
}

}  // namespace
}  // namespace gameplay
