/*
 * Sells the continuation of a lost run for coins. UpdateVisuals works out the price and shows
 * whether the balance covers it; a tap spends that stored price, so UpdateVisuals has to run
 * before the tile is offered. From the payment until GoOn, _isRevivePurchased stays set and blocks
 * a second tap. GoOn is reached by the signal that the coins have arrived or by a delay, and the
 * first of them continues the run.
 */
#include "gameplay/core/revive/CoinReviveTile.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/FeatureConfig.h"
#include "engine/scene/Container.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "player/session/GlobalService.h"
#include "player/wallet/CurrencyService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Session.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

namespace {

// Coins fly to the tile for three seconds, and whoever shows that says when they have arrived. What has been paid for
// comes also without him.
constexpr float LongestFlight = 4;

}  // namespace

void CoinReviveTile::OnCreate() {
    const auto& feature = app::Singleton::FeatureConfig()->CurrencyConfig;
    if (feature.IsEnabled()) _currencyFeature = feature.Config();
    // Leaves before anything is subscribed, so the handlers below are not connected where coins
    // are not in use.
    if (!_currencyFeature.UsingReviveWithCoins) return Destroy(Object());
    // The wallet may be missing; the tile then looks unaffordable and ignores taps.
    if (_resolver) _currencyService = _resolver->TryResolve<player::CurrencyService>();
    _reviveButton->OnClick.Add(this, &CoinReviveTile::OnButtonReviveWithCoinsClicked);
    _signalBus->Subscribe<app::RevivePurchasedWithCoinsSignal>({this, &CoinReviveTile::OnRevivePurchasedWithCoins});
    _signalBus->Subscribe<app::ReviveTimeCountdownSignal>({this, &CoinReviveTile::OnReviveTimeCountdown});
}

int CoinReviveTile::CalculateRevivePrice() const {
    if (_currencyFeature.ReviveCostType == config::ReviveCostType::Fixed)
        return std::max(_currencyFeature.CoinConfig.FixedReviveCost, 0);
    // The price follows the share of notes hit, bent by the curve. With the default 50, 120 and 2,
    // hitting 200 of 500 notes gives 0.4, squared 0.16, and 0.16 * 70 + 50 = 61.2, so 61 coins. At
    // 0.8 it is already 95. Without notes the share is 0, which gives _minPrice.
    const auto notes = _gameplayCore->noteDatas.size();
    const float played = notes > 0 ? static_cast<float>(Counter::tile_hit) / static_cast<float>(notes) : 0;
    // The clamp keeps the price from passing _maxPrice when more hits are counted than there are
    // notes.
    const float share = std::pow(std::clamp(played, 0.0f, 1.0f), _priceCurveValue);
    return std::max(RoundToInt(share * static_cast<float>(_maxPrice - _minPrice) + static_cast<float>(_minPrice)), 0);
}

void CoinReviveTile::UpdateVisuals() {
    const int balance = _currencyService ? _currencyService->GetCurrencyBalance(player::CurrencyType::Coin) : 0;
    _revivePrice = CalculateRevivePrice();
    _coinText->SetText(_revivePrice);
    // Without a wallet the balance counts as 0, which would still cover a price of 0; hence the
    // second condition.
    const bool isEnough = balance >= _revivePrice && _currencyService;
    _timerSprite->fillAmount = 1;
    _timerSprite->Object()->SetActive(isEnough);
    _mainCanvasGroup->alpha = isEnough ? 1 : _inactiveTileAlpha;
    _coinText->color = isEnough ? _sufficientCoinColor : _insufficientCoinColor;
    if (_uiEffect) _uiEffect->SetState(isEnough);
    // Fired in both cases, so that listeners also learn when the coins do suffice.
    _signalBus->Fire(app::ReviveInsufficientCoinsSignal{!isEnough});
}

void CoinReviveTile::OnReviveTimeCountdown(const app::ReviveTimeCountdownSignal& signal) {
    _timerSprite->fillAmount = signal.CountdownTimeNormalized;
}

void CoinReviveTile::OnButtonReviveWithCoinsClicked() {
    // A tap counts only while the run is ended and no payment is waiting to be used.
    if (_isRevivePurchased || !_currencyService || !_gameplayCore->isEnded) return;
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    try {
        _isRevivePurchased = _currencyService->TrySpendCurrency(player::CurrencyType::Coin, _revivePrice,
                                                                {.ModifySourceTransform = Object(),
                                                                 .ModifyReason = CURRENCY_MODIFY_REASON,
                                                                 .ModifySourceId = song ? std::to_string(song->id) : "",
                                                                 .AutoPlayEffects = true});
    } catch (const std::exception& error) {
        // The flag is still false here, so the player can tap again; the click is not logged to
        // analytics.
        return app::LogV2::LogError(
            Format("[{0}] Failed to purchase revive with coins: {1}", "CoinReviveTile", error.what()));
    }
    if (_isRevivePurchased) {
        _timerSprite->Object()->SetActive(false);
        // The delay only steps in if the arrival signal has not come after four seconds.
        goingOn = After(this, LongestFlight, &CoinReviveTile::GoOn);
    }
    // NumContinue rises only in GoOn, so the count logged here leaves out this purchase: 0 for the
    // first one.
    const int count = _gameplayCore->session ? _gameplayCore->session->NumContinue : 0;
    analytics::AnalyticsHelper::LogEventSongReviveClick(song, count, _isRevivePurchased, "normal", REVIVE_TYPE);
}

void CoinReviveTile::OnRevivePurchasedWithCoins(const app::RevivePurchasedWithCoinsSignal&) { GoOn(); }

void CoinReviveTile::GoOn() {
    // A delay left running could cut short the flight of a later purchase.
    goingOn.Cancel();
    // Reads and clears the flag in one step: whichever caller comes second finds it false, and one
    // payment continues the run once.
    if (!std::exchange(_isRevivePurchased, false)) return;
    // The shield is asked for before the run moves again.
    _gameplayCore->ActivateShield();
    _signalBus->Fire(app::ReviveSignal());
    _gameplayCore->Continue();
    ++*Counter::continue_count;
    if (_gameplayCore->session) ++_gameplayCore->session->NumContinue;
}

void CoinReviveTile::Describe(TypeBuilder<CoinReviveTile>& t) {
    using C = CoinReviveTile;
    t.Base<Component>();
    t.Fields<&C::_mainCanvasGroup, &C::_reviveButton, &C::_timerSprite, &C::_coinText, &C::_uiEffect,
             &C::_insufficientCoinColor, &C::_sufficientCoinColor, &C::_inactiveTileAlpha, &C::_minPrice, &C::_maxPrice,
             &C::_priceCurveValue>();
    t.Inject<&C::_signalBus>();
    t.Inject<&C::_gameplayCore>();
    t.Inject<&C::_resolver>();
}
REGISTER_COMPONENT(CoinReviveTile);

}  // namespace gameplay
