// Tells whether a finger that moves across a tile has thrown it the way its arrow points.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/ui/PointerEvents.h"
#include "gameplay/Room.h"

namespace gameplay {

enum class FlickDirection : int { LEFT = 0, RIGHT = 1, UP = 2, DOWN = 3 };
void Describe(EnumBuilder<FlickDirection>& e);
FlickDirection GetNoteDirection(const NoteData& note);
// Of the arrow's looks, and those of its effects.
std::string ToAnimationName(FlickDirection direction);

enum class SwipeResult : int { Undefined = 0, InProgress = 1, Success = 2, WrongDirection = 3 };

class SwipeDetector {
public:
    static constexpr float SWIPE_DISTANCE_SCREEN_CONVERT_RATIO = 50;  // pixels to a unit of the distance

    SwipeDetector() = default;
    SwipeDetector(float minDistance, float toleranceDegrees, Ref<Camera> camera)
        : _mainCamera(std::move(camera)),
          minSwipeDistance(minDistance * SWIPE_DISTANCE_SCREEN_CONVERT_RATIO),
          directionTolerance(toleranceDegrees) {}

    void StartDrag(const PointerEvent& event, FlickDirection wanted);
    SwipeResult ProcessDrag(const PointerEvent& event, FlickDirection wanted);  // starts one where there is none
    SwipeResult EvaluateSwipe(const PointerEvent& event) const;  // short ways are not judged, wherever they lead
    void EndDrag() { isDragging = false; }

    bool IsCurrentlyDragging() const { return isDragging; }
    Vector2 FlickStartScreenPosition() const { return flickStartScreenPosition; }
    Vector3 FlickStartWorldPosition() const;

    static Vector2 GetDirectionVector(FlickDirection direction);

private:
    Ref<Camera> _mainCamera;
    float minSwipeDistance = SWIPE_DISTANCE_SCREEN_CONVERT_RATIO;  // pixels
    float directionTolerance = 90;
    bool isDragging = false;
    Vector2 flickStartScreenPosition;
    Vector2 _requiredFlickDirection;
};

}  // namespace gameplay
