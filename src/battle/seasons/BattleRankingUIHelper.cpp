/*
 * Takes the canvas width from the first SV_Root in the scenes when the component is made; without
 * one, both scales stay as they were.
 */
#include "battle/seasons/BattleRankingUIHelper.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace battle {

void BattleRankingUIHelper::OnCreate() {
    const auto views = Scenes::FindFirst<navigation::SV_Root>();
    if (views && views->canvas) ScaleFor(views->canvas->Size().x);
}

void BattleRankingUIHelper::ScaleFor(float canvasWidth) {
    const bool isWider = canvasWidth > NORMAL_WIDTH;
    // The ratio is turned round so that it never exceeds 1: canvases of 1176 and 294 both give
    // 0.5.
    const float scale = isWider ? NORMAL_WIDTH / canvasWidth : canvasWidth / NORMAL_WIDTH;
    // On a wider canvas the foot shrinks further: 1176 gives 0.45.
    const float lower = isWider ? scale - 0.05f : scale;
    middle->SetLocalScale({scale, scale, 1});
    bottom->SetLocalScale({lower, lower, 1});
}

void BattleRankingUIHelper::Describe(TypeBuilder<BattleRankingUIHelper>& t) {
    using B = BattleRankingUIHelper;
    t.Base<Component>();
    t.Fields<&B::itemToScale, &B::parent, &B::verticalParent, &B::verticalMiddle, &B::top, &B::middle, &B::bottom>();
}
REGISTER_COMPONENT(BattleRankingUIHelper);

}  // namespace battle
