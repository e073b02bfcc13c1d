/*
 * Checks the level reader from the sealed file down to single fields, and the note merging and
 * tempo measuring that build on it. Most tests write tables as JSON, seal them into a file with
 * the shared helpers and compare what the getters return. Python's cryptography package serves as
 * an independent Fernet, so that reader and helpers cannot merely agree with each other. Damage is
 * tried on both levels: in the sealed text, where the constructor must throw, and in resealed
 * tables, where the getters must return null.
 */
#include "songs/levelbot/LevelBotGenerator.h"

#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/testing/TestApp.h"
#include "songs/levelbot/TPMControlDownbeat.h"
#include "songs/testing/LevelFileForTests.h"

namespace songs::LevelBot {
namespace {

using ::testing::ElementsAre;
using ::testing::Pair;

class LevelFileTest : public ::testing::Test {
protected:
    static LevelBotGenerator Open(const std::string& json) { return {LevelFileOf(LevelTables(json)), true}; }
    // Gives the message of the exception that the constructor throws, or an empty string when it
    // throws none. Only std::runtime_error is caught, so any other type fails the test.
    static std::string Complaint(const std::string& file, bool isContainer = true) {
        try {
            LevelBotGenerator(file, isContainer);
            return "";
        } catch (const std::runtime_error& failure) {
            return failure.what();
        }
    }
    // Runs "encrypt" or "decrypt" of a Fernet that is not ours.
    static std::string Fernet(const std::string& operation, const std::string& bytes) {
        // Input and output go through files because they may hold bytes that a shell argument
        // cannot carry. Only the key is passed on the command line.
        const auto in = Files::Temporary("in"), out = Files::Temporary("out");
        Files::Write(in, bytes);
        const auto command =
            "/usr/bin/python3 -c 'import sys; from cryptography.fernet import Fernet; "
            "sys.stdout.buffer.write(Fernet(sys.argv[1])." +
            operation + "(sys.stdin.buffer.read()))' '" + LevelBotGenerator::TOKEN() + "' <'" + in + "' >'" + out + "'";
        EXPECT_EQ(std::system(command.c_str()), 0);
        return Files::Read(out).bytes;
    }

    TestApp game;
    // Many values sit on an edge: an empty entry and a capital exponent in PowerFreqDef, a genre
    // in the wrong case, words for numbers, an empty drum entry, one without a number and one with
    // an unlisted code. The melody notes at 1 to 4 seconds are what the segments count.
    const std::string full = R"({
        NotebotVersion: "4.1", Bpm: 128, Duration: 90500, OnsetPerSec: 2.34567, DominantSegment: 2,
        PowerFreqDef: "[20,, 2E2]", Meta: "m", Genre: " Hip-Hop=0.5, pop=x", Instrument: "drums",
        Mood: "a=0.25,v=x,at=ENERGETIC,vt=glad",
        OnsetBeat: [{Time: 500, Duration: 250, Power: 70, Confidence: 9, Label: 3}],
        OnsetDrum: [{Time: 1000, Extra: "BD0.75||SDx|PO1|CC0.5"}],
        OnsetInstrument: [{Time: 100, Midi: 40}],
        OnsetMelody: [{Time: 1000, Midi: 300, Extra: "e"}, {Time: 2000}, {Time: 3000}, {Time: 4000}],
        OnsetVocal: [{Time: 7}],
        NovelSegment: [{Time: 0, Duration: 2500, Label: 1, Power: 2, Midpower: 3, Arousal: 0.5, Valence: -1},
                       {Time: 2500, Duration: 9000}, {Time: 9000, Duration: 1000}, {Time: 0, Duration: 9000, Onset: 77}]})";
};

