/*
 * Checks how rows are filled from lines and records, and what is then worked out from them: lists,
 * sections, file names and identity. SongFrom() builds a line from a few numbered cells and reads
 * it into a new row; other tests set the fields directly. Lists are kept after their first use, so
 * tests that need a fresh result take a new row or call an Update method.
 */
#include "songs/ConfigSongDataItem.h"

#include "app/registry/Singleton.h"
#include "assets/files/FileUtilities.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/testing/TestApp.h"
#include "songs/catalogue/SongDataItemDTO.h"

namespace songs {
namespace {

using Texts = std::vector<std::string>;

// The map is sorted, so its last key gives the length of the line; columns not named are empty and
// count as blank. No cells at all give an empty line.
ConfigSongDataItem SongFrom(const std::map<int, std::string>& cells) {
    Texts line(cells.empty() ? 0 : cells.rbegin()->first + 1);
    for (const auto& [column, cell] : cells) line[column] = cell;
    ConfigSongDataItem song;
    song.ReadData(line);
    return song;
}

TEST(ConfigSongDataItem, LinesOfATableKeepWhatTheyLeaveOut) {
    // The blank in column 38 leaves popularPos at 6969, while "first" in the second line below
    // makes it 0.
    auto song = SongFrom({{0, "12"}, {1, "\"Moon, again\""}, {38, " "}});
    EXPECT_EQ(song.id, 12);
    EXPECT_EQ(song.songName, "Moon, again");
    EXPECT_EQ(song.popularPos, 6969);
    EXPECT_EQ(song.SongGenres(), Texts{"All"});
    EXPECT_TRUE(song.IsCountrySupport("gl"));
    EXPECT_EQ(song.Types_S(), SongTypes::UNLOCK_BY_VIDEO);
    EXPECT_EQ(song.beginDistanceBySecond, 1500);

    // Cells that are present but odd: no number for the id, a comma between thousands, blanks
    // around 250, which as milliseconds become 0.25 seconds, and "TRUE" in capitals.
    song = SongFrom({{0, "x"},
                     {21, "0"},
                     {22, "1,250.5"},
                     {27, "COIN"},
                     {30, "1"},
                     {32, "Pop;Rock"},
                     {38, "first"},
                     {42, " 250 "},
                     {49, "12;34"},
                     {50, "TRUE"}});
    EXPECT_EQ(song.id, 0);
    EXPECT_EQ(song.beginDistanceBySecond, 1500);
    EXPECT_EQ(song.addExtraDistance, 1250.5f);
    EXPECT_EQ(song.Types_S(), SongTypes::COIN);
    EXPECT_TRUE(song.isChangePitch);
    EXPECT_EQ(song.SongGenres(), (Texts{"Pop", "Rock"}));
    EXPECT_EQ(song.popularPos, 0);
    EXPECT_EQ(song.NoteTimeUnit(), 0.25f);
    EXPECT_EQ(song.SubSongIDs(), (Texts{"12", "34"}));
    EXPECT_TRUE(song.IsDeluxeSong());
    EXPECT_FALSE(SongFrom({{50, "yes"}}).IsDeluxeSong());

    // The ids alone are not enough; the feature flag has to be on as well.
    EXPECT_FALSE(song.HasSubSongs());
    app::Singleton::FeatureConfig()->MultiDifficultyConfig.Set(true);
    EXPECT_TRUE(song.HasSubSongs());
}

TEST(ConfigSongDataItem, SomeCountriesUnlockWithVideos) {
    const TestApp game;
    EXPECT_EQ(SongFrom({{3, "-3"}}).levelUnlock, -3);
    // Forced in capitals, though AdaptToCountry() compares with "cn", so this also checks that the
    // code arrives in small letters.
    Settings::SetText("gm_tool_force_country", "CN");
    // Packs and the video level -3 become -1; -5, free songs and player levels stay.
    for (const auto& [code, there] : {std::pair{"-3", -1}, {"-2", -1}, {"-5", -5}, {"0", 0}, {"7", 7}})
        EXPECT_EQ(SongFrom({{3, code}}).levelUnlock, there) << code;
}

TEST(ConfigSongDataItem, BackgroundsComeAsJson) {
    SongDataItemDTO record;
    record.SongName = "Moon";
    record.BackgroundConfig = R"({"backgroundUrl": "https://b", "songNameColor": " ", "artisNameColor": "#fff"})";
    ConfigSongDataItem song;
    song.ReadData(record);
    // Joined into one text, so the blank songNameColor must add nothing between the link and
    // "#fff".
    EXPECT_EQ(song.songName + song.backgroundUrl + song.songNameColor + song.artistNameColor, "Moonhttps://b#fff");

    LogLines lines;
    song.ParseDataJsonBackgroundConfig("{");
    EXPECT_EQ(song.backgroundUrl, "");
    EXPECT_EQ(lines.Count("ParseDataJsonBackgroundConfig failed: "), 1);
}

TEST(ConfigSongDataItem, FilesAreKeptUnderTheIdOfTheirSong) {
    ConfigSongDataItem song;
    song.id = 12;
    song.urlNoteData = "https://s.invalid/songs/a+b.mid";
    song.versionNoteData = 3.5f;
    song.urlAudioFile = "https://s.invalid/\"a%20b.mp3\"";
    // Version 3.5 gives "3_", then come the id and the last part of the link, with "+" turned into
    // "_".
    EXPECT_EQ(song.GetNoteDataName(), "3_12_a_b.mid");
    EXPECT_EQ(song.GetAudioFileName(), "12_a20b.mp3");
    // There is no preview link, so the path is that of the song's audio file.
    EXPECT_EQ(song.GetLocalAudioPreviewFilePath(), assets::FileUtilities::GetWritablePath("12_a20b.mp3"));
    // Behind the prefix ".." is part of an ordinary name and does not lead to the folder above. It
    // also shows that musicaliztionMidi goes before urlNoteData.
    song.musicaliztionMidi = "https://s.invalid/../..";
    EXPECT_EQ(song.GetNoteDataName(), "3_12_..");

    // 83 letters of 3 bytes make 249, with ".mp3" 253. "12_" leaves room for 242, so 11 bytes
    // would go; byte 11 lies within a letter, 12 are cut, and the name has 244. The front is cut,
    // which keeps the ending.
    std::string night;
    while (night.size() < 249) night += "夜";
    song.urlAudioFile = "file:///music/" + night + ".mp3";
    const auto name = song.GetAudioFileName();
    EXPECT_THAT(name, ::testing::AllOf(::testing::StartsWith("12_夜"), ::testing::EndsWith("夜.mp3")));
    EXPECT_TRUE(name.size() > 240 && name.size() <= 245 && IsUtf8(name)) << name.size();
}

TEST(ConfigSongDataItem, ACopyIsReadAnewFromItsTexts) {
    ConfigSongDataItem song;
    song.songName = "Moon";
    song.country = "US";
    song.multiDiff = "3;4";
    // Fills the list with US before copying, so that a list carried over by mistake would show.
    song.SongCountry();
    song.UpdateSongTrackClip(100.f);
    const auto copy = song.Clone();
    EXPECT_EQ(copy->songName, "Moon");
    EXPECT_EQ(copy->SongCountry(), Texts{"GL"});
    EXPECT_EQ(copy->SubSongIDs(), (Texts{"3", "4"}));
    // The sections set for 100 seconds are gone; the copy reads "0;0;0" from its text.
    EXPECT_EQ(copy->SongTrackClip(), (std::vector<float>{0, 0, 0}));
}

TEST(ConfigSongDataItem, ListsSkipWhatIsNoItem) {
    const struct {
        std::string text;
        Texts genres, variants;
    } cases[] = {
        {"Pop,Rock", {"Pop", "Rock"}, {}},
        {"Pop, Rock;Jazz", {"Pop", "Jazz"}, {}},
        {"", {}, {}},
        {"12;34", {"12", "34"}, {"12", "34"}},
        {"12;;34", {"12", "34"}, {}},
        {"12;", {"12"}, {}},
    };
    // The same text is read by two rules. Genres leave out single items, such as " Rock" with its
    // blank or an empty one; sub songs need the whole text to be a list of ids, so "12;;34" and
    // "12;" give none.
    for (const auto& [text, genres, variants] : cases) {
        ConfigSongDataItem song;
        song.genre = song.multiDiff = text;
        EXPECT_EQ(song.SongGenres(), genres) << text;
        EXPECT_EQ(song.SubSongIDs(), variants) << text;
    }
}

TEST(ConfigSongDataItem, SectionsAreAsLongAsTheySound) {
    ConfigSongDataItem song;
    song.UpdateSongTrackClip("0;10;20");
    song.UpdateSongSpeed("1;2;1");
    // The section from 10 to 20 runs at speed 2 and sounds for 5 seconds, so the third begins at
    // 15.
    EXPECT_EQ(song.SongTrackClipScaled(), (std::vector<float>{0, 10, 15}));
    // Track 5 lies beyond the three listed speeds and still gets an answer.
    EXPECT_EQ(song.GetSpeedinGameTrack(5), 1.25f);
    song.UpdateSongTrackClip(100.f);
    EXPECT_TRUE(song.IsAutoSongTrackClip());
    EXPECT_THAT(song.SongTrackClip(), testing::Pointwise(testing::FloatEq(), {0, 30, 60}));
    // The speeds 1;2;1 still hold: 30 seconds at speed 2 take 15, so the third section begins at
    // 45.
    EXPECT_THAT(song.SongTrackClipScaled(), testing::Pointwise(testing::FloatEq(), {0, 30, 45}));
    const LogLines lines;
    // The two words are skipped, which leaves 0, 10 and 20, and the whole text costs one log
    // entry, not one for each word.
    song.UpdateSongTrackClip("0;ten;10;twenty;20");  // a chart may hold thousands of such
    EXPECT_EQ(song.SongTrackClipScaled(), (std::vector<float>{0, 10, 15}));
    EXPECT_EQ(lines.Entries().size(), 1u);
}

TEST(ConfigSongDataItem, SongsOfTheContentServiceAreKnownByTheirOwnId) {
    ConfigSongDataItem song, other;
    song.lykID = other.lykID = "abc";
    EXPECT_EQ(song.GetCorrectSongId(), "abc");
    EXPECT_TRUE(song.Equals(other));
    // Once the ids are above 0 they decide, although the lykIDs now differ.
    song.id = other.id = 7;
    other.lykID = "";
    EXPECT_EQ(song.GetCorrectSongId(), "7");
    EXPECT_TRUE(song.Equals(other));
}

TEST(ConfigSongDataItem, ARowCannotPointAtFilesOfTheDevice) {
    engine::TestApp app;
    std::vector<std::string> cells(12);
    cells[10] = "https://songs.example/a.mid";
    cells[11] = "file:///dev/zero";
    SongDataItemDTO record;
    record.URLNoteData = cells[10];
    record.URLAudioFile = cells[11];
    ConfigSongDataItem ofLine, ofRecord;
    ofLine.ReadData(cells);
    ofRecord.ReadData(record);
    // The joined links equal the first only if the https link stayed and the file link was
    // emptied, for the line and the record alike.
    for (const auto& song : {ofLine, ofRecord}) EXPECT_EQ(song.urlNoteData + song.urlAudioFile, cells[10]);
}

}  // namespace
}  // namespace songs
