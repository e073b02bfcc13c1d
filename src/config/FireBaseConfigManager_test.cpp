#include "config/FireBaseConfigManager.h"

#include <unistd.h>

#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/AbTests.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "config/remote/NewGameplayConfig.h"
#include "config/remote/ReviveConfig.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/testing/TestApp.h"

namespace config {
namespace {

class FireBaseConfigManagerTest : public testing::Test {
protected:
    ~FireBaseConfigManagerTest() override {
        // The app goes before the folder that its settings lie in.
        game.reset();
        RemoteConfiguration::Use(nullptr);
        Files::Delete(folder);
    }

    static GameConfigFirebase& Values() { return *ConfigManager::Instance()->configsFrb; }
    static Ref<FireBaseConfigManager> Manager() { return FireBaseConfigManager::Instance(); }

    // A start of the game; the services answer with these values, or not at all.
    void Start(std::optional<RemoteConfiguration::Values> remote) {
        game.emplace(TestApp::Options{.saves = folder});
        const auto service = std::make_shared<RemoteConfigurationStandIn>();
        RemoteConfiguration::Use(service);
        // No set of values means a service that fails; an empty set means one that works and has
        // nothing to send. The manager treats the two differently.
        service->failing = !remote;
        if (remote) service->values = *remote;
        Manager()->InitDefaultData();
    }
    void Fetch() {
        Manager()->InitializeFirebase();
        // The merge is done on a worker, so the app has to be run until the flag is up.
        EXPECT_TRUE(game->RunUntil([] { return Manager()->fetchCompleteOK; }));
        Settings::SetText(GameConst::LAST_GAME_VERSION, GameConst::BUILD_NUMBER);  // as on the way home
        Settings::Flush();
    }

