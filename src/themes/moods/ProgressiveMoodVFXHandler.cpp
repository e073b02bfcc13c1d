/*
 * Turns each mood of the song into a choice of effect on four decoration layers. The handler
 * removes its own object when the feature is not in force, fits itself to the camera at the start,
 * and listens for moods while it is enabled. For each mood it looks up four numbers in the feature
 * flag and passes one to each layer, which hides itself or shows a single effect.
 */
#include "themes/moods/ProgressiveMoodVFXHandler.h"

#include "app/registry/OffloadFeaturesManager.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/Camera.h"
#include "gameplay/core/GamePlayCore.h"
#include "themes/core/Indexed.h"

namespace themes {

// From 2 on, the value counts through the list, and one beyond the end takes the last effect: with
// three effects, 2 gives index 0, 4 gives index 2, and 9 gives index 2 as well.
void ProgressiveMoodVFXLayer::TryPlaying(int value) {
    const int count = static_cast<int>(_layerEffects.size());
    if (value < 1) return Object()->SetActive(false);
    ActivateAtIndex(value == 1 ? Random::Int(0, count) : std::min(value - 2, count - 1));
}

void ProgressiveMoodVFXLayer::ActivateAtIndex(int index) {
    // The effect is chosen before the layer is switched on, so a hidden layer does not come back
    // with its former effect.
    ShowOnly(_layerEffects, index);
    Object()->SetActive(true);
}

void ProgressiveMoodVFXLayer::Describe(TypeBuilder<ProgressiveMoodVFXLayer>& t) {
    t.Base<Component>();
    t.Field<&ProgressiveMoodVFXLayer::_layerEffects>();
}
REGISTER_COMPONENT(ProgressiveMoodVFXLayer);

// Without a manager the answer is false, so callers need no check of their own.
bool ProgressiveMoodVFXHandler::IsInForce() {
    const Ref<app::OffloadFeaturesManager> effects = app::Singleton::OffloadFeaturesManager;
    return effects && effects->IsIncludedAndEnabled(app::OffloadFeatureType::ProgressiveMoodVFX);
}

void ProgressiveMoodVFXHandler::OnCreate() {
    if (!IsInForce()) Destroy(Object());
}

void ProgressiveMoodVFXHandler::OnStart() {
    const auto core = gameplay::GamePlayCore::Instance();
    const auto camera = core ? core->cam : Camera::Main();
    if (!camera || !_vfxMainSprite) return;
    // The orthographic size is half the height of the view. With a size of 5 and a sprite 8 units
    // high the factor is 10 / 8 = 1.25.
    const float factor = 2 * camera->orthographicSize / _vfxMainSprite->Size().y;
    Object()->SetLocalScale({factor, factor, 1});
    // The side layer is also stretched by the camera's width over its height, since its effects
    // belong at the edges of the screen.
    _sideLayer->Object()->SetLocalScale({camera->Aspect(), 1, 1});
}

// A mood announced while the handler is disabled is missed, and enabling does not make up for it:
// the layers keep their state until the next mood.
void ProgressiveMoodVFXHandler::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::MoodChange, {this, &ProgressiveMoodVFXHandler::OnMoodChange});
}

void ProgressiveMoodVFXHandler::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::MoodChange, {this, &ProgressiveMoodVFXHandler::OnMoodChange});
}

void ProgressiveMoodVFXHandler::OnMoodChange(const app::Message& message) {
    const auto mood = message.data.Get<int>();
    const auto config = app::Singleton::FeatureConfig()->ProgressiveVFX.Config();
    // Data that is not a number, or a mood without settings, leaves all four layers as they are.
    if (!mood || !config.MoodLevelSettings.Has(*mood)) return;
    const auto shown = config.MoodLevelSettings.Get(*mood);
    _topLayer->TryPlaying(static_cast<int>(shown.topLayerVFX));
    _middleLayer->TryPlaying(static_cast<int>(shown.middleLayerVFX));
    _bottomLayer->TryPlaying(static_cast<int>(shown.bottomLayerVFX));
    _sideLayer->TryPlaying(static_cast<int>(shown.sideLayerVFX));
}

void ProgressiveMoodVFXHandler::Describe(TypeBuilder<ProgressiveMoodVFXHandler>& t) {
    using H = ProgressiveMoodVFXHandler;
    t.Base<Component>();
    t.Fields<&H::_topLayer, &H::_middleLayer, &H::_bottomLayer, &H::_sideLayer, &H::_vfxMainSprite>();
}
REGISTER_COMPONENT(ProgressiveMoodVFXHandler);

}  // namespace themes
