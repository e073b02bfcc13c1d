/*
 * Runs short scores through the whole tool and compares the outcome with fixed values. ReadScore
 * makes notes of the text, PlacedTiles hangs the tiles, and MakeChart turns a piece into MIDI
 * tracks. FaultOf and ChartOf put the outcome into strings, so a test that fails shows readable
 * text. Most scores begin with the shared Head, on whose step and bar lengths the expected times
 * rest. The music starts 0.75 s after zero, which the tests take off before they compare.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "Chart.h"

namespace songs {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

const std::string Head = "pace 240\nbar 4\nbeat 2\nunit 250\n";

std::string FaultOf(const std::string& text) {
    try {
        // Charting runs too, so its faults count as well. Without a fault the result is empty and
        // contains none of the expected messages.
        MakeChart(ReadScore("moon.score", text));
        return "";
    } catch (const Fault& fault) {
        return fault.what();
    }
}

TEST(Score, NotesHoldShareAndRepeat) {
    const auto piece = ReadScore("", Head +
                                         "key d\n"
                                         "part A\nR | f4 - [a b]:2 | - fn+bb d5 . |\nL | . | d2:4 |\n\n"
                                         "part B\nR | cb5:4 |\n\nplay A B A");
    std::vector<std::string> notes;
    // Nine notes reach just to the first one of part A's return, at 3000 ms.
    for (const auto& note : piece.notes)
        if (notes.size() < 9)
            notes.push_back(KeyName(note.key) + " " + std::to_string(std::lround((note.start - 0.75) * 1000)) + " " +
                            std::to_string(std::lround((note.end - note.start) * 1000)));
    // The b gets half of two steps, 250 ms, and the hold that opens the next bar adds 250, which
    // makes 500. The key turns f into F#, and fn takes that back. D2 comes before the chord
    // although its line is written later, since notes are sorted by their starts: 1000 before
    // 1250.
    EXPECT_THAT(notes, ElementsAre("F#4 0 500", "A4 500 250", "B4 750 500", "D2 1000 1000", "F4 1250 250",
                                   "Bb4 1250 250", "D5 1500 250", "B4 2000 1000", "F#4 3000 500"));
}

TEST(Score, LoudnessAndTempoGlide) {
    const auto piece = ReadScore("", Head + "R | c5 c c c | c c c c |\nD | p > | f |\nT | 100 > | 50 |\n");
    for (int i = 1; i < 4; ++i) {
        // Loudness may drop by up to 3 from one note to the next while it glides, but each gap has
        // to be longer than the one before. The last round looks at note 4, the first of the
        // second bar.
        EXPECT_GT(piece.notes[i + 1].velocity + 4, piece.notes[i].velocity);
        EXPECT_GT(piece.notes[i + 1].start - piece.notes[i].start, piece.notes[i].start - piece.notes[i - 1].start);
    }
    // Both notes lie in the second bar, where the glide is over: at 50 percent a step of 0.25 s
    // takes 0.5 s.
    EXPECT_NEAR(piece.notes[7].start - piece.notes[6].start, 0.5, 1e-6);
}

TEST(Score, TellsWhereItIsAtFault) {
    // A fault in a step names line and bar, one in the number of bars only the line. Messages are
    // matched as substrings, so some cases leave out the place.
    const std::pair<std::string, std::string> cases[] = {
        {Head + "R | c5 d e | c d e f |", "moon.score:5, bar 1: 3 steps instead of 4"},
        {Head + "R | c5 d e f |\nL | c3:4 | c:4 |", "moon.score:6: 2 bars instead of 1"},
        {Head + "R | c5 d h f |", "moon.score:5, bar 1: \"h\" is no note"},
        {Head + "R | c d e f |", "\"c\" is no note"},
        {Head + "R | c4+c5+f:4 |", "no hand reaches"},
        {Head + "R | - c5 d e |", "nothing is held"},
        {Head + "R | [c5 d:2 e f |", "never closed"},
        {Head + "R | c5:4 |\nC | o o:3 |", "moon.score:6, bar 1: a tile stands where nothing is struck"},
        {Head + "R | c5 d e f |\nC | o? o:3 |", "\"o?\" is no tile"},
        {Head + "R | c5 d e f |\nD | loud |", "\"loud\" is no dynamic"},
        {Head + "speed 4", "moon.score:5: \"speed\" is no setting"},
        {Head + "play A", "there is no part \"A\""},
        {"R | c5 |", "\"pace\" and \"bar\""},
        {Head, "nothing sounds"},
        {Head + "R | [c5 d] d e f |\nC | [o o] . o . |", "closer than a unit"},
        {Head + "R | c5:2 d:2 |\nC | o~:2 . . |", "a slide has to be held longer"},
        {Head + "R | c5:2 d:2 |\nC | o*4:2 . . |", "needs more time for its taps"},
        {Head + "R | c5:3 d |\nC | o%:3 o |", "a wavy tile has to be held longer"},
        {Head + "R | c5:4 |\nC | o/:4 |", "two units in each lane"},
        {Head + "R | c5:4 |\nC | 1/3:4 |", "\"1/3\" is no tile"},
        {Head + "R | c5:4 | -:4 | d:4 |\nC | W*:4 | -:4 | |", "three units of rest"},
        {Head + "R | c5 d e f |\nC | o^ o^ o^ o^ |", "would merge"},
        {Head + "R | c5 d e f |\nC | o< W< . . |", "would merge"},
        {Head + "R | c5 d e f |\nS | 2:4 |", "on string 1 or 4"},
        {Head + "R | c5 d e f |\nC | o o 2 o |\nS | 1:4 |", "needs the thumb that holds"},
        {Head + "moods 2:5\nR | c5:4 | d:4 |", "\"2:5\" is no bar with a mood"},
        {Head + "moods 1:1\nR | c5:4 | d:4 |", "bar 1 as played: a mood begins with a tile"},
        {Head + "strong 2\nR | c5:4 | d!:4 |", "no plain tile"},
    };
    for (const auto& [score, message] : cases) EXPECT_THAT(FaultOf(score), HasSubstr(message)) << score;
}

// Start and length in ms, pitch and velocity of each note.
std::vector<std::string> ChartOf(const std::string& text, size_t track = 0) {
    // On the first track pitches 96 to 99 are strings 1 to 4, and the velocity tells the kind of
    // tile: 80 is a plain one, 110 one marked with "!". A note is listed when it ends, so the
    // order is that of the ends.
    std::vector<std::string> notes;
    const auto chart = MakeChart(ReadScore("", text));
    std::map<int, std::pair<std::uint64_t, int>> open;
    for (const auto& event : chart.tracks.at(track).events) {
        if (event.IsNoteOn()) open[event.Note()] = {event.tick, event.Velocity()};
        if (!event.IsNoteOff()) continue;
        const auto [tick, velocity] = open[event.Note()];
        // At 120 quarters a minute and 480 ticks each, 960 ticks make a second, so the 0.75 s
        // before the music are 720 ticks. The tempo events are not looked at: where the tempo
        // changes, these are no real milliseconds.
        const auto ms = [](std::uint64_t ticks) { return std::to_string(std::lround(double(ticks) / 0.96)); };
        notes.push_back(ms(tick - 720) + "+" + ms(event.tick - tick) + " " + std::to_string(event.Note()) + "/" +
                        std::to_string(velocity));
    }
    return notes;
}

TEST(Chart, StaccatoShortensNotesButNoTiles) {
    const std::string text = Head + "touch 40\nR | a4:4 | g:4 |";
    // Of the note's full second 40 percent sound, yet its tile below keeps the 900 ms of a held
    // one.
    EXPECT_NEAR(ReadScore("", text).notes[0].end, 0.75 + 0.4, 1e-6);
    EXPECT_THAT(ChartOf(text), ElementsAre("0+900 98/80", "1000+900 97/80"));
}

// In [d e] the e comes 125 ms after the d, closer than the unit of 250, so only the d becomes a
// tile.
TEST(Chart, FollowsTheMelodyAtItsUnit) {
    // Of the quick notes those on the beat stay; the last one is held.
    EXPECT_THAT(ChartOf(Head + "R | c5 [d e] [f g] a! | c6:4 |"),
                ElementsAre("0+150 96/80", "250+150 98/80", "500+150 97/80", "750+150 96/110", "1000+900 99/80"));
}

TEST(Chart, TheTuneLiesUnderTheFingers) {
    const auto strings = [](const std::string& text) {
        std::string lanes;
        for (const Tile& tile : PlacedTiles(ReadScore("", text))) lanes += std::to_string(tile.lane);
        return lanes;
    };
    const std::string slow = "pace 120\nbar 8\nunit 250\n";
    EXPECT_EQ(strings(slow + "R | c5 e g c6 c g5 e c |"), "12344321");
    EXPECT_EQ(strings(Head + "R | e5 d# e d# | e b4 d5 c | a4:4 |"), "424241321");
    // A step takes 60 / 300 = 0.2 s, below the 0.21 s under which HangTiles charges most for using
    // the same thumb twice. So strings 1 and 2 alternate with 3 and 4.
    EXPECT_EQ(strings("pace 300\nbar 8\nunit 195\nR | c5 d e f g a b c6 |"), "13231324") << "thumbs take turns";
    EXPECT_EQ(strings(slow + "R | c5 e g c6 c g5 e c |\nC | o o 1 o o o o o |"), "12144321") << "written strings stay";
}

// Twice as quick a bar has as many ticks, in half the time.
TEST(Chart, ItsTempoFollowsTheMusic) {
    const std::string text = Head + "follow\nR | c5 d e f | g a b c6 | c6:4 |\nT | 100 | 200 | 100 |";
    EXPECT_THAT(ChartOf(text),
                ElementsAre("0+150 96/80", "250+150 97/80", "500+150 98/80", "750+150 96/80", "1000+150 97/80",
                            "1250+150 98/80", "1500+150 96/80", "1750+150 99/80", "2000+900 97/80"));
    std::vector<std::uint32_t> beats;
    const auto chart = MakeChart(ReadScore("", text));
    for (const auto& event : chart.tracks[0].events)
        if (event.Is(engine::MidiMeta::Tempo)) beats.push_back(event.MicrosecondsPerQuarter());
    // The middle bar keeps its ticks, and half the microseconds per quarter make it twice as
    // quick.
    EXPECT_THAT(beats, ElementsAre(500000, 250000, 500000));
}

// The slide's parts overlap by 25 ms, from 540 to 565. Three taps give four notes of 750 / 4 =
// 187.5 ms on string 3, because the flick that follows is on string 2.
TEST(Chart, SpecialTilesAreWhatTheGameReads) {
    // A slide hangs together; a big tile has a note more than taps, all on another string than what follows.
    EXPECT_THAT(ChartOf(Head + "R | c5:4 | d:4 | e f g a |\nC | 2~3:4 | o*3:4 | 2^ . 4! . |"),
                ElementsAre("0+565 97/127", "540+360 98/127", "1000+188 98/127", "1188+188 98/127", "1375+188 98/127",
                            "1563+188 98/127", "2000+150 97/98", "2500+150 99/110"));
    // The parts of a wave touch, those of a trace overlap.
    EXPECT_THAT(ChartOf(Head + "R | c5:4 | d:4 | -:4 |\nC | 3%:4 | 1/2:4 | -:4 |"),
                ElementsAre("0+300 98/89", "300+300 99/89", "600+300 98/89", "1000+975 96/90", "1950+950 97/90"));
}

// The second voice is on track 1, where its string 1 is pitch 84, and moods are on track 2. While
// string 1 is held, the tune stays on strings 3 and 4; the strong bar shows as velocity 20 on its
// first tile.
TEST(Chart, SecondVoiceAndMoodsHaveTracksOfTheirOwn) {
    const std::string text = Head + "moods 2:4\nstrong 2\nR | c5:2 e:2 | c:2 . . |\nS | 1:4 | |";
    EXPECT_THAT(ChartOf(text), ElementsAre("0+150 98/80", "500+150 99/80", "1000+150 97/20"));
    EXPECT_THAT(ChartOf(text, 1), ElementsAre("0+900 84/80"));
    EXPECT_THAT(ChartOf(text, 2), ElementsAre("1000+150 0/127"));
}

}  // namespace
}  // namespace songs
