/*
 * Writes small charts as text, turns them into MIDI bytes and compares what the generator makes of
 * them, itself again written as text. Read and ReadBytes do this for the tests below: they return
 * the tiles or the error, and keep the notes and speeds of the last complete answer for a closer
 * look. The song belongs to the fixture, so what a chart or a test writes into it stays for later
 * reads of the same test. Ticks mostly run at 960 a second, and pitches 96 to 99 stand for lanes 0
 * to 3 in the newer charts.
 */
#include "songs/charts/MidiGeneratorNew.h"

#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Format.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/testing/TestApp.h"
#include "player/session/GlobalService.h"
#include "songs/ChartState.h"
#include "songs/testing/ChartForTests.h"

namespace songs {
namespace {

using enum Cantivo::NoteDataType;

class Charts : public testing::Test {
protected:
    Charts() {
        // At 500,000 microseconds and 480 ticks a quarter a second has 960 ticks, so a quarter of
        // a second has 240.
        song->noteTimeUnit = 250;  // 240 ticks
        song->beginDistanceBySecond = 1900;
    }

    // What the board gets: kind, lane and seconds of each tile, with "+" how long it is held.
    std::string Read(const MidiFile& chart, const ChartRules& rules = {}) { return ReadBytes(WriteMidi(chart), rules); }
    std::string Read(const std::string& chart, const ChartRules& rules = {}) { return Read(ChartFrom(chart), rules); }
    std::string ReadBytes(const std::string& bytes, const ChartRules& rules = {}) {
        std::string answer;
        const auto& owner = game.Owner();
        // An error brings no list, and without this the tiles of the read before would be written
        // behind its text.
        notes.clear();
        // Progress is expected to be told with 1, as the whole chart is read in one go.
        MidiGeneratorNew(rules).GenerateNotes(bytes, song,
                                              {owner, [&](float progress, NoteList) { EXPECT_EQ(progress, 1); }},
                                              {owner,
                                               [&](NoteList list, SpeedList pairs) {
                                                   notes = std::move(list);
                                                   speeds = std::move(pairs);
                                               }},
                                              {owner, [&](std::string problem) { answer += problem; }});
        // Held tiles get their length as well, rounded to two places: 241 ticks are 0.251 seconds
        // and show as "+0.25".
        for (const auto& note : notes)
            answer += Format(note->duration > 0 ? "{0} {1} {2:0.##}+{3:0.##}, " : "{0} {1} {2:0.##}, ", note->type,
                             note->laneIndex, note->timeAppear, note->duration);
        return answer;
    }

