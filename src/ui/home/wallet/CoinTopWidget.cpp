/*
 * Keeps a coin balance on screen in step with the currency service and flies coins to and from its
 * icon. A balance signal either sets the number at once or starts a count towards the service's
 * balance, with a flight beside it if the signal asks for one. A coin that lands on the icon ends
 * the count and writes the exact balance. Refresh and count share shownAmount and one tween, so
 * each must end the tween before it begins. The adapter puts the widget on a screen from a
 * configured asset.
 */
#include "ui/home/wallet/CoinTopWidget.h"

#include "engine/data/Localization.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "player/session/GlobalService.h"
#include "player/wallet/CurrencyServiceInstaller.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/effects/FlyingPictures.h"
#include "ui/navigation/widgets/texts/CurrencyTooltip.h"

namespace home {

using navigation::FlyingPictures;
using player::CoinEffectType;

REGISTER_COMPONENT(CoinTopWidget);
REGISTER_COMPONENT(CoinTopWidgetAdapter);

void CoinTopWidget::Describe(TypeBuilder<CoinTopWidget>& t) {
    using W = CoinTopWidget;
    t.Base<Component>();
    t.Fields<&W::_topWidgetButton, &W::_coinWidgetContent, &W::_coinText, &W::_coinIcon, &W::_coinGainAudioClip,
             &W::_coinSpendAudioClip, &W::_coinEffectDuration, &W::_coinEffect, &W::_tooltipPositionOffset>();
    t.Inject<&W::_currencyService>();
    t.Inject<&W::_signalBus>();
    t.Inject<&W::_objectResolver>();
}

void CoinTopWidget::OnCreate() {
    _coinEffect->OnArrive.Add(this, &CoinTopWidget::OnCoinParticleCollision);
    _topWidgetButton->OnClick.Add(this, &CoinTopWidget::OnClick);
    _signalBus->Subscribe<player::CurrencyBalanceChangedSignal>({this, &CoinTopWidget::OnCurrencyChanged});
    _signalBus->Subscribe<player::PlayCoinEffect>({this, &CoinTopWidget::OnPlayCoinParticleSignal});
    _signalBus->Subscribe<player::CurrencyTooltipToggleSignal>(
        {this, [this](const player::CurrencyTooltipToggleSignal& signal) {
             ToggleTooltipMessage(signal.IsActive, Localization::Get("coins.get_more"), 0);
         }});
    // Signals tell of changes only, so the first number has to be fetched.
    RefreshCoinDisplay();
}

void CoinTopWidget::OnStart() {
    if (!player::GlobalService::Instance()->cacheIsTutorialDone)
        ToggleTooltipMessage(true, Localization::Get("coins.play_to_earn"), 2);
}

void CoinTopWidget::OnClick() {
    ToggleTooltipMessage(false, "", 0);
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::GetMoreCoinsPopup);
}

// ---- the number

void CoinTopWidget::RefreshCoinDisplay() {
    // A count still running would write its own number over this one at its next step.
    _currentCoinTextTween.Kill();
    ShowAmount(_currencyService->GetCurrencyBalance(player::CurrencyType::Coin));
}

void CoinTopWidget::ShowAmount(double amount) {
    // Keeps the fraction that the label drops: 1234.7 is stored as it is, but its text is made
    // from 1234. The next count starts from the stored value.
    shownAmount = amount;
    _coinText->SetText(Format("{0:N0}", static_cast<int>(amount)));
}

void CoinTopWidget::Count() {
    _currentCoinTextTween.Kill();
    // Starts from the number now shown, so a change in mid count makes no jump: at 140 on the way
    // from 100 to 200, a new balance of 250 counts from 140 to 250.
    _currentCoinTextTween =
        TweenValue(this, shownAmount, _currencyService->GetCurrencyBalance(player::CurrencyType::Coin), 0.5f,
                   &CoinTopWidget::ShowAmount)
            .With(Ease::Linear);
}

