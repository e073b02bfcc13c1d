/*
 * Moves an object to where a point of the camera's viewport lies in the world, plus an offset. The
 * camera is settled once, at creation.
 */
#include "ui/navigation/widgets/layout/TransformAnchor2D.h"

#include "engine/draw/Camera.h"
#include "gameplay/core/ISceneController.h"

namespace navigation {

REGISTER_COMPONENT(TransformAnchor2D);

void TransformAnchor2D::Describe(TypeBuilder<TransformAnchor2D>& t) {
    using A = TransformAnchor2D;
    t.Base<Component>();
    t.Fields<&A::_anchor, &A::_offset, &A::_sceneController>();
    t.Operation<&A::UpdatePosition>();
}

void TransformAnchor2D::OnCreate() {
    if (const auto controller = _sceneController.As<gameplay::ISceneController>()) _camera = controller->GetCamera();
    if (!_camera) _camera = Camera::Main();
}

void TransformAnchor2D::UpdatePosition() {
    // Computed afresh at each call, so a camera that moves afterwards leaves the object behind
    // until the next one.
    if (_camera) Object()->SetPosition(_camera->ViewportToWorld(WithZ(_anchor, 0)).XY() + _offset);
}

}  // namespace navigation