    TestApp game;
    Shared<ConfigSongDataItem> song = MakeShared<ConfigSongDataItem>();
    NoteList notes;
    SpeedList speeds;
};

TEST_F(Charts, NotesBecomeTilesByLengthStrengthAndWhatFollowsThem) {
    // A note is written as its first tick, length, pitch and strength. In the pair of cases about
    // weak repeats the first note ends at 180: a repeat at 184 swallows it, while one at 185
    // leaves both. They both show as 0.19, so it is the number of tiles that tells them apart.
    const struct {
        const char* what;
        ChartRules rules;
        std::string notes, tiles;
    } cases[] = {
        {"one unit is a tap, more is held", {}, "0 240 96 80 \n 480 241 99 80", "Single 0 0, Multi 3 0.5+0.25, "},
        {"a weak repeat goes", {}, "0 180 96 80 \n 184 180 96 80", "Single 0 0.19, "},
        {"not when there is a gap", {}, "0 180 96 80 \n 185 180 96 80", "Single 0 0, Single 0 0.19, "},
        {"strong repeats are one", {}, "0 180 96 110 \n 180 180 96 110 \n 360 120 96 110", "Multi 0 0+0.5, "},
        {"big", {.bigTile = true}, "0 180 98 127 \n 180 180 98 127 \n 360 120 98 127", "Big_Tile 1 0+0.5, "},
        {"slide", {.sliderTile = true}, "0 480 96 80 \n 470 490 98 80", "Slide 0 0+1, "},
        {"hardly touching", {.sliderTile = true}, "0 480 96 80 \n 475 485 98 80", "Multi 0 0+0.5, Multi 2 0.49+0.51, "},
        {"no slides: a row, not twice in a lane",
         {},
         "0 490 97 80 \n 480 490 99 80 \n 960 480 100 80",
         "Multi 1 0+0.5, Multi 0 0.5+0.5, Multi 3 1+0.5, "},
        {"no slides: too short for a row", {}, "0 480 96 80 \n 470 200 98 80", "Multi 0 0+0.7, "},
        {"accent", {.intensity = true}, "0 140 97 110", "Dual_Single 3 0, Dual_Single 1 0, "},
        {"accent off", {}, "0 140 97 110", "Single 1 0, "},
        {"accented slide",
         {.intensity = true, .sliderTile = true},
         "0 480 96 110 \n 470 490 97 80",
         "Dual_Slide 2 0+1, Dual_Slide 0 0+1, "},
        {"chord over all lanes",
         {.allLaneStrong = true, .replaceStrongNoteWithSingle = false},
         "0 140 96 70 \n 0 140 97 70 \n 5 140 98 70 \n 120 140 99 70 \n 480 140 96 80",
         "All_Lane_Strong 1 0, Single 0 0.5, "},
        {"the second hand gives way", {}, "0 960 85 80 \n 0 140 96 110 \n 480 140 97 80", "Single 0 0, Single 1 0.5, "},
        {"or accompanies",
         {.intensity = true, .companionTile = true},
         "0 960 85 110 \n 480 140 97 110",
         "Multi 1 0+1, Single 1 0.5, "},
    };
    for (const auto& [what, rules, notes, tiles] : cases) EXPECT_EQ(Read("main\n" + notes, rules), tiles) << what;
}

TEST_F(Charts, NewerChartsHaveTilesOfTheirOwn) {
    // Companions and big tiles are left out, so the tiles expected below come from the other
    // rules.
    const ChartRules all{.intensity = true,
                         .sliderTile = true,
                         .allLaneFlickNote = true,
                         .spamNote = true,
                         .wavyAndFlickNote = true,
                         .traceNote = true};
    const struct {
        const char* what;
        std::string notes, tiles;
    } cases[] = {
        {"flicks", "0 140 96 97 \n 240 140 98 80", "Single_Flick 0 0, Single 2 0.25, "},
        {"four flicks", "0 140 96 97 \n 240 140 97 97 \n 480 140 98 97 \n 720 140 99 97", "All_Lane_Flick 1 0, "},
        {"only the strongest slide", "0 480 96 80 \n 470 490 98 80", "Multi 0 0+0.5, Multi 2 0.49+0.51, "},
        {"slide", "0 480 96 127 \n 470 490 98 127", "Slide 0 0+1, "},
        {"wavy", "0 480 96 89 \n 483 477 97 89", "Wavy 0 0+1, "},
        {"traced", "0 480 96 89 \n 470 490 99 89", "Trace_Tile 0 0+1, "},
        {"neither", "0 480 96 89 \n 477 483 97 89", "Multi 0 0+0.5, Multi 1 0.5+0.5, "},
        {"spam", "0 480 96 70 \n 0 480 97 70 \n 0 480 98 70 \n 0 480 99 70", "Spam 1 0+0.5, "},
        {"pair", "0 480 96 100", "Dual_Multi 2 0+0.5, Dual_Multi 0 0+0.5, "},
    };
    for (const auto& [what, notes, tiles] : cases) {
        EXPECT_EQ(Read("main2\n" + notes, all), tiles) << what;
        // The notes of the case hide those of the fixture, hence "this".
        for (const auto& note : this->notes) EXPECT_TRUE(note->forceLanePos) << what;
    }
    // Without the star this asks whether there is a value at all. The line stands before the chart
    // that sets one, and the charts above must not have done so.
    EXPECT_FALSE(canMovePerfectLine);
    Read("main2\n text 0 {\"canMovePerfectLine\": true}\n 0 480 96 80");
    EXPECT_TRUE(*canMovePerfectLine);
}

TEST_F(Charts, APathKnowsItsParts) {
    // It leads over two notes: until the next begins in the older charts, until its own begins in the newer.
    const std::string path = "\n 0 490 96 127 \n 480 490 97 127 \n 960 480 99 127";
    const ChartRules rules{.sliderTile = true};
    // Each note overlaps the next by 10 ticks, which joins the three into one slide. The first
    // note is the tile itself, so the segments are the other two.
    Read("main" + path, rules);
    // at() throws on an empty list and so ends the test; the lines below can then use [0].
    EXPECT_EQ(notes.at(0)->segmentLane, (std::vector{1, 3}));
    EXPECT_EQ(notes[0]->segmentMidi, (std::vector{960, 480}));
    // The same lengths in seconds: 960 ticks are 1 and 480 are 0.5, with no section that is sped
    // up.
    EXPECT_EQ(notes[0]->segmentDurationScaled, (std::vector{1.f, 0.5f}));
    EXPECT_EQ(notes[0]->laneSlider, 3);
    Read("main2" + path, rules);
    EXPECT_EQ(notes.at(0)->segmentMidi, (std::vector{480, 960}));
    // One entry more than there are segments, since the first note counts too. The 10 ticks of
    // overlap are left out: a note of 490 ticks has 0.5 seconds, not 0.51.
    EXPECT_EQ(notes[0]->segmentNoteDuration, (std::vector{0.5f, 0.5f, 0.5f}));
}

TEST_F(Charts, TheirTextsSetUpTheSong) {
    // The second text is no JSON and must be passed over without harm to the first.
    const auto tiles = Read(R"(main
        text 0 {"noteTimeUnit": 500, "str_SongClip": "0;1;2", "str_SongSpeed": "1;2;1", "isChangePitch": true}
        text 0 no settings
           0 140 96 80
         480 480 97 80
         960 140 98 80
        1440 140 99 80
        2400 140 96 80)");
    // With a unit of 500 milliseconds a tile is 480 ticks long, so the second note is still a tap.
    // Under the 250 of the fixture it would be held.
    EXPECT_EQ(tiles, "Single 0 0, Single 1 0.5, Single 2 1, Single 3 1.5, Single 0 2.5, ");
    EXPECT_TRUE(song->isChangePitch);
    // The text does not name this one, so the song keeps its own.
    EXPECT_EQ(song->beginDistanceBySecond, 1900);
    EXPECT_EQ(tickPerTile, 480);

    std::vector<int> marks;
    std::vector<float> scaled;
    for (const auto& note : notes) {
        marks.push_back(note->noteEvent);
        scaled.push_back(note->timeAppearScaleApplied);
    }
    // The marks count two to a section: 1 and 2 for the first and last note of section one, 3 for
    // the first of section two, 6 for the end of section three. Notes between keep -1.
    EXPECT_EQ(marks, (std::vector{1, 2, 3, -1, 6}));
    // Section two runs from 1 to 2 at double speed. The note at 1.5 comes at 1 + 0.5 / 2 = 1.25,
    // and the one at 2.5 at 1 + 0.5 + 0.5 = 2.
    EXPECT_THAT(scaled, testing::Pointwise(testing::FloatEq(), std::vector<float>{0, 0.5f, 1, 1.25f, 2}));
}

TEST_F(Charts, TemposMoodsAndSpeeds) {
    // The tempo changes stand in another track than the notes, out of their order.
    auto chart = ChartFrom(R"(tempos
        tempo 960 250000
        tempo 0 500000
        main
         480 140 96 80
        1440 140 97 80
        relation
         480  10  0 100
         960  10  1  20
        1440  10  0  30
        1920  10  0 127)");
    // The first 960 ticks take a second. After them the tempo is twice as fast, 1,920 ticks a
    // second, so tick 1440 sounds at 1 + 480 / 1920 = 1.25.
    EXPECT_EQ(Read(chart, {.tempoFollow = true, .moodChange = true}), "Single 0 0.5, Single 1 1.25, ");
    // Two of the four notes in "relation" become moods: tick 960 is second 1, and tick 1920 is 1 +
    // 960 / 1920 = 1.5.
    EXPECT_EQ(player::GlobalService::Instance()->moodMapListNew, (std::vector<Vector2>{{1, 0}, {1.5f, 4}}));
    ASSERT_EQ(speeds.size(), 2u);
    EXPECT_NEAR(speeds[0].y, 19.2f, 0.1f);
    EXPECT_EQ(speeds[1].x, 1);
    // Half the microseconds for a quarter means twice the speed, from second 1 on.
    EXPECT_FLOAT_EQ(speeds[1].y, 2 * speeds[0].y);
    Read(chart);
    EXPECT_TRUE(speeds.empty());

    // Of several at one tick the last one counts, for the unit, too.
    chart = ChartFrom("tempos \n tempo 0 500000 \n main \n tempo 0 250000 \n 0 480 96 80 \n 480 481 97 80");
    // 250,000 wins, so 250 milliseconds are 480 ticks. A note of 480 is a tap and one of 481 is
    // held, for 481 / 1920 seconds. With 500,000 both would be held.
    EXPECT_EQ(Read(chart), "Single 0 0, Multi 1 0.25+0.25, ");
}

TEST_F(Charts, APartOfASongBeginsWithItsMusic) {
    song->startTime = 1;
    const std::string chart = "main \n 0 140 96 80 \n 1200 140 97 80 \n 1920 140 98 80 \n 2880 140 99 80";
    // The note at 0 lies before the part and goes. The first that stays is written at 1.25
    // seconds, but is moved to where the part begins.
    EXPECT_EQ(Read(chart), "Single 1 1, Single 2 2, Single 3 3, ");
    song->endTime = 2.5f;
    EXPECT_EQ(Read(chart), "Single 1 1, Single 2 2, ");
    // The end of 2.5 from above still holds. No note lies between 2.2 and 2.5, and this must give
    // an error, not an empty board.
    song->startTime = 2.2f;
    EXPECT_EQ(Read(chart), "ParseME: exception: the played part of the song has no notes");
}

TEST_F(Charts, TheGamesOwnLoseNoNote) {
    for (const auto& name : Files::PackagedBelow("cached_songs")) {
        const auto path = Files::Packaged(name, {".mid"});
        if (!path.ends_with(".mid")) continue;
        const auto bytes = Files::Read(path).bytes;
        int written = 0;
        // A chart that can't be read throws here and fails the test.
        const auto chart = ReadMidi(bytes).value();
        for (const auto& track : chart.tracks)
            if (track.name != "relation") written += int(std::ranges::count_if(track.events, &MidiEvent::IsNoteOn));

        *song = ConfigSongDataItem();
        ReadBytes(
            bytes,
            {.intensity = true, .companionTile = true, .sliderTile = true, .bigTile = true, .wavyAndFlickNote = true});
        double played = 0;
        for (const auto& note : notes) {
            // An accented note stands on the board as two tiles, so each of them counts half. A
            // slide stands for its first note and one more for each segment: two twins with one
            // segment give 2 * (1 + 1) / 2 = 2 notes.
            const bool isTwin = Format("{0}", note->type).starts_with("Dual");
            played += double(1 + note->segmentLane.size() + std::size_t(note->numberOfTap)) / (isTwin ? 2 : 1);
        }
        EXPECT_EQ(played, written) << name;
    }
}

TEST_F(Charts, TutorialsOfNewTilesAreQueuedOnce) {
    const auto session = player::GlobalService::Instance();
    // The first two notes overlap and make a slide. The last two are as strong as can be and
    // follow each other without a gap, which makes a big tile.
    const std::string chart = "main \n 0 480 96 80 \n 470 490 98 80 \n 1000 180 98 127 \n 1180 180 98 127";
    Read(chart, {.sliderTile = true, .bigTile = true});
    EXPECT_EQ(session->music_tut, 3);
    EXPECT_EQ(session->music_tut_list.size(), 2u);
    // Marks tutorial 3 as seen. The next read has to choose the other one, although the chart
    // still holds both tiles.
    Settings::SetInt("music_tut_3", 1);
    Read(chart, {.sliderTile = true, .bigTile = true});
    EXPECT_EQ(session->music_tut, 1);
}

TEST_F(Charts, SettingsAndSwitchesOfTheGameDecide) {
    config::ConfigManager::Instance()->configsFrb->newGameplayConfig =
        R"({"generalEnabled": true, "intensity": "enable,song_start:0", "sliderTile": "disable,song_start:0"})";
    app::Singleton::FeatureConfig()->WavyAndFlickNote.Set(true);
    // The rules are taken as they are at this moment, so the settings have to be written before.
    const auto rules = ChartRules::Current();
    EXPECT_TRUE(rules.intensity && rules.wavyAndFlickNote);
    // One is switched off by the settings, the other is not named there.
    EXPECT_FALSE(rules.sliderTile || rules.bigTile);
}

TEST_F(Charts, DamagedOnesEndInAnError) {
    const LogLines quiet;
    EXPECT_EQ(ReadBytes(""), "BeginParse: MIDI file is empty");
    EXPECT_EQ(ReadBytes("MThd"), "Midi Failed to Load!");
    // A track without notes fails differently from a file that can't be read: the parser gets as
    // far as the notes.
    EXPECT_EQ(Read("main"), "ParseME: exception: the chart has no notes");
    EXPECT_EQ(Read("main \n tempo 0 0 \n 0 140 96 80"), "ParseME: exception: the tempo of the chart is 0");
    EXPECT_EQ(Read("main \n text 0 {\"str_SongSpeed\": \"1;0\"} \n 0 140 96 80"),
              "ParseME: exception: a section of the song has no speed");
    EXPECT_EQ(Read("main \n text 0 {\"str_SongSpeed\": \" \"} \n 0 140 96 80"),
              "ParseME: exception: the song has no sections");
    // The chart before has written its blank speeds into the song, and they would make the reads
    // below fail for the wrong reason.
    song->UpdateSongSpeed("1");

    auto chart = ChartFrom("main \n 0 140 96 80");
    // What is left is the end of a note that never began.
    std::erase_if(chart.tracks[0].events, &MidiEvent::IsNoteOn);
    EXPECT_EQ(Read(chart), "ParseME: exception: note 96 ends without a beginning");
    chart = ChartFrom("main \n 0 140 96 80 \n 480 140 97 80");
    chart.tracks[0].events.pop_back();  // a note that never ends costs only itself
    EXPECT_EQ(Read(chart), "Single 0 0, ");
    // The tempo is a meta event, so it goes with them. The error still comes from the newer way of
    // reading.
    std::erase_if(chart.tracks[0].events, &MidiEvent::IsMeta);
    EXPECT_EQ(Read(chart), "ParseME: exception: the chart has no tempo");
}

TEST_F(Charts, OldOnesTellKindsByPitch) {
    const std::string chart = R"(piano
           0 100   4  80
           0 480  60  80
           0 480  64  80
         960 140 100  80
        1920 140 110  80
        2880 140  62  80
        other
        2880 140 100  80)";
    song->beginDistanceBySecond = 40;
    Read(chart);
    std::vector<Cantivo::NoteDataType> kinds;
    for (const auto& note : notes) kinds.push_back(note->type);
    // Pitches 60 and 64 sound together and become a pair. At tick 2880 pitches 62 and 100 do too,
    // but one of them has a sound of its own, so they stay single. Pitch 4 is a mood and 110 is
    // hidden; neither is a tile.
    EXPECT_EQ(kinds, (std::vector{Dual_Multi, Dual_Multi, Multi_Sfx, Multi, Multi_Sfx}));
    EXPECT_EQ(notes.back()->noteEvent, 6);
    // 48 / 40 rounds up to 2, and twice the 120 beats of the chart are 240. The tile is 40 * 1.125
    // = 45 ticks long.
    EXPECT_EQ(speeds, (SpeedList{{-1, 240}}));
    EXPECT_EQ(tickPerTile, 45);
    EXPECT_EQ(player::GlobalService::Instance()->moodMapListNew.size(), 1u);

    song->beginDistanceBySecond = 950;
    Read(chart);
    EXPECT_TRUE(speeds.empty());
    EXPECT_EQ(tickPerTile, 86);
    EXPECT_EQ(Read("piano \n 0 140 110 80"), "ParseOld: exception: all notes of the chart are hidden");

    song->noteTimeUnit = 0.1f;  // too short for a newer one, whatever its track is called
    EXPECT_EQ(Read("main \n 0 140 110 80"), "ParseOld: exception: all notes of the chart are hidden");
}

}  // namespace
}  // namespace songs
