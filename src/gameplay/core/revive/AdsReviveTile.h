// The tile by which a lost run goes on for a video. It stands on the line where the tile waits that comes next, and
// burns down while the player may decide.
#pragma once
#include "engine/base/Event.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Button;
class Image;
}  // namespace engine
namespace app {
class SignalBus;
}

namespace gameplay {

class AdsReviveTile : public Component {
public:
    void ToggleActiveState(bool active) { Object()->SetActive(active); }
    void UpdateTileVisuals(const Asset<Sprite>& sprite);
    void UpdateTileSize(Vector2 size);
    void SetPosition(Vector2 place);  // in the world
    void SetTimerFillAmount(float fill);
    void SetButtonClickCallback(const Handler<void()>& callback);  // never twice

    // From the full time; tells everybody in each frame, and at the end that the time is over.
    void StartReviveCountdown();
    void StopCountdown();
    void ReviveTimeOut();
    void UpdateReviveTime(float delta) { _reviveTime += delta; }

    void OnDisable() override { StopCountdown(); }
    static void Describe(TypeBuilder<AdsReviveTile>& t);

private:
    Routine CountDown(float length);

    Ref<Button> _reviveButton;
    Ref<Image> _mainSprite;
    Ref<Image> _timerSprite;  // fills around
    Ref<app::SignalBus> _signalBus;
    RoutineHandle counting;
    float _reviveTime = 5;  // seconds left
};

}  // namespace gameplay
