/*
 * Plays whole starts of the game against AbtestController and checks who lands in which test, then
 * covers the reading of option data, the older experiments and the game clock. Start builds a new
 * controller each time, so an assignment that carries over between two starts has to come from
 * Settings; deleting the settings makes the player new again. Draws are checked either with
 * weights that permit one result or by shares over many seeded installations.
 */
#include "config/AbtestController.h"

#include "config/ABSmoothnessManager.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/device/TimeManager.h"
#include "config/remote/ABConfigData.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Settings.h"
#include "engine/testing/TestApp.h"

namespace config {
namespace {

using enum ABName;

class AbAssignment : public testing::Test {
protected:
    // One start of the game with these tests in its configuration.
    static Shared<AbtestController> Start(const std::string& tests, bool fetched = true) {
        auto& settings = *ConfigManager::Instance()->configsFrb;
        settings.listAllAbtest_2019Jan2 = {MakeShared<AbtestVersionModel>(AbtestVersionModel{.dataVersion = 2})};
        ReadRecord("[" + tests + "]", settings.listAllAbtest_2019Jan2[0]->data);
        // Marks the record as changed after its list was replaced, before the new controller asks
        // it for the tests.
        settings.setDirty();
        const auto controller = MakeShared<AbtestController>();
        controller->RunAbSystem(fetched);
        return controller;
    }
    static std::string Run(const char* name, int share, const char* options = "50, 25, 25", const char* state = "RUN") {
        return Format(R"({"abName": "{0}", "state": "{1}", "percentUserAb": {2}, "percentOps": [{3}],
                          "eventName": ["a", "b", "c"], "listData": ["1", "2", "3"]})",
                      name, state, share, options);
    }

    TestApp game;
    LogLines lines;
};

