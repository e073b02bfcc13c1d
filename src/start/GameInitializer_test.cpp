/*
 * Plays whole starts of the program in a test app and checks which screen they reach, which
 * loading steps they tell and what the splash says meanwhile. The fixture keeps one folder for the
 * saves and for damaged data, and Begin ends the running app and starts another over it, so a
 * second Begin is a returning player. Screens and steps are read from the log, which GoOn leaves
 * as it is and Steps empties. Counts of log lines therefore come before Steps, and GoOn finds an
 * old screen again unless the log was emptied.
 */
#include "start/GameInitializer.h"

#include "app/LogV2.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/AbTests.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/data/PackagedRoots.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/viewstack/MessageBoxPopupNew.h"

namespace app {
namespace {

using config::ConfigManager;
using config::GameConst;

// The program as players start it, several times on the same device.
class GameStart : public testing::Test {
protected:
    GameStart() {
        Files::Delete(folder);
        Begin();
    }
    // The app ends before its saves are deleted. GAME_DATA is taken back and the packaged files
    // are looked up again, or a test that damaged one would leave its folder to the next.
    ~GameStart() override {
        app.reset();
        Files::Delete(folder);
        unsetenv("GAME_DATA");
        Files::FindPackagedAgain();
    }

    // The old app ends before the log is renewed, so nothing that it says at its end counts for
    // the new start. The saves stay, and with them the player's progress.
    void Begin() {
        app.reset();
        log.emplace();
        app.emplace(TestApp::Options{.scene = "", .saves = folder + "/saves"});
    }
    // Where the game goes on to: the song's board or home. "" when it does not.
    std::string GoOn(double atMost = 12) {
        std::string screen;
        app->RunUntil(
            [&] {
                // The last line that names a screen wins, and the name begins 13 characters on,
                // after "scene Name = ". The splash itself does not end the wait.
                for (const auto& line : log->Texts())
                    if (const auto place = line.find("scene Name = "); place != line.npos)
                        screen = line.substr(place + 13);
                return screen != "SplashScreen" && !screen.empty();
            },
            atMost);
        return screen == "SplashScreen" ? "" : screen;
    }
    // Of the funnel, as "1 2 3": those told since the last call.
    std::string Steps() {
        std::string steps;
        for (const auto& line : log->Texts()) {
            const auto place = line.find("loading_step");
            if (place == line.npos || line.find("duration = ") == line.npos) continue;
            // Only lines with a duration come this far. The name of the step lies between
            // "loading_step", 12 characters long, and the next colon: "loading_step7: " gives "7".
            steps += (steps.empty() ? "" : " ") + line.substr(place + 12, line.find(':', place) - place - 12);
        }
        log->Clear();
        return steps;
    }
    // The packaged text is another one, until it is mended.
    void Damage(const std::string& name, const std::string& text) {
        // The folder's data stands ahead of the real roots, so the damaged file is found in place
        // of the packaged one, which stays untouched. Other files still come from the real roots.
        std::string roots = folder + "/data";
        for (const auto& root : PackagedRoots()) roots += ":" + root;
        setenv("GAME_DATA", roots.c_str(), 1);
        Files::Write(folder + "/data/" + name, text);
        Files::FindPackagedAgain();
    }
    // Starts a build with another setting.
    void ChangeBuild(const std::string& setting, const std::string& from, const std::string& to) {
        // The key is matched with its quotes and colon, so that "_showLogo": true becomes false
        // while other settings with the same value stay.
        const auto name = "\"" + setting + "\": ";
        const auto info = Files::Read(Files::Packaged("settings/GameInfo")).bytes;
        Damage("settings/GameInfo.json", Replace(info, name + from, name + to));
        Begin();
    }
    // GAME_DATA keeps naming the folder, but with its data gone the search falls through to the
    // real roots.
    void Mend() {
        Files::Delete(folder + "/data");
        Files::FindPackagedAgain();
    }
    static std::string OnSplash() {
        const auto bar = Scenes::Find("LoadingBar");
        return bar ? bar->GetInChildren<Label>()->Text() : "";
    }

