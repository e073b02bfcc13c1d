// One bar of the rows that answer taps (VFXBackgroundController). It bounces up and back, and on the way takes the
// colour of the song's mood.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Image;
}  // namespace engine
namespace app {
struct Message;
}  // namespace app

namespace gameplay {

class BarVisual : public Component {
public:
    void TriggerBounce(float heightMultiplier);  // in place of one that runs
    void SetBarColorAndOpacity(float currentOpacity);
    void OnMoodColorChange(const app::Message& message);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<BarVisual>& t);

private:
    void Raise(float heightMultiplier, float share);

    float _minBounceDuration = 0.3f;  // seconds
    float _maxBounceDuration = 0.5f;
    Curve _scaleCurve{{0, 0}, {0.2f, 1}, {1, 0}};
    float _minOpacity = 0.3f;
    float _maxOpacity = 1;
    Color _baseColor = Color::White;
    Color _highlightColor = Color::FromBytes(255, 235, 4);

    Vector3 _originalScale;
    Ref<Image> _barImage;
    Tween bouncing;
};

}  // namespace gameplay
