// The PerfectArea as a band on a canvas in the world. It lights up at each hit, the more the better the hit was, and
// stays lit while a tile is held.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"
#include "gameplay/core/HitPrecision.h"

namespace engine {
class Canvas;
class CanvasGroup;
class Element;
class RectTransform;
}  // namespace engine
namespace app {
struct Message;
}

namespace gameplay {

class PerfectZone : public Component {
public:
    void Setup(const std::vector<Asset<Sprite>>& moodChangeBgs);

    void OnEnable() override { Listen(true); }
    void OnStart() override;
    void OnDisable() override { Listen(false); }
    static void Describe(TypeBuilder<PerfectZone>& t);

private:
    void Listen(bool on);
    void OnChangeSprite(const app::Message& message);
    void OnTilePressed(const OnTileHit_PointerDownArgs& args);
    void OnTileCompleted(const Ref<TileBase>& tile);
    void OnGameStart(int loop);
    void FadeToRest();

    Ref<RectTransform> _rectTransform;  // the band; its scale spreads it over the lanes
    Ref<Canvas> _mainCanvas;
    Ref<CanvasGroup> _canvasGroup;
    std::vector<Ref<Element>> _moodChangeVisuals;
    Ref<Element> _stillTextImage;
    Ref<SceneObject> _textEffect;  // until play begins
    float _textAlphaOnGameplay = 0;
    Dictionary<HitPrecision, float> _precisionBasedAlpha;
    float _restingAlpha = 0.4f;
    float _fadeDuration = 0.3f;  // seconds

    Tween _fadeTween;
    std::vector<Color> _moodChangeColors;
};

}  // namespace gameplay
