/*
 * Turns short charts written as text into MIDI bytes, runs the generator over them and compares
 * the notes or the error with what is expected. The result comes back as one string, while the
 * notes stay in the fixture for closer checks. The generator reads the current song, so what a
 * test sets on it holds for its later reads.
 */
#include "songs/charts/MidiNoteGenerator.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/testing/TestApp.h"
#include "player/session/GlobalService.h"
#include "songs/testing/ChartForTests.h"

namespace songs {
namespace {

class MidiNoteGeneratorTest : public ::testing::Test {
protected:
    MidiNoteGeneratorTest() {
        song->id = 7;
        player::GlobalService::Instance()->SetCurrentSongPlay(song);
    }

    // Each note as "milliseconds kind", or the error. A tick is a millisecond.
    std::string Read(const std::string& chart, Difficulty difficulty = Difficulty::Normal) {
        return ReadFile(WriteMidi(ChartFrom("notes\n tempo 0 480000\n" + chart)), difficulty);
    }
    std::string ReadFile(const std::string& file, Difficulty difficulty = Difficulty::Normal) {
        std::string told;
        const auto keep = [&](NoteList read) {
            notes = std::move(read);
            for (const auto& note : notes) told += Format("{0} {1};", RoundToInt(note->timeAppear * 1000), note->type);
        };
        Cantivo::MidiNoteGenerator().GenerateNotes(file, difficulty, {}, {game.Owner(), keep},
                                                   {game.Owner(), [&](const std::string& why) { told += why; }});
        return told;
    }

    TestApp game;
    const LogLines lines;
    const Shared<ConfigSongDataItem> song = MakeShared<ConfigSongDataItem>();
    NoteList notes;
};

TEST_F(MidiNoteGeneratorTest, KeepsWhatCanBePlayedOfItsBand) {
    const std::string chord = "500 40 84 80\n 500 40 85 80\n 500 40 86 80";
    // Normal takes the pitches 84 to 88, so 83 and 90 drop out. If the tempo at tick 100 counted,
    // tick 1000 would come at 550 ms. Taps and holds part between 86 and 87 ms.
    const std::tuple<const char*, std::string, const char*> cases[] = {
        {"band", "0 40 83 80\n 500 40 84 80\n 1000 40 88 80\n 1500 40 90 80", "500 Single;1000 Single;"},
        {"chord", chord, "500 Dual_Single;"},
        {"held chord", "500 200 84 80\n 502 200 85 80", "500 Dual_Multi;"},
        {"behind a tap", "500 20 84 80\n 550 20 85 80\n 650 20 86 80", "500 Single;650 Single;"},
        {"under a hold", "500 300 84 80\n 750 60 85 80\n 850 20 86 80", "500 Multi;850 Single;"},
        {"tap and hold", "0 86 84 80\n 500 87 84 80", "0 Single;500 Multi;"},
        {"later tempi", "tempo 100 240000\n 1000 20 84 80", "1000 Single;"},
        {"none of the band", "0 40 60 80", "no notes of this difficulty"},
    };
    for (const auto& [what, chart, expected] : cases) EXPECT_EQ(Read(chart), expected) << what;
    // Pitch 90 lies between the bands and counts as Easy, 72 is in Easy's own band, and 84 belongs
    // to Normal and drops out.
    EXPECT_EQ(Read("0 40 90 80\n 500 40 72 80\n 1000 40 84 80", Difficulty::Easy), "0 Single;500 Single;");
    song->id = 5;
    EXPECT_EQ(Read(chord), "500 Single;");
    EXPECT_EQ(ReadFile(""), "MIDI file is empty");
    EXPECT_THAT(ReadFile("MThd?"), ::testing::Not(::testing::IsEmpty()));
    // A zero for the second section alone is enough for the error. It stands last because the song
    // keeps its speeds.
    song->UpdateSongSpeed("1;0;1");
    EXPECT_EQ(Read(chord), "a section of the song has no speed");
}

TEST_F(MidiNoteGeneratorTest, NotesKnowTheirSectionAndChangeSides) {
    song->UpdateSongTrackClip("0;10;20");
    song->UpdateSongSpeed("1;2;4");
    std::string chart;
    // Notes at 0.5 to 29.5 s give ten to each section: 0, 10 and 20 are the first of theirs, 9, 19
    // and 29 the last.
    for (int second = 0; second < 30; ++second) chart += Format("{0} 40 84 80\n", second * 1000 + 500);
    Read(chart);
    ASSERT_EQ(notes.size(), 30u);

    std::map<int, int> marks;
    std::set<int> lanes;
    for (int i = 0; i < 30; ++i) {
        if (notes[i]->noteEvent != -1) marks[i] = notes[i]->noteEvent;
        lanes.insert(notes[i]->laneIndex);
        // Opposite lanes are two apart and have the same parity, so an odd sum rules out both them
        // and the same lane.
        EXPECT_TRUE(i == 0 || (notes[i]->laneIndex + notes[i - 1]->laneIndex) % 2 == 1) << i;
        EXPECT_EQ(notes[i]->isLastNote, i == 29);
    }
    EXPECT_EQ(marks, (std::map<int, int>{{0, 1}, {9, 2}, {10, 3}, {19, 4}, {20, 5}, {29, 6}}));
    EXPECT_EQ(lanes.size(), 4u);
    EXPECT_EQ(notes[24]->indexTrack, 3);
    EXPECT_EQ(notes[24]->speedBegin, 4);
    // Note 24 comes at 24.5 s, 4.5 s into the section that begins at 20; only this part is divided
    // by the speed.
    EXPECT_NEAR(notes[24]->timeAppearScaleApplied, 20 + 4.5 / 4, 1e-4);
}

}  // namespace
}  // namespace songs
