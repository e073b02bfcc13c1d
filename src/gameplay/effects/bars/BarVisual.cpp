/*
 * Scales one bar up and back and tints its image to match. TriggerBounce runs a tween whose steps
 * go through Raise, which sets height and opacity from a single share between 0 and 1. A mood
 * message only stores the highlight colour, which shows from the next repaint on.
 */
#include "gameplay/effects/bars/BarVisual.h"

#include "app/Message.h"
#include "app/MessageBus.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"

namespace gameplay {

void BarVisual::OnCreate() {
    // Every bounce scales from this size, so it is read before any can run.
    _originalScale = Object()->LocalScale();
    _barImage = GetComponent<Image>();
    if (_barImage) return SetBarColorAndOpacity(_minOpacity);
    Log::Error("BarVisual needs an Image: " + Object()->Path());
    SetEnabled(false);
}

void BarVisual::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::MoodColorChange, {this, &BarVisual::OnMoodColorChange});
}

void BarVisual::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::MoodColorChange, {this, &BarVisual::OnMoodColorChange});
}

void BarVisual::OnMoodColorChange(const app::Message& message) {
    _highlightColor = message.data.Get<Color>(_highlightColor);
}

void BarVisual::SetBarColorAndOpacity(float currentOpacity) {
    // Opacity is also the blend: at 0.3 the colour is 30% of the way from base to highlight.
    if (_barImage) _barImage->color = Lerp(_baseColor, _highlightColor, currentOpacity).WithAlpha(currentOpacity);
}

void BarVisual::TriggerBounce(float heightMultiplier) {
    bouncing.Kill();
    const auto step = [this, heightMultiplier](double done) {
        // At the end the share is 0 whatever the curve gives, so the bar lands exactly on its
        // resting size.
        Raise(heightMultiplier, done < 1 ? Clamp01(_scaleCurve.At(static_cast<float>(done))) : 0);
    };
    bouncing = TweenValue(this, 0, 1, Random::Float(_minBounceDuration, _maxBounceDuration), step).With(Ease::Linear);
}

void BarVisual::Raise(float heightMultiplier, float share) {
    Object()->SetLocalScale(_originalScale * Vector3{1, Lerp(1.0f, heightMultiplier, share), 1});
    SetBarColorAndOpacity(Lerp(_minOpacity, _maxOpacity, share));
}

void BarVisual::Describe(TypeBuilder<BarVisual>& t) {
    using B = BarVisual;
    t.Base<Component>();
    t.Fields<&B::_minBounceDuration, &B::_maxBounceDuration, &B::_scaleCurve, &B::_minOpacity, &B::_maxOpacity,
             &B::_baseColor, &B::_highlightColor>();
}
REGISTER_COMPONENT(BarVisual);

}  // namespace gameplay