TEST_F(AbAssignment, InstallationsAreSharedOutByTheWeightsAndStayWhereTheyAre) {
    // Shares of 30 and 20 leave half the players without a test. 70 and 50 exceed 100, so nobody
    // is left out and the first test gets 70 of 120, which is 7/12. In the last row 101 takes
    // everyone into the second test.
    const struct {
        int first, second, installations;
        double none, inFirst;
    } cases[] = {{30, 20, 10'000, 0.5, 0.3}, {70, 50, 2000, 0, 7.0 / 12}, {40, 101, 50, 0, 0}};
    for (const auto& c : cases) {
        // The second test gives option 1 to whoever joins it, so its players fall under the one
        // pair (-1, 1).
        const auto tests = Run("AB_KID_MODE", c.first) + "," + Run("AB_RVD", c.second, "0, 101, 0");
        std::map<std::pair<int, int>, double> shares;
        for (int i = 0; i < c.installations; ++i) {
            Settings::DeleteAll();
            lines.Clear();
            // The seed is the number of the installation, which makes a failure repeatable.
            Random::Seed(i);
            const auto first = Start(tests);
            const std::pair options(first->GetOptionAb(AB_KID_MODE), first->GetOptionAb(AB_RVD));
            shares[options] += 1.0 / c.installations;
            // A second start is tried for the first 50 installations and not for thousands. It
            // keeps the settings, so the pair has to be the same.
            if (i >= 50) continue;
            const auto second = Start(tests);
            ASSERT_EQ(std::pair(second->GetOptionAb(AB_KID_MODE), second->GetOptionAb(AB_RVD)), options);
        }
        // A share over n draws has a standard deviation of at most 0.5 / sqrt(n), so this allows
        // four of them: 0.02 for 10,000 installations.
        const double within = 2 / std::sqrt(c.installations);
        EXPECT_NEAR((shares[{-1, -1}]), c.none, within);
        EXPECT_NEAR((shares[{0, -1}]), c.inFirst / 2, within);
        EXPECT_NEAR((shares[{1, -1}]), c.inFirst / 4, within);
        EXPECT_NEAR((shares[{2, -1}]), c.inFirst / 4, within);
        EXPECT_NEAR((shares[{-1, 1}]), 1 - c.none - c.inFirst, within);
        // The lookups above add a missing pair with 0, so these five entries are there in each
        // case; a sixth would be a pair that must not occur.
        EXPECT_EQ(shares.size(), 5u) << "nobody is in both tests, or in an option without weight";
    }
}

TEST_F(AbAssignment, AStoppedTestComesBackWithItsOption) {
    EXPECT_EQ(Start(Run("AB_RVD", 100, "0, 0, 9"))->GetDataOptionAb(AB_RVD), "3");
    // Stopping the test leaves the saved option alone. A fresh draw with the single weight 9 would
    // give 0, so the 2 below must be the saved one.
    EXPECT_EQ(Start(Run("AB_RVD", 100, "9", "STOP"))->GetOptionAb(AB_RVD), -1);
    EXPECT_EQ(Start(Run("AB_RVD", 100, "9"))->GetOptionAb(AB_RVD), 2);
    // Text that cannot be read does not make the player new: there is no second draw, even at a
    // share of 100.
    Settings::SetText("MODEL_ABTEST", "{");
    EXPECT_EQ(Start(Run("AB_RVD", 100))->GetOptionAb(AB_RVD), -1);
    EXPECT_EQ(lines.Count("parse Json MODEL_ABTEST error"), 1);
}

TEST_F(AbAssignment, AFirstStartWithoutRemoteValuesIsNeverDrawnAndNotNewLater) {
    const std::string focus = R"(, {"abName": "AB_KID_MODE", "focusOp": 1},
                                   {"abName": "AB_ONBOARDING", "focusOp": 2, "applyFor": "all"}, {"abName": "AB_TYPO"})";
    EXPECT_EQ(Start(Run("AB_RVD", 100), false)->GetOptionAb(AB_RVD), -1);
    EXPECT_EQ(lines.Count("fetchmissing_offline"), 1);
    const auto later = Start(Run("AB_RVD", 100) + focus);
    EXPECT_EQ(later->GetOptionAb(AB_RVD), -1);
    // This entry names no applyFor and is expected to be for new players; the player's first start
    // is over, so it stays shut, whereas "all" lets the player in.
    EXPECT_EQ(later->GetOptionAb(AB_KID_MODE), -1);
    EXPECT_EQ(later->GetOptionAb(AB_ONBOARDING), 2);
    EXPECT_EQ(lines.Count("*AB test UNDEFINED: AB_TYPO"), 1);
    later->LogInfo();
    EXPECT_EQ(lines.Count("versionAb 2\n--AB_RVD state:RUN"), 1);

    Settings::DeleteAll();
    // Here the first start already has the test for new players and leaves its mark, so the second
    // start still gets option 1.
    for (int start = 0; start < 2; ++start) EXPECT_EQ(Start(Run("AB_RVD", 0) + focus)->GetOptionAb(AB_KID_MODE), 1);
}

TEST_F(AbAssignment, OptionDataIsReadAsARecordOrFallsBack) {
    const auto test = MakeShared<AbTestModel>();
    test->abName = "AB_COSMETIC_SHOP";
    test->listData = {R"({"version": 4})", "{"};
    // Goes into the singleton because ABConfigLoader asks that one and not a controller made by
    // Start.
    AbtestController::Instance()->listAllAbtestModel.push_back(test);
    EXPECT_FALSE(test->GetDataAbTest<ABCosmeticShop>(1));
    EXPECT_FALSE(test->GetDataAbTest<ABCosmeticShop>(2));
    EXPECT_EQ(test->GetDataAbTest<ABCosmeticShop>(0)->version, 4);
    EXPECT_FALSE(test->GetDataAbTest<ABDecadeTutorial>(0));
    // A loader keeps its first result, hence a new one for each expectation.
    EXPECT_EQ(ABConfigLoader<ABCosmeticShop>().Init(AB_COSMETIC_SHOP)->version, 4);
    test->focusOp = 1;
    const auto fallback = MakeShared<ABCosmeticShop>();
    // Option 1 holds broken JSON, so the loader has to hand back the very object that was given as
    // the default.
    EXPECT_EQ(ABConfigLoader<ABCosmeticShop>().Init(AB_COSMETIC_SHOP, fallback), fallback);

    auto& settings = *ConfigManager::Instance()->configsFrb;
    ReadRecord(R"({"configDataABTest": {"ratingFlow": {"id": "rate", "minStar": 5}}})", settings);
    // Written and read once more to show that the data survive the round trip. They are found by
    // their id "rate", in exact case, and not by the field name ratingFlow.
    const auto again = ReadRecord<ABConfigData>(WriteRecord(*settings.configDataABTest));
    EXPECT_EQ(again->GetABData("rate").As<AB_Rating>()->minStar, 5);
    EXPECT_FALSE(again->GetABData("Rate"));
}

TEST_F(AbAssignment, OlderExperimentsDrawByThemselves) {
    bool changed = false;
    for (const bool isFirst : {true, false}) {
        // With the same weights and key, the second call has to repeat the stored index without
        // reporting a change.
        EXPECT_EQ(ABTestManager::GetIndexRandom({0, 101, 50}, "weights", changed), 1);
        EXPECT_EQ(changed, isFirst);
    }
    auto& settings = *ConfigManager::Instance()->configs;
    const auto tests = ABTestManager::Instance();
    settings.abTestPercent_Aug2Themes = {0, 0, 100};
    tests->ABThemes();
    // A new draw with these weights would give 0; the 2 below shows that the first result holds.
    settings.abTestPercent_Aug2Themes = {100};
    tests->ABThemes();
    EXPECT_EQ(tests->currThemes, 2);

    settings.listABSmooth = {0, 0, 99, 1};
    const auto smoothness = ABSmoothnessManager::Instance();
    // Weights of 99 and 1 leave the option open, so the expected number is read from the settings.
    EXPECT_EQ(static_cast<int>(smoothness->GetCurrOptionSmoothness()), Settings::GetInt("AB_ABSmoothness", -1));
    EXPECT_EQ(smoothness->GetRealVolume(0), 0.75f);
    EXPECT_FLOAT_EQ(smoothness->GetRealVolume(10.125f), 0.6875f);
    EXPECT_EQ(smoothness->GetRealVolume(11), 0);
}

TEST(GameClock, GoesByRealTimeWhateverTheDeviceSays) {
    TestApp game;
    // Time runs before the clock is first asked for, to show that it starts at the wall time of
    // that moment, not shifted by these 3 seconds.
    game.RunSeconds(3);
    auto now = DateTime(2025, 3, 3, 8, 15, 0, 0, DateTime::Kind::Utc);
    // The lambda refers to now, so later changes reach the clock. The offset of 2 hours turns 8:15
    // into 10:15 local time.
    WallClock::Use({.utcNow = [&] { return now; }, .offset = [](DateTime) { return Span::Hours(2); }});
    const auto clock = TimeManager::Instance();
    EXPECT_EQ(clock->GameTime(), DateTime(2025, 3, 3, 10, 15));
    EXPECT_EQ(clock->GetEndOfDay(), DateTime(2025, 3, 3, 23, 59, 59, 999));

    // The device's date jumps five days and the time scale drops to 0, yet the clock has to
    // advance by just the 2 seconds that passed.
    now = now.AddDays(5);
    Time::scale = 0;
    game.RunSeconds(2);
    EXPECT_NEAR((clock->GameTime() - DateTime(2025, 3, 3, 10, 15)).TotalSeconds(), 2, 0.02);
    EXPECT_EQ(clock->GameTime() - clock->UtcGameTime(), Span::Hours(2));
    // Takes the lambda out again, since it refers to the local now, which ends with this test.
    WallClock::Use({});
}

}  // namespace
}  // namespace config
