// The plainer answer to graded presses, for themes that want no milestones: each grade has its effects, and those of
// the others are hidden. A press that the shield took counts as BAD.
#pragma once
#include <vector>

#include "gameplay/core/HitPrecision.h"
#include "gameplay/effects/streak/EffectContent.h"

namespace gameplay {

class NormalComboEffect : public Component {
public:
    struct PrecisionEffectConfig {
        HitPrecision Hit = HitPrecision::NONE;
        std::vector<Ref<EffectContent>> Effects;
        bool ShowCombo = false;  // they are told the streak
        static void Describe(TypeBuilder<PrecisionEffectConfig>& t);
    };

    void PlayEffect(HitPrecision hit);

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<NormalComboEffect>& t);

private:
    void OnGraded(const OnTileHit_PointerDownArgs& args) { PlayEffect(args.Hit); }
    void OnShielded(const Ref<TileBase>&, Vector3) { PlayEffect(HitPrecision::BAD); }

    std::vector<PrecisionEffectConfig> _precisionEffectConfigs;
};

}  // namespace gameplay
