/*
 * Drives the wallet's service through a real signal bus and model, with gains coming in as fired
 * signals and purchases as direct calls. Balance changes and purchase callbacks land in one list,
 * so a test can check their order as well as their content. What was saved is read back
 * separately, through a second model.
 */
#include "player/wallet/CurrencyService.h"

#include "engine/data/Saves.h"
#include "engine/testing/TestApp.h"

namespace player {
namespace {

class Wallet : public testing::Test {
protected:
    Wallet() {
        bus.DeclareSignal<ModifyCurrencySignal>();
        bus.DeclareSignal<CurrencyBalanceChangedSignal>();
        bus.DeclareSignal<GetMoreCoinsRewardSignal>();
        bus.Subscribe<CurrencyBalanceChangedSignal>({game.Owner(), [this](const CurrencyBalanceChangedSignal& change) {
                                                         heard.push_back(Format("{0} to {1} {2}", change.ChangedAmount,
                                                                                change.FinalBalance,
                                                                                change.ModifyContext.ModifyReason));
                                                     }});
        wallet.emplace(&model, &bus);
    }
    void Gain(int coins) { bus.Fire(ModifyCurrencySignal{CurrencyType::Coin, coins, {.ModifyReason = "gift"}}); }
    bool Spend(int coins) {
        return wallet->TrySpendCurrency(CurrencyType::Coin, coins, {.ModifyReason = "song"},
                                        {game.Owner(), [this] { heard.push_back("bought"); }});
    }
    // A fresh model is made for each look, so the number comes from the saves and not from what
    // the fixture's model remembers.
    static int Saved() { return CurrencyModel().GetCurrencyBalance(CurrencyType::Coin); }

    TestApp game;
    app::SignalBus bus;
    CurrencyModel model;
    std::optional<CurrencyService> wallet;
    std::vector<std::string> heard;
};

TEST_F(Wallet, PaysOnlyWhatItHoldsAndSavesEachChange) {
    Gain(150);
    EXPECT_EQ(Saved(), 150);
    EXPECT_FALSE(Spend(151));
    EXPECT_FALSE(Spend(-5)) << "a price below nothing is no gift";
    EXPECT_TRUE(Spend(150));
    EXPECT_EQ(Saved(), 0);
    // The refused purchases of 151 and -5 left no line, and the change is announced before the
    // buyer's callback runs.
    EXPECT_THAT(heard, testing::ElementsAre("150 to 150 gift", "-150 to 0 song", "bought"));
    Gain(150);
    model.Clear();
    EXPECT_EQ(Saved(), 0);
}

TEST_F(Wallet, AFullDiskIsNotTakenForPoverty) {
    Gain(200);
    LogLines log;
    Files::PretendFree(0);
    EXPECT_TRUE(Spend(150));
    EXPECT_FALSE(Saves::Wait());
    // Gains still count while nothing can be written: 200 - 150 + 40 = 90, and a new model already
    // reads that.
    Gain(40);
    EXPECT_EQ(Saved(), 90);
    Files::PretendFree(1000);
    EXPECT_TRUE(Saves::Wait());
    EXPECT_EQ(Saved(), 90);
}

}  // namespace
}  // namespace player
