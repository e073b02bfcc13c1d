// Remote config that comes late, or names what cannot be had at the moment.
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/tables/ConfigCosmeticsShop.h"
#include "engine/device/Device.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/Phone.h"

namespace app {
namespace {

class LateConfig : public testing::Test, protected Phone {
protected:
    // The cast is to a reference, so with any other kind of configuration it throws std::bad_cast
    // instead of giving a null pointer.
    static RemoteConfigurationStandIn& Remote() {
        return dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current());
    }
    // The start goes on after five seconds.
    void TurnOnWithConfigAfter(double seconds) {
        TurnOn();
        Device().reachability = Reachability::Mobile;
        // Set after TurnOn, when there is an app to set it for, and before the caller's WaitFor
        // lets time pass.
        Remote().delay = seconds;
    }
};

TEST_F(LateConfig, TakesNoFeatureFromThePlayer) {
    KnowTheGame();
    // Seven seconds are two more than the start waits, so the config arrives after the start has
    // gone on. The shop is checked on reaching home and again five seconds later, to cover the
    // time after the arrival too.
    TurnOnWithConfigAfter(7);
    ASSERT_TRUE(WaitFor("MergeSceneUI_3", 25));
    EXPECT_TRUE(config::ABTestManager::Instance()->EnableCosmeticShop());
    app->RunSeconds(5);
    EXPECT_TRUE(config::ABTestManager::Instance()->EnableCosmeticShop());
}

TEST_F(LateConfig, TakesNoRecordForATutorialThatCannotCome) {
    KnowTheGame();
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    player::PlayerDataService::Instance()->GetPlayerData()->UpdateSongDataScore(1, 0, 3, 100, false, "1");
    player::PlayerDataService::Instance()->ForceSave(true);
    TurnOff();
    TurnOnWithConfigAfter(7);
    Remote().values.Set("TutorialFlow", R"({"genreSelect": true})");
    ASSERT_TRUE(WaitFor("MergeSceneUI_3", 25));
    // The late config asks for a tutorial flow, but the one record saved before must still be
    // there.
    EXPECT_EQ(player::PlayerDataService::Instance()->GetPlayerData()->PlayerSongCount(), 1);
}

struct WithShopServer {
    struct Table : standin::Service {
        void Routes(standin::Router& r) override {
            // Gives the same text for whatever file is asked for, and reads it at the time of the
            // call, so a test can change the answer between two starts.
            r.Get("/{file}", [this](const standin::Call&) { return standin::Answer::Text(text); });
        }
        std::string text;
    };
    standin::StandInForTests servers{{standin::ServiceEntry::Of<Table>("looks")}};
};

// The order of the bases matters: the servers are built before the phone that calls them and are
// destroyed after it.
class NewerShop : public testing::Test, protected WithShopServer, protected Phone {
protected:
    // How many backgrounds there are in a start for which remote config names this version of the table.
    int Backgrounds(int version, const std::string& file) {
        TurnOn();
        // Format turns the doubled braces into single ones, while the backslashes stay, because
        // this text is put as a quoted string into the JSON below.
        const auto option = Format(
            R"({{\"requiredME\": 3, \"version\": {0}, \"url\": \"https://looks.invalid/{1}.txt\"}})", version, file);
        dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current())
            .values.Set("listAllAbtest_2019Jan2",
                        Format(R"([{{"dataVersion": {0}, "data": [{{"abName": "AB_COSMETIC_SHOP", "applyFor": "all",
                                   "state": "FOCUS", "focusOp": 0, "listData": ["{1}"]}}]}}])",
                               int(config::GameConst::AB_TEST_DATA_MODEL_VERSION), option));
        EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
        return static_cast<int>(config::ConfigManager::Instance()->CosmeticsShop->Themes.size());
    }
};

// Else what he wears is gone.
TEST_F(NewerShop, IsOpenedOnceItsTableIsThere) {
    KnowTheGame();
    const int known = Backgrounds(1, "CosmeticsShop");
    // The table sent later has two rows, so the game's own number has to be greater for the two to
    // be told apart.
    ASSERT_GT(known, 2);
    auto& table = servers.Get<Table>().text;
    const std::string page = "<html>Please sign in.</html>";
    const std::string two = "id\ttype\n201\t1" + std::string(8, '\t') + "\n202\t1" + std::string(8, '\t') + "\n";
    // Each start builds on the one before, so the order counts. A good table for version 2 still
    // shows the known number in the start that fetches it and gives 2 from the next one on, even
    // when the server then answers with a page. Version 3 with only a page keeps those 2, and
    // going back to version 1 brings the known number again.
    const struct {
        int version;
        std::string answer;
        int backgrounds;
        std::string file = "CosmeticsShop";
        bool isUpdate = false;  // of a game that kept no name
    } starts[] = {{2, page, known}, {2, two, known},        {2, page, 2},    {3, page, 2, "CosmeticsShop", true},
                  {3, page, 2},     {3, page, 2, "Winter"}, {1, page, known}};
    for (const auto& [version, answer, backgrounds, file, isUpdate] : starts) {
        table = answer;
        if (isUpdate) {
            Settings::Delete("GM_COSMETIC_SHOP_CONFIG");
            // Written out at once, so that the next start finds the settings without the entry.
            Settings::Flush();
        }
        EXPECT_EQ(Backgrounds(version, file), backgrounds) << version << " " << answer;
    }
}

}  // namespace
}  // namespace app