TEST_F(LevelFileTest, ReadsWhatOtherProgramsHaveWritten) {
    LevelBotGenerator level(LevelContainer(Fernet("encrypt", Gzip(LevelTables(full)))), true);
    EXPECT_EQ(level.ClearHeader, "test");
    const auto& meta = *level.SongMeta();
    EXPECT_EQ(std::tie(meta.NoteBOTVersion, meta.BPM, meta.Duration, meta.OnsetPerSec, meta.DominantSegment, meta.Meta,
                       meta.Instrument),
              std::tuple("4.1", 128, 90.5f, 2.346f, 2, "m", "drums"));
    // The empty entry between the commas is skipped, and 2E2 is read as 200.
    EXPECT_THAT(meta.PowerFreq, ElementsAre(20, 200));
    // The share 0.5 becomes 50. "pop" does not match "Pop", so it is Unknown, and its unreadable
    // share counts as 0.
    EXPECT_THAT(meta.Genres.value(),
                ElementsAre(::testing::FieldsAre(GenreEnum::HipHop, 50), ::testing::FieldsAre(GenreEnum::Unknown, 0)));
    // Case does not matter for the mood words; "glad" is not among them and gives Neutral.
    EXPECT_EQ(std::tie(meta.Mood.ArousalType, meta.Mood.ArousalValue, meta.Mood.ValenceType, meta.Mood.ValenceValue),
              std::tuple(ArousalEnum::Energetic, 0.25f, ValenceEnum::Neutral, 0.f));

    // Reading through DeepCopy also shows that the copy keeps its type and these fields.
    const auto beat = level.BeatOnset()->at(0)->DeepCopy().As<BeatData>();
    EXPECT_EQ(std::tie(beat->Time, beat->Duration, beat->Power, beat->Confidence, beat->Label, beat->Channel),
              std::tuple(0.5f, 0.25f, 70.f, 9, 3, NoteChannel::Beat));
    // Of "BD0.75||SDx|PO1|CC0.5" the empty entry and "SDx", which has no number, drop out; the
    // unlisted "PO" becomes Others.
    EXPECT_THAT(level.DrumOnset()->at(0)->DeepCopy().As<DrumData>()->Drums,
                ElementsAre(Pair(DrumType::Bass, 0.75f), Pair(DrumType::Others, 1), Pair(DrumType::CymbalCrash, 0.5f)));
    const auto& tune = *level.MelodyOnset()->at(0);
    EXPECT_EQ(std::tie(tune.Midi, tune.Extra, tune.Channel), std::tuple(300, "e", NoteChannel::Melody));
    EXPECT_EQ(level.InstrumentsOnset()->at(0)->Midi, 40);
    EXPECT_EQ(level.VocalOnset()->at(0)->Time, 0.007f);
    const auto& segments = *level.NovelSegmentData();
    // The sixth value is counted, not read: the notes at 1 and 2 seconds lie within the first 2.5.
    EXPECT_THAT(segments[0], ::testing::FieldsAre(0, 2.5f, 1, 2, 3, 2, 0.5f, -1));
    // From 2.5 to 11.5 seconds lie the notes at 3 and 4; from 9 on there are none; the 77 given in
    // the file is kept.
    EXPECT_EQ(std::tie(segments[1].OnSet, segments[2].OnSet, segments[3].OnSet), std::tuple(2, 0, 77));
}

TEST_F(LevelFileTest, OthersCanOpenThePackagedOne) {
    const auto file = Files::Read(Files::Packaged("cached_songs/ode-to-joy.corbp4")).bytes;
    // The token runs from behind the line feed to the 83 bytes of the footer, which are 8, 64 and
    // 11.
    const auto begin = file.find('\n') + 1;
    EXPECT_TRUE(Gunzip(Fernet("decrypt", file.substr(begin, file.size() - begin - 83))));
}

