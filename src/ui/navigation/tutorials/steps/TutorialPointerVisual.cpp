/*
 * Init lays the frame over the target and sizes the hand; SetDirection then poses the hand and
 * keeps it swinging until it is disabled or given a new direction.
 */
#include "ui/navigation/tutorials/steps/TutorialPointerVisual.h"

#include "engine/motion/ObjectTweens.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace navigation {

REGISTER_COMPONENT(TutorialPointerVisual);
REGISTER_COMPONENT(TutorialHandPointerVisual);

void TutorialPointerVisual::Describe(TypeBuilder<TutorialPointerVisual>& t) {
    t.Base<Component>();
    t.Field<&TutorialPointerVisual::_pointerRectTransform>();
}

void TutorialPointerVisual::Init(Vector2 position, Vector2 size, Vector2) {
    _pointerRectTransform->Object()->SetPosition(position);
    _pointerRectTransform->SetSizeDelta(size);
}

void TutorialHandPointerVisual::Describe(TypeBuilder<TutorialHandPointerVisual>& t) {
    using H = TutorialHandPointerVisual;
    t.Base<TutorialPointerVisual>();
    t.Fields<&H::_handVisualState, &H::_moveSpeed, &H::_moveDistance, &H::_moveEase, &H::_handRect>();
}

// Kept because Init overwrites the size, and falls back on this one when pointerSize is
// practically zero.
void TutorialHandPointerVisual::OnCreate() { _originalHandSize = _handRect->SizeDelta(); }

void TutorialHandPointerVisual::Init(Vector2 position, Vector2 size, Vector2 pointerSize) {
    TutorialPointerVisual::Init(position, size, pointerSize);
    _handVisualState->SetState(-1);
    _handRect->SetSizeDelta(pointerSize.SquareLength() < 1e-10f ? _originalHandSize : pointerSize);
}

void TutorialHandPointerVisual::SetDirection(PointerDirection direction) {
    // The old swing must end before the state places the hand. The change is without transition
    // because the next lines read the resulting position and rotation as the start.
    _handMoveTween.Kill();
    _handVisualState->SetStateWithoutTransition(static_cast<int>(direction));
    const auto hand = _handRect->Object();
    const Vector2 end = hand->LocalPosition().XY() + Rotate(Vector2::Up, hand->LocalRotation().z) * _moveDistance;
    // Distance over speed is the time one way: 5 units at 5 a second take one second, then the
    // same back.
    _handMoveTween = MoveLocalTo(hand, end, _moveDistance / _moveSpeed).With(_moveEase).Loop(-1, Loops::BackAndForth);
}

}  // namespace navigation
