#include "ui/home/shell/ObjecSceneType.h"

#include "engine/motion/Animator.h"

namespace home {

REGISTER_COMPONENT(ObjecSceneType);

void ObjecSceneType::Describe(TypeBuilder<ObjecSceneType>& t) {
    t.Base<Component>();
    t.Fields<&ObjecSceneType::type, &ObjecSceneType::anmController, &ObjecSceneType::animSwich>();
}

// Like pages of a book: to a tab with a lower number everything moves to the right.
void ObjecSceneType::OnChangeScene(MergeSceneType newTab, MergeSceneType lastTab, bool) {
    constexpr float Away = 1300;
    if (!animSwich) return;
    const bool comes = newTab == type;
    if (comes) animSwich->Object()->SetActive(true);
    const auto parent = comes ? Object() : Ref<SceneObject>();
    if (newTab < lastTab) {
        animSwich->SwichAnimRight(comes ? 0 : Away, parent);
    } else {
        animSwich->SwichAnim(comes ? 0 : -Away, parent);
    }
}

}  // namespace home
