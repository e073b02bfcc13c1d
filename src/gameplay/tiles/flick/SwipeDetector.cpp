#include "gameplay/tiles/flick/SwipeDetector.h"

namespace gameplay {

void Describe(EnumBuilder<FlickDirection>& e) {
    using enum FlickDirection;
    e.Values<LEFT, RIGHT, UP, DOWN>();
}

FlickDirection GetNoteDirection(const NoteData& note) {
    switch (note.velocity) {
        case 96:
            return FlickDirection::DOWN;
        case 97:
            return FlickDirection::LEFT;
        case 99:
            return FlickDirection::RIGHT;
        default:
            return FlickDirection::UP;
    }
}

std::string ToAnimationName(FlickDirection direction) {
    switch (direction) {
        case FlickDirection::LEFT:
            return "arrow_left";
        case FlickDirection::RIGHT:
            return "arrow_right";
        case FlickDirection::UP:
            return "arrow_top";
        case FlickDirection::DOWN:
            return "arrow_bot";
    }
    return "none";
}

Vector2 SwipeDetector::GetDirectionVector(FlickDirection direction) {
    switch (direction) {
        case FlickDirection::LEFT:
            return {-1, 0};
        case FlickDirection::RIGHT:
            return {1, 0};
        case FlickDirection::DOWN:
            return {0, -1};
        default:
            return {0, 1};
    }
}

SwipeResult SwipeDetector::ProcessDrag(Vector2 screen, FlickDirection wanted) const {
    const Vector2 way = screen - start;
    if (way.SquareLength() < minSwipeDistance * minSwipeDistance) return SwipeResult::InProgress;
    const Vector2 arrow = GetDirectionVector(wanted);
    const float aside = std::abs(AngleBetween(Angle(way.x, way.y), Angle(arrow.x, arrow.y)));
    return aside <= directionTolerance ? SwipeResult::Success : SwipeResult::WrongDirection;
}

}  // namespace gameplay
