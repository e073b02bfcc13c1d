/*
 * Keeps a table of balances by currency and saves it at every change. Changes arrive as signals or
 * direct calls and meet in CurrencyService::ModifyCurrency, which updates the model first and then
 * announces the new balance on the bus. TrySpendCurrency puts a check of the balance in front of
 * that same path.
 */
#include "player/wallet/CurrencyService.h"

#include "app/registry/Singleton.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "player/SavedRecord.h"
#include "start/roots/RootScopes.h"
#include "ui/navigation/SceneManager.h"

namespace player {

void Describe(EnumBuilder<CurrencyType>& e) { e.Values<CurrencyType::Coin>(); }

void CurrencySaveData::Describe(TypeBuilder<CurrencySaveData>& t) { t.Fields<&CurrencySaveData::CurrencyTable>(); }

// ---- the balances and their file

void CurrencyModel::Load() { _currencySaveData = LoadSaved<CurrencySaveData>(SaveFileName); }
void CurrencyModel::Save() const { WriteSaved(_currencySaveData, SaveFileName); }

void CurrencyModel::Clear() {
    _currencySaveData.HardReset();
    Save();
}

void CurrencyModel::ModifyCurrency(CurrencyType type, int amount) {
    using Limits = std::numeric_limits<int>;
    // The key is the enumerator's name, so renaming one would cut players off from the balance
    // already in their file.
    int& balance = _currencySaveData.CurrencyTable[Format("{0}", type)];
    // The sum is made in 64 bits and then clamped: 2147483647 plus 40 stays at 2147483647 instead
    // of overflowing. The lower limit is that of int, not 0, so a balance may go below zero here.
    balance = static_cast<int>(std::clamp<int64_t>(int64_t(balance) + amount, Limits::min(), Limits::max()));
    Save();
}

int CurrencyModel::GetCurrencyBalance(CurrencyType type) const {
    return _currencySaveData.CurrencyTable.Get(Format("{0}", type));
}

// ---- the service

CurrencyService::CurrencyService(Ref<CurrencyModel> model, Ref<app::SignalBus> signalBus)
    : _model(std::move(model)), _signalBus(std::move(signalBus)) {
    // Without a bus the wallet still works through direct calls, but hears and announces nothing.
    if (!_signalBus) return;
    _signalBus->Subscribe<ModifyCurrencySignal>({this, &CurrencyService::OnModifyCurrency});
    _signalBus->Subscribe<GetMoreCoinsRewardSignal>({this, &CurrencyService::OnGetMoreCoinsReward});
}

Ref<CurrencyService> CurrencyService::Current() {
    const auto services = app::GameRootLifetimeScope::Services();
    return services ? services->TryResolve<CurrencyService>() : nullptr;
}

void CurrencyService::Describe(TypeBuilder<CurrencyService>& t) {
    t.Constructor<Ref<CurrencyModel>, Ref<app::SignalBus>>();
}

void CurrencyService::OnModifyCurrency(const ModifyCurrencySignal& signal) {
    ModifyCurrency(signal.CurrencyType, signal.Amount, signal.ModifyContext);
}

// Paid here, for the popup that offered the video has closed by the time it ends.
void CurrencyService::OnGetMoreCoinsReward(const GetMoreCoinsRewardSignal&) {
    const auto coins = app::Singleton::FeatureConfig()->CurrencyConfig.Config().CoinConfig;
    ModifyCurrency(CurrencyType::Coin, coins.GetMoreCoinsAmount,
                   {.ModifyReason = "get_more_coins",
                    .ModifySourceId = Format("{0}", navigation::SceneManager::Instance()->CurrentScene),
                    .AutoPlayEffects = true});
}

void CurrencyService::ModifyCurrency(CurrencyType currencyType, int amount,
                                     const CurrencyModifyContext& modifyContext) {
    // The balance is changed and saved before the signal goes out, so a listener that asks for it
    // sees the same value as FinalBalance.
    _model->ModifyCurrency(currencyType, amount);
    if (_signalBus)
        _signalBus->Fire(
            CurrencyBalanceChangedSignal{currencyType, amount, GetCurrencyBalance(currencyType), modifyContext});
}

bool CurrencyService::TrySpendCurrency(CurrencyType currencyType, int amount,
                                       const CurrencyModifyContext& modifyContext, Callback<> OnSucceed) {
    // A negative amount is refused because its negation below would add coins. With a balance of
    // 100, a price of 60 passes and leaves 40, while 101 returns false and changes nothing.
    if (amount < 0 || GetCurrencyBalance(currencyType) < amount) return false;
    ModifyCurrency(currencyType, -amount, modifyContext);
    OnSucceed();
    return true;
}

}  // namespace player
