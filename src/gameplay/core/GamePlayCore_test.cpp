/*
 * Plays songs on a test board and checks when tiles meet the line, which events come in which
 * order, how a run ends and which lane a tile gets. A test writes the song's fields first, then
 * calls SetUpSong, which already lays out the first tiles, then Start, and steps the app until the
 * run is over. The lane tests need no Start, since lanes are settled once the song is set up.
 * Crossings watches the board from outside, between steps, and keeps the worst error it saw.
 */
#include <filesystem>

#include "config/AbtestController.h"
#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "engine/draw/Screen.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/slide/SlideTile.h"
#include "songs/charts/MidiGeneratorNew.h"

namespace gameplay {
namespace {

// Notes down when the middle of each tile crosses the line, between frames, too.
class Crossings {
public:
    explicit Crossings(const Ref<GamePlayCore>& core) : core(core) {}

    // Has to be called after each step, because a crossing is found by comparing a tile's height
    // with that of the look before. A tile seen for the first time enters with its present height
    // and so cannot count at once; one first seen below the line is not counted at all.
    void Look() {
        const double now = core->elapsedTime;
        for (const auto& tile : core->activeTiles) {
            const double above = tile->trans->Position().y + tile->tileSizeY / 2 - core->syncLine->Position().y;
            // The key is the note and not the tile: a tile used again for a later note would
            // otherwise bring along its old height.
            auto& [time, height] = last.try_emplace(tile->noteData, now, above).first->second;
            // Above before, on or below now. A tile exactly on the line counts once, as its height
            // at the next look is 0 and no longer above.
            if (height > 0 && above <= 0) {
                // Takes the movement between two looks as even. From 0.3 above at 2.000 s to 0.1
                // below at 2.004 s, the crossing is at 2.000 + 0.004 * 0.3 / 0.4 = 2.003 s.
                const double crossed = time + (now - time) * height / (height - above);
                worst = std::max(worst, std::abs(crossed - core->DueTime(*tile->noteData)));
                ++count;
            }
            // Both names refer into the map, so this stores the present look for the next one. It
            // has to come after the comparison above.
            time = now;
            height = above;
        }
    }

