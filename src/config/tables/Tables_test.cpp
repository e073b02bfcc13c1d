/*
 * Checks the concrete tables with small texts, and the V2 choice of look with a simulated player.
 * The table tests load tab-separated rows and compare what the lookups return. The look tests
 * build on a fixture that meets the conditions of the session and the connection, then vary level,
 * songs, theme or connection to see the answer change.
 */
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/tables/ArtistTables.h"
#include "config/tables/ConfigABThemeSelection.h"
#include "config/tables/ConfigCosmeticsShop.h"
#include "config/tables/ConfigDailyQuest.h"
#include "config/tables/RewardTables.h"
#include "engine/device/Device.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataModel.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace config {
namespace {

TEST(ConfigDailyQuest, GivesTheQuestsOfADayByLevel) {
    ConfigDailyQuest quests;
    // Cells are matched by position, so headings such as ruby and exp need not equal the field
    // names. Rows without the last cell are accepted, since customData is optional.
    quests.LoadFromString(
        "dayGroup\tid\tdescription\tparamEffect\tparamValue\ttypeParam\ttypeShowUI\truby\texp\tlevel\tcustom\n"
        "mon\t1\tPlay\tCOMBO\t10\tgreater_or_equal\t\t1\t2\t5\n"
        "mon\t2\tPlay\tCOMBOS\t10\tcompare\tNumber\t1\t2\t1\tpop\n"
        "tue\t3\tPlay\tSCORE\t10\t\tone\t1\t2\t0\n"
        "mon\t4\tPlay\tSCORE\t10\t\tone\t1\t2\t3\n");
    std::vector<int> ids;
    for (const auto& quest : quests.GetQuestsByDay("mon")) ids.push_back(quest->id);
    // Their unlock levels are 1, 3 and 5, while the file lists them as 5, 1, 3.
    EXPECT_EQ(ids, (std::vector<int>{2, 4, 1}));
    EXPECT_TRUE(quests.GetQuestsByDay("wed").empty());

    const auto first = quests.GetQuestItemById(1);
    EXPECT_EQ(first->GetTypeParam(), TYPEPARAM::GREATER_OR_EQUAL);
    EXPECT_EQ(first->GetTypeShowUI(), TYPESHOWUI::NONE);
    EXPECT_EQ(first->GetQuestType(), DAILYQUEST_PARAM::COMBO);
    EXPECT_THROW(quests.GetQuestItemById(2)->GetQuestType(), std::invalid_argument);
}

TEST(ConfigArtistAndGenreData, PartsArtistsFromGenres) {
    ConfigArtistAndGenreData table;
    // The row with ID 20000 ends up among the genres and 20001 among the artists. The genre row
    // also shows that empty cells are accepted.
    table.LoadFromString("ID\tArtistName\tCoverURL\tPriority\tPosition\n20000\tPop\t\t\t\n20001\tBach\tb.png\t1\t2\n");
    table.SplitArtistAndGenre();
    EXPECT_EQ(table.ListGenreItem.Get(20000)->ArtistName, "Pop");
    EXPECT_EQ(table.ListArtistItem.Get(20001)->Position, 2);
    EXPECT_EQ(table.ListArtistItem.Count(), 1u);
}

TEST(ConfigLevelReward, CountsWhatLevelsBring) {
    TestApp game;
    ConfigLevelReward rewards;
    rewards.LoadFromString("level\tdiamond\tcoin\tsong\tcontinue\n2\t1\t0\t0\t0\n2\t5\t0\t0\t0\n4\t1\t0\t0\t0\n");
    EXPECT_EQ(rewards.GetTotalRByLevel(3), 2);
    EXPECT_EQ(rewards.GetTotalRByLevel(4), 3);
    EXPECT_EQ(rewards.GetDistanBetweenLevel(4, 2), 0);
    EXPECT_EQ(rewards.GetDistanBetweenLevel(2, 4), 0);
    // Two rows share level 2; the lookup returns the first, with 1 diamond, not the one with 5.
    EXPECT_EQ(rewards.GetLevelRewardByLevel(2)->diamond, 1);
    // The setting is still 0 here, which means no limit.
    EXPECT_EQ(rewards.GetIndexBycacheLevelItemRewardShow(4), INT_MAX);
    // No level has been claimed, so the backward walk finds nothing to count and falls through to
    // row 0.
    ConfigManager::Instance()->configsFrb->cacheLevelItemRewardShow = 1;
    EXPECT_EQ(rewards.GetIndexBycacheLevelItemRewardShow(4), 0);
}

// A player online who is in the test of looks, about to play a song in the default look.
class ThemeSelection : public testing::Test {
protected:
    ThemeSelection() {
        Device().reachability = Reachability::Local;
        // Upper case passes too, because the theme is lowered before it is compared.
        player::GlobalService::Instance()->actionPhaseThemes = "EFFECT_01";
    }
    ~ThemeSelection() override { Device().reachability = Reachability::None; }

    // Makes the fixture's test the only one, with the given option text, sets the level and asks
    // for the V2 answer. The text matters only on the first call that gets as far as reading the
    // settings.
    bool Runs(const char* data, int level = 1) {
        test->listData = {data};
        AbtestController::Instance()->listAllAbtestModel = {test};
        player::PlayerDataService::Instance()->GetPlayerData()->SetLevel(level);
        return ConfigABThemeSelection::RunSelectionThemeV2();
    }

    // Members are built before the constructor's body runs, so the app is there when the body
    // reaches for the session.
    TestApp game;
    Shared<AbTestModel> test = MakeShared<AbTestModel>(AbTestModel{.abName = "AB_THEME_SELECTION_V2"});
};

TEST_F(ThemeSelection, BeginsWithALevel) {
    // Level 4 is below 5. The call also fixes the settings, which is why the empty text on the
    // next line still leaves the threshold at 5.
    EXPECT_FALSE(Runs(R"({"levelX": 5, "songStartX": -1})", 4));
    EXPECT_TRUE(Runs("", 5));  // what the test said first counts
}

TEST_F(ThemeSelection, BeginsWithSongs) {
    // levelX is absent and stays at -1, so songs decide, and none has been started yet.
    EXPECT_FALSE(Runs(R"({"songStartX": 2})"));
    const auto session = player::GlobalService::Instance();
    // Each call with true counts a start; two of them reach the threshold of 2.
    session->GetSongStartTotal(true);
    session->GetSongStartTotal(true);
    EXPECT_TRUE(ConfigABThemeSelection::RunSelectionThemeV2());
    EXPECT_FALSE(ConfigABThemeSelection::RunSelectionTheme());  // a test of its own

    // From here on one condition at a time is broken and put right again before the next, so each
    // refusal has a single cause.
    session->actionPhaseThemes = "winter";
    EXPECT_FALSE(ConfigABThemeSelection::RunSelectionThemeV2());
    session->actionPhaseThemes = "default";
    const auto song = MakeShared<songs::ConfigSongDataItem>();
    song->SetTypes_S(songs::SongTypes::PACK_POPULAR);
    session->SetCurrentSongPlay(song);
    EXPECT_FALSE(ConfigABThemeSelection::RunSelectionThemeV2());
    session->SetCurrentSongPlay({});
    Device().reachability = Reachability::None;
    EXPECT_FALSE(ConfigABThemeSelection::RunSelectionThemeV2());
}

}  // namespace
}  // namespace config
