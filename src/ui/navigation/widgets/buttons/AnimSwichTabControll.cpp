#include "ui/navigation/widgets/buttons/AnimSwichTabControll.h"

namespace navigation {

REGISTER_COMPONENT(AnimSwichTabControll);

void AnimSwichTabControll::Describe(TypeBuilder<AnimSwichTabControll>& t) {
    t.Base<Component>();
    t.Field<&AnimSwichTabControll::tabtype>();
}

void AnimSwichTabControll::Jump(float x, const Ref<SceneObject>& panel) {
    if (panel) panel->SetLocalPosition(Vector2{});
    Object()->SetLocalPosition(Vector2{x, Object()->LocalPosition().y});
    activeInScene = x == 0;
    StateSwichAnimControl::Instance()->activeInScene = activeInScene;
}

}  // namespace navigation
