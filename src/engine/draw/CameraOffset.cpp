/*
 * Adds up the local shifts and z turns of a camera's active offset children and answers the
 * opposite motion for the world.
 */
#include "engine/draw/CameraOffset.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Scenes.h"

namespace engine {

std::optional<Affine> CameraOffset::Of(const Camera& camera) {
    Vector2 shift;
    float turn = 0;
    for (const auto& offset : Scenes::FindAll<CameraOffset>(false)) {
        if (!offset->IsActiveAndEnabled() || offset->Object()->Parent() != camera.Object()) continue;
        shift += offset->Object()->LocalPosition().XY();
        turn += offset->Object()->LocalRotation().z;
    }
    if (shift == Vector2::Zero && turn == 0) return {};
    const Vector2 middle = camera.Object()->Position().XY();
    Affine shaken(Rotate({1, 0}, -turn), Rotate({0, 1}, -turn), {});
    // The point middle + shift lands on middle: unturned, a shift of (1, 0) moves the world by
    // (-1, 0).
    shaken.origin = middle - shaken.Direction(middle + shift);
    return shaken;
}
REGISTER_COMPONENT(CameraOffset);

}  // namespace engine
