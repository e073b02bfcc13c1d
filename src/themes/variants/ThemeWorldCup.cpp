/*
 * Turns star messages into decoration: a star other than 0 plays goal for five seconds of real
 * time before it stops and dims, and stars 1 and 2 each bring in their own pair of objects.
 */
#include "themes/variants/ThemeWorldCup.h"

#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"

namespace themes {

void ThemeWorldCup::OnEnable() {
    ThemeController::OnEnable();
    DimGoal();
}

void ThemeWorldCup::DimGoal() {
    if (goalRend) FadeTo(goalRend, 0.1f, 0.1f);
}

void ThemeWorldCup::OnChangeActionPhase(const app::Message& message) {
    const auto star = message.data.Get<int>();
    if (!star) return;
    if (goal) goal->Play();
    // A star within those five seconds starts the time over, or the older call would stop goal
    // early.
    goalEnds.Cancel();
    goalEnds = AfterReal(this, 5, [this] {
        if (goal) goal->Stop();
        DimGoal();
    });
    if (star == 1)
        for (const auto& cloud : {cloud1, cloud2}) Show(cloud, true);
    if (star == 2)
        for (const auto& smoke : {smoke1, smoke2}) Show(smoke, true);
}

void ThemeWorldCup::Describe(TypeBuilder<ThemeWorldCup>& t) {
    using T = ThemeWorldCup;
    t.Base<ThemeController>();
    t.Fields<&T::cloud1, &T::cloud2, &T::smoke1, &T::smoke2, &T::goal, &T::goalRend>();
}
REGISTER_COMPONENT(ThemeWorldCup);

}  // namespace themes
