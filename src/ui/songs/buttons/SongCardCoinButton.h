// The price of a locked song, in coins of the wallet. A tap pays and opens the song within one frame; with too few
// coins it says so, here and at the wallet.
#pragma once
#include "engine/base/Color.h"
#include "engine/scene/Container.h"
#include "player/wallet/CurrencyService.h"
#include "ui/songs/buttons/ButtonPlaySongCard.h"

namespace engine {
class Label;
}
namespace navigation {
class CurrencyTooltip;
class VisualState;
}  // namespace navigation

namespace songcards {

class SongCardCoinButton : public ButtonPlaySongCard {
public:
    void UpdateCoinCost();
    void OnBuyWithCoinClicked() { TryBuySong(); }
    void ToggleTooltip(bool isActive);

    void SetSate(int, const Value&) override { UpdateCoinCost(); }
    void OnCreate() override;
    static void Describe(TypeBuilder<SongCardCoinButton>& t);

private:
    Task<> TryBuySong();
    void OnBuySongSuccessful();
    static bool IsTooltipInSight();

    Ref<Label> _coinCostText;
    Ref<navigation::VisualState> _buttonVS;            // 1 until the tutorial is done; may be none
    Ref<navigation::VisualState> _buttonBackgroundVS;  // 1 while the coins are too few
    Color _insufficientCoinColor{1, 0.6f, 0.6f, 1};

    Ref<app::SignalBus> _signalBus;
    Ref<player::CurrencyService> _service;
    Ref<Container> _resolver;

    // One bubble for all cards.
    static inline Static<Ref<navigation::CurrencyTooltip>> _notEnoughCoinsTooltip;
    static inline Static<bool> _isTooltipShowed{false};
};

}  // namespace songcards
