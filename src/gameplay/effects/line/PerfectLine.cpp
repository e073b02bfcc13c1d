/*
 * Colours the hit line by the index in a ChangeSprite message and shows or hides its glow on a
 * signal. Setup stores the tints and applies the first, and later messages choose from that list.
 * Both subscriptions last only while the component is enabled, so OnEnable also reads the glow's
 * present state, which may have changed meanwhile. The seasonal line does no more than set its
 * scale on tablets when it is created.
 */
#include "gameplay/effects/line/PerfectLine.h"

#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/kit/CorHelpers.h"
#include "app/signals/ProjectSignals.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "gameplay/core/GamePlayCore.h"

namespace gameplay {

void PerfectLine::Setup(const Ref<SceneObject>& line, std::vector<Color> tints) {
    if (_animation) _animation->SetEnabled(true);
    _moodChangeColors = std::move(tints);
    // With an empty list even index 0 is out of range, which is how the template's colours
    // survive.
    TakeTint(0);
    if (!line) return;
    for (const auto& child : line->Children()) child->SetParent(Object(), Keep::World);
}

void PerfectLine::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::ChangeSprite, {this, &PerfectLine::OnChangeSprite});
    if (_signalBus) _signalBus->Subscribe<app::VfxToggleSignal>({this, &PerfectLine::OnVfxToggled});
    const auto core = GamePlayCore::Instance();
    // Without a game core to ask, the glow is shown.
    Show(_perfectGlow, !core || core->GetVFXState(app::VfxId::GlowPerfectLine));
}

void PerfectLine::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::ChangeSprite, {this, &PerfectLine::OnChangeSprite});
    if (_signalBus) _signalBus->Unsubscribe<app::VfxToggleSignal>({this, &PerfectLine::OnVfxToggled});
}

// A payload that yields no int becomes -1, which TakeTint ignores.
void PerfectLine::OnChangeSprite(const app::Message& message) { TakeTint(message.data.Get<int>(-1)); }

void PerfectLine::TakeTint(int index) {
    // With three tints, 0 to 2 are valid; any other index keeps the last tint.
    if (index < 0 || index >= std::ssize(_moodChangeColors)) return;
    for (const auto& renderer : _visualRenderers) renderer->color = _moodChangeColors[index];
}

void PerfectLine::OnVfxToggled(const app::VfxToggleSignal& signal) {
    if (signal.VfxId == app::VfxId::GlowPerfectLine) Show(_perfectGlow, signal.IsActive);
}

void PerfectLine::Describe(TypeBuilder<PerfectLine>& t) {
    t.Base<Component>();
    t.Fields<&PerfectLine::_visualRenderers, &PerfectLine::_animation, &PerfectLine::_perfectGlow>();
    t.InjectOptional<&PerfectLine::_signalBus>();
}
REGISTER_COMPONENT(PerfectLine);

void PerfectLineHalloween::OnCreate() {
    if (app::DeviceIdentifier::IsTablet()) Object()->SetLocalScale(Vector3{0.028f, 0.45f, 1});
}

void PerfectLineHalloween::Describe(TypeBuilder<PerfectLineHalloween>& t) {
    t.Base<Component>();
    t.Fields<&PerfectLineHalloween::_spriteRenderer, &PerfectLineHalloween::_animation>();
}
REGISTER_COMPONENT(PerfectLineHalloween);

}  // namespace gameplay
