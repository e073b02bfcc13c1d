/*
 * Checks small helpers by examples: cutting and cleaning texts, reading addresses, defaults,
 * dates, files, reachability and delayed actions. Tests that need frames or a log make their own
 * TestApp or LogLines, and the one for WebUtils also starts a LocalServer and sets the device's
 * reachability by hand.
 */
#include "app/Helpers.h"

#include "app/BadWordFilterService.h"
#include "app/OffloadFeatureType.h"
#include "app/StringExtensions.h"
#include "app/kit/BusyObject.h"
#include "app/kit/CoroutineHandler.h"
#include "app/kit/FileUtils.h"
#include "app/kit/PathUtilities.h"
#include "app/kit/WebUtils.h"
#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/TestApp.h"
#include "songs/catalogue/ConfigSongData.h"

namespace app {
namespace {

using Texts = std::vector<std::string>;

TEST(Helpers, CutTexts) {
    EXPECT_EQ(StringSplit::SplitSingleChar("a,,b", ','), (Texts{"a", "b"}));
    // With true, empty parts in the middle or at the front stay, but the one after the last comma
    // is dropped.
    EXPECT_EQ(StringSplit::SplitSingleChar("a,,b,", ',', true), (Texts{"a", "", "b"}));
    EXPECT_EQ(StringSplit::SplitSingleChar(",a", ',', true), (Texts{"", "a"}));
    EXPECT_EQ(StringSplit::SplitSingleChar("", ','), (Texts{""}));
    EXPECT_EQ(StringExtensionMethods::GetLines("a\r\n\rb\n", true), (Texts{"a", "b"}));
    EXPECT_EQ(StringExtensions::Sanitize("Đường về nhà, Ây ỹ"), "Duong ve nha, Ay y");
    // Only blanks go; the tab stays.
    EXPECT_EQ(StringExtensions::StripWhiteSpace(" a b\t"), "ab\t");
    EXPECT_EQ(BadWordFilterService::CensorBadWords("ugly ug", {"ug"}), "**ly **");
    EXPECT_FALSE(BadWordFilterService::IsContainsBadWords("ugly"));  // the list is empty
    EXPECT_EQ(PathUtilities::ValidatePath(" \"a,%b "), "ab");
    EXPECT_EQ(BusyObject().ToText(), "Unnamed");
    EXPECT_EQ(Helpers::ColorFromHex("FF8000"), Color(1, 128 / 255.0f, 0, 0));
}

TEST(Helpers, FindSongsWhoseClipsCannotBeRead) {
    const TestApp game;
    const LogLines lines;
    std::vector<Shared<songs::ConfigSongDataItem>> rows;
    // "soon" is no number, so just the second song is logged.
    for (const auto* clip : {"1.5;30", "1.5;soon"}) {
        rows.push_back(MakeShared<songs::ConfigSongDataItem>());
        rows.back()->str_SongClip = clip;
    }
    songs::ConfigSongData catalogue;
    catalogue.SetData(rows);
    Helpers::ValidateSongConfig(catalogue, "songs.tsv");
    EXPECT_EQ(lines.Count("Error parse str_SongClip"), 1);
}

TEST(Helpers, HideTheBeginningOfPrivateTexts) {
    EXPECT_EQ(GameUtils::ToStringHide("ab"), "***");
    EXPECT_EQ(GameUtils::ToStringHide("abc"), "***");
    EXPECT_EQ(GameUtils::ToStringHide("abcde"), "***de");
    EXPECT_EQ(GameUtils::ToStringHide("0123456789abcdefghij"), "******6789abcdefghij");
}

TEST(Helpers, ReadAddresses) {
    LogLines lines;
    // ".txt" goes, each of ?, = and & becomes an underscore, and the version comes last.
    EXPECT_EQ(Helpers::GetFileNameInUrl("https://a.b/c/list.txt?v=3&x=1", "7"), "list_v_3_x_1_7");
    EXPECT_EQ(Helpers::GetParamValueInUrl("https://a.b/c?v=12&w=x", "v"), 12);
    EXPECT_EQ(Helpers::GetParamValueInUrl("https://a.b/c?v=12&w=x", "w"), -1);
    EXPECT_EQ(Helpers::GetParamValueInUrl("https://a.b/c?v=1&v=2", "v"), -1);
    std::string packing;
    EXPECT_EQ(Helpers::ProcessURL("https://a.b/c.png?type=xz", packing), "https://a.b/c.xz");
    EXPECT_EQ(packing, "xz");
}

TEST(Helpers, GiveDefaultsForWhatIsNotThere) {
    LogLines lines;
    using enum OffloadFeatureType;
    EXPECT_EQ(Helpers::StringToEnum("ActionPhaseVFX", None), ActionPhaseVFX);
    EXPECT_EQ(Helpers::StringToEnum("", ActionPhaseVFX), ActionPhaseVFX);
    // Asked before the unknown name below, which does log: an empty name counts as not set and is
    // silent.
    EXPECT_TRUE(lines.Texts().empty());
    EXPECT_EQ(Helpers::StringToEnum("other", ActionPhaseVFX), ActionPhaseVFX);
    EXPECT_EQ(CollectionExtension::TryGetValue(std::vector{1, 2, 3}, 5, 9), 9);
    EXPECT_EQ(lines.Count("out of range index 5 list count: 3"), 1);
}

TEST(Helpers, FindTheStartOfAWeek) {
    const DateTime monday(2025, 6, 2, 15);
    EXPECT_EQ(DateTimeExtensions::StartOfWeek(monday, Weekday::Monday), DateTime(2025, 6, 2));
    // The week from Sunday began the day before, and the 15 hours are cut off in both cases.
    EXPECT_EQ(DateTimeExtensions::StartOfWeek(monday, Weekday::Sunday), DateTime(2025, 6, 1));
    EXPECT_EQ(GameUtils::UnixTimeToDateTime(1999), DateTime(1970, 1, 1, 0, 0, 1));
}

TEST(FileUtils, StaysInItsFolder) {
    TestApp game;
    FileUtils files;
    const auto path = files.SaveFile("tile", "songs/new/moon.mid");
    ASSERT_TRUE(path);
    EXPECT_EQ(*path, Files::Persistent("songs/new/moon.mid"));
    EXPECT_EQ(files.LoadFile("songs/new/moon.mid"), "tile");
    EXPECT_EQ(files.GetFilesInDirectory("songs/new"), Texts{*path});
    EXPECT_FALSE(files.GetFilesInDirectory("songs/old"));

    LogLines lines;
    // Paths that climb out with ".." are refused, also when they begin in a folder that exists,
    // and so is an empty one.
    EXPECT_FALSE(files.SaveFile("tile", "../moon.mid"));
    EXPECT_FALSE(files.LoadFile("songs/../../moon.mid"));
    EXPECT_FALSE(files.IsFileExist(""));
    EXPECT_EQ(lines.Count("Failed to save file ../moon.mid"), 1);

    // ".." as the last part would name a folder, so there is no path to write to.
    EXPECT_EQ(files.GetWritablePathFromUrl("https://a.b/.."), "");
    EXPECT_EQ(files.GetWritablePathFromUrl("https://a.b/c.png"), Files::Persistent("downloads/c.png"));

    files.DirectoryCopy(Files::Persistent("songs"), Files::Persistent("copy"), false);
    EXPECT_TRUE(files.IsFileExist("copy/new/moon.mid"));
    files.DeleteFile("copy/new/moon.mid");
    // With false, a second copy into the folder that is there does not bring back the deleted
    // file.
    files.DirectoryCopy(Files::Persistent("songs"), Files::Persistent("copy"), false);
    EXPECT_FALSE(files.IsFileExist("copy/new/moon.mid"));

    // Slashes in a row become one underscore and the dots at the end fall away, while the dot
    // before "mid" stays.
    EXPECT_EQ(files.SanitizeFileName("a//b/.."), "a_b_");
    EXPECT_EQ(files.SanitizeFileName("moon.mid"), "moon.mid");
}

TEST(WebUtils, TellsWhetherTheInternetCanBeReached) {
    TestApp game;
    LocalServer server;
    server.Answer("/yes", {.status = 204});
    server.Answer("/busy", {.status = 429});
    const auto check = [&](const std::string& path) {
        // Empty until the callback came, which tells no answer yet from an answer of false.
        std::optional<bool> answer;
        SharedRunner().RunRoutine(
            WebUtils::CheckInternet({game.Owner(), [&](bool isThere) { answer = isThere; }}, server.Address(path)));
        game.RunUntil([&] { return answer.has_value(); });
        return answer;
    };
    EXPECT_EQ(check("/yes"), false);  // no network at all
    // Without a network the check answers by itself and sends nothing.
    EXPECT_TRUE(server.Calls().empty());
    Device().reachability = Reachability::Local;
    EXPECT_EQ(check("/yes"), true);
    // A refusal such as 429 still proves that the internet is there, but a path the server does
    // not know counts as not reached.
    EXPECT_EQ(check("/busy"), true);
    EXPECT_EQ(check("/missing"), false);
    // Put back to what the first check above relied on.
    Device().reachability = Reachability::None;
}

TEST(CoroutineHandler, RunsAnActionLaterAndCleansUp) {
    TestApp game;
    int runs = 0;
    // Even a delay of 0 does not run the action at once, and the helper object must be gone
    // afterwards.
    CoroutineHandler::CreateCoroutine({game.Owner(), [&] { ++runs; }}, 0);
    EXPECT_EQ(runs, 0);
    game.Step();
    game.Step();
    EXPECT_EQ(runs, 1);
    EXPECT_FALSE(Scenes::Find("CoroutineRunner"));
}

}  // namespace
}  // namespace app
