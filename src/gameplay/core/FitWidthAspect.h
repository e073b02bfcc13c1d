// Keeps an element as wide as a picture beside it is really drawn, which keeps its proportions in its rectangle.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class CanvasGroup;
class RectTransform;
}  // namespace engine

namespace gameplay {

class FitWidthAspect : public Component {
public:
    void OnChange();

    void OnEnable() override { OnChange(); }
    static void Describe(TypeBuilder<FitWidthAspect>& t);

private:
    Routine FitWhenLaidOut();

    Ref<RectTransform> target;
    Ref<RectTransform> me;
    Ref<CanvasGroup> meGroup;  // hidden until the width is known
    Vector2 nativeSizeTarget;  // of the picture
    RoutineHandle fitting;
};

}  // namespace gameplay