    double worst = 0;  // seconds
    int count = 0;

private:
    Ref<GamePlayCore> core;
    std::map<Shared<NoteData>, std::pair<double, double>> last;
};

class BoardPlay : public testing::Test, protected TestBoard {};

TEST_F(BoardPlay, EveryTileMeetsTheLineInTime) {
    // Through sections and a tempo of their own, at each speed.
    struct {
        const char *begins, *speeds;
        std::vector<Vector2> tempo;
        float content;
    } const songs[] = {
        {"0;0;0", "1;1;1", {}, 1},
        {"0;4;8;9", "1;2;0.5;1.5", {}, 1.2f},
        {"0", "1", {{0, 10}, {3.1f, 24}, {3.2f, 18}, {7, 12}}, 1},
    };
    for (const auto& written : songs)
        for (const float scale : {1.0f, 1.25f, 1.5f}) {
            song->str_SongClip = written.begins;
            song->str_SongSpeed = written.speeds;
            song->speedByTempo = written.tempo;
            song->manualContentSpeed = written.content;
            // With auto play nobody has to touch the tiles, so a run gets through all 60 notes.
            core->_isAutoPlay = true;
            SetUpSong(Taps(60), scale);
            Start();
            Crossings crossings(core);
            while (core->isPlaying) {
                app.Step(1.0 / 240);
                crossings.Look();
            }
            EXPECT_EQ(crossings.count, 60);
            // At 240 steps a second a frame lasts about 0.0042 s. The 0.002 s allowed is less than
            // half of that, so the crossing has to be worked out between frames.
            EXPECT_LT(crossings.worst, 0.002) << written.speeds << " at " << scale;
        }
    // Stands after all nine runs of 60 notes: the count can stay this low only if tiles are used
    // again, within a song and from one song to the next.
    EXPECT_LE(plain->made, 19);
}

TEST_F(BoardPlay, APassTellsItsEventsAndEndsOnTime) {
    std::string heard;
    const auto hear = [&](Event<>& event, const char* word) {
        // The word is captured by value because the parameter is gone when the event is raised;
        // the string outlives the runs and can be captured by reference.
        event.Add(app.Owner(), [&heard, word] { heard += word; });
    };
    hear(core->OnGameSetUp, "setup ");
    hear(core->OnGameFirstStart, "first ");
    hear(core->OnEndGame, "end ");
    core->OnGameStart.Add(app.Owner(), [&](int pass) { heard += Format("start{0} ", pass); });
    core->OnGameEndRound.Add(app.Owner(), [&](int pass) { heard += Format("round{0} ", pass); });
    core->_isAutoPlay = true;
    // No song is set up yet, so there is nothing to start.
    EXPECT_FALSE(core->StartGame());
    SetUpSong(Taps(24));
    SetUpSong(Taps(24));  // the theme has come later than the song
    EXPECT_EQ(heard, "setup setup ");
    // 24 notes are enough to fill the board up to its limit before the start; the lowest tile,
    // number 0, is at the front.
    EXPECT_EQ(std::ssize(core->activeTiles), core->MaxActiveTiles());
    EXPECT_EQ(core->activeTiles.front()->globalIndex, 0);
    EXPECT_TRUE(core->IsFirstLoop());

    // Music that goes on for long after the last note is cut by half.
    for (const auto [music, played] : {std::pair{9.0f, 9.0f}, {40.0f, 20.0f}}) {
        SetUpSong(Taps(24), 1, music);
        // Drops the word that setting up has just added, so that the check below sees the events
        // of the pass alone.
        heard.clear();
        Start();
        // A second start during a pass is refused and must not raise the start events again.
        EXPECT_FALSE(core->StartGame());
        double time = 0;
        for (; core->isPlaying; time += 1.0 / 60) app.Step();
        EXPECT_EQ(heard, "start0 first round0 end ");
        // The first tile is hit a little before its middle is on the line; that and a second more are added.
        EXPECT_NEAR(time, played + 1 + GamePlayCore::LeadIn, 0.1);
        EXPECT_TRUE(core->activeTiles.empty());
    }
}

// Without auto play the first tile passes the line unhit and leaves the screen. That ends the run,
// and the event names this very tile.
TEST_F(BoardPlay, ATileThatNobodyTouchesEndsTheRun) {
    SetUpSong(Taps(24));
    Start();
    Ref<TileBase> missed;
    core->OnGameEndTileGoOutOfScreen.Add(app.Owner(), [&](const Ref<TileBase>& tile) { missed = tile; });
    RunTo(20);
    EXPECT_TRUE(core->isEnded);
    EXPECT_EQ(missed, TileOf(0));
    // After the loss the board has to stand still: a second later its height is exactly the same.
    const float height = core->trans->Position().y;
    app.RunSeconds(1);
    EXPECT_EQ(core->trans->Position().y, height);
}

TEST_F(BoardPlay, DamagedSectionsAndUnknownNotesCostNothingElse) {
    song->str_SongClip = "0;x;4";
    song->str_SongSpeed = "1;0;-3;y;2";
    // No tile can be made for this type, so of the six notes the two changed below are left out
    // and four remain.
    plain->missing = {NoteDataType::Dual_Single};
    auto notes = Taps(6);
    notes[2]->type = notes[3]->type = NoteDataType::Dual_Single;
    SetUpSong(notes);
    EXPECT_EQ(core->activeTiles.size(), 4u);
    // The 0, the -3 and the y are no usable speeds and turn into 1; the good values keep their
    // places.
    EXPECT_EQ(core->SpeedTracks(), (std::vector<float>{1, 1, 1, 1, 2}));
    // The x gives 0. There are five speeds but three begins, so the last begin, 4, is repeated for
    // the missing ones.
    EXPECT_EQ(core->TrackDurationScaled(), (std::vector<float>{0, 0, 4, 4, 4}));
    core->_isAutoPlay = true;
    Start();
    RunTo(20);
    EXPECT_FALSE(core->isEnded);
}

TEST_F(BoardPlay, SectionsAreFoundByThePlayClock) {
    song->str_SongClip = "0;10;20";
    song->str_SongSpeed = "1;2;1";
    SetUpSong(Taps(4));
    // The begins are written in song time and turned into play time: the ten seconds from 10 to 20
    // run at speed 2 and take five, so the third section begins at 15.
    EXPECT_EQ(core->TrackDurationScaled(), (std::vector<float>{0, 10, 15}));
    // The two lookups differ exactly on a border: at 10 this one gives the section that begins
    // there, the next one still the section before.
    EXPECT_EQ(core->GetCurrentTrackIndex(10), 1);
    EXPECT_EQ(core->GetTrackIndexBaseOnTime(10), 0);
    // 12 lies between 10 and 15, in the section with speed 2.
    EXPECT_FLOAT_EQ(core->GetCameraSpeed(core->speedBegin, 12), 2 * 19.2f);
    core->SetCurrentScale("1.25");
    // A text that is no number leaves the scale at 1.25, which shortens the begins to 10 / 1.25 =
    // 8 and 15 / 1.25 = 12.
    core->SetCurrentScale("fast");
    EXPECT_EQ(core->TrackDurationScaled(), (std::vector<float>{0, 8, 12}));
    core->SetBeginSpeed(950);
    // Overwritten on purpose, so that the 9.6 below can only come from CalculateSpeed.
    core->speedBegin = 1;
    core->CalculateSpeed();
    EXPECT_FLOAT_EQ(core->speedBegin, 9.6f);
}

TEST(BoardHitBoxes, AreAsHighAsTheirTestSays) {
    // Builds a new board for each option and gives the height of the first tile's hit box. The
    // test list is replaced as a whole, so no option is left from the call before.
    const auto height = [](const std::string& option) {
        TestBoard board({}, TestBoard::Source, {R"({ "name": "Nothing" })", [&] {
                                                    const auto test = MakeShared<config::AbTestModel>();
                                                    test->abName = "AB_HIT_BOX_TILE2";
                                                    test->listData = {option};
                                                    config::AbtestController::Instance()->listAllAbtestModel = {test};
                                                }});
        board.SetUpSong(TestBoard::Taps(2));
        return board.TileOf(0)->hit_box->size.y;
    };
    const auto sizes = R"({ "max_scale_short": 1.25, "max_scale_long": 2, "loop_increase": 0.25, "hitbox_side": 1 })";
    // The damaged option makes the board fall back on its defaults. Comparing the two heights
    // cancels the size of the tile itself: 1.25 is max_scale_short, and 1.25 * 4.8 / 7.6 is about
    // 0.789.
    EXPECT_NEAR(height(sizes) / height("damaged"), 1.25 * 4.8 / 7.6, 0.001);
}

TEST_F(BoardPlay, ADeveloperCanShiftTheTiles) {
    SetUpSong(Taps(2));
    const float before = TileOf(0)->trans->Position().y;
    core->OnSliderChange(0.75f);
    // The shift is looked at after the song is set up again, when the tiles are laid out anew.
    SetUpSong(Taps(2));
    EXPECT_NEAR(TileOf(0)->trans->Position().y, before + 2.4f, 1e-3);
}

TEST_F(BoardPlay, TilesTellTheBoardAndTheBoardTellsEverybody) {
    std::string heard;
    core->OnTileHit_PointerDown.Add(app.Owner(), [&](const Ref<TileBase>& tile, Vector3 place) {
        // Turns the place of the press back into a lane: with the left edge at -4 and tiles 2
        // wide, x = 1 gives 2.5 and so lane 2.
        const int lane = FloorToInt((place.x - core->left->Position().x) / core->tileSizeX);
        heard += Format("press {0} {1} ", tile->noteData->noteOrder, lane == tile->lane ? "inside" : "beside");
    });
    core->OnTileHit_PointerUp.Add(app.Owner(), [&](const Ref<TileBase>&, Vector3) { heard += "up "; });
    core->OnTileHit_Completed.Add(app.Owner(), [&](const Ref<TileBase>&) { heard += "done "; });
    core->OnLoseGame.Add(app.Owner(), [&] { heard += "lost "; });
    core->OnGameEndClickWrong.Add(app.Owner(), [&](const Ref<TileBase>&, Vector3) { heard += "wrong "; });
    SetUpSong(Taps(4));
    Start();
    RunTo(1);
    Touch(TileOf(0));
    TileOf(0)->OnHitCompleted();
    // Raised by hand in place of a real wrong press. The board answers with the loss first and the
    // wrong click after it.
    TileOf(1)->OnTileHit_Wrong.Raise(TileOf(1), {});
    EXPECT_EQ(std::exchange(heard, ""), "press 0 inside up done lost wrong ");

    TileOf(1)->Hit({});
    EXPECT_EQ(heard, "") << "a press after the end counts for nothing";
}

TEST_F(BoardPlay, MoodsHaveTheirStretchesOfTheSong) {
    core->moodMap = {{0, 4}, {5, 4}, {9, 1}, {12, 4}};
    // Neighbours of the same mood join into one stretch, so the entries at 0 and 5 give 0 to 9.
    // The last stretch has no entry after it and stays open until Never.
    EXPECT_EQ(core->FindMoodRange(4), (std::vector<Vector2>{{0, 9}, {12, GamePlayCore::Never}}));
    core->elapsedTime = 6;
    // At 6 the next entry is the one at 9, with mood 1. At 20 none is left, and the last mood is
    // given.
    EXPECT_EQ(core->GetNextMoodValue(), 1);
    core->elapsedTime = 20;
    EXPECT_EQ(core->GetNextMoodValue(), 4);
}

TEST_F(BoardPlay, AZoomIsNoNewWidth) {
    const auto width = [&] { return core->right->Position().x - core->left->Position().x; };
    const float before = width();
    core->cam->orthographicSize *= 0.95f;
    Screen::Pretend(541, 1170);
    app.Step();
    // Had the zoom been taken for a new width, the board would be 5% narrower; the 1% allowed has
    // room for the slightly changed screen but not for that.
    EXPECT_NEAR(width(), before, 0.01f * before);
}

TEST(GamePlayCore, NobodyMakesABoardByAskingForIt) {
    TestApp app;
    EXPECT_FALSE(GamePlayCore::Instance());
    const auto core = app.Instantiate<GamePlayCore>("gameplay/board");
    EXPECT_EQ(GamePlayCore::Instance(), core);
}

TEST_F(BoardPlay, EveryPackagedSongCanBePlayed) {
    const auto folder = PackagedRoots()[0] + "/cached_songs";
    if (!std::filesystem::exists(folder)) GTEST_SKIP() << "the songs are not built yet";
    songs::ChartRules rules;
    rules.intensity = rules.sliderTile = rules.bigTile = rules.wavyAndFlickNote = true;
    core->_isAutoPlay = true;
    std::map<int, float> tops;  // of the last tile in each lane
    int covered = 0, placed = 0;
    core->OnTile_Setup.Add(app.Owner(), [&](const Ref<TileBase>& tile) {
        // The first tile of a lane is compared with a height far below the board, so it cannot
        // count as covered.
        float& top = tops.try_emplace(tile->lane, -1e9f).first->second;
        // A tile that begins more than 0.5 below the top of the one before it in its lane is
        // covered: with a top of 10, a tile at 9.4 counts and one at 9.6 does not.
        covered += tile->trans->Position().y < top - 0.5f;
        top = tile->GetYTop();
        ++placed;
    });
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() != ".mid") continue;
        NoteList notes;
        // The notes are used right below, so the callback has to have run by the time this
        // returns.
        songs::MidiGeneratorNew(rules).GenerateNotes(
            Files::Read(entry.path()).bytes, song, {},
            {app.Owner(), [&](songs::NoteList list, songs::SpeedList) { notes = std::move(list); }}, {});
        ASSERT_GT(notes.size(), 20u) << entry.path();
        song->beginDistanceBySecond = 475'000 / song->noteTimeUnit;
        // Has to be reset before SetUpSong, which already places the first tiles and so raises
        // OnTile_Setup.
        covered = placed = 0;
        tops.clear();
        SetUpSong(notes);
        Start();
        Crossings crossings(core);
        for (; core->isPlaying; app.Step()) crossings.Look();
        EXPECT_FALSE(core->isEnded) << entry.path();
        EXPECT_EQ(placed, static_cast<int>(notes.size())) << entry.path();
        EXPECT_EQ(covered, 0) << entry.path();
        EXPECT_LT(crossings.worst, 0.001) << entry.path();
    }
}

