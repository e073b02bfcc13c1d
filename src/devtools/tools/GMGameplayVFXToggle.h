// Switches single effects of the play on and off. Each change goes out as a VfxToggleSignal; the board is given all
// states with each change, and a second after its scene has been asked for.
#pragma once
#include "app/MessageBus.h"
#include "app/signals/ProjectSignals.h"
#include "devtools/Room.h"
#include "engine/ui/Toggle.h"

namespace app {
class SignalBus;
}

namespace devtools {

struct EffectToggle {
    Ref<Toggle> toggle;
    std::vector<app::VfxId> ids;
    static void Describe(TypeBuilder<EffectToggle>& t);
};

class GMGameplayVFXToggle : public Component {
public:
    std::vector<EffectToggle> _toggleMap;

    void FireAllSignals();

    void OnCreate() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<GMGameplayVFXToggle>& t);

private:
    void Switch(const std::vector<app::VfxId>& ids, bool isOn);
    void OnChangeScene(const app::Message& message);
    Routine TellBoardSoon();
    void TellBoard();

    Ref<app::SignalBus> _signalBus;
    Subscriptions _listeners;
    std::map<app::VfxId, bool> _vfxStates;
};

}  // namespace devtools
