/*
 * Checks how charts are made from music: sounds are built in memory, written to temporary files
 * and sent through the import or the preparation of a run. Import and Play step the game until a
 * callback has left some text, so a test compares a tempo or an error as a plain string. Play also
 * keeps the notes, from which Lanes reads, and the note file in the save folder carries a chart
 * from one call to the next. The last test works on AudioInfo directly, without files.
 */
#include "songs/own/AudioNoteGenerator.h"

#include "assets/files/FileUtilities.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TestMusic.h"
#include "songs/own/AudioInfo.h"

namespace songs {
namespace {

using assets::FileUtilities;
using namespace engine::test_sounds;

class OwnNotesTest : public ::testing::Test {
protected:
    static std::string Put(const std::string& name, const std::string& bytes) {
        Files::Write(Files::Temporary(name), bytes);
        return "file://" + Files::Temporary(name);
    }
    static std::string Drums(int tempo, double seconds) { return WavFile(*DrumPattern(tempo, seconds, 16000).sound); }

    // Both callbacks append to one text, so exactly "done" also tells that no error came before
    // it. They hold heard by reference and must not be called after the return.
    std::string Import(const std::string& path) {
        std::string heard;
        AudioNoteGenerator::GetNoteData(path, {game.Owner(), [&] { heard += "done"; }},
                                        {game.Owner(), [&](const std::string& why) { heard += why; }},
                                        {game.Owner(), [&] { ++analyses; }});
        game.RunUntil([&] { return !heard.empty(); });
        return heard;
    }
    // The tempo, or the error.
    std::string Play(const std::string& path) {
        std::string heard;
        // Runs on success alone: after an error notes still holds what an earlier Play left, so
        // Lanes tells something only after a Play that returned a tempo.
        const auto keep = [&](const Asset<AudioClip>&, NoteList read, int bpm) {
            notes = std::move(read);
            heard = ToText(bpm);
        };
        AudioNoteGenerator::GetNoteData(path, {game.Owner(), keep},
                                        {game.Owner(), [&](const std::string& why) { heard = why; }});
        game.RunUntil([&] { return !heard.empty(); });
        return heard;
    }
    std::vector<int> Lanes() const {
        std::vector<int> lanes;
        for (const auto& note : notes) lanes.push_back(note->laneIndex);
        return lanes;
    }