    const std::string folder = "/tmp/lampfall-start-" + std::to_string(getpid());
    std::optional<LogLines> log;
    std::optional<TestApp> app;
};

// Compared as a whole, so a step that is left out, told twice or out of order fails the test.
constexpr auto AllSteps = "1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 _enterGame";

TEST_F(GameStart, LeadsNewPlayersToTheirFirstSongAndOthersHome) {
    EXPECT_EQ(GoOn(), "GamePlay");
    EXPECT_EQ(log->Count("FN_loading_step7: time = "), 1);
    EXPECT_EQ(Steps(), AllSteps);
    EXPECT_EQ(Settings::GetInt(GameConst::GAME_OPEN_SESSION_COUNT), 1);
    EXPECT_EQ(player::PlayerDataService::Instance()->GetPlayerData()->SyncLocalData()->songFirstPlayed,
              std::vector<std::string>{"first-light"});

    player::PlayerDataService::Instance()->SetTutorialDone(true);
    Begin();
    app->RunUntil([&] { return log->Count("</b>loading_step13: ") == 1; });
    LogV2::SetTagHash({LogV2Type::LOADING_TIME, LogV2Type::EVENT_ANALYTICS});
    EXPECT_EQ(GoOn(), "MergeSceneUI_3");
    EXPECT_EQ(log->Count("\nFN_loading_step7: "), 1) << "how long each step took, in one block";
    EXPECT_EQ(log->Count("</b>loading_step7: session_id = 2"), 1);
    EXPECT_EQ(log->Count("game started"), 0) << "the same session";
    EXPECT_EQ(Steps(), AllSteps);
    EXPECT_EQ(Settings::GetInt(GameConst::GAME_OPEN_SESSION_COUNT), 2);
    EXPECT_TRUE(ConfigManager::Instance()->configTutorialSongData->IsEmpty());
    EXPECT_FALSE(ConfigManager::Instance()->configSongData()->IsEmpty());
    EXPECT_EQ(GameInitializer::dataProgress(), 1);
}

// An answer after 8 s still counts: the limit of 11 s leaves 3 s for everything else. Only the
// failing service leaves the packaged version in place.
TEST_F(GameStart, GoesOnWhetherRemoteValuesComeFailOrAreLate) {
    const struct {
        const char* name;
        bool isFailing;
        double delay;
        const char* version;
        double atMost;
    } cases[] = {
        {"answers", false, 0.5, "remote", 5}, {"fails", true, 0.5, "packaged", 5}, {"late", false, 8, "remote", 11}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        app.reset();
        Files::Delete(folder);
        Begin();
        Device().reachability = Reachability::Mobile;
        auto& remote = dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current());
        remote.failing = one.isFailing;
        remote.delay = one.delay;
        remote.values = {{"checkversion_config", "remote"}, {"listAllAbtest_2019Jan2", "[cut short"}};
        EXPECT_EQ(GoOn(one.atMost), "GamePlay");
        EXPECT_EQ(Steps(), AllSteps);
        EXPECT_EQ(ConfigManager::Instance()->configsFrb->checkversion_config, one.version);
    }
}

TEST_F(GameStart, SaysWhenItCannotGoOnAndThenGoesOnFromThere) {
    // The app already runs, but it needs this table only at step 11, so damage done now still
    // counts.
    Damage("GameCachedData/Discovery_mapping_artist.tsv", "");
    EXPECT_EQ(GoOn(6), "");
    EXPECT_EQ(OnSplash(), Localization::Get("122"));
    EXPECT_EQ(Steps(), "1 2 3 4 5 6 7 8 9 10 11");

    const Vector2 retry(270, 60);
    app->Tap(retry);
    EXPECT_EQ(GoOn(3), "");
    EXPECT_EQ(OnSplash(), Localization::Get("122"));
    // A retry repeats the failed step and none before it: "11" here, and after Mend "11 12" and so
    // on.
    EXPECT_EQ(Steps(), "11");

    Mend();
    app->Tap(retry);
    EXPECT_THAT(OnSplash(), testing::HasSubstr("%"));
    EXPECT_EQ(GoOn(), "GamePlay");
    EXPECT_EQ(Steps(), "11 12 13 14 15 _enterGame");
}

TEST_F(GameStart, DamagedPackagesEndInAMessageOrCostOnlyTheirValues) {
    const struct {
        const char* file;
        bool isNeeded;
    } cases[] = {{"settings/GameInfo.json", true},
                 {"song-metadata.tsv", true},
                 {"settings/FeatureConfig.json", false},
                 {"firebaseconfig.json", false},
                 {"localization.csv", false}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.file);
        app.reset();
        Files::Delete(folder);
        // Fits neither JSON nor a table. It is written before Begin, because the settings are read
        // right at the start, and after the folder was deleted, so that one file at a time is
        // damaged.
        Damage(one.file, R"({ "is": nonsense)");
        Begin();
        EXPECT_EQ(GoOn(6), one.isNeeded ? "" : "GamePlay");
        if (one.isNeeded) EXPECT_EQ(OnSplash(), Localization::Get("122"));
        EXPECT_FALSE(log->Texts(LogKind::Error).empty());
    }
}

