// Backgrounds are drawn for one shape of screen and have to cover all others. This scales its object so that the
// pictures on and below it fill what a camera sees:
//
//     scale->mainCam = boardCamera;
//     scale->Scale();
//
// From then on it follows the view, whose shape changes with that of the window.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Camera;
class SpriteRenderer;
}  // namespace engine

namespace navigation {

enum class ScaleToFillRule : int {
    Default = 0,         // covers the view and keeps its shape
    FollowScaleX = 1,    // as wide as the view; what is missing in height is missing at the top
    FollowXFillYUp = 2,  // as wide as the view, as high as it is
    FitXY = 3,           // exactly the view, whatever becomes of its shape
};
void Describe(EnumBuilder<ScaleToFillRule>& e);

class ScaleToFill : public Component {
public:
    Ref<Camera> mainCam;
    std::vector<Ref<SpriteRenderer>> spriteRenderers;  // the first is the measure
    ScaleToFillRule scaleRule = ScaleToFillRule::Default;
    Event<> OnSizeChanged;

    Vector3 min, max;  // around all pictures, in the world, when they were measured
    Vector2 size;
    Vector3 originalScale;
    Ref<SceneObject> trans;  // what is scaled; none until it has been measured
    Vector3 bounds;          // of the first picture, after scaling
    Vector3 minCam, maxCam;
    Vector2 sizeViewPort;

    void SetupDefaultSize();
    void Scale();
    Vector3 GetCurrentScale() const { return Object()->LocalScale(); }

    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ScaleToFill>& t);

private:
    Routine FitAtStart();
    void LowerTo(float depth);  // below the place where the pictures were drawn

    float lowered = 0;
};

// Effects that grow and shrink with such a background.
class ScaleEffectFlowScaleFill : public Component {
public:
    Ref<ScaleToFill> target;
    std::vector<Ref<SceneObject>> scales;

    void OnCreate() override;
    static void Describe(TypeBuilder<ScaleEffectFlowScaleFill>& t);

private:
    void Follow();
};

}  // namespace navigation
