// Shrinks the middle and the foot of a season's screen on a canvas that is wider or narrower than the one they were
// drawn for. It acts once, when it is made.
#pragma once
#include "battle/Room.h"
#include "engine/scene/Component.h"

namespace battle {

class BattleRankingUIHelper : public Component {
public:
    static constexpr float NORMAL_WIDTH = 588;

    Ref<SceneObject> middle, bottom;
    // The rest of the layout, which it leaves alone.
    std::vector<Ref<SceneObject>> itemToScale;
    Ref<SceneObject> parent, verticalParent, verticalMiddle, top;

    void ScaleFor(float canvasWidth);

    void OnCreate() override;
    static void Describe(TypeBuilder<BattleRankingUIHelper>& t);
};

}  // namespace battle