// --- lanes

class BoardLanes : public testing::Test, protected TestBoard {
protected:
    // Gives the lanes of the tiles that are active right after setting up. An index equals that of
    // the note only while no note is dropped and the list fits on the board.
    std::vector<int> Lanes(const NoteList& notes) {
        SetUpSong(notes);
        std::vector<int> lanes;
        for (const auto& tile : core->activeTiles) lanes.push_back(tile->lane);
        return lanes;
    }
    static NoteList Notes(std::initializer_list<NoteDataType> types) {
        NoteList notes;
        // The size grows with the list, so the notes stand a quarter apart: 1, 1.25, 1.5 and so
        // on.
        for (const auto type : types) notes.push_back(MakeNote(type, 1 + 0.25f * static_cast<float>(notes.size()), 0));
        return notes;
    }
};

TEST_F(BoardLanes, HandsAlternate) {
    EXPECT_EQ(core->GetLaneInHoldTile(2, 3, 0), 2) << "none was placed before";
    std::set<int> seen;
    // Repeated because the lanes may differ from one setup to the next; over all rounds each of
    // the four has to turn up.
    for (int i = 0; i < 20; ++i) {
        const auto lanes = Lanes(Taps(18));
        // Flipping the lowest bit swaps 0 with 1 and 2 with 3, so a hold after lane 2 goes to 3.
        EXPECT_EQ(core->GetLaneInHoldTile(0, 4, 0), lanes.back() ^ 1);
        // Even lanes belong to one hand and odd lanes to the other, so the parity has to change
        // from tile to tile.
        for (std::size_t k = 1; k < lanes.size(); ++k) EXPECT_NE(lanes[k] % 2, lanes[k - 1] % 2);
        seen.insert(lanes.begin(), lanes.end());
    }
    EXPECT_EQ(seen.size(), 4u);
}

