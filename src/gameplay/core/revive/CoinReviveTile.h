// Goes on with a lost run for coins, beside the tile that does it for a video. It is there only where the game is
// played with coins; without a wallet, or with too few in it, it shows its price and cannot be paid.
#pragma once
#include "config/flags/EventFlags.h"
#include "engine/motion/After.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Button;
class CanvasGroup;
class Container;
class Image;
class Label;
}  // namespace engine
namespace app {
class SignalBus;
struct ReviveTimeCountdownSignal;
struct RevivePurchasedWithCoinsSignal;
}  // namespace app
namespace navigation {
class VisualState;
}
namespace player {
class CurrencyService;
}

namespace gameplay {

class GamePlayCore;

class CoinReviveTile : public Component {
public:
    static constexpr const char* CURRENCY_MODIFY_REASON = "revive_with_coin";
    static constexpr const char* REVIVE_TYPE = "coin";

    void UpdateVisuals();
    int CalculateRevivePrice() const;
    void OnButtonReviveWithCoinsClicked();
    void OnRevivePurchasedWithCoins(const app::RevivePurchasedWithCoinsSignal& signal);
    void OnReviveTimeCountdown(const app::ReviveTimeCountdownSignal& signal);

    void OnCreate() override;
    static void Describe(TypeBuilder<CoinReviveTile>& t);

private:
    void GoOn();

    Ref<CanvasGroup> _mainCanvasGroup;
    Ref<Button> _reviveButton;
    Ref<Image> _timerSprite;
    Ref<Label> _coinText;
    Ref<navigation::VisualState> _uiEffect;  // 0 grey, 1 coloured
    Color _insufficientCoinColor{0.886f, 0.271f, 0.271f};
    Color _sufficientCoinColor = Color::White;
    float _inactiveTileAlpha = 0.5f;
    int _minPrice = 50;
    int _maxPrice = 120;
    float _priceCurveValue = 2;  // above 1 the price rises late in the song

    Ref<app::SignalBus> _signalBus;
    Ref<GamePlayCore> _gameplayCore;
    Ref<Container> _resolver;
    Ref<player::CurrencyService> _currencyService;
    config::CurrencyConfig _currencyFeature;
    int _revivePrice = 0;
    bool _isRevivePurchased = false;  // and the run has yet to go on
    DelayedCall goingOn;
};

}  // namespace gameplay
