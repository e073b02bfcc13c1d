#include "player/wallet/CurrencyService.h"

#include "assets/files/FileUtilities.h"
#include "engine/data/Files.h"
#include "engine/testing/TestApp.h"
#include "player/SavedRecord.h"
#include "player/profile/PlayerDataService.h"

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
    EXPECT_THAT(heard, testing::ElementsAre("150 to 150 gift", "-150 to 0 song", "bought"));
    Gain(150);
    model.Clear();
    EXPECT_EQ(Saved(), 0);
}

TEST_F(Wallet, WhatCannotBeSavedIsNotBought) {
    Gain(200);
    LogLines log;
    Files::PretendFree(0);
    EXPECT_FALSE(Spend(150));
    Gain(40);
    Files::PretendFree(1000);
    game.RunSeconds(21);
    EXPECT_EQ(Saved(), 240) << "nothing was taken, and what was earned is written as soon as there is room";
}

TEST_F(Wallet, ComesBackTogetherWithTheProfile) {
    const auto service = PlayerDataService::Instance();
    const auto profile = service->GetPlayerData();
    LogLines log;
    for (const bool isProfileFirst : {true, false}) {
        Files::PretendFree(0);
        Gain(40);
        profile->NeedSave();
        service->ForceSave(false);
        Files::PretendFree(1000);
        isProfileFirst ? service->ForceSave(false) : WriteUnwritten();
        EXPECT_EQ(Saved(), isProfileFirst ? 40 : 80);
        EXPECT_FALSE(service->IsCheckNeedSave());
    }
}

TEST_F(Wallet, ADamagedFileCostsNoCoins) {
    Gain(70);
    Gain(5);
    LogLines log;
    assets::FileUtilities::SaveFile("{\"CurrencyTable\":{\"Co", CurrencyModel::SaveFileName);
    EXPECT_EQ(Saved(), 75);
    EXPECT_TRUE(assets::FileUtilities::IsFileExist("CurrencyServiceSave.damaged"));
}

}  // namespace
}  // namespace player