TEST_F(LevelFileTest, WhatIsWrongWithTheWholeIsThrown) {
    const std::string header = "LevelBot:Metadata: ", sealed = "Unable to decrypt file";
    const auto packed = Gzip(LevelTables("{Bpm: 1}")), token = LevelToken(packed);
    // Ordered by how far the reader gets: header, seal, gzip, tables. The token cut to 72
    // characters decodes to 54 bytes, less than the 57 that the fixed fields and the signature
    // need. The one with version 0x81 must fail on its version. 17 MiB of zeros pack small but
    // exceed the limit of 16 MiB once unpacked.
    const std::pair<std::string, std::string> cases[] = {
        {LevelContainer(token), ""},
        {"", header + "Wrong clear header Format!"},
        {token, header + "Wrong clear header Format!"},
        {"% \n" + token, header + "Empty clear header!"},
        {"%test", header + "the file ends inside its clear header"},
        {"%test\n", header + "wrong clear header first and end char?"},
        {LevelContainer(""), header + "content is too small?"},
        {"%tëst\n" + token + std::string(83, 0), ""},
        {LevelContainer(token.substr(0, 72)), sealed},
        {LevelContainer(LevelToken(packed, '\x81')), sealed},
        {LevelContainer(LevelToken("plain")), "the content is no gzip, or too large"},
        {LevelFileOf(std::string(17 << 20, 0)), "the content is no gzip, or too large"},
        {LevelFileOf(""), "the tables are damaged"},
        {LevelFileOf(std::string(64, '\x7f')), "the tables are damaged"},
    };
    for (const auto& [file, complaint] : cases) EXPECT_EQ(Complaint(file), complaint) << file.substr(0, 20);
    EXPECT_EQ(Complaint(token, false), "");

    // Fills up to a multiple of four: a length with remainder 3 gets one '=', remainder 2 gets
    // two, and 0 gets none.
    const auto padded = token + std::string((4 - token.size() % 4) % 4, '=');
    ASSERT_EQ(Complaint(padded, false), "");
    for (size_t at = 0; at < padded.size(); ++at) {
        // '+' and '/' belong to the ordinary Base64 alphabet, not the URL-safe one. A replacement
        // that equals the old character changes nothing and must still open. Every other must
        // fail, even where it touches only the unused bits of the last character.
        for (const char other : {char(padded[at] ^ 1), char(padded[at] + 1), '+', '/', '=', ' '}) {
            auto changed = padded;
            changed[at] = other;
            EXPECT_EQ(Complaint(changed, false), changed == padded ? "" : sealed) << at << other;
        }
    }
}

TEST_F(LevelFileTest, ADamagedTableCostsOnlyItself) {
    // In turn: a genre without '=', a mood part without '=', and a list without brackets. Each
    // throws while the song's record is built, and the beats must survive it.
    for (const char* text : {R"(Genre: "Pop=1,Rock")", R"(Mood: "a=1,b=2,c,d=4")", R"(PowerFreqDef: "1, 2")"}) {
        auto level = Open(Format("{{{0}, OnsetBeat: [{{Time: 1}}]}}", text));
        EXPECT_FALSE(level.SongMeta()) << text;
        EXPECT_EQ(level.BeatOnset()->size(), 1u);
    }
    // These show the difference between lost and left out. A genre text without a comma gives no
    // genres, and a mood of three parts leaves the mood untouched, yet the record stays. The drum
    // entry "S" and the time of 4,000,000,000 ms each cost their whole list.
    auto level = Open(R"({Genre: "Pop=1", Mood: "a=1,b=2,c=happy", OnsetDrum: [{Extra: "BD1|S"}],
                          OnsetVocal: [{Time: 4000000000}], NovelSegment: [{Duration: 5}]})");
    EXPECT_FALSE(level.DrumOnset() || level.VocalOnset() || level.SongMeta()->Genres);
    EXPECT_EQ(level.SongMeta()->Mood.ArousalValue, 0);
    EXPECT_TRUE(level.MelodyOnset()->empty());
    EXPECT_EQ(level.NovelSegmentData()->at(0).OnSet, 0);

    // No byte of the tables can make the reader leave them.
    const auto tables = LevelTables(full);
    int onlyOneLost = 0;
    for (size_t at = 0; at < tables.size(); ++at) {
        auto changed = tables;
        // The tables are sealed again after the change, so the damage reaches the verifier instead
        // of failing at the signature. Changes that break the root are skipped below, as the
        // constructor already reports them.
        changed[at] ^= '\x70';
        if (!Complaint(LevelFileOf(changed)).empty()) continue;
        LevelBotGenerator damaged(LevelFileOf(changed), true);
        // Adds 1 when exactly one of the seven getters is null. A lost melody counts once, since
        // the segments load without it.
        onlyOneLost += !damaged.SongMeta() + !damaged.BeatOnset() + !damaged.DrumOnset() + !damaged.MelodyOnset() +
                           !damaged.VocalOnset() + !damaged.InstrumentsOnset() + !damaged.NovelSegmentData() ==
                       1;
    }
    EXPECT_GT(onlyOneLost, 100);
}

