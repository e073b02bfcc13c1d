// Offers to go on with a lost run: a tile that burns down on the line, in the lane that comes next, and a ring that
// counts. A touch on the tile shows a video, one beside it takes from the time, and when the ring has run out the song
// ends. The lose processes open it and learn of the answer; it hears of everything else by signals.
// Template "gameplay/revive", to be hung under the board's camera.
#pragma once
#include "engine/base/Event.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Animator;
class Button;
class Camera;
class Canvas;
class ParticleSystem;
class RectTransform;
}  // namespace engine
namespace app {
class SignalBus;
struct CameraLoseProgressCompleteSignal;
struct Message;
struct PlayerFailSignal;
struct ReviveContinueSignal;
struct ReviveSignal;
struct ReviveTimeCountdownSignal;
struct ReviveTimeOutSignal;
struct ShowReviveAdsPopupSignal;
struct TilesetAppliedSignal;
}  // namespace app
namespace navigation {
class VisualState;
}
namespace player {
struct CurrencyBalanceChangedSignal;
}

namespace gameplay {

class AdsReviveTile;
class CoinReviveTile;
class CountdownRing;
class GamePlayCore;
class TileBase;
class TileStart;

enum class ReviveScreenState : int {
    Idle = 0,
    CountDown = 1,
    WaitRewardAds = 2,  // a video was asked for; the time stands still until it has failed or the player comes back
};
enum class ReviveIntroType : int { IntroV1 = 0, IntroV2 = 1, IntroV3 = 2 };
void Describe(EnumBuilder<ReviveIntroType>& e);

class ReviveScreenUI : public Component {
public:
    static constexpr int REVIVE_WITH_ADS_VISUAL_STATE_INDEX = 0;
    static constexpr int REVIVE_WITH_COIN_VISUAL_STATE_INDEX = 1;
    static constexpr int MASCOT_CENTER_VISUAL_STATE_INDEX = 5;

    ReviveScreenState State() const { return _screenState; }
    static bool IsUsingReviveWithCoins();
    void ShowReviveContent(bool show);
    void ResetReviveUIState();
    void SetupButtonReplay();
    void ShowReplayButtonWithDelay(float seconds);
    void UpdateReviveTileSprite(const Asset<Sprite>& sprite);

    // Bound in data.
    void OnIntroAnimationFinished();
    void EventTrigger_OnBackgroundClick();
    void OnClickEnd();  // no, thanks

    void OnButtonReviveAdsClicked();
    void OnclickButtonReplay();

    void OnStart() override;
    static void Describe(TypeBuilder<ReviveScreenUI>& t);

private:
    void Listen();
    void OnPlayerFail(const app::PlayerFailSignal& signal);
    void OnTilesetApplied(const app::TilesetAppliedSignal& signal);
    void OnCameraLoseProgressComplete(const app::CameraLoseProgressCompleteSignal& signal);
    void OnShowReviveAdsPopup(const app::ShowReviveAdsPopupSignal& signal);
    void OnReviveTimeCountdown(const app::ReviveTimeCountdownSignal& signal);
    void OnReviveTimeOut(const app::ReviveTimeOutSignal& signal);
    void OnRevive(const app::ReviveSignal& signal);
    void OnReviveContinue(const app::ReviveContinueSignal& signal);
    void OnCoinBalanceChanged(const player::CurrencyBalanceChangedSignal& signal);
    void OnVideoFailed(const app::Message& message);

    Routine FitTileTo(Ref<TileStart> tileStart);
    void PlaceReviveTile();
    void PlaceAtLine(const Ref<SceneObject>& object);
    void PlayIdle();
    void LogChoice(const std::string& option) const;

    ReviveIntroType reviveIntroType{};
    Ref<Canvas> _reviveSreenCanvas;
    Ref<Animator> _animator;
    Ref<navigation::VisualState> _reviveContentVisualState;
    Ref<SceneObject> _reviveBackground;
    Ref<Button> _buttonReplay;
    Ref<ParticleSystem> _onLoseParticle;
    Ref<ParticleSystem> _onReviveParticle;
    Ref<navigation::VisualState> _mascotAreaVS;  // points at one of the lanes
    Ref<SceneObject> _mascotObject;
    Ref<SceneObject> _lightObject;
    Ref<CountdownRing> _ring;

    Ref<app::SignalBus> _signalBus;
    Ref<GamePlayCore> _gameplayCore;

    Ref<AdsReviveTile> _adsReviveTile;
    Ref<CoinReviveTile> _coinReviveTile;
    Ref<Camera> _mainCamera;
    Ref<RectTransform> _canvasRect;
    ReviveScreenState _screenState = ReviveScreenState::Idle;
    Ref<TileBase> _cacheLowestTile;
    std::string introTrigger;
    Callback<> OnReviveTimeOutTrigger;
    Callback<> OnClickReviveAdsTrigger;
    int _countReplay = 0;  // since the scene was loaded
};

}  // namespace gameplay
