// A row of as many stars or crowns as the run has, which come one after the other. Each fades by its own clip.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class ReachPointEffect : public Component {
public:
    void Show(int point);  // 1 to 3 stars, 4 to 6 crowns
    static void Describe(TypeBuilder<ReachPointEffect>& t);

private:
    float _range = 1;          // from icon to icon
    float _delayPhase = 0.3f;  // likewise, in seconds
    std::vector<Ref<SceneObject>> _stars, _crowns;
    std::vector<Tween> _showEffectTweens;
};

}  // namespace gameplay
