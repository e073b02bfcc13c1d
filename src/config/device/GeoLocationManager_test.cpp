/*
 * Checks which source the country comes from when the service answers well, badly, late or not at
 * all. A local server plays the service, and each simulated start makes a new manager, while the
 * settings last through a test, so one start can find what an earlier one saved.
 */
#include "config/device/GeoLocationManager.h"

#include "app/Deployment.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/TestApp.h"

namespace config {
namespace {

class GeoLocationTest : public testing::Test {
protected:
    // A new manager stands for a new start of the game. The step lets OnStart send the request;
    // without it waitingRequest would still be false and the wait would end at once.
    std::string CountryAfterStart() {
        Destroy(GeoLocationManager::Instance());
        const auto manager = GeoLocationManager::Instance();
        game.Step();
        game.RunUntil([&] { return !manager->waitingRequest; });
        return manager->GetCountryCode();
    }
    void Serve(std::string answer) {
        app::UseHost("geolocation", server.Address(""));
        server.Answer("/ip", {.body = std::move(answer)});
    }

    // Declared before the game and so destroyed after it: the server outlives whatever the game
    // still asks of it.
    LocalServer server;
    TestApp game;
};

TEST_F(GeoLocationTest, AnAnswerOutlastsTheNetwork) {
    Serve(R"({"country": "Vietnam", "countryCode": "VN"})");
    EXPECT_EQ(CountryAfterStart(), "vn");
    // A login page instead of the answer, an empty body and a record without a code: none may
    // displace the saved "VN".
    for (const auto* bad : {"<html><body>Log in first</body></html>", "", "{}"}) {
        Serve(bad);
        EXPECT_EQ(CountryAfterStart(), "vn") << bad;
    }
    // The answer stalls on its way, so the request is still open when the country is asked for.
    server.Answer("/ip", {.body = "late", .stallsAfter = 1});
    Destroy(GeoLocationManager::Instance());
    const auto waiting = GeoLocationManager::Instance();
    game.Step();
    EXPECT_TRUE(waiting->waitingRequest && waiting->GetCountryCode() == "vn");
    // Names under "invalid" never resolve, so this start meets a failed request rather than a bad
    // answer.
    app::UseHost("geolocation", "geolocation.invalid");
    EXPECT_EQ(CountryAfterStart(), "vn");
}

TEST_F(GeoLocationTest, WithoutAnyAnswerItIsThePackagedCountry) {
    EXPECT_EQ(CountryAfterStart(), "us");
    Settings::SetText("gm_tool_force_country", "JP");
    EXPECT_EQ(CountryAfterStart(), "jp");
    EXPECT_EQ(GeoLocationManager::Instance()->CountryCode().country, "jp");
}

// No step is made, so OnStart hasn't run and the record is empty: only the backup and the language
// can answer, and the backup wins.
TEST_F(GeoLocationTest, BeforeTheStartTheLanguageIsAGuess) {
    const auto manager = GeoLocationManager::Instance();
    EXPECT_EQ(manager->GetCountryCode(), "");
    Device().language = "Korean";
    EXPECT_EQ(manager->GetCountryCode(), "kr");
    Settings::SetText(GeoLocationManager::BACKUP_CODE, "fr");
    EXPECT_EQ(manager->GetCountryCode(), "fr");
    // English gives no guess, so Korean doesn't carry over into later tests.
    Device().language = "English";
}

}  // namespace
}  // namespace config