TEST_F(LevelFileTest, LesserChannelsFillTheSilences) {
    const auto merge = [](const std::string& channels) {
        auto level = Open("{Duration: 5000, OnsetBeat: [{}], " + channels + "}");
        std::string told;
        // Each note is told as start+duration in milliseconds, then priority and pitch; no result
        // at all reads as an empty string.
        for (const auto& note : TPMControlDownbeat().GetTPMNotes(level, {100, 25, 300, 30}).value_or(Onsets())) {
            told += Format("{0}+{1} p{2} m{3}; ", RoundToInt(note->Time * 1000), RoundToInt(note->Duration * 1000),
                           note->Priority, note->Midi);
        }
        return told;
    };
    const std::string voice =
        "OnsetVocal: [{Time: 1000, Duration: 500, Midi: 60}, {Time: 3000, Duration: 500, Midi: 62}], ";
    const std::string first = "1000+500 p0 m60; ", second = "3000+500 p0 m62; ";
    // The expected texts give melody notes priority 1, drums 2 and instruments 3 beside the
    // vocals' 0. The vocal note ends at 1500: a melody note at 1490 is kept, one at 1489 is not.
    // The one from 2000 is cut to 1000 so that it ends where the next vocal note starts.
    const std::pair<std::string, std::string> cases[] = {
        {"OnsetMelody: [{Time: 200, Duration: 100, Midi: 70}]", "200+100 p1 m70; " + first + second},
        {"OnsetMelody: [{Time: 700, Duration: 100}]", first + second},
        {"OnsetMelody: [{Time: 1489, Duration: 300}, {Time: 1490, Duration: 400}, {Time: 2000, Duration: 2000}]",
         first + "1490+400 p1 m0; 2000+1000 p1 m0; " + second},
        {"OnsetDrum: [{Time: 100}, {Time: 2900, Duration: 900}], OnsetInstrument: [{Time: 4000, Duration: 3000, Midi: "
         "7}]",
         first + "2900+200 p2 m40; " + second + "4000+1000 p3 m40; "},
    };
    for (const auto& [channels, expected] : cases) EXPECT_EQ(merge(voice + channels), expected) << channels;
    // Without vocals the melody itself has priority 0, while drums alone give no notes.
    EXPECT_EQ(merge("OnsetMelody: [{Time: 5, Duration: 9}]"), "5+9 p0 m0; ");
    EXPECT_EQ(merge("OnsetDrum: [{Time: 5}]"), "");
}

TEST(OnsetCombineSettings, OfEqualOnesHaveEqualHashes) {
    OnsetCombineSettings one, other;
    // 0 and -0.f compare equal but differ in their bits, so a hash over the raw bits would fail
    // here.
    one.MinValidBeatPowerDB = 0, other.MinValidBeatPowerDB = -0.f;
    EXPECT_TRUE(one == other && one.GetHashCode() == other.GetHashCode());
    other.IsAlsoCombineBeatTracking = true;
    EXPECT_FALSE(one == other || one.GetHashCode() == other.GetHashCode());
}

TEST(TPMSettings, MeasuresUntilItsWindowReachesTheLastNote) {
    TPMSettings settings(100, 25, 5000, 0, 3, 30);
    EXPECT_EQ(std::pair(settings.MaxAllowed(), settings.TimeStep()), std::pair(1000.f, 0.01f));
    settings.SetTimeStep(1);
    Onsets notes;
    for (const float time : {0.5f, 1.5f, 2.5f, 2.75f}) notes.push_back(MakeShared<NoteData>(time, 0, 0, 0));
    settings.UpdateCalculatedTPMAndAVGTPM(notes);
    // The last note is at 2.75 seconds, before the end of a first window of three seconds, so
    // nothing is measured yet.
    EXPECT_EQ(settings.EffectiveAVG, 0);
    notes.push_back(MakeShared<NoteData>(5.5f, 0, 0, 0));
    settings.UpdateCalculatedTPMAndAVGTPM(notes);
    // Windows of three seconds from 0, 1 and 2 hold 4, 3 and 2 notes, which is 80, 60 and 40 a
    // minute, with 60 as their mean. A window from 3 would pass the last note at 5.5 and is not
    // measured.
    EXPECT_THAT(settings.CalculatedTPM, ElementsAre(80, 60, 40));
    EXPECT_EQ(settings.EffectiveAVG, 60);
}

}  // namespace
}  // namespace songs::LevelBot