TEST_F(BoardLanes, TwinsLieInOppositeLanesAtOneHeight) {
    using enum NoteDataType;
    for (int i = 0; i < 20; ++i) {
        const auto lanes = Lanes(Notes({Single, Dual_Single, Dual_Single, Single}));
        ASSERT_EQ(lanes.size(), 4u);
        // Two lanes further, around the edge: 1 goes with 3 and 0 with 2. Twins thus share their
        // parity, and comparing their neighbours with one of them is enough.
        EXPECT_EQ(lanes[2], (lanes[1] + 2) % 4);
        EXPECT_NE(lanes[1] % 2, lanes[0] % 2);
        EXPECT_NE(lanes[3] % 2, lanes[1] % 2);
        const auto &first = core->activeTiles[1], &second = core->activeTiles[2];
        // The twins were written a quarter apart, so the second has to take its height from the
        // first and not from its own time.
        EXPECT_EQ(first->trans->Position().y, second->trans->Position().y);
        EXPECT_EQ(first->dual_tile, second);
        EXPECT_EQ(second->dual_tile, first);
        EXPECT_TRUE(core->isDualNote(first) && !core->isDualNote(core->activeTiles[0]));
    }
}

TEST_F(BoardLanes, WrittenLanesPushBackWhatLiesCloseBefore) {
    // Free notes with written lanes 0 1 2 3 ..., then one that has to lie in lane 1: the run before it may keep its
    // lanes only where it does not collide.
    for (int i = 0; i < 40; ++i) {
        auto notes = Taps(12);
        // By the pattern note 11 would lie in lane 3. Note 10 has lane 2 written, which does not
        // collide with lane 1, and so keeps it.
        notes[11]->forceLanePos = true;
        notes[11]->laneIndex = 1;
        const auto lanes = Lanes(notes);
        EXPECT_EQ(lanes[11], 1);
        EXPECT_EQ(lanes[10], 2);  // written
        for (std::size_t k = 1; k < lanes.size(); ++k) EXPECT_NE(lanes[k], lanes[k - 1]);
        for (std::size_t k = 0; k < lanes.size(); ++k)
            EXPECT_FLOAT_EQ(core->activeTiles[k]->trans->Position().x, core->GetXByLane(lanes[k]));
    }
}

