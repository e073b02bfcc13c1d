// Four layers of decoration over any theme, which grow richer as the song builds: the feature flag ProgressiveVFX tells
// for each mood what each layer shows. An optional effect (OffloadFeaturesInstantiator); while it is in force, mood
// objects and the chorus stand aside.
#pragma once
#include "app/MessageBus.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace themes {

class ProgressiveMoodVFXLayer : public Component {
public:
    std::vector<Ref<SceneObject>> _layerEffects;  // in the order of the layer's enumeration, from its value 2 on

    void TryPlaying(int value);  // 0 hides the layer, 1 shows any of its effects
    void ActivateAtIndex(int index);
    static void Describe(TypeBuilder<ProgressiveMoodVFXLayer>& t);
};

class ProgressiveMoodVFXHandler : public Component {
public:
    static bool IsInForce();

    Ref<ProgressiveMoodVFXLayer> _topLayer, _middleLayer, _bottomLayer, _sideLayer;
    Asset<Sprite> _vfxMainSprite;  // is scaled to the height of the screen, and all else with it

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ProgressiveMoodVFXHandler>& t);

private:
    void OnMoodChange(const app::Message& message);
};

}  // namespace themes
