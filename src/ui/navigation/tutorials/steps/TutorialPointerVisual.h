// What points at the element of a tutorial step: a frame that is laid over it, and the hand that hangs on that frame.
#pragma once
#include "engine/motion/Tween.h"
#include "ui/navigation/tutorials/steps/TutorialSteps.h"

namespace navigation {

class VisualState;

class TutorialPointerVisual : public Component {
public:
    virtual void SetDirection(PointerDirection) {}
    virtual void Init(Vector2 position, Vector2 size, Vector2 pointerSize);
    static void Describe(TypeBuilder<TutorialPointerVisual>& t);

private:
    Ref<RectTransform> _pointerRectTransform;
};

class TutorialHandPointerVisual : public TutorialPointerVisual {
public:
    void SetDirection(PointerDirection direction) override;
    void Init(Vector2 position, Vector2 size, Vector2 pointerSize) override;

    void OnCreate() override;
    void OnDisable() override { _handMoveTween.Kill(); }
    static void Describe(TypeBuilder<TutorialHandPointerVisual>& t);

private:
    Ref<VisualState> _handVisualState;  // a state for each direction, which places and turns the hand
    float _moveSpeed = 5;               // units a second
    float _moveDistance = 5;
    Ease _moveEase = Ease::Linear;
    Ref<RectTransform> _handRect;
    Tween _handMoveTween;
    Vector2 _originalHandSize;
};

}  // namespace navigation
