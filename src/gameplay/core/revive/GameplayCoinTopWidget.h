// The wallet over the board, seen only while a revive is offered. Coins that pay for one fly to its tile, and the song
// goes on when they have arrived.
#pragma once
#include "engine/scene/Container.h"
#include "engine/sound/AudioClip.h"
#include "gameplay/Room.h"
#include "player/wallet/CurrencyService.h"

namespace engine {
class CanvasGroup;
class Label;
}  // namespace engine
namespace navigation {
class FlyingPictures;
}

namespace gameplay {

class GameplayCoinTopWidget : public Component {
public:
    void ToggleContent(bool isShow);
    void UpdateCoinDisplays();
    void PlayCoinEffect(const Ref<SceneObject>& endTargetTransform);
    void PlayCoinTextTween(int from, int to);

    void OnCreate() override;
    static void Describe(TypeBuilder<GameplayCoinTopWidget>& t);

private:
    void OnCurrencyChanged(const player::CurrencyBalanceChangedSignal& signal);

    Ref<CanvasGroup> _mainCanvasGroup;
    Ref<Label> _coinText;
    float _coinSpendEffectDuration = 3;  // seconds
    Ref<navigation::FlyingPictures> _coinSpendEffectSystem;
    Ref<SceneObject> _coinIconTransform;
    Asset<AudioClip> _coinSpendAudioClip;

    Ref<app::SignalBus> _signalBus;
    Ref<player::CurrencyService> _currencyService;
    int _currentCoinAmount = 0;
};

}  // namespace gameplay
