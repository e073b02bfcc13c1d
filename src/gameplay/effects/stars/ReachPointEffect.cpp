/*
 * Lays out the icons for a star number and lets them appear in turn through delayed sequences. The
 * sequences are kept, so that the next call can end those still waiting before it hides both rows.
 */
#include "gameplay/effects/stars/ReachPointEffect.h"

#include "config/AbtestController.h"
#include "config/remote/AbTests.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"

namespace gameplay {

void ReachPointEffect::Show(int point) {
    if (config::AbtestController::IsIn(config::ABName::AB_ANIM_STAR_CROWN_3D)) return;
    // Those of the last row that were still to come are hidden with it, or they would stand in the new one.
    for (const auto& pending : std::exchange(_showEffectTweens, {})) pending.Kill(true);
    for (const auto* row : {&_stars, &_crowns})
        for (const auto& icon : *row) icon->SetActive(false);
    const auto& icons = point <= 3 ? _stars : _crowns;
    // Crowns count from 4, so 5 means two of them.
    const int count = point <= 3 ? point : point - 3;
    for (int i = 0; i < count && i < std::ssize(icons); ++i) {
        const auto icon = icons[i];
        const auto place = static_cast<float>(i);
        // Centres the row on 0: with a range of 1, three icons stand at -1, 0 and 1, two at -0.5
        // and 0.5.
        icon->SetLocalPosition(Vector3{(place - static_cast<float>(count - 1) / 2) * _range, 0, 0});
        const auto appear = [icon] { icon->SetActive(true); };
        // With the default delay the icons come after 0, 0.3 and 0.6 seconds.
        _showEffectTweens.push_back(Sequence(icon).Wait(_delayPhase * place).OnComplete(icon, appear).InRealTime());
    }
}

void ReachPointEffect::Describe(TypeBuilder<ReachPointEffect>& t) {
    using R = ReachPointEffect;
    t.Base<Component>();
    t.Fields<&R::_range, &R::_delayPhase, &R::_stars, &R::_crowns>();
}
REGISTER_COMPONENT(ReachPointEffect);

}  // namespace gameplay
