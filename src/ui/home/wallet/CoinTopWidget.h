// The wallet at the top of a menu: its balance, which counts as it changes, coins that fly in and out, and a bubble.
// A tap offers more coins. Screens put a CoinTopWidgetAdapter where it belongs; that stays empty without a wallet.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Container.h"
#include "engine/sound/AudioClip.h"
#include "player/wallet/CurrencyService.h"
#include "ui/home/Room.h"

namespace engine {
class Button;
class Label;
}  // namespace engine
namespace navigation {
class CurrencyTooltip;
class FlyingPictures;
}  // namespace navigation

namespace home {

class CoinTopWidget : public Component {
public:
    void RefreshCoinDisplay();
    Vector3 GetCoinIconWorldPosition() const { return _coinIcon->Position(); }
    Task<> ToggleTooltipMessage(bool isActive, std::string message, float delay);
    void PlayCoinEffect(const Ref<SceneObject>& from, const Ref<SceneObject>& to, player::CoinEffectType type);

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<CoinTopWidget>& t);

private:
    void OnCurrencyChanged(const player::CurrencyBalanceChangedSignal& signal);
    void OnPlayCoinParticleSignal(const player::PlayCoinEffect& signal);
    void OnCoinParticleCollision(Ref<SceneObject> other);
    void OnClick();
    void Count();
    void ShowAmount(double amount);

    Ref<Button> _topWidgetButton;
    Ref<SceneObject> _coinWidgetContent;  // bounces when coins arrive
    Ref<Label> _coinText;
    Ref<SceneObject> _coinIcon;
    Asset<AudioClip> _coinGainAudioClip, _coinSpendAudioClip;
    float _coinEffectDuration = 4;  // seconds of a flight
    Ref<navigation::FlyingPictures> _coinEffect;
    Vector2 _tooltipPositionOffset;

    Ref<player::CurrencyService> _currencyService;
    Ref<app::SignalBus> _signalBus;
    Ref<Container> _objectResolver;

    double shownAmount = 0;
    Tween _currentCoinTextTween, _scaleTween;
    Ref<navigation::CurrencyTooltip> _tooltip;
};

class CoinTopWidgetAdapter : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<CoinTopWidgetAdapter>& t);

private:
    Ref<SceneObject> _widgetParent;
    Ref<Container> _resolver;
};

}  // namespace home
