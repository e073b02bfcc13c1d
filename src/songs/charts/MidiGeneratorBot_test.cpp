/*
 * Feeds small level files, written as text, through GenerateNoteBot and checks the resulting
 * times, lanes, moods, speed and error messages. Generate wraps a list of voice onsets into a file
 * and hands it to Read, which keeps the notes and the speed in the fixture and returns the times
 * or the error as one string.
 */
#include "config/ConfigManager.h"
#include "config/remote/MenuConfig.h"
#include "engine/base/Number.h"
#include "engine/testing/TestApp.h"
#include "player/session/GlobalService.h"
#include "songs/ChartState.h"
#include "songs/charts/MidiGeneratorNew.h"
#include "songs/testing/LevelFileForTests.h"

namespace songs {
namespace {

class NoteBotTest : public ::testing::Test {
protected:
    struct Onset {
        int time, duration = 200, midi = 60, power = 0;
    };

    // GenerateNoteBot writes the BPM into the session's current song and reads its gap and least
    // speed, so one must be set.
    NoteBotTest() { session->SetCurrentSongPlay(song); }

    static std::string Channel(const std::string& name, const std::vector<Onset>& onsets) {
        std::string json = name + ": [";
        for (const auto& [time, duration, midi, power] : onsets)
            json += Format("{{Time: {0}, Duration: {1}, Midi: {2}, Power: {3}}},", time, duration, midi, power);
        return json + "],";
    }
    // The times of the notes, or the error.
    std::string Generate(const std::vector<Onset>& voice, const std::string& more = "NovelSegment: [{}]") {
        return Read(LevelFileOf(
            LevelTables("{Bpm: 96, Duration: 60000, OnsetBeat: [{}], " + Channel("OnsetVocal", voice) + more + "}")));
    }
    std::string Read(const std::string& file) {
        // Filled by whichever callback is raised, so a test can compare times and errors in the
        // same way.
        std::string told;
        const auto keep = [&](NoteList read, float scrolling) {
            notes = std::move(read);
            speed = scrolling;
            for (const auto& note : notes) told += Format("{0} ", RoundToInt(note->timeAppear * 1000));
        };
        MidiGeneratorNew().GenerateNoteBot(file, "0;0;0", "1;1;1", {}, {game.Owner(), keep},
                                           {game.Owner(), [&](const std::string& why) { told += why; }});
        return told;
    }
    std::string Lanes() const {
        std::string lanes;
        for (const auto& note : notes) lanes += ToText(note->laneIndex);
        return lanes;
    }

