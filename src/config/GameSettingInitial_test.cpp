/*
 * Runs the settings object in a test app against a local server and checks what ends up in
 * ConfigManager, in the saved files and in Settings. The fixture starts without a connection; a
 * test that needs the server calls GoOnline first. Refresh turns the two callbacks of
 * RefreshGameConfigData into one text to compare.
 */
#include "config/GameSettingInitial.h"

#include "config/ConfigManager.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/TestApp.h"

namespace config {
namespace {

class GameSettingInitialTest : public testing::Test {
protected:
    // The device outlives a test, so a connection left on would reach the next one.
    ~GameSettingInitialTest() override { Device().reachability = Reachability::None; }

    static ConfigManager& Holder() { return *ConfigManager::Instance(); }

    // What the refresh says in the end: "true", "false" or the error; each call adds a word.
    std::string Refresh() {
        // The callbacks write to this local, so the refresh has to be finished before the method
        // returns.
        std::string said;
        settings->RefreshGameConfigData({game.Owner(), [&](bool isNewest) { said += isNewest ? "true" : "false"; }},
                                        {game.Owner(), [&](std::string error) { said += error; }});
        game.RunUntil([&] { return !said.empty(); });
        // One more step gives a wrong second call the chance to show, as "truetrue" for instance.
        game.Step();
        return said;
    }
    void GoOnline() {
        Device().reachability = Reachability::Local;
        // Replaces the addresses that OnCreate took from the build settings.
        settings->configKXURL = server.Address("/settings");
        settings->gameVersionKXURL = server.Address("/versions");
    }

    LocalServer server;
    // Members are made in this order, so the app exists before the instance is asked for.
    TestApp game;
    const Ref<GameSettingInitial> settings = GameSettingInitial::Instance();
};

TEST_F(GameSettingInitialTest, ThePackagedFilesAreThereAtTheStart) {
    LogLines lines;
    settings->LoadLocalGameVersions();
    EXPECT_EQ(Holder().configs->SCORE_PERFECT, 5);
    EXPECT_EQ(Holder().versionsData->config, 1);
    EXPECT_FALSE(settings->bDevMode);
    settings->RefreshLocalizationData({});
    EXPECT_NE(settings->LocalizationData.find("English"), std::string::npos);
    EXPECT_EQ(lines.Texts(LogKind::Error).size() + lines.Texts(LogKind::Warning).size(), 0u);
}

TEST_F(GameSettingInitialTest, SettingsAreKeptEnciphered) {
    Holder().configs->percentShop = 7;
    ASSERT_TRUE(settings->SaveGameConfigData());
    const auto file = Files::Read(Files::Persistent(GameSettingInitial::GAME_CONFIG_FILE));
    // Shows that something was written; an empty file would pass the next check as well.
    EXPECT_GT(file.bytes.size(), 100u);
    EXPECT_EQ(file.bytes.find("percentShop"), std::string::npos);
    // A fresh record, so that the 7 below has to come from the file.
    Holder().configs = MakeShared<GameConfigModel>();
    settings->LoadGameConfigDataFromLocal();
    EXPECT_EQ(Holder().configs->percentShop, 7);
}

TEST_F(GameSettingInitialTest, ANewerVersionBringsNewSettingsOnce) {
    GoOnline();
    // Nothing is stored yet, so the number reads as -1 and differs from 5: the first refresh
    // downloads.
    server.Answer("/versions", {.body = R"({"config": 5})"});
    server.Answer("/settings", {.body = R"({"percentShop": 9, "tapStreamSDKSecret": "hush"})"});
    LogLines lines;
    bool isComplete = false;
    settings->RefreshGameVersionsData({game.Owner(), [&] { isComplete = true; }});
    game.RunUntil([&] { return isComplete; });
    EXPECT_EQ(Refresh(), "true");
    EXPECT_EQ(Holder().configs->percentShop, 9);
    EXPECT_EQ(server.Calls().back().path.find("/settings?t="), 0u);
    const auto calls = server.Calls().size();
    // Now 5 is stored and the versions say 5, so the count of calls must not grow.
    EXPECT_EQ(Refresh(), "true");
    EXPECT_EQ(server.Calls().size(), calls);
    // The log gets the size of the settings, not their text.
    EXPECT_EQ(lines.Count("hush"), 0);
}

TEST_F(GameSettingInitialTest, SettingsThatCannotBeReadOrKeptAreAskedForAgain) {
    EXPECT_EQ(Refresh(), "Fail to load configuration file");
    GoOnline();
    // Set in memory only; with no saved file to load, the refresh must leave it alone.
    Holder().configs->percentShop = 7;
    server.Answer("/settings", {.body = "<html>Log in first</html>"});
    LogLines lines;
    EXPECT_EQ(Refresh(), "false");
    EXPECT_EQ(Holder().configs->percentShop, 7);

    // A folder in the file's place: nothing can be written there.
    Files::MakeFolder(Files::Persistent(GameSettingInitial::GAME_CONFIG_FILE));
    server.Answer("/settings", {.body = "{}"});
    // The settings are in use, hence "true", but the save fails and no version may be remembered.
    EXPECT_EQ(Refresh(), "true");
    EXPECT_FALSE(Settings::Has("PREF_CONFIG_GAME_MODEL"));
    EXPECT_FALSE(Settings::Has("GM_GAME_CONFIG"));
}

TEST_F(GameSettingInitialTest, PackagedFilesReplaceOlderOnes) {
    settings->LoadLocalFirst();
    EXPECT_EQ(Settings::GetText("GM_GAME_CONFIG"), "RESOURCE");
    Holder().configs->percentShop = 7;
    settings->SaveGameConfigData();
    // Versions are equal, the file exists and the number is stored, so the changed file has to
    // survive.
    settings->LoadLocalFirst();
    settings->LoadGameConfigDataFromLocal();
    EXPECT_EQ(Holder().configs->percentShop, 7);
}

}  // namespace
}  // namespace config
