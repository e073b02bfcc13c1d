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
    int analyses = 0;
};

class OwnNotesOnDrums : public OwnNotesTest, public ::testing::WithParamInterface<int> {};

// LOOK=folder leaves the music and its note file there.
TEST_P(OwnNotesOnDrums, TilesLieOnTheStrokesForThreeMinutes) {
    const int tempo = GetParam();
    const auto [sound, strokes] = DrumPattern(tempo, 180);
    const auto file = WavFile(*sound);
    ASSERT_THAT(Play(Put("drums.wav", file)), ::testing::AnyOf(ToText(tempo), ToText(2 * tempo), ToText(tempo / 2.)));
    EXPECT_GE(notes.size(), strokes.size() / 2 - 1);
    double farthest = 0;
    for (const auto& note : notes) {
        const double halfBeats = (note->timeAppear - strokes[0]) * tempo / 30;
        farthest = std::max(farthest, std::abs(halfBeats - std::round(halfBeats)) * 30 / tempo);
        EXPECT_EQ(note->type == Cantivo::NoteDataType::Multi, note->duration >= 0.3f);
    }
    EXPECT_LT(farthest, 0.04);
    if (const char* folder = std::getenv("LOOK")) {
        Files::Write(Format("{0}/drums-{1}.wav", folder, tempo), file);
        Files::Copy(Files::Persistent("drums.local"), Format("{0}/drums-{1}.json", folder, tempo), true);
    }
}
INSTANTIATE_TEST_SUITE_P(Tempi, OwnNotesOnDrums, ::testing::Values(72, 90, 121, 174, 199));

TEST_F(OwnNotesTest, TheNoteFileServesAsLongAsItFitsTheMusic) {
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

    for (const auto& damaged : {std::string("{"), std::string(R"({"bpm":1,"duration":30,"data":[]})"),
                                std::string(R"({"bpm":1,"duration":30,"data":[null]})"),
                                Replace(file, R"("laneIndex":3)", R"("laneIndex":4)")}) {
        FileUtilities::SaveFile(damaged, "01 Intro.v2.local");
        EXPECT_EQ(Play(path), "120");
        EXPECT_NE(FileUtilities::LoadFile("01 Intro.v2.local"), damaged);
    }

    const auto namesake = Put("b/01 Intro.v2.wav", Drums(100, 31));
    EXPECT_EQ(Import(namesake), "done");
    EXPECT_EQ(analyses, 1);
    EXPECT_EQ(Play(namesake), "100");
    Files::Delete(namesake.substr(7));
    EXPECT_EQ(Play(namesake), "Get audio clip error!");
}

TEST_F(OwnNotesTest, WhatIsNoSongIsAnswered) {
    const std::string clipInfo = "====> Get clip info error!\n", noMusic = "====> Init audio info error!\n";
    const auto silence = [](double seconds) {
        return WavFile(Waveform(1000, 1, std::vector<int16_t>(size_t(seconds * 1000))));
    };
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
    const auto mp3 = Mp3File(*DrumPattern(120, 40).sound);
    EXPECT_EQ(Play(Put("cut.mp3", mp3.substr(0, mp3.size() * 9 / 10))), "120");

    const auto path = Put("kept nowhere.wav", Drums(120, 30));
    Files::PretendFree(0);
    EXPECT_EQ(Import(path), "done");
    EXPECT_EQ(Play(path), "120");
    Files::PretendFree(1000);
}

TEST(AudioInfo, FoldsTheTempoAndFindsWhereTheLoudnessRises) {
    AudioInfo info;
    info.SamplesPerSecond = 44100;
    for (const auto& [estimate, folded] : {std::pair(201, 100), {200, 200}, {80, 80}, {79, 158}, {60, 120}}) {
        info.SetTempo(estimate);
        EXPECT_EQ(info.BPM, folded);
    }
    EXPECT_EQ(info.StepSamples, 11025);

    // Windows of 1000 samples. A soft beginning, and 600 samples behind the first window's start the jump.
    info.SamplesPerSecond = 4000;
    info.SetTempo(120);
    std::vector<float> data(100, 0.f);
    data.resize(2500, -0.06f);
    data[100] = 0.06f;
    for (const auto& [end, level] : {std::pair(2900, 0.9f), {3900, 0.5f}, {4900, 0.6f}, {5900, 0.f}, {6900, 0.3f}})
        data.resize(end, level);
    std::vector<std::pair<int, int>> stretches;
    auto peaks = info.GeneratePeaks(data, 1, true);
    for (const auto& peak : peaks) stretches.emplace_back(peak.begin.index, peak.end.index);
    EXPECT_EQ(stretches, (std::vector<std::pair<int, int>>{{100, 1900}, {1900, 3900}, {3900, 4900}, {5900, 6899}}));
    EXPECT_FLOAT_EQ(info.TimeAppearFirstBPM, 0.475f);
    peaks[1].Calculate(data, 1 / 4000.);
    EXPECT_FLOAT_EQ(peaks[1].avgRange, 0.96f);

    info.SetTempo(-1);
    EXPECT_TRUE(info.GeneratePeaks(data, 1, true).empty());
}

TEST_F(OwnNotesTest, EachChannelGetsItsOwnSamples) {
    auto samples = SamplesOf(*DrumPattern(120, 8, 16000).sound);
    for (size_t i = 1; i < samples.size(); i += 2) samples[i] /= 2;
    const auto clip = AudioClip::FromSamples("drums", samples, 2, 16000);
    const AudioInfo atOnce("a/drums.mp3", clip);
    AudioInfo stepwise;
    const auto running = SharedRunner().RunRoutine(stepwise.Create("a/drums.mp3", clip));
    ASSERT_TRUE(game.RunUntil([&] { return !running.Running(); }));
    EXPECT_EQ(stepwise.ToString(),
              "Channels: 2, Samples: 128000, Frequency: 16000, Duration: 8, BPM: 120, FilePath: a/drums.mp3");
    EXPECT_TRUE(stepwise.ChannelsData == atOnce.ChannelsData);
    EXPECT_NEAR(stepwise.ChannelsData.at(1).at(120'010), samples[240'021], 1e-4);
    EXPECT_NEAR(stepwise.ChannelsData.at(0).at(120'010), samples[240'020], 1e-4);
}

}  // namespace
}  // namespace songs
