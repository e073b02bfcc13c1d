// The gameplay scene, as themes and effects see it.
#pragma once
#include "gameplay/Room.h"

namespace engine {
class Camera;
}

namespace gameplay {

class ISceneController {
public:
    virtual ~ISceneController() = default;
    virtual Ref<Camera> GetCamera() const = 0;
};

}  // namespace gameplay
