// A component that works out where its object lies, as the rectangles of screen elements do.
#pragma once
#include "engine/base/Vector.h"

namespace engine {

class SceneObject;

class Placer {
public:
    // Somebody asks for the object's place, and something here or above has changed since the last time: time to
    // Put it there.
    virtual void Place() = 0;
    // Somebody has set the object's own position: what led to the old one has to follow.
    virtual void Placed(Vector2 localPosition) = 0;

protected:
    ~Placer() = default;
    static void Put(const SceneObject& object, Vector2 localPosition);
    // The place has to be worked out anew, and those of all objects below.
    static void Changed(SceneObject& object);
};

}  // namespace engine
