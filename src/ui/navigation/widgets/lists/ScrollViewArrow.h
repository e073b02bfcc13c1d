// An arrow that bobs while a list has more below. Each time it is enabled the list goes back to its top.
#pragma once
#include "engine/motion/Tween.h"
#include "ui/navigation/Room.h"

namespace engine {
class RectTransform;
class ScrollView;
}  // namespace engine

namespace navigation {

class ScrollViewArrow : public Component {
public:
    Ref<RectTransform> arrow;
    Ref<ScrollView> scrollView;

    void OnScrollValueChanged(Vector2 value);
    void SetVerticalNormalizedPosition(float value);

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ScrollViewArrow>& t);

private:
    Vector2 originPosition;
    Tween arrowTween;
};

}  // namespace navigation
