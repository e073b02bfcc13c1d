// Two looks of the PerfectArea: the line with its glow, which takes the tint of each background as that comes, and the
// line of one season, whose pictures the area changes.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ClipPlayer;
class SpriteRenderer;
}  // namespace engine
namespace app {
class SignalBus;
struct Message;
struct VfxToggleSignal;
}  // namespace app

namespace gameplay {

class PerfectLine : public Component {
public:
    // Takes over the children of the theme's line. Without tints it keeps the colours of its template.
    void Setup(const Ref<SceneObject>& line, std::vector<Color> tints);

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<PerfectLine>& t);

private:
    void TakeTint(int index);
    void OnChangeSprite(const app::Message& message);
    void OnVfxToggled(const app::VfxToggleSignal& signal);

    std::vector<Ref<SpriteRenderer>> _visualRenderers;
    Ref<ClipPlayer> _animation;
    Ref<SceneObject> _perfectGlow;
    Ref<app::SignalBus> _signalBus;
    std::vector<Color> _moodChangeColors;
};

// Wider on wide screens.
class PerfectLineHalloween : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<PerfectLineHalloween>& t);

private:
    Ref<SpriteRenderer> _spriteRenderer;
    Ref<ClipPlayer> _animation;
};

}  // namespace gameplay
