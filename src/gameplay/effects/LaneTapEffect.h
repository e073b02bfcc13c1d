// The light that a finger brings to its lane: it rises from the line between two thin borders, and fades again.
#pragma once
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class LaneTapEffect : public Component {
public:
    void PlayEffect();
    void StopEffect();  // in a moment
    void SetSize(float width);
    void SetPosition(Vector3 place) { Object()->SetPosition(place); }
    void SetYPosition(float y);
    static void Describe(TypeBuilder<LaneTapEffect>& t);

private:
    struct Look {
        float borderWidth, borderAlpha, height, alpha;
    };
    void ChangeTo(const Look& look, float delay, Ease ease);

    Ref<SpriteRenderer> _mainSpriteRenderer;
    Ref<SpriteRenderer> _leftBorder, _rightBorder;
    float _scaleXBorder = 0.07f;
    float _opacityBorder = 0.5f;
    float _timeEffect = 0.05f;
};

}  // namespace gameplay