TEST_F(GameStart, ShowsTheLogoOfBuildsThatHaveOne) {
    // Game time from the call to the first line about the splash. Each call needs a fresh start,
    // since a line already in the log would end it at once.
    const auto seconds = [&] {
        const double began = Time::Game();
        app->RunUntil([&] { return log->Count("scene Name = SplashScreen") > 0; });
        return Time::Game() - began;
    };
    EXPECT_NEAR(seconds(), 1.5, 0.1);
    ChangeBuild("_showLogo", "true", "false");
    EXPECT_LT(seconds(), 0.2);
}

TEST_F(GameStart, InsistsOnRemoteValuesWhereTheBuildDoes) {
    ChangeBuild("_forceRemoteConfig", "false", "true");
    auto& remote = dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current());
    remote.failing = true;
    EXPECT_EQ(GoOn(6), "");
    EXPECT_THAT(OnSplash(), testing::StartsWith("No internet connection."));
    EXPECT_EQ(Steps(), "");
    remote.failing = false;
    app->Tap({270, 60});
    EXPECT_EQ(GoOn(), "GamePlay");
}

TEST_F(GameStart, StopsWhereTheGameMustBeUpdated) {
    std::vector<std::string> opened;
    OpenAddressesWith([&](const std::string& address) { return opened.push_back(address), true; });
    auto& remote = dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current());
    remote.values = {{"versionCodeForceUpdate", "22"}, {"linkUpdateGame", "https://store.invalid/new"}};
    EXPECT_EQ(GoOn(), "MessageBoxPopup");
    for (int i = 0; i < 2; ++i) {  // it comes back for those who return from the store
        const auto box = Scenes::FindFirst<navigation::MessageBoxPopupNew>();
        ASSERT_TRUE(box);
        EXPECT_FALSE(box->lblNo->Object()->IsActiveInScene());
        // Back must not get past the box: the button is still pressed on it afterwards, and two
        // rounds give two addresses.
        app->Back();
        box->OnYesButtonClicked();
        app->RunSeconds(2);
    }
    EXPECT_EQ(opened, std::vector<std::string>(2, "https://store.invalid/new"));
    // The function refers to opened, so it must be gone before opened is.
    OpenAddressesWith(nullptr);
}

