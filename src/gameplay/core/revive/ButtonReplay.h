// Begins the song anew instead of going on with a lost run.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Button;
}
namespace app {
class SignalBus;
}

namespace gameplay {

class GamePlayCore;

class ButtonReplay : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<ButtonReplay>& t);

private:
    void OnClick();
    void Replay();

    float _delayBeforeSignal = 0.3f;  // seconds
    Ref<Button> _button;
    Ref<app::SignalBus> _signalBus;
    Ref<GamePlayCore> _gameplayCore;
};

}  // namespace gameplay
