// The bar below the chosen tab. It goes to another as a caterpillar does: stretches there, then draws its other end in.
#pragma once
#include "engine/motion/Sequence.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/Room.h"

namespace navigation {

class ScaleAnimBar : public Component {
public:
    static constexpr float TIME_EFFECT = 0.15f;  // seconds, of each half

    void Init();
    void PlayAnim(Vector2 target);  // a place under its parent

    void OnStart() override { Init(); }
    static void Describe(TypeBuilder<ScaleAnimBar>& t);

private:
    void SetEnds(float left, float right) const;

    Ref<RectTransform> rectTransform;
    Ref<RectTransform> cacheFitWidth;  // at rest the bar is as wide as this
    Sequence way;
};

}  // namespace navigation
