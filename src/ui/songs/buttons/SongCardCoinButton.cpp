/*
 * Sells the card's song for coins. TryBuySong spends the price through the currency service, whose
 * success callback, OnBuySongSuccessful, unlocks the song; a refused payment toggles a tooltip
 * instead. UpdateCoinCost draws the price at creation and again on each balance signal. The
 * tooltip and the flag that tells whether it shows are shared by these buttons, so it can move
 * from one to another.
 */
#include "ui/songs/buttons/SongCardCoinButton.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "player/session/GlobalService.h"
#include "songs/unlock/SongUtilities.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/texts/CurrencyTooltip.h"

namespace songcards {

using navigation::TooltipOrientation;
using player::CurrencyType;
using songs::SongUtilities;

REGISTER_COMPONENT(SongCardCoinButton);

namespace {

constexpr auto BoughtWithCoins = "buy_song_with_coin";

// Read from the flags at each use, so the label and the charge follow the same setting.
int SongCoinCost() { return app::Singleton::FeatureConfig()->CurrencyConfig.Config().CoinConfig.SongCoinCost; }

}  // namespace

void SongCardCoinButton::Describe(TypeBuilder<SongCardCoinButton>& t) {
    using B = SongCardCoinButton;
    t.Base<ButtonPlaySongCard>();
    t.Fields<&B::_coinCostText, &B::_buttonVS, &B::_buttonBackgroundVS, &B::_insufficientCoinColor>();
    // OnCreate uses the bus and the service at once, so they must be injected before it runs.
    t.Inject<&B::_signalBus>();
    t.Inject<&B::_service>();
    t.Inject<&B::_resolver>();
}

void SongCardCoinButton::OnCreate() {
    ButtonPlaySongCard::OnCreate();
    UpdateCoinCost();
    _signalBus->Subscribe<player::CurrencyBalanceChangedSignal>({this, [this](const auto&) { UpdateCoinCost(); }});
    // The handler captures nothing, as the flag is static: a toggle at one button is known to the
    // others.
    _signalBus->Subscribe<player::CurrencyTooltipToggleSignal>(
        {this, [](const player::CurrencyTooltipToggleSignal& signal) { _isTooltipShowed = signal.IsActive; }});
    if (_buttonVS) _buttonVS->SetState(!player::GlobalService::Instance()->cacheIsTutorialDone);
    OnClickPlayButton.Add(this, &SongCardCoinButton::OnBuyWithCoinClicked);
}

void SongCardCoinButton::UpdateCoinCost() {
    // A balance equal to the price is enough: at a price of 300, 300 is not short and 299 is.
    const bool isShort = _service->GetCurrencyBalance(CurrencyType::Coin) < SongCoinCost();
    _coinCostText->SetText(Format("{0:N0}", SongCoinCost()));
    _buttonBackgroundVS->SetState(isShort);
    _coinCostText->color = isShort ? _insufficientCoinColor : Color::White;
}

Task<> SongCardCoinButton::TryBuySong() {
    const auto song = _songCard->ConfigSongModel();
    // Leaves before the button is switched off, since this path does not reach the line that
    // switches it on again.
    if (!song || SongUtilities::IsSongUnlock(song)) co_return;
    // Keeps a second tap from spending again while this one is handled.
    _button->interactable = false;
    try {
        if (!_service->TrySpendCurrency(CurrencyType::Coin, SongCoinCost(),
                                        {.ModifySourceTransform = Object(),
                                         .ModifyReason = BoughtWithCoins,
                                         .ModifySourceId = song->IdToString(),
                                         .AutoPlayEffects = true},
                                        {this, &SongCardCoinButton::OnBuySongSuccessful}))
            ToggleTooltip(!IsTooltipInSight());
    } catch (const std::exception& error) {
        app::LogV2::LogError(std::string("Error in TryBuySong: ") + error.what());
    }
    // Stands after the try block, so that a payment, a refusal and a logged exception all lead to
    // a usable button again.
    co_await NextFrame(LifeToken());
    _button->interactable = true;
}

void SongCardCoinButton::OnBuySongSuccessful() {
    // Reached only once the coins are spent; the unlock carries the same reason text as the
    // payment.
    SongUtilities::UnlockSong(_songCard->ConfigSongModel(), player::UNLOCK_METHOD::COIN, BoughtWithCoins, _signalBus);
    analytics::AnalyticsHelper::LogNormalSongPurchase(_songCard->ConfigSongModel()->songName, false, "", false);
    _songCard->PlayUnlockAnimation({});
}

// It also goes by itself, and the next tap must not be without an answer.
bool SongCardCoinButton::IsTooltipInSight() {
    return _isTooltipShowed && *_notEnoughCoinsTooltip && (*_notEnoughCoinsTooltip)->IsShowing();
}

void SongCardCoinButton::ToggleTooltip(bool isActive) {
    auto& tooltip = *_notEnoughCoinsTooltip;
    if (!tooltip) tooltip = navigation::CurrencyTooltip::Make(_resolver);
    if (!tooltip) return;
    // Decided before Setup is given this button as the tooltip's new place. A tap on A shows it at
    // A; a tap on B then passes false, but the parent is not B, so it is shown at B; another tap
    // on B finds it there and hides it.
    const bool isShown = isActive || tooltip->ParentObject() != Object();
    const bool isTutorialDone = player::GlobalService::Instance()->cacheIsTutorialDone;
    tooltip->Setup(Object(), isTutorialDone ? TooltipOrientation::TopToRight : TooltipOrientation::TopToLeft);
    tooltip->SetMessage(Localization::Get("coins.not_enough"), _insufficientCoinColor);
    _signalBus->Fire(player::CurrencyTooltipToggleSignal{isShown});
    isShown ? tooltip->Show() : tooltip->Hide();
    _isTooltipShowed = isShown;
}

}  // namespace songcards
