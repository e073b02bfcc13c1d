#pragma once
#include "engine/motion/After.h"
#include "themes/core/ThemeController.h"

namespace themes {

class ThemeWorldCup : public ThemeController {
public:
    Ref<SceneObject> cloud1, cloud2;  // from the first star
    Ref<SceneObject> smoke1, smoke2;  // from the second
    Ref<ClipPlayer> goal;             // for five seconds at each star and crown
    Ref<SpriteRenderer> goalRend;     // faint in between

    void OnEnable() override;
    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeWorldCup>& t);

private:
    void DimGoal();

    DelayedCall goalEnds;
};

}  // namespace themes
