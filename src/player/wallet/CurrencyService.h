// The wallet: how many coins the player has, and what is paid with them. It exists only while the currency flag is on,
// in the game's root scope, and has nothing to do with the profile's own coins.
//
//     bus->Fire(ModifyCurrencySignal{CurrencyType::Coin, 40, {.ModifyReason = "song_result"}});
//     wallet->TrySpendCurrency(CurrencyType::Coin, price, context, {this, &Card::Unlock});
//
// What a change is for is saved together with it (Saves.h).
#pragma once
#include "app/SignalBus.h"
#include "player/Room.h"

namespace player {

enum class CurrencyType : int { Coin = 0 };
void Describe(EnumBuilder<CurrencyType>& e);

enum class CoinEffectType : int { Gain = 0, Spend = 1 };

// Goes along with every change.
struct CurrencyModifyContext {
    Ref<SceneObject> ModifySourceTransform;  // where on the screen the coins come from or fly to
    std::string ModifyReason;                // "revive_with_coin" and the like
    std::string ModifySourceId;              // what was paid for
    bool AutoPlayEffects = false;
    bool InstanceUpdate = false;  // the new balance shows at once
};

// ---- signals

struct ModifyCurrencySignal {
    player::CurrencyType CurrencyType{};
    int Amount = 0;  // less than 0 takes
    CurrencyModifyContext ModifyContext;
};

struct CurrencyBalanceChangedSignal {
    player::CurrencyType CurrencyType{};
    int ChangedAmount = 0;
    int FinalBalance = 0;
    CurrencyModifyContext ModifyContext;
};

// Coins fly from one to the other; the coin widget's icon stands in for the one that is none.
struct PlayCoinEffect {
    Ref<SceneObject> FromTransform, ToTransform;
    int CoinAmount = 0;
    CoinEffectType EffectType = CoinEffectType::Gain;
};

struct CurrencyTooltipToggleSignal {
    bool IsActive = false;
};

// The video for more coins was watched to its end.
struct GetMoreCoinsRewardSignal {};

// ---- the balances and their file

struct CurrencySaveData {
    Dictionary<std::string, int> CurrencyTable;  // by the name of the currency

    void HardReset() { CurrencyTable.Clear(); }
    static void Describe(TypeBuilder<CurrencySaveData>& t);
};

class CurrencyModel : public Tracked {
public:
    static constexpr const char* SaveFileName = "CurrencyServiceSave";

    CurrencyModel() { Load(); }
    void Load();
    void Save() const;
    void Clear();
    void ModifyCurrency(CurrencyType type, int amount);
    int GetCurrencyBalance(CurrencyType type) const;

private:
    CurrencySaveData _currencySaveData;
};

class CurrencyService : public Tracked {
public:
    CurrencyService(Ref<CurrencyModel> model, Ref<app::SignalBus> signalBus);
    static Ref<CurrencyService> Current();  // none without the flag, and before the game's services are there

    int GetCurrencyBalance(CurrencyType currencyType) const { return _model->GetCurrencyBalance(currencyType); }
    // Whatever the balance is.
    void ModifyCurrency(CurrencyType currencyType, int amount, const CurrencyModifyContext& modifyContext);
    // False when there are too few. OnSucceed runs after the change was announced.
    bool TrySpendCurrency(CurrencyType currencyType, int amount, const CurrencyModifyContext& modifyContext,
                          Callback<> OnSucceed = {});

    static void Describe(TypeBuilder<CurrencyService>& t);

private:
    void OnModifyCurrency(const ModifyCurrencySignal& signal);
    void OnGetMoreCoinsReward(const GetMoreCoinsRewardSignal&);

    Ref<CurrencyModel> _model;
    Ref<app::SignalBus> _signalBus;
};

}  // namespace player