TEST_F(BoardLanes, VoicesOfACompanionPassageAnswerEachOther) {
    for (int i = 0; i < 40; ++i) {
        auto notes = Taps(16);
        for (std::size_t k = 2; k < 14; ++k) {
            notes[k]->inCompanionPhase = true;
            // The even notes of the passage are one voice, the support, and the odd ones the
            // other.
            notes[k]->nodeID = k % 2 == 0 ? 90 : 100;
        }
        const auto lanes = Lanes(notes);
        // Starts two notes into the passage, when both voices have been heard once.
        for (std::size_t k = 4; k < 14; ++k) {
            EXPECT_NE(lanes[k], lanes[k - 1]);
            // Lanes 0 and 1 are one half, 2 and 3 the other: after a note in lane 3 the support
            // has to go to 0 or 1.
            if (k % 2 == 0) EXPECT_NE(lanes[k] < 2, lanes[k - 1] < 2);  // the support answers from the other half
        }
    }
}

TEST_F(BoardLanes, ASlideTooLongForItsLaneIsMirrored) {
    const auto tile = SceneObject::Make("slide")->AddComponent<SlideTile>();
    tile->noteData = MakeNote(NoteDataType::Slide, 1, 1);
    tile->noteData->segmentLane = {2, 3, 1};
    const struct {
        int lane;
        std::vector<int> lanes;
    } cases[] = {{1, {2, 3, 1}}, {0, {1, 2, 0}}, {3, {2, 1, 3}}, {2, {3, 0, 2}}};
    for (const auto& c : cases) {
        core->ReshapeSliderTile(tile, c.lane);
        EXPECT_EQ(tile->intSegLane, c.lanes) << c.lane;
        EXPECT_EQ(tile->GetCorrectEndLane(), c.lanes.back());
    }
    // Reshaping writes to the tile alone. The note keeps its lanes, and each case above starts
    // from them again.
    EXPECT_EQ(tile->noteData->segmentLane, (std::vector{2, 3, 1}));
}

