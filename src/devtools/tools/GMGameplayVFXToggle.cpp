/*
 * Keeps an on/off state for each effect id in _vfxStates and carries it to the signal's listeners
 * and to the board. A toggle changes its ids through Switch, which updates the states before
 * passing them on. TellBoard repeats them all once a board exists, since a new one has not heard
 * the earlier switches.
 */
#include "devtools/tools/GMGameplayVFXToggle.h"

#include "app/SignalBus.h"
#include "gameplay/core/GamePlayCore.h"
#include "ui/navigation/SceneManager.h"

namespace devtools {

REGISTER_COMPONENT(GMGameplayVFXToggle);

void EffectToggle::Describe(TypeBuilder<EffectToggle>& t) { t.Fields<&EffectToggle::toggle, &EffectToggle::ids>(); }

void GMGameplayVFXToggle::Describe(TypeBuilder<GMGameplayVFXToggle>& t) {
    t.Base<Component>();
    t.Field<&GMGameplayVFXToggle::_toggleMap>();
    t.Inject<&GMGameplayVFXToggle::_signalBus>();
}

void GMGameplayVFXToggle::OnCreate() {
    for (const auto& each : _toggleMap) {
        // An id that stands in several entries is stored once, and one without a toggle still gets
        // its state, which is on.
        for (const auto id : each.ids) _vfxStates.try_emplace(id, true);
        if (!each.toggle || each.ids.empty()) continue;
        _listeners.Add(each.toggle->OnChanged.Add(this, [this, ids = each.ids](bool isOn) { Switch(ids, isOn); }));
        each.toggle->SetQuiet(_vfxStates[each.ids.front()]);
    }
    app::MessageBus::Subscribe(app::MessageBusType::OnChangeScene, {this, &GMGameplayVFXToggle::OnChangeScene});
    // The tool may be created when the play is already open, and its scene change has then gone
    // by.
    if (navigation::SceneManager::Instance()->CurrentScene == navigation::Scenes::GamePlay) TellBoard();
}

void GMGameplayVFXToggle::OnDestroy() {
    _listeners.End();
    app::MessageBus::Unsubscribe(app::MessageBusType::OnChangeScene, {this, &GMGameplayVFXToggle::OnChangeScene});
}

void GMGameplayVFXToggle::Switch(const std::vector<app::VfxId>& ids, bool isOn) {
    for (const auto id : ids) _vfxStates[id] = isOn;
    // Without a board the change stays in _vfxStates until TellBoard hands it over.
    if (const auto core = gameplay::GamePlayCore::Instance()) core->VFXStates = _vfxStates;
    for (const auto id : ids) _signalBus->Fire(app::VfxToggleSignal{id, isOn});
}

void GMGameplayVFXToggle::FireAllSignals() {
    // An id without a state counts as on. The check with contains comes first because operator[]
    // would add it as off.
    for (const auto& each : _toggleMap)
        for (const auto id : each.ids)
            _signalBus->Fire(app::VfxToggleSignal{id, !_vfxStates.contains(id) || _vfxStates[id]});
}

void GMGameplayVFXToggle::OnChangeScene(const app::Message& message) {
    const auto scene = message.data.Get<navigation::Scenes>();
    if (scene && *scene == navigation::Scenes::GamePlay) RunRoutine(TellBoardSoon());
}

Routine GMGameplayVFXToggle::TellBoardSoon() {
    co_await Seconds(1);
    TellBoard();
}

void GMGameplayVFXToggle::TellBoard() {
    const auto core = gameplay::GamePlayCore::Instance();
    if (!core) return;
    FireAllSignals();
    core->VFXStates = _vfxStates;
}

}  // namespace devtools
