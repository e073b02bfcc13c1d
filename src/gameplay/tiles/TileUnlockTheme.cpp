/*
 * Stands a theme's tile in its lane with the top edge at the hit line, and sets decorations going
 * after a random wait.
 */
#include "gameplay/tiles/TileUnlockTheme.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "gameplay/core/GamePlayCore.h"
#include "ui/navigation/widgets/buttons/EffectButtonCtrl.h"

namespace gameplay {

void TileUnlockTheme::OnEnable() {
    if (sprite) sprite->SetAlpha(1);
    // Enabling can happen many times, so the button effect is added only if the object has none
    // yet.
    Object()->GetOrAddComponent<navigation::EffectButtonCtrl>();
}

void TileUnlockTheme::SetLane(int newLane) {
    lane = newLane;
    const auto core = GamePlayCore::Instance();
    if (!core || !sprite) return;
    // The object goes half the sprite's height below the line: a sprite 2 high puts it 1 below.
    const float y = core->perfectLine->Position().y - sprite->Bounds().height / 2;
    Object()->SetPosition(Vector3{core->GetXByLane(lane), y, 0});
}

void TileUnlockTheme::Describe(TypeBuilder<TileUnlockTheme>& t) {
    t.Base<Component>();
    t.Fields<&TileUnlockTheme::UI, &TileUnlockTheme::sprite, &TileUnlockTheme::textUnlock,
             &TileUnlockTheme::selectionThemeV2Data>();
}
REGISTER_COMPONENT(TileUnlockTheme);

Routine TreeAnimation::Begin() {
    const auto mainAnimator = GetComponent<Animator>();
    if (!mainAnimator) co_return;
    // Each object draws its own wait of up to 2 seconds, which keeps neighbours from swaying in
    // step.
    co_await Seconds(Random::Float(0, 2));
    mainAnimator->SetBool("isAnim", true);
}

void TreeAnimation::Describe(TypeBuilder<TreeAnimation>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(TreeAnimation);

}  // namespace gameplay
