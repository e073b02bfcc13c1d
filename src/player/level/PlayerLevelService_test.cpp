/*
 * Checks the level formula, the rise through several levels from one gain, and the gifts that wait
 * for a claim. The fixture puts a real model, calculator and both services on one bus and notes
 * the signals as text in the order they arrive. Tests then compare that list, and build a second
 * PlayerLevelModel to see what was saved.
 */
#include "player/level/PlayerLevelService.h"

#include "config/ConfigManager.h"
#include "engine/testing/TestApp.h"
#include "player/level/PlayerLevelRewardService.h"
#include "player/wallet/CurrencyService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/unlock/SongUtilities.h"

namespace player {
namespace {

using testing::ElementsAre;

class Levels : public testing::Test {
protected:
    Levels() {
        Listen<PlayerLevelChangedSignal>([this](const auto& up) { heard.push_back(Format("level {0}", up.NewLevel)); });
        Listen<PlayerExpChangedSignal>(
            [this](const auto& exp) { heard.push_back(Format("{0}>{1}", exp.OldExp, exp.NewExp)); });
        Listen<ModifyCurrencySignal>([this](const auto& gift) { coins += gift.Amount; });
        Listen<LevelRewardCachedSignal>([this](const auto&) { heard.push_back("waits"); });
        Listen<JourneyGrantedRewardSignal>([this](const auto& grant) { granted = grant.RewardItems; });
        // Declared before the level service is built, because its constructor subscribes to this
        // signal.
        bus.DeclareSignal<AddExpSignal>();
        levels.emplace(&model, &calculator, &bus);
        rewards.emplace(&bus, &model);

        std::vector<Shared<songs::ConfigSongDataItem>> rows;
        // Four songs, of which only the first has levelUnlock 0. The gift test relies on 2, 3 and
        // 4 being there to give and on 1 not being given.
        for (int id = 1; id <= 4; ++id) {
            rows.push_back(MakeShared<songs::ConfigSongDataItem>());
            rows.back()->id = id;
            rows.back()->songName = "Song " + ToText(id);
            rows.back()->levelUnlock = id == 1 ? 0 : -1;
        }
        catalogue->SetData(rows);
        // Song gifts look the catalogue up in the ConfigManager instance, so it has to be placed
        // there and not just held by the fixture.
        config::ConfigManager::Instance()->SetConfigSongData(catalogue);
    }
    template <class Signal, class F>
    void Listen(F listener) {
        bus.DeclareSignal<Signal>();
        bus.Subscribe<Signal>({game.Owner(), listener});
    }
    void SetMilestones(std::vector<config::PlayerLevelRewardMilestone> milestones) {
        LevelRewardMilestone table;
        table.ApplyRemoteConfig({.RewardMilestones = std::move(milestones)});
        rewards->ApplyLevelRewardConfigs(table);
    }

