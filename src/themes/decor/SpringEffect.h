// Elements of a canvas that swell and take a colour where fingers are near, and ease back afterwards. The manager
// gathers the fingers of each frame; an element runs only from a press until it is at rest again. None is ever moved.
#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class Camera;
class Image;
class RectTransform;
}  // namespace engine

namespace themes {

class SpringyObjectEffect;

class SpringEffectManager : public Component {
public:
    static constexpr int LeftArrow = 0x40000050, RightArrow = 0x4000004F;  // as Touches numbers keys

    Ref<Camera> uiCamera;         // else the board's
    float contagionRadius = 100;  // how far a finger reaches, in units of the canvas
    std::vector<int> keysToApplyForce;
    std::vector<Ref<SceneObject>> positionsToApplyForce;  // where each of those keys presses
    Ref<RectTransform> canvasRectTransform;

    std::vector<Vector2> ActiveForceCenters;  // of this frame, on the canvas
    bool IsForceActive = false;

    void AddScreenPositionToForceCenters(Vector2 screenPoint);  // nothing for one beside the canvas
    void TriggerPosition(int key);
    void TriggerPositionLeft() { TriggerPosition(LeftArrow); }
    void TriggerPositionRight() { TriggerPosition(RightArrow); }

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<SpringEffectManager>& t);

private:
    Ref<SceneObject> PositionOf(int key) const;
    void PressAt(const Ref<SceneObject>& place);
    bool HasCamera() const;

    std::vector<Ref<SpringyObjectEffect>> _managedSpringyObjects;
};

class SpringyObjectEffect : public Component {
public:
    // Each press draws a size between these two, and a colour.
    Vector3 minScaleAtMaxPress = Vector3::One;
    Vector3 maxScaleAtMaxPress{1.2f, 1.2f, 1.2f};
    Gradient colorGradientAtMaxPress;
    float springStiffness = 200;       // a twentieth of it is the share of the way that it goes in a second
    Curve scaleMapping, colorMapping;  // from how near the finger is to how much of them is taken
    float maxAllowedDeltaTime = 0.0333f;

    void SetManager(const Ref<SpringEffectManager>& manager) { _myManager = manager; }
    void ClearManager() { _myManager = nullptr; }

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<SpringyObjectEffect>& t);

private:
    std::optional<float> Pressure() const;  // 1 right under a finger; none out of reach

    Ref<SpringEffectManager> _myManager;
    Ref<Image> _image;
    Vector2 _originalLocalPosition;
    Vector3 _originalLocalScale;
    Color _originalColor;
    std::optional<Vector3> _sampledTargetScale;
    std::optional<Color> _sampledTargetColor;
};

}  // namespace themes
