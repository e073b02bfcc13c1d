// Shakes what a camera shows without moving the camera. It sits on an empty child of the camera, whose local place and
// turn about z are added to the camera's when the world is drawn, and only then: fingers and code find everything where
// it was. What hangs on the camera stands still, as it would if the camera itself moved.
#pragma once
#include "engine/scene/Component.h"

namespace engine {

class Camera;

class CameraOffset : public Component {
public:
    // From the world to the world as the camera's offsets show it; none while they all rest.
    static std::optional<Affine> Of(const Camera& camera);
    static void Describe(TypeBuilder<CameraOffset>& t) { t.Base<Component>(); }
};

}  // namespace engine