    TestApp game;
    const LogLines lines;
    NoteList notes;
    // Counts the calls of onStart, which an import that finds a note file doesn't make.
    int analyses = 0;
};

class OwnNotesOnDrums : public OwnNotesTest, public ::testing::WithParamInterface<double> {};

// LOOK=folder leaves the music and its note file there.
TEST_P(OwnNotesOnDrums, LampsLieOnTheStrokesForThreeMinutes) {
    const double tempo = GetParam();
    const auto [sound, strokes] = DrumPattern(tempo, 180);
    const auto file = WavFile(*sound);
    // Half and double the tempo count as right too, each within one beat: for 72 that is 71 to 73,
    // 143 to 145 or 35 to 37.
    const auto is = [](double beats) { return ::testing::DoubleNear(beats, 1); };
    ASSERT_THAT(std::stod(Play(Put("drums.wav", file))), ::testing::AnyOf(is(tempo), is(2 * tempo), is(tempo / 2)));
    // Below 160 beats at least 95 % of the strokes need a note; for 174 and 199, 45 % are enough.
    EXPECT_GE(notes.size(), strokes.size() * (tempo < 160 ? 0.95 : 0.45)) << "of quick ones each second has a lamp";
    double farthest = 0;
    for (const auto& note : notes) {
        // Finds the nearer of the two strokes around a note; strokes must be sorted for it. With
        // strokes at 1.0 and 1.5 and a note at 1.496, after is 0.004, before is 0.496, and 0.004
        // counts. Where a neighbour is lacking, 1 stands in, far over the limit of 0.01.
        const auto next = std::ranges::lower_bound(strokes, note->timeAppear);
        const double after = next == strokes.end() ? 1 : *next - note->timeAppear;
        const double before = next == strokes.begin() ? 1 : note->timeAppear - next[-1];
        farthest = std::max(farthest, std::min(after, before));
        EXPECT_EQ(note->type == Cantivo::NoteDataType::Multi, note->duration >= 0.3f);
    }
    EXPECT_LT(farthest, 0.01);
    if (const char* folder = std::getenv("LOOK")) {
        Files::Write(Format("{0}/drums-{1}.wav", folder, tempo), file);
        Files::Copy(Files::Persistent("drums.local"), Format("{0}/drums-{1}.json", folder, tempo), true);
    }
}
INSTANTIATE_TEST_SUITE_P(Tempi, OwnNotesOnDrums, ::testing::Values(72, 90, 92, 103.3, 121, 174, 199));

TEST_F(OwnNotesTest, TheNoteFileServesAsLongAsItFitsTheMusic) {
    // Just the last extension gives way to ".local"; the dot before "v2" stays.
    const auto path = Put("a/01 Intro.v2.wav", Drums(120, 30));
    EXPECT_EQ(Import(path), "done");
    EXPECT_FALSE(AudioNoteGenerator::CurrentNoteData());
    const auto file = FileUtilities::LoadFile("01 Intro.v2.local").value();
    EXPECT_THAT(file, ::testing::StartsWith(R"({"bpm":120,"duration":30)"));
    EXPECT_EQ(file.find("dataDic"), file.npos);

    EXPECT_EQ(Play(path), "120");
    const auto lanes = Lanes();
    EXPECT_EQ(std::set(lanes.begin(), lanes.end()), (std::set{0, 1, 2, 3}));
    EXPECT_EQ(Play(path.substr(7)), "120");
    EXPECT_EQ(Lanes(), lanes);
    EXPECT_EQ(AudioNoteGenerator::CurrentNoteData()->duration, 30);

    // Text cut short, no notes, a null note, and a lane outside 0 to 3. The middle two have the
    // right length but a tempo of 1, so a Play that took them would answer "1". The last keeps
    // 120, and there the check that the file has changed decides.
    for (const auto& damaged : {std::string("{"), std::string(R"({"bpm":1,"duration":30,"data":[]})"),
                                std::string(R"({"bpm":1,"duration":30,"data":[null]})"),
                                Replace(file, R"("laneIndex":3)", R"("laneIndex":4)")}) {
        FileUtilities::SaveFile(damaged, "01 Intro.v2.local");
        EXPECT_EQ(Play(path), "120");
        EXPECT_NE(FileUtilities::LoadFile("01 Intro.v2.local"), damaged);
    }

    // The same name in another folder leads to the same note file. The import is content that it
    // exists, so analyses stays 1; the run sees 31 seconds against 30 and makes the chart anew.
    const auto namesake = Put("b/01 Intro.v2.wav", Drums(100, 31));
    EXPECT_EQ(Import(namesake), "done");
    EXPECT_EQ(analyses, 1);
    EXPECT_EQ(Play(namesake), "100");
    Files::Delete(namesake.substr(7));
    EXPECT_EQ(Play(namesake), "Get audio clip error!");
}

TEST_F(OwnNotesTest, WhatIsNoSongIsAnswered) {
    const std::string clipInfo = "====> Get clip info error!\n", noMusic = "====> Init audio info error!\n";
    // At 1000 samples a second even 1201 seconds are just 1,201,000 samples.
    const auto silence = [](double seconds) {
        return WavFile(Waveform(1000, 1, std::vector<int16_t>(size_t(seconds * 1000))));
    };
    // The first two lie just outside 30 to 1200 seconds. The silence of 40 seconds has a fitting
    // length, so it fails later, for want of music. Errors that end in a line break are followed
    // by the path.
    const std::tuple<const char*, std::string, std::string> cases[] = {
        {"short.wav", Drums(120, 29.9), clipInfo},
        {"long.wav", silence(1201), clipInfo},
        {"silent.wav", silence(40), noMusic},
        {"empty.mp3", "", "====> Clip is null!"},
        {"text.mp3", std::string(100'000, 'x'), "====> Clip is null!"},
    };
    for (const auto& [name, bytes, error] : cases) {
        const auto path = Put(name, bytes);
        EXPECT_EQ(Import(path), error.ends_with('\n') ? error + path : error);
        EXPECT_EQ(Play(path), error.ends_with('\n') ? error + path : error);
    }
    for (const char* path : {"", "file:///nowhere/gone.mp3"}) {
        EXPECT_EQ(Import(path), "Get audio clip error!");
        EXPECT_EQ(Play(path), "Get audio clip error!");
    }
    // Nine tenths of 40 seconds leave about 36, still more than the shortest song.
    const auto mp3 = Mp3File(*DrumPattern(120, 40).sound);
    EXPECT_EQ(Play(Put("cut.mp3", mp3.substr(0, mp3.size() * 9 / 10))), "120");

    const auto path = Put("kept nowhere.wav", Drums(120, 30));
    // With no space left the chart is still made and played. The checks don't end the test when
    // they fail, so the space is given back in any case.
    Files::PretendFree(0);
    EXPECT_EQ(Import(path), "done");
    EXPECT_EQ(Play(path), "120");
    Files::PretendFree(1000);
}

TEST(AudioInfo, FoldsTheTempoAndFindsWhereTheLoudnessRises) {
    AudioInfo info;
    info.SamplesPerSecond = 44100;
    // Estimates over 200 are halved and those under 80 doubled, while both bounds stay: 201 gives
    // 100.5, cut to 100, and 79 gives 158.
    for (const auto& [estimate, folded] : {std::pair(201, 100), {200, 200}, {80, 80}, {79, 158}, {60, 120}}) {
        info.SetTempo({.beats = double(estimate)});
        EXPECT_EQ(info.BPM, folded);
    }
    // The last round left 120 beats: half of a beat is 44100 * 60 / 120 / 2 samples.
    EXPECT_EQ(info.StepSamples, 11025);

    // Windows of 1000 samples. The loudness first jumps at 2500, between two strokes: the windows begin on the nearest.
    info.SamplesPerSecond = 4000;
    info.SetTempo({.beats = 120, .stroke = 0.005});
    std::vector<float> levels(100, 0.f);
    levels.resize(2500, -0.06f);
    levels[100] = 0.06f;
    // resize fills just the new samples, so each end is an index from the start: 0.9 covers 2500
    // to 2999, 0.5 covers 3000 to 3999.
    for (const auto& [end, level] : {std::pair(3000, 0.9f), {4000, 0.5f}, {5000, 0.6f}, {6000, 0.f}, {7000, 0.3f}})
        levels.resize(end, level);
    const Waveform data(4000, 1, levels);
    std::vector<std::pair<int, int>> stretches;
    auto peaks = info.GeneratePeaks(data, 1, true);
    for (const auto& peak : peaks) stretches.emplace_back(peak.begin.index, peak.end.index);
    // The first stretch begins at the first sample that isn't zero, the silence from 5000 to 6000
    // gives none, and the last ends on the last index, 6999.
    EXPECT_EQ(stretches, (std::vector<std::pair<int, int>>{{100, 2000}, {2000, 4000}, {4000, 5000}, {6000, 6999}}));
    EXPECT_FLOAT_EQ(info.TimeAppearFirstBPM, 0.5f);
    peaks[1].Calculate(data, 1 / 4000.);
    // 0.96 is the span from -0.06 to 0.9, both found between 2000 and 4000.
    EXPECT_NEAR(peaks[1].avgRange, 0.96f, 1e-4);

    info.SetTempo({});
    EXPECT_TRUE(info.GeneratePeaks(data, 1, true).empty());
}

}  // namespace
}  // namespace songs