    // Members are destroyed in reverse order, so both services go before the calculator, model and
    // bus whose addresses they were given. Keep them below those three.
    TestApp game;
    app::SignalBus bus;
    PlayerLevelModel model;
    PlayerLevelExpCalculator calculator;
    std::optional<PlayerLevelService> levels;
    std::optional<PlayerLevelRewardService> rewards;
    Shared<songs::ConfigSongData> catalogue = MakeShared<songs::ConfigSongData>();
    std::vector<std::string> heard;
    std::vector<Shared<IRewardItem>> granted;
    int coins = 0;
};

TEST_F(Levels, TheFormula) {
    for (const auto& [level, need] : {std::pair{1, 400u}, {2, 800u}, {3, 1800u}, {7, 7000u}, {10, 12000u}})
        EXPECT_EQ(calculator.GetExpRequiredForLevel(level), need);
    // The fields are base, multiplier, songs, step and notes. Second row: three steps of 3 make 9,
    // halved to 4, so 2 + 4 = 6 songs and 4 * 6 = 24. The others cover a negative step, NaN, a
    // product beyond 32 bits and a negative product.
    const struct {
        config::PlayerLevelConfig formula;
        int level;
        uint32_t need;
    } cases[] = {{{50, 1, 1, 0, 100, {}}, 5, 550},
                 {{0, 1, 2, 3, 1, {}}, 4, 24},
                 {{0, 1, 2, -3, 1, {}}, 2, 2},
                 {{7, NAN, 1, 0, 1, {}}, 1, 7},
                 {{0, 1e30f, 1, 0, 1, {}}, 1, UINT32_MAX},
                 {{10, -1, 1, 0, 3, {}}, 1, 7}};
    for (const auto& [formula, level, need] : cases) {
        calculator.ApplyRemoteConfig(formula);
        EXPECT_EQ(calculator.GetExpRequiredForLevel(level), need);
    }
}

TEST_F(Levels, OneGainCanBringSeveralAndOutlivesTheGame) {
    bus.Fire(AddExpSignal{1300});
    // The gain is told first, with the full 1300, and after it each level followed by what remains
    // once its cost is paid.
    EXPECT_THAT(heard, ElementsAre("0>1300", "level 1", "1300>900", "level 2", "900>100"));
    // A new model reads the stored record, so this proves the levels were saved and not just held
    // in memory.
    const PlayerLevelModel saved;
    EXPECT_EQ(saved.GetPlayerLevel(), 2);
    EXPECT_EQ(saved.GetCurrentExp(), 100u);
    EXPECT_EQ(saved.GetAccumulatedExp(), 1300u);

    calculator.ApplyRemoteConfig({});
    levels->AddExp(5);
    EXPECT_EQ(levels->GetPlayerLevel(), 2) << "a level that costs nothing is never reached";
    model.Clear();
    EXPECT_EQ(PlayerLevelModel().GetAccumulatedExp(), 0u);
}

TEST_F(Levels, GiftsWaitAndAreGivenOnce) {
    using enum LevelRewardType;
    // Level 1 stands twice to show that the first entry counts, and level 3 lies beyond what 1300
    // experience reaches. The song gift has an amount of 4 with only three songs to give.
    SetMilestones(
        {{1, {{Coin, "", 50}}}, {1, {{Coin, "", 999}}}, {2, {{Song, "4", 4}, {Coin, "", 25}}}, {3, {{Coin, "", 1}}}});
    levels->AddExp(1300);
    EXPECT_THAT(PlayerLevelModel().GetMilestoneRewardsCached(), ElementsAre(1, 2));
    rewards->GrantAllCachedReward();
    std::vector<std::string> gifts;
    for (const auto& item : granted) gifts.push_back(item->IsEmpty() ? "none" : item->Data.RewardItemId);
    // The four songs of level 2 come out as the named one, then 2 and 3 in catalogue order, then
    // an item that found nothing and is empty.
    EXPECT_THAT(gifts, ElementsAre("coin", "4", "2", "3", "none", "coin"));
    EXPECT_TRUE(songs::SongUtilities::IsSongUnlock(catalogue->GetSongDataItemById(3)));

    // Levels 1 and 2 are claimed by now, so neither call may bring them back: the coins stay at 50
    // + 25 = 75.
    rewards->ValidateMilestoneReward();
    rewards->GrantAllCachedReward();
    EXPECT_EQ(coins, 75);
    EXPECT_THAT(PlayerLevelModel().GetMilestoneRewardsClaimed(), ElementsAre(1, 2));

    // The player is at level 2. Level 0 is new in this table and begins to wait, while level 1 was
    // claimed under the old table and does not.
    SetMilestones({{0, {{Coin, "", 5}}}, {1, {{Coin, "", 50}}}});
    rewards->ValidateMilestoneReward();
    EXPECT_EQ(heard.back(), "waits") << "a new milestone below the player's level";
    EXPECT_THAT(model.GetMilestoneRewardsCached(), ElementsAre(0));
}

}  // namespace
}  // namespace player
