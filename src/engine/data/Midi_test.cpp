/*
 * Checks the chart reader and writer from both ends: bytes spelled out by hand go through
 * ReadMidi, and charts built in memory go through WriteMidi and back. File wraps the bytes of one
 * track in a header, and Problem turns a read into its reason for refusal, so that damaged input
 * is compared as text.
 */
#include "engine/data/Midi.h"

namespace engine {
namespace {

using namespace std::string_literals;

// One track of format 0. Only the last of the four length bytes is filled, so a track may have at
// most 255 bytes. The default division 0x01E0 is 480 ticks to the quarter.
std::string File(const std::string& track, const std::string& division = "\x01\xE0"s) {
    return "MThd\0\0\0\x06\0\0\0\x01"s + division + "MTrk\0\0\0"s + char(track.size()) + track;
}

// A refusal that gives no reason also comes out as "none", so the tests demand a reason too.
std::string Problem(const std::string& bytes) {
    std::string problem = "none";
    return ReadMidi(bytes, &problem) ? "none" : problem;
}

TEST(Midi, ReadsRunningStatusAndMetaEvents) {
    // Seven bits count in each byte of a time: 81 00 is 1 * 128 + 0 = 128. The next 0A puts the
    // second note at tick 138. The tempo 07 A1 20 is 500,000.
    const auto file =
        ReadMidi(File("\x00\xFF\x03\x04main"s
                      "\x00\xFF\x51\x03\x07\xA1\x20"s
                      "\x81\x00\x91\x60\x7F"s  // after 128 ticks
                      "\x0A\x61\x40"s          // the command runs on
                      "\x0A\x60\x00"s          // velocity 0 ends the note
                      "\x00\xC0\x05"s
                      "\x00\xFF\x2F\x00"s));
    ASSERT_TRUE(file);
    EXPECT_EQ(file->ticksPerQuarter, 480);
    ASSERT_EQ(file->tracks.size(), 1u);
    EXPECT_EQ(file->tracks[0].name, "main");
    const auto& events = file->tracks[0].events;
    ASSERT_EQ(events.size(), 7u);
    EXPECT_EQ(events[1].MicrosecondsPerQuarter(), 500'000);
    EXPECT_TRUE(events[2].IsNoteOn());
    EXPECT_TRUE(events[3].IsNoteOn());
    EXPECT_EQ(events[3].Note(), 0x61);
    EXPECT_EQ(events[3].tick, 138u);
    EXPECT_TRUE(events[4].IsNoteOff());
    EXPECT_EQ(events[4].delta, 10u);
    EXPECT_TRUE(events[6].Is(MidiMeta::EndOfTrack));
}

TEST(Midi, RefusesDamagedFiles) {
    const struct {
        std::string bytes, problem;
    } cases[] = {
        {"", "the file is cut short"},
        {"RIFF....", "this is no MIDI file"},
        {File("", "\x00\x00"s), "it does not count in parts of a quarter note"},
        {File("", "\xE7\x28"s), "it does not count in parts of a quarter note"},
        {File("\x00\x60\x40"s), "an unknown command"},  // nothing runs on yet
        {File("\x00\x90\x60\x90"s), "a command stands where a value belongs"},
        {File("\x00\x90\x60"s), "the file is cut short"},
        {File("\x00\xFF\x01\x7Fhi"s), "the file is cut short"},  // a text longer than its track
        {File("\xFF\xFF\xFF\xFF\x00"s), "a number never ends"},
        {"MThd\0\0\0\x06\0\x01\xFF\xFF\x01\xE0MTrk\xFF\xFF\xFF\xFF"s, "the file is cut short"},
    };
    for (const auto& [bytes, problem] : cases) EXPECT_EQ(Problem(bytes), problem) << testing::PrintToString(bytes);

    // Cut anywhere, a chart is refused: a song must not end early without a word.
    const auto whole = File("\x00\x90\x60\x7F\x10\x60\x00\x00\xFF\x2F\x00"s);
    ASSERT_EQ(Problem(whole), "none");
    // Length 0 is among them, and so is the file that lacks just its last byte.
    for (std::size_t length = 0; length < whole.size(); ++length)
        EXPECT_NE(Problem(whole.substr(0, length)), "none") << length;
}

TEST(Midi, WrittenChartsReadTheSame) {
    MidiFile file{.ticksPerQuarter = 960, .tracks = {}};
    auto& main = file.tracks.emplace_back(MidiTrack{.name = "main", .events = {}});
    main.AddNote(480, 480, 97, 100);
    main.AddNote(0, 480, 97, 100);  // ends where the other begins
    main.AddTempo(0, 500'000);
    // 300 needs two length bytes, 82 2C, as 2 * 128 + 44.
    main.AddMeta(0, MidiMeta::Text, std::string(300, '{'));
    // The long gap takes a time of four bytes, and a note without length or velocity must still
    // begin and end: it comes back one tick long.
    main.AddNote(3'000'000, 0, 96, 0);
    file.tracks.push_back({.name = "", .events = {}});

    const auto bytes = WriteMidi(file);
    const auto read = ReadMidi(bytes);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->ticksPerQuarter, 960);
    ASSERT_EQ(read->tracks.size(), 2u);
    EXPECT_EQ(read->tracks[0].name, "main");
    EXPECT_EQ(WriteMidi(*read), bytes);

    std::vector<std::pair<std::uint64_t, bool>> notes;
    // Name, tempo and text are left out, so that only the order of starts and ends counts.
    for (const auto& event : read->tracks[0].events)
        if (event.IsChannelEvent()) notes.emplace_back(event.tick, event.IsNoteOn());
    EXPECT_EQ(notes, (std::vector<std::pair<std::uint64_t, bool>>{
                         {0, true}, {480, false}, {480, true}, {960, false}, {3'000'000, true}, {3'000'001, false}}));
}

TEST(Midi, MergingKeepsTheOrderOfEqualTicks) {
    MidiTrack tracks[2];
    for (int lane : {3, 1}) tracks[0].AddNote(100, 50, lane, 64);
    tracks[1].AddNote(50, 50, 9, 64);
    tracks[1].AddNote(100, 10, 7, 64);
    const auto merged = MergeTracks(tracks);
    std::string order;
    for (const auto& event : merged.events)
        order += std::to_string(event.Note()) + (event.IsNoteOn() ? "on" : "off") + std::to_string(event.delta) + " ";
    // At tick 100 all of the first track comes before the second, even 9off after 1on. Times are
    // counted anew across tracks: 110 to 150 gives 1off40.
    EXPECT_EQ(order, "9on50 3on50 1on0 9off0 7on0 7off10 1off40 3off0 ");
}

TEST(Midi, AChartOfEndlessEventsIsDamaged) {
    MidiFile file;
    // The limit holds for all tracks together: 120,000 events are too many, 80,000 are not.
    file.tracks.resize(3, {.name = "", .events = std::vector<MidiEvent>(40'000, {.first = 1, .data = ""})});
    EXPECT_EQ(Problem(WriteMidi(file)), "it has too many events");
    file.tracks.pop_back();
    EXPECT_EQ(Problem(WriteMidi(file)), "none");
}

}  // namespace
}  // namespace engine
