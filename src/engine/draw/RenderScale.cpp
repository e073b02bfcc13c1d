#include "engine/draw/RenderScale.h"

#include "engine/draw/Screen.h"

namespace engine {

void RenderScale::Set(Vector2 share) {
    const bool wasWhole = Current() == Vector2::One;
    scale = Vector2{Clamp(share.x, 0.01f, 1), Clamp(share.y, 0.01f, 1)};
    if (wasWhole != (Current() == Vector2::One)) Screen::Resize();  // only a whole picture is drawn into the window
}

namespace {
Static<FrameTiming> latestTiming;
}

FrameTiming& FrameTiming::Latest() { return *latestTiming; }

}  // namespace engine