TEST_F(BoardLanes, OverlappingNotesOfALaneAreDropped) {
    player::GlobalService::Instance()->checkOverlappedNotes = true;
    const auto left = [&](NoteDataType type, int event, int twinsEvent = -1) {
        auto notes = NoteList{Hold(1, 4, 2), MakeNote(type, 4, 2), MakeNote(type, 4, 0), Tap(5.5f, 2)};
        // A single has no twin. After this notes[2] is the closing tap, so twinsEvent lands on
        // that.
        if (type == NoteDataType::Single) notes.erase(notes.begin() + 2);
        notes[2]->noteEvent = twinsEvent;
        notes[1]->noteEvent = event;
        // Written lanes are forced, or the board could move the notes apart and nothing would
        // overlap.
        for (const auto& note : notes) note->forceLanePos = true;
        SetUpSong(notes);
        std::string orders;
        for (const auto& tile : core->activeTiles) orders += ToText(tile->noteData->noteOrder);
        return orders;
    };
    using enum NoteDataType;
    // The hold covers the note at 4 in its lane, which is dropped; the tap at 5.5 comes after its
    // end and stays.
    EXPECT_EQ(left(Single, -1), "02");
    EXPECT_EQ(left(Single, 2), "012") << "the end of a section has to be played";
    EXPECT_EQ(left(Dual_Single, -1), "03") << "half a pair would take the next note for its twin";
    // An event on one twin is enough to keep both.
    EXPECT_EQ(left(Dual_Single, -1, 2), "0123");
}

}  // namespace
}  // namespace gameplay
