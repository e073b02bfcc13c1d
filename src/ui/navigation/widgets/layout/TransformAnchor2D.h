// Pins an object of the world to a point of the camera's picture, each time it is enabled.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Camera;
}

namespace navigation {

class TransformAnchor2D : public Component {
public:
    Vector2 Anchor() const { return _anchor; }
    Vector2 Offset() const { return _offset; }
    // They count from the next UpdatePosition on.
    void SetAnchor(Vector2 anchor) { _anchor = anchor; }
    void SetOffset(Vector2 offset) { _offset = offset; }
    void UpdatePosition();

    void OnCreate() override;
    void OnEnable() override { UpdatePosition(); }
    static void Describe(TypeBuilder<TransformAnchor2D>& t);

private:
    Vector2 _anchor;                  // 0..1 from the lower left
    Vector2 _offset;                  // units
    Ref<Component> _sceneController;  // an ISceneController; without its camera the main one counts
    Ref<Camera> _camera;
};

}  // namespace navigation
