/*
 * Judges a drag by the straight way from the press to where the finger is now, in screen pixels:
 * first its length, then its angle to the wanted direction. StartDrag fixes the start and the
 * direction, and both hold until the next start. Free functions turn a note's velocity into that
 * direction, and the direction into an animation name.
 */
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
        // Velocities without a case of their own, 98 among them, mean up.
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

void SwipeDetector::StartDrag(const PointerEvent& event, FlickDirection wanted) {
    _requiredFlickDirection = GetDirectionVector(wanted);
    flickStartScreenPosition = event.press.screen;
    isDragging = true;
}

SwipeResult SwipeDetector::ProcessDrag(const PointerEvent& event, FlickDirection wanted) {
    // While a drag runs, wanted is not read; the direction given at its start counts.
    if (isDragging) return EvaluateSwipe(event);
    StartDrag(event, wanted);
    return SwipeResult::InProgress;
}

SwipeResult SwipeDetector::EvaluateSwipe(const PointerEvent& event) const {
    const Vector2 way = event.now.screen - flickStartScreenPosition;
    if (way.SquareLength() < minSwipeDistance * minSwipeDistance) return SwipeResult::InProgress;
    // A way of no length has no angle; it gets here only if the least distance is 0, and counts as
    // straight. The tolerance itself still passes: for up and 90 degrees, {50, 0} succeeds, but
    // {50, -1} is about 91 off.
    const float aside = way == Vector2::Zero ? 0 : std::abs(AngleBetween(Angle(way), Angle(_requiredFlickDirection)));
    return aside <= directionTolerance ? SwipeResult::Success : SwipeResult::WrongDirection;
}

Vector3 SwipeDetector::FlickStartWorldPosition() const {
    const auto place = WithZ(flickStartScreenPosition, 0);
    return _mainCamera ? _mainCamera->ScreenToWorld(place) : place;
}

}  // namespace gameplay