    const std::string folder = testing::TempDir() + "settings-" + std::to_string(getpid());
    std::optional<TestApp> game;
};

TEST_F(FireBaseConfigManagerTest, ThePackagedValuesAct) {
    Start({});
    EXPECT_TRUE(Manager()->fetchCompleteOK);
    EXPECT_TRUE(Values().TutorialFlow->freeRevive);
    EXPECT_FALSE(Values().TutorialFlow->NeedRearrange());
    EXPECT_TRUE(Values().revive_tutorial->enable);
    EXPECT_TRUE(Values().MusicalizationConfig().SliderTile().IsEnable());
    EXPECT_TRUE(Values().MusicalizationConfig().BigTile().IsEnable());
    EXPECT_TRUE(Values().MusicalizationConfig().Intensity().IsEnable());
    EXPECT_TRUE(Values().MusicalizationConfig().TempoFollow().IsEnable());
    EXPECT_TRUE(Values().MusicalizationConfig().MoodChange().IsEnable());
    EXPECT_TRUE(Values().themeShopConfig->themeShopEnable);
    EXPECT_EQ(Values().levelShowBottomBar, 1);
}

TEST_F(FireBaseConfigManagerTest, RemoteValuesOutlastTheNetwork) {
    Start({{{"levelShowBottomBar", "9"},
            {"rating_pop_up", R"({"re_open_after": 7})"},
            {"coins_exchange_prices", "[1]"},
            {"Countrycode", R"(say "hi")"}}});
    int told = 0;
    app::MessageBus::Instance()->Initialize();
    app::MessageBus::Subscribe(app::MessageBusType::RemoteConfigFetched,
                               {game->Owner(), [&](const app::Message&) { ++told; }});
    Fetch();
    game->Step();
    EXPECT_EQ(told, 1);
    const auto expectRemote = [] {
        EXPECT_EQ(Values().levelShowBottomBar, 9);
        EXPECT_EQ(Values().rating_pop_up->re_open_after, 7);
        // Not sent, yet still 15: a partly sent object leaves its other fields as they were.
        EXPECT_EQ(Values().rating_pop_up->fist_show, 15);
        EXPECT_EQ(Values().coins_exchange_prices, std::vector{1});
        EXPECT_EQ(Values().Countrycode, R"(say "hi")");
    };
    expectRemote();

    game.reset();
    // In this start the service fails, so the values can come only from the saved text, first
    // without a fetch and then after a failed one.
    Start({});
    expectRemote();
    Fetch();
    expectRemote();

    // A value that is no longer sent is the packaged one again.
    game.reset();
    // This service works but sends nothing, so the saved 9 is replaced; with Start({}) it would
    // stay.
    Start(RemoteConfiguration::Values());
    Fetch();
    EXPECT_EQ(Values().levelShowBottomBar, 1);
}

TEST_F(FireBaseConfigManagerTest, AValueThatDoesNotFitCostsOnlyItself) {
    Start({{{"levelShowBottomBar", "many"},
            {"rating_pop_up", R"({"fist_show": 3)"},
            {"coins_exchange_prices", R"({"a": 1})"},
            {"globalConfig", R"({"passwordGM": "hush", "timeoutLogin": )"},
            {"TIME_WAIT_LOAD_MENU", ""},
            {"idxLeaderBoard", "5"}}});
    LogLines lines;
    Fetch();
    EXPECT_EQ(Values().levelShowBottomBar, 1);
    EXPECT_EQ(Values().rating_pop_up->fist_show, 15);
    EXPECT_EQ(Values().coins_exchange_prices.size(), 3u);
    EXPECT_EQ(Values().TIME_WAIT_LOAD_MENU, 0.2f);
    EXPECT_EQ(Values().idxLeaderBoard, 5);
    // The number, the object, the list and globalConfig make one error each; the empty text is
    // skipped silently and the 5 fits.
    EXPECT_EQ(lines.Texts(LogKind::Error).size(), 4u);
    EXPECT_EQ(lines.Count("hush"), 0);
}

TEST_F(FireBaseConfigManagerTest, SavedValuesOfAnOlderBuildOrDamagedOnesGiveWay) {
    struct Case {
        const char* saved;
        const char* build;
        bool isManual;
        int expected;
    };
    // The build is 21: saved 21 and 22 keep the 5, 20 gives way to the packaged 1 unless the
    // settings were made by hand, and damaged or empty text gives 1 though its build is current.
    const Case cases[] = {
        {R"({"levelShowBottomBar": 5})", "21", false, 5}, {R"({"levelShowBottomBar": 5})", "22", false, 5},
        {R"({"levelShowBottomBar": 5})", "20", false, 1}, {R"({"levelShowBottomBar": 5})", "20", true, 5},
        {R"({"levelShowBottomBar": )", "21", false, 1},   {"", "21", false, 1},
    };
    for (const auto& [saved, build, isManual, expected] : cases) {
        const TestApp app;
        LogLines lines;
        Settings::SetText("CONFIG_FIREBASE_LOCAL", saved);
        Settings::SetText("LAST_GAME_VERSION", build);
        Settings::SetInt("Manual_set_config_ab_test", isManual);
        Manager()->InitializeFirebase();
        EXPECT_EQ(Values().levelShowBottomBar, expected) << saved << build;
        // Looked at before the app takes a step: a fetch is still under way, and only with
        // settings made by hand was none begun.
        EXPECT_EQ(Manager()->fetchCompleteOK, isManual);
    }
}

TEST_F(FireBaseConfigManagerTest, PromotionsCountAPlayerOnce) {
    Start({{{"isActiveCpro", "true"}}});
    Settings::SetInt("IS_NEW_USER", 1);
    Fetch();
    // 2 is the mark for a player who is not new, which is how the saved 1 above is read.
    EXPECT_EQ(Settings::GetInt("CP_SEGMENT_USER"), 2);
    EXPECT_FALSE(Manager()->isActiveCPro);
}

TEST_F(FireBaseConfigManagerTest, DevelopersKeepWhatTheyChanged) {
    Start({});
    Values().levelShowBottomBar = 4;
    LogLines lines;
    Manager()->GM_SaveCurrentConfig();
    EXPECT_EQ(lines.Count(Values().globalConfig->passwordGM), 0);
    // A new manager has isInit false and reads the saved text again; the old one would return
    // early and prove nothing.
    Destroy(Manager());
    Manager()->InitDefaultData();
    EXPECT_EQ(Values().levelShowBottomBar, 4);
}

}  // namespace
}  // namespace config