TEST_F(GameStart, RepeatsATutorialThatChoosesSongsUntilTwoWerePlayed) {
    const struct {
        int songs;
        const char* screen;
    } cases[] = {{1, "GamePlay"}, {2, "MergeSceneUI_3"}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.songs);
        app.reset();
        Files::Delete(folder);
        Begin();
        GoOn();
        const auto service = player::PlayerDataService::Instance();
        for (int id = 1; id <= one.songs; ++id)
            service->GetPlayerData()->UpdateSongDataScore(id, 0, 1, 100, false, ToText(id));
        service->ForceSave(true);

        Begin();
        Device().reachability = Reachability::Mobile;
        auto& remote = dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current());
        remote.values = {{"TutorialFlow", R"({"genreSelect": true})"}};
        EXPECT_EQ(GoOn(), one.screen);
        // After one song the tutorial begins again and the count falls to 0; after two both songs
        // stay and the tutorial counts as done.
        EXPECT_EQ(player::PlayerDataService::Instance()->GetPlayerData()->PlayerSongCount(), one.songs == 1 ? 0 : 2);
        EXPECT_EQ(player::PlayerDataService::Instance()->isTutorialDone(), one.songs > 1);
    }
}

TEST_F(GameStart, AsksForRoomOnTheDisk) {
    const auto box = [&] {
        Ref<navigation::MessageBoxPopupNew> found;
        app->RunUntil([&] { return bool(found = Scenes::FindFirst<navigation::MessageBoxPopupNew>()); }, 3);
        app->RunSeconds(0.6);
        return found;
    };
    const auto offersSkip = [](const auto& shown) { return shown->lblNo->Object()->IsActiveInScene(); };

    // With 19 MB free the box insists, with 20 it can be skipped, and with 40 the start leads
    // home.
    Files::PretendFree(19);
    auto shown = box();
    ASSERT_TRUE(shown);
    EXPECT_FALSE(offersSkip(shown));
    EXPECT_THAT(shown->lblMessage->Text(), testing::HasSubstr("19 MB"));
    app->Back();
    app->RunSeconds(1);
    EXPECT_TRUE(shown);

    Files::PretendFree(20);
    shown->OnYesButtonClicked();
    app->RunSeconds(1);
    shown = box();
    ASSERT_TRUE(shown);
    EXPECT_TRUE(offersSkip(shown));
    // No step is told while the question is open. The call also clears the boxes' own lines from
    // the log, which GoOn would otherwise take for the screen reached.
    EXPECT_EQ(Steps(), "");
    shown->OnNoButtonClicked();
    EXPECT_EQ(GoOn(), "GamePlay");

    Begin();
    Files::PretendFree(40);
    EXPECT_EQ(GoOn(), "MergeSceneUI_3");
}

TEST_F(GameStart, TakesSongTablesFromATestOfVariants) {
    const auto start = app->Owner()->AddComponent<GameInitializer>();
    start->SetEnabled(false);
    const auto test = MakeShared<config::AbTestModel>();
    test->abName = "AB_TEST_SONGDATA";
    test->eventName = {"A", "B"};
    // One entry for two variants, so option 1 points behind the end of the array.
    test->dataJsonStr = R"([{"songDataUrl": "https://songs.invalid/a", "questDataUrl": "https://songs.invalid/q"}])";
    config::AbtestController::Instance()->listAllAbtestModel = {test};
    const auto settings = ConfigManager::Instance()->configs;
    const auto links = [&] { return settings->ConfigSongData_Link + " " + settings->FILE_LOCAL_CONFIG_QUEST; };

    // Neither option has an entry: the link of the songs stays empty and the quest keeps its plain
    // name. The log gets one error for both rounds together.
    for (const int option : {-1, 1}) {
        test->focusOp = option;
        start->SetConfigAbTest();
        EXPECT_EQ(links(), " configQuest") << option;
    }
    EXPECT_EQ(log->Count("Error: array ABtest songlist"), 1);
    test->focusOp = 0;
    start->SetConfigAbTest();
    // Option 0 takes the songs' link from entry 0. The quest setting only gets the name of the
    // event appended, configQuest and A, and not the link from questDataUrl.
    EXPECT_EQ(links(), "https://songs.invalid/a configQuest_A");
}

}  // namespace
}  // namespace app
