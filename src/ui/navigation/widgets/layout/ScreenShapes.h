// Single objects that suit themselves to the shape of the screen, most of them once, when they begin.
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

// Smaller on tablets, whose width is three quarters of their height.
class ResizeTablet : public Component {
public:
    static constexpr float TABLET_RATIO = 0.75f;
    float scaleSize = 0.8f;

    void OnStart() override;
    static void Describe(TypeBuilder<ResizeTablet>& t);
};

// A scale of its own for screens wider than 9 to 16, and another for narrower ones.
class ScaleObjectRatio : public Component {
public:
    Vector2 scale3_4{1, 1};
    Vector2 scale9_19{1, 1};

    void OnCreate() override;
    static void Describe(TypeBuilder<ScaleObjectRatio>& t);
};

enum class ScaleType { Width = 0, Height = 1 };
void Describe(EnumBuilder<ScaleType>& e);

// By the canvas of the view stack: always the same share of its height, or a scale for others to use.
class ScaleRectByRatio : public Component {
public:
    static constexpr float NORMAL_WIDTH = 588;

    Vector3 GetScaleVector() const { return _scaleV; }

    void OnCreate() override;
    static void Describe(TypeBuilder<ScaleRectByRatio>& t);

private:
    ScaleType _scaleType = ScaleType::Width;
    float _heighScaleFactor = 1;
    Vector3 _scaleV = Vector3::One;
};

// Two square cells side by side in the grid on its object, whatever its width.
class ResizeItemWithGroup : public Component {
public:
    static constexpr float SPACE = 30;
    void OnStart() override;

private:
    Routine Fit();
};

// The image on its object is always as large as its picture, times a factor for each side.
class ScaleWidthBox : public Component {
public:
    float x = 1;
    float y = 1;

    void OnFrame() override;
    static void Describe(TypeBuilder<ScaleWidthBox>& t);
};

}  // namespace navigation
