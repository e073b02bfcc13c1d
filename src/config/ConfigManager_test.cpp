/*
 * Checks ConfigManager through its one shared holder, in a TestApp made anew for each test or row.
 * A test puts raw values where the holder reads them, such as the text of an A/B test, a remote
 * setting or a saved key, then asks the holder and compares. Two tests also count log lines, to
 * see which damaged input is reported.
 */
#include "config/ConfigManager.h"

#include "config/AbtestController.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Settings.h"
#include "engine/testing/TestApp.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"

namespace config {
namespace {

ConfigManager& Holder() { return *ConfigManager::Instance(); }

TEST(ConfigManager, ReadsHowSongsAreSuggested) {
    struct Case {
        const char* data;
        bool isInTest;
        SuggestionOption option;
        int number;
        const char* url;
    };
    using enum SuggestionOption;
    // The text is option;number;address. In the rows, many is not a number and gives 0 without an
    // error, other is no known option and gives Ab_levelpopup though its 3 counts, and a bare
    // option without a number is not taken at all.
    const Case cases[] = {
        {"Ab_removecomplete;15;http://a", true, Ab_removecomplete, 15, "http://a"},
        {"Ab_removelevel;many", true, Ab_removelevel, 0, ""},
        {"other;3;b;c", true, Ab_levelpopup, 3, ""},
        {"Ab_removelevel", false, Ab_levelpopup, 0, ""},
    };
    for (const auto& [data, isInTest, option, number, url] : cases) {
        const TestApp game;
        LogLines lines;
        const auto test = MakeShared<AbTestModel>();
        test->abName = "AB_SONG_SUGGESTION";
        test->listData = {data};
        AbtestController::Instance()->listAllAbtestModel = {test};
        const auto& read = Holder().SongSuggestionOption();
        EXPECT_EQ(read.isInAbtest, isInTest) << data;
        EXPECT_EQ(read.optionSuggest, option) << data;
        EXPECT_EQ(read.numberSongSuggest, number) << data;
        EXPECT_EQ(read.urlSongList, url) << data;
        EXPECT_EQ(lines.Texts(LogKind::Error).size(), isInTest ? 0u : 1u);
    }
}

TEST(ConfigManager, ADamagedSongOfTheDayHasItsDefaults) {
    TestApp game;
    LogLines lines;
    // The closing brace is missing, so the 3 is given up with the rest and quantity is 40.
    Holder().configsFrb->sotd_config = R"({"quantity": 3)";
    EXPECT_EQ(Holder().configSOTD().quantity, 40);
    EXPECT_EQ(lines.Count("Cant parse SOTD config "), 1);
}

TEST(ConfigManager, TellsWhereThePlayerIs) {
    TestApp game;
    using navigation::MergeSceneType;
    using navigation::SceneLocationForAnalytics;
    Holder().SetCurrentSceneType(MergeSceneType::QUEST);
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlayType, "mission");
    Holder().SetCurrentSceneType(MergeSceneType::SEARCH);
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlayType, "home");
    EXPECT_EQ(navigation::SceneManager::Instance()->SceneLocation(), SceneLocationForAnalytics::home);
    EXPECT_EQ(Holder().CurrentSceneType(), MergeSceneType::SEARCH);
}

TEST(ConfigManager, DrawsOnceWhetherSongsKeepTheirPitch) {
    TestApp game;
    EXPECT_FALSE(Holder().GetEffectAudio());  // all players, as long as nobody says otherwise
    // The first answer was saved, so a percentage of 0 changes nothing until the saved key is
    // deleted and the draw is made again.
    Holder().configs->abTestChangePitchGameplayPercent = 0;
    EXPECT_FALSE(Holder().GetEffectAudio());
    Settings::Delete("EffectAudioPitchGameplay");
    EXPECT_TRUE(Holder().GetEffectAudio());
    // A 1 here outranks the draw that was just saved.
    Holder().configs->abTestChangePitchGameplay = 1;
    EXPECT_FALSE(Holder().GetEffectAudio());
}

TEST(ConfigManager, ForgetsTheSongsOfAMode) {
    TestApp game;
    const auto songs = MakeShared<songs::ConfigSongData>();
    Holder().SetConfigSongData(songs);
    Holder().SetConfigOnlineSong(songs);
    // One object in three places: clearing empties the two slots and leaves the object alive for
    // the tutorial.
    Holder().configTutorialSongData = songs;
    Holder().ClearSongData();
    EXPECT_FALSE(Holder().configSongData());
    EXPECT_FALSE(Holder().ConfigOnlineSong());
    EXPECT_TRUE(Holder().configTutorialSongData);
}

}  // namespace
}  // namespace config
