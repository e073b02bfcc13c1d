// Tells whether a finger that moves across a tile has thrown it the way its arrow points.
#pragma once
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
    SwipeDetector(float minDistance, float toleranceDegrees)
        : minSwipeDistance(minDistance * SWIPE_DISTANCE_SCREEN_CONVERT_RATIO), directionTolerance(toleranceDegrees) {}

    void StartDrag(Vector2 screen) { start = screen; }
    // Short ways are not judged, wherever they lead.
    SwipeResult ProcessDrag(Vector2 screen, FlickDirection wanted) const;
    Vector2 FlickStartScreenPosition() const { return start; }

    static Vector2 GetDirectionVector(FlickDirection direction);

private:
    float minSwipeDistance = SWIPE_DISTANCE_SCREEN_CONVERT_RATIO;  // pixels
    float directionTolerance = 90;
    Vector2 start;
};

}  // namespace gameplay
