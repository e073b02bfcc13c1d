// Single objects that suit themselves to the shape of the screen, once, when they begin.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class RectTransform;
class SpriteRenderer;
}  // namespace engine

namespace navigation {

// As wide as a tile.
class ScaleFitTile : public Component {
public:
    Ref<SpriteRenderer> Target;
    float Width = 1;
    float WidthRatio = 1;

    void OnStart() override;
    static void Describe(TypeBuilder<ScaleFitTile>& t);
};

// A scale of its own for each common shape of screen, width to height.
class ScaleObjectByScreen : public Component {
public:
    Vector3 vec_9_16 = Vector3::One;
    Vector3 vec_9_18 = Vector3::One;
    Vector3 vec_3_4 = Vector3::One;
    Vector3 vec_2_3 = Vector3::One;
    Vector3 vec_9_19 = Vector3::One;
    bool useFullScale = false;  // off: only narrow screens change anything, and take that of 9 to 18

    void OnStart() override;
    static void Describe(TypeBuilder<ScaleObjectByScreen>& t);
};

// A panel that was made for 9 to 16 and is higher on narrower screens.
class AutoScaleNUIPanel : public Component {
public:
    Ref<RectTransform> panel;  // its own where none is named

    void OnCreate() override;
    static void Describe(TypeBuilder<AutoScaleNUIPanel>& t);
};

}  // namespace navigation
