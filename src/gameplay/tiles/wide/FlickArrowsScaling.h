// Places and scales the arrows of a wide flick, which hang on its object: by the kind of screen, or after a sprite.
#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/Room.h"

namespace gameplay {

class FlickArrowsScaling : public Component {
public:
    void Setup();
    void Reset();  // as it was made

    void OnCreate() override { _originalPosition = Object()->LocalPosition(); }
    static void Describe(TypeBuilder<FlickArrowsScaling>& t);

private:
    float _phoneFlickArrowsY = 1.9f;
    float _phoneFlickArrowsScaleFactor = 0.9f;
    float _tabletFlickArrowsY = 2.75f;
    float _tabletFlickArrowsScaleFactor = 1.3f;
    bool _enableAdaptiveScaling = false;  // to the middle of this sprite, and as large as it is drawn
    Ref<SpriteRenderer> _mainSpriteRenderer;
    Vector3 _originalPosition;
};

}  // namespace gameplay