void CoinTopWidget::OnCurrencyChanged(const player::CurrencyBalanceChangedSignal& signal) {
    if (signal.CurrencyType != player::CurrencyType::Coin) return;
    const auto& context = signal.ModifyContext;
    if (context.InstanceUpdate) return RefreshCoinDisplay();
    // Without effects a gain of 50 still counts up below, while a loss of 50 ends here and leaves
    // the number alone.
    if (signal.ChangedAmount == 0 || (signal.ChangedAmount < 0 && !context.AutoPlayEffects)) return;
    const auto& source = context.ModifySourceTransform;
    // Spent coins fly from the icon to the source, gained ones from the source to the icon. A gain
    // without a source starts at the root of the canvas.
    if (context.AutoPlayEffects && signal.ChangedAmount < 0) {
        PlayCoinEffect(_coinIcon, source, CoinEffectType::Spend);
    } else if (context.AutoPlayEffects) {
        PlayCoinEffect(source ? source : Canvas::Of(Object())->Root()->Object(), _coinIcon, CoinEffectType::Gain);
    }
    Count();
}

// ---- coins that fly

void CoinTopWidget::OnPlayCoinParticleSignal(const player::PlayCoinEffect& signal) {
    // A missing end is replaced by the icon; with both missing, the coins would fly from the icon
    // to itself.
    if (!signal.FromTransform && !signal.ToTransform) return;
    PlayCoinEffect(signal.FromTransform ? signal.FromTransform : _coinIcon,
                   signal.ToTransform ? signal.ToTransform : _coinIcon, signal.EffectType);
}

void CoinTopWidget::PlayCoinEffect(const Ref<SceneObject>& from, const Ref<SceneObject>& to, CoinEffectType type) {
    // A widget that is inactive or disabled leaves out the sound as well as the flight.
    if (!IsActiveAndEnabled()) return;
    songs::AudioEffectManager::Instance()->PlaySoundOneShot(type == CoinEffectType::Gain ? _coinGainAudioClip
                                                                                         : _coinSpendAudioClip);
    _coinEffect->Play(FlyingPictures::PlaceOf(from), to, _coinEffectDuration);
}

void CoinTopWidget::OnCoinParticleCollision(Ref<SceneObject> other) {
    // Spent coins land on another object and must not make the wallet bounce.
    if (other != _coinIcon) return;
    RefreshCoinDisplay();
    // Ending the last bounce runs its OnKill, which puts the scale back to 1, so coins that land
    // in quick succession each start from the normal size.
    _scaleTween.Kill();
    _scaleTween = ScaleTo(_coinWidgetContent, 1.2f, 0.025f).With(Ease::OutBack).OnKill(this, [this] {
        _coinWidgetContent->SetLocalScale(1);
    });
}

// ---- the bubble

Task<> CoinTopWidget::ToggleTooltipMessage(bool isActive, std::string message, float delay) {
    // The message is taken by value because it is read after this wait, when the caller's text may
    // be gone.
    co_await NextFrame(LifeToken());
    // Made at first use and kept for later calls. If none can be made, the call ends here and the
    // next one tries again.
    if (!_tooltip) _tooltip = navigation::CurrencyTooltip::Make(_objectResolver);
    if (!_tooltip) co_return;
    _tooltip->Setup(Object(), navigation::TooltipOrientation::BottomToLeft, _tooltipPositionOffset);
    if (isActive) _tooltip->SetMessage(message, Color::White);  // one that fades keeps its words
    co_await Seconds(delay, LifeToken());
    isActive ? _tooltip->Show() : _tooltip->Hide();
}

// ---- its place on a screen

void CoinTopWidgetAdapter::Describe(TypeBuilder<CoinTopWidgetAdapter>& t) {
    t.Base<Component>();
    t.Field<&CoinTopWidgetAdapter::_widgetParent>();
    t.InjectOptional<&CoinTopWidgetAdapter::_resolver>();
}

void CoinTopWidgetAdapter::OnCreate() {
    const auto assets = _resolver ? _resolver->TryResolve<player::CurrencyServiceAssetConfig>() : nullptr;
    // Needs the config, its asset and a parent, else nothing is made. It goes through the
    // container because CoinTopWidget uses its injected service and bus as early as OnCreate.
    if (assets && assets->CoinTopWidget && _widgetParent)
        _resolver->Instantiate(assets->CoinTopWidget->Root(), _widgetParent);
}

}  // namespace home
