/*
 * Shows the coin balance while the revive offer is open and plays out a payment made there.
 * Signals open and close it; the balance change sets off a sound, coins flying to the tile that
 * was paid, and a number running to the new balance. When the flight time is over it fires
 * RevivePurchasedWithCoinsSignal, on which CoinReviveTile continues the run.
 */
#include "gameplay/core/revive/GameplayCoinTopWidget.h"

#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/navigation/widgets/effects/FlyingPictures.h"

namespace gameplay {

REGISTER_COMPONENT(GameplayCoinTopWidget);

void GameplayCoinTopWidget::Describe(TypeBuilder<GameplayCoinTopWidget>& t) {
    using W = GameplayCoinTopWidget;
    t.Base<Component>();
    t.Fields<&W::_mainCanvasGroup, &W::_coinText, &W::_coinSpendEffectDuration, &W::_coinSpendEffectSystem,
             &W::_coinIconTransform, &W::_coinSpendAudioClip>();
    t.Inject<&W::_signalBus>();
    t.InjectOptional<&W::_currencyService>();
}

void GameplayCoinTopWidget::OnCreate() {
    // Hidden before the feature is checked: where reviving with coins is off, nothing is
    // subscribed and it stays hidden.
    ToggleContent(false);
    const auto& flag = app::Singleton::FeatureConfig()->CurrencyConfig;
    if (!flag.IsEnabled() || !flag.Config().UsingReviveWithCoins) return;
    const auto hide = [this](const auto&) { ToggleContent(false); };
    _signalBus->Subscribe<app::ShowReviveAdsPopupSignal>({this, [this](const auto&) { ToggleContent(true); }});
    _signalBus->Subscribe<app::ReviveTimeOutSignal>({this, hide});
    _signalBus->Subscribe<app::ReplayButtonClickedSignal>({this, hide});
    _signalBus->Subscribe<app::ReviveSignal>({this, hide});
    _signalBus->Subscribe<player::CurrencyBalanceChangedSignal>({this, &GameplayCoinTopWidget::OnCurrencyChanged});
}

void GameplayCoinTopWidget::ToggleContent(bool isShow) {
    _mainCanvasGroup->alpha = isShow;
    // Alpha alone would leave an invisible group that still catches taps.
    _mainCanvasGroup->interactable = _mainCanvasGroup->blocksRaycasts = isShow;
    if (isShow) UpdateCoinDisplays();
}

void GameplayCoinTopWidget::UpdateCoinDisplays() {
    // The amount is kept as the start of the next count; without a wallet it is 0.
    _currentCoinAmount = _currencyService ? _currencyService->GetCurrencyBalance(player::CurrencyType::Coin) : 0;
    _coinText->SetText(Format("{0:N0}", _currentCoinAmount));
}

void GameplayCoinTopWidget::OnCurrencyChanged(const player::CurrencyBalanceChangedSignal& signal) {
    const auto& context = signal.ModifyContext;
    // Only a spend for a revive is played. The text has to match CURRENCY_MODIFY_REASON in
    // CoinReviveTile, or the coins do not fly and the run waits for that tile's own delay.
    if (signal.ChangedAmount > 0 || context.ModifyReason != "revive_with_coin" || !context.AutoPlayEffects) return;
    PlayCoinEffect(context.ModifySourceTransform);
    // _currentCoinAmount still holds the balance last shown: after paying 61 from 200 the number
    // runs from 200 to 139.
    PlayCoinTextTween(_currentCoinAmount, signal.FinalBalance);
}

void GameplayCoinTopWidget::PlayCoinEffect(const Ref<SceneObject>& endTargetTransform) {
    songs::AudioEffectManager::Instance()->PlaySoundOneShot(_coinSpendAudioClip);
    _coinSpendEffectSystem->Play(navigation::FlyingPictures::PlaceOf(_coinIconTransform), endTargetTransform,
                                 _coinSpendEffectDuration);
    // Lasts as long as the flight. If _coinSpendEffectDuration passed the four seconds
    // CoinReviveTile waits, the run would go on before the coins arrive.
    After(this, _coinSpendEffectDuration, [this] { _signalBus->Fire(app::RevivePurchasedWithCoinsSignal()); });
}

void GameplayCoinTopWidget::PlayCoinTextTween(int from, int to) {
    // Fractions are cut off on the way. When the tween is killed the balance is read anew, so no
    // number from midway is left standing.
    TweenValue(this, from, to, 0.5f, [this](double amount) { _coinText->SetText(Format("{0:N0}", int(amount))); })
        .With(Ease::Linear)
        .OnKill(this, &GameplayCoinTopWidget::UpdateCoinDisplays);
}

}  // namespace gameplay