    // Declared first, so it is built before the session is asked for and destroyed after the other
    // members.
    TestApp game;
    const Ref<player::GlobalService> session = player::GlobalService::Instance();
    const Shared<ConfigSongDataItem> song = MakeShared<ConfigSongDataItem>();
    NoteList notes;
    float speed = 0;
};

TEST_F(NoteBotTest, ThinsOutWhatCannotBePlayed) {
    // 100 is too close to the start and 1100 to 1000, while a gap of exactly 150 ms passes.
    EXPECT_EQ(Generate({{100}, {1000, 150}, {1100}, {1150}, {3300, 150}, {3450}}), "1000 1150 3300 3450 ") << "gaps";
    // The first and the last onset stay although they are short.
    EXPECT_EQ(Generate({{1000, 120}, {2000, 120}, {3000}, {4000, 120}}), "1000 3000 4000 ") << "short ones";
    EXPECT_EQ(Generate({{1000}, {2000, 300}, {2160}, {4000}}), "1000 2160 4000 ") << "a short overlap";
    EXPECT_EQ(Generate({{1000}, {2000, 450}, {2160}, {4000}}), "1000 2000 2160 4000 ") << "a long one";
    song->noteTimeUnit = 1.5f;
    // 1000 lies less than 1.5 s after the start, and 3000 less than that after 2000.
    EXPECT_EQ(Generate({{1000}, {2000}, {3000}, {4000}}), "2000 4000 ") << "the song's own gap";

    // With no gap at all, both onsets at 1000 survive the thinning and reach the joining in
    // Convert: 0.5 + 0.7 s. The spacing of 0 between them is ignored, so the speed comes from the
    // 3 s up to 4000.
    song->noteTimeUnit = config::ConfigManager::Instance()->spinoffConfig->limitTimePush = 0;
    EXPECT_EQ(Generate({{1000, 500}, {1000, 700}, {4000}}), "1000 4000 ") << "joined";
    EXPECT_FLOAT_EQ(notes[0]->realDuration, 1.2f);
    EXPECT_FLOAT_EQ(speed, 4.8f / 3);
}

TEST_F(NoteBotTest, LanesFollowThePitch) {
    Generate({{1000, 200, 62}, {2000, 200, 62}, {3000, 200, 62}, {4000, 200, 70}, {5000, 200, 71}, {6000, 200, 50}});
    // 62 % 4 is 2; the repeats sway to 1 and back to 2, 70 and 71 rise to 3 and around to 0, and
    // 50 falls back around to 3.
    EXPECT_EQ(Lanes(), "212303");
}

TEST_F(NoteBotTest, AfterFifteenSecondsComeMoodsAndOnePair) {
    std::vector<Onset> voice;
    // Every eighth onset is loud. Those at 4, 8 and 12 s fall into the calm start, so the one at
    // 16 s becomes the pair.
    for (int time = 500; time <= 30000; time += 500) voice.push_back({time, 300, 61, time % 4000 == 0 ? 100 : 10});
    voice.push_back({31000, 2000});
    Generate(voice, "NovelSegment: [{Time: 0, Arousal: 1}, {Time: 5000, Arousal: 3}, {Time: 20000, Arousal: 2.1}]");
    ASSERT_EQ(notes.size(), voice.size() + 1);
    // The first two segments began long before 15 s and are taken up by the onsets at 15.5 and 16;
    // the third starts on its own time.
    EXPECT_EQ(session->moodMapListNew, (std::vector<Vector2>{{15.5f, 1}, {16, 4}, {20, 2}}));
    EXPECT_EQ(song->songBPM, 96);
    EXPECT_FLOAT_EQ(speed, 9.6f);

    EXPECT_EQ(std::ranges::count_if(notes, [](const auto& note) { return IsDual(note->type); }), 2);
    EXPECT_EQ(std::pair(notes[31]->timeAppear, notes[32]->timeAppear), std::pair(16.f, 16.f));
    // The pair has lanes 1 and 3, from pitch 61, and the notes on both sides get lane 2 between
    // them.
    EXPECT_EQ(Lanes().substr(30, 4), "2132");
    EXPECT_EQ(Lanes().find("00"), std::string::npos);
    for (const char* repeat : {"11", "22", "33"}) EXPECT_EQ(Lanes().find(repeat), std::string::npos) << Lanes();

    EXPECT_EQ(std::tie(notes[0]->type, notes[0]->duration, notes[0]->noteEvent),
              std::tuple(Cantivo::NoteDataType::Single, 0.f, 1));
    const auto& last = *notes.back();
    EXPECT_EQ(std::tie(last.type, last.duration, last.noteEvent, last.isLastNote),
              std::tuple(Cantivo::NoteDataType::Multi, 2.f, 6, true));
    // A tile lasts 0.5 s at this speed and the last note 2 s, so the rate cancels out.
    EXPECT_NEAR(*tickPerTile / float(last.midiDuration), 1.75 * 0.5 / 2, 0.01);

    song->autoContentSpeed = 20;
    Generate(voice);
    EXPECT_EQ(speed, 20);
}

TEST_F(NoteBotTest, EveryFailureIsTold) {
    const std::string failed = "GenBot: exception: ";
    // Checked ahead of the try block, hence without the prefix.
    EXPECT_EQ(Read(""), "GenBot: data null");
    EXPECT_EQ(Read(LevelContainer("gAAA")), failed + "Unable to decrypt file");
    EXPECT_EQ(Read(LevelFileOf(LevelTables("{OnsetVocal: [{}]}"))),
              failed + "beatNotes must NOT be null or empty! Please use TPMControl for files without beat data!");
    EXPECT_EQ(Generate({}), failed + "neither voice nor melody");
    // 1100 is thinned out, which leaves a single onset.
    EXPECT_EQ(Generate({{1000}, {1100}}), failed + "fewer than two notes");
    EXPECT_EQ(Generate({{1000}, {2000}}, ""), failed + "no segments");
    EXPECT_EQ(Generate({{1000}, {2000}}, R"(Genre: "=,")"), failed + "the facts of the song can't be read");

    EXPECT_EQ(Generate({{1000, 900}, {2000, 900}}), "1000 2000 ") << "too short for a rate";
    // Without a rate the tick is infinite, so even notes of 900 ms count 0 ticks and are not held.
    EXPECT_EQ(std::pair(*tickPerTile, notes[0]->duration), std::pair(0.f, 0.f));
}

}  // namespace
}  // namespace songs
