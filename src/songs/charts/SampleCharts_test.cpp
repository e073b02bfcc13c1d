// The charts that the songs tool makes of data/songs, read as the game reads them.
#include <filesystem>

#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "engine/testing/TestApp.h"
#include "songs/charts/MidiGeneratorNew.h"

namespace songs {
namespace {

using enum Cantivo::NoteDataType;

// Notes of velocity 127, 89 or 90 that touch are one tile, and so are the four of a wide one; all others are one each.
int TilesIn(const MidiFile& chart) {
    // Notes of these three velocities can join into one tile; a note of another velocity starts a
    // tile of its own unless it shares its tick with the note before.
    const auto isChained = [](int velocity) { return velocity == 127 || velocity == 89 || velocity == 90; };
    int tiles = 0, sounding = 0;
    std::uint64_t end = 0, begin = 0;
    std::map<int, int> velocities;
    for (const auto& event : chart.tracks[0].events) {
        if (event.IsNoteOn()) {
            const bool chained = isChained(event.Velocity());
            // Takes the tick of the last note-on and stores this one, so that notes struck
            // together count once. A chained note adds nothing while another sounds or where one
            // has just ended. With velocity 127 from 480 to 960 and again from 960, the second
            // finds end at 960 and the count stays at 1. Testing both conditions makes the order
            // of note-off and note-on within one tick irrelevant.
            tiles +=
                std::exchange(begin, event.tick) != event.tick && !(chained && (sounding > 0 || event.tick == end));
            sounding += chained;
            // A note-off is judged by the velocity its note was struck with, so that sounding goes
            // down just for notes that raised it.
            velocities[event.Note()] = event.Velocity();
        } else if (event.IsNoteOff() && isChained(velocities[event.Note()])) {
            --sounding;
            end = event.tick;
        }
    }
    return tiles;
}

TEST(SampleCharts, EveryTileOfAScoreReachesTheBoard) {
    const auto folder = PackagedRoots()[0] + "/cached_songs";
    if (!std::filesystem::exists(folder)) GTEST_SKIP() << "the songs are not built yet";
    TestApp game;
    int charts = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() != ".mid") continue;
        const auto name = entry.path().stem().string();
        const auto file = Files::Read(entry.path());
        const auto chart = ReadMidi(file.bytes);
        ASSERT_TRUE(chart) << name;
        ++charts;

        ChartRules rules;
        rules.intensity = rules.sliderTile = rules.bigTile = rules.wavyAndFlickNote = rules.traceNote = true;
        rules.allLaneStrong = rules.allLaneFlickNote = rules.spamNote = rules.companionTile = true;
        rules.replaceStrongNoteWithSingle = false;
        std::string problem;
        NoteList notes;
        const auto song = MakeShared<ConfigSongDataItem>();
        // Both callbacks write to locals that are read right after the call, so they have to run
        // before GenerateNotes returns.
        MidiGeneratorNew(rules).GenerateNotes(
            file.bytes, song, {}, {game.Owner(), [&](NoteList list, SpeedList) { notes = std::move(list); }},
            {game.Owner(), [&](std::string text) { problem = text; }});
        EXPECT_EQ(problem, "") << name;
        EXPECT_GT(song->noteTimeUnit, 100) << name;

        std::erase_if(notes, [](const auto& note) { return note->nodeID < 96; });  // the second voice
        int tiles = 0;
        for (size_t i = 0; i < notes.size(); ++i) {
            // Only neighbours are compared, which needs the notes in order of time. Onsets of 480,
            // 480 and 960 give two tiles.
            const bool isSecondOfPair = i > 0 && notes[i]->midiTimeOn == notes[i - 1]->midiTimeOn;
            tiles += !isSecondOfPair;
            if (notes[i]->type == Big_Tile) EXPECT_GE(notes[i]->numberOfTap, 2) << name;
        }
        EXPECT_EQ(tiles, TilesIn(*chart)) << name;
    }
    // Without a least number of charts, an empty folder would pass.
    EXPECT_GE(charts, 11);
}

}  // namespace
}  // namespace songs
