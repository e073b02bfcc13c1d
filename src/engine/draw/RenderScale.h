// Lets a device that is too slow draw fewer pixels: the picture is drawn at a share of its width and height, and
// stretched when it is shown. Sizes and touches everywhere stay those of the whole picture.
#pragma once
#include "engine/base/Static.h"
#include "engine/base/Vector.h"

namespace engine {

class RenderScale {
public:
    static Vector2 Current() { return *scale; }
    static void Set(Vector2 share);  // each up to 1

private:
    static inline Static<Vector2> scale{Vector2::One};
};

// What the last frame cost, in milliseconds, without the wait for the display. 0 where nothing was measured: in runs
// that nobody sees, for frames that loaded a scene or showed nothing new, and so far for the graphics card.
struct FrameTiming {
    double cpuFrameTime = 0;
    double gpuFrameTime = 0;

    static FrameTiming& Latest();
};

}  // namespace engine
