// Answers each graded press with a word, and a good one also with the length of the streak and an effect that grows
// from milestone to milestone. A press that the shield took reads as late.
#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/effects/streak/EffectContent.h"

namespace app {
class SignalBus;
struct VfxToggleSignal;
}  // namespace app

namespace gameplay {

class GamePlayCore;

enum class TextEffectType : int { None = -1, PERFECT = 0, GREAT = 1, GOOD = 2, LATE = 3, EARLY = 4 };
void Describe(EnumBuilder<TextEffectType>& e);

class NewComboEffect : public Component {
public:
    struct PrecisionEffectConfig {
        TextEffectType Hit = TextEffectType::None;
        Ref<EffectContent> TextEffect;
        static void Describe(TypeBuilder<PrecisionEffectConfig>& t);
    };

    [[clang::no_destroy]] static inline Event<> OnStreakMilestoneAchieved;

    TextEffectType GetTextEffectType(HitPrecision hit, bool isTooEarly) const;
    bool IsStreakTransition(int streak) const;
    void PlayTextEffect(TextEffectType type);
    void PlayParticleEffect(TextEffectType type);

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<NewComboEffect>& t);

private:
    void OnGraded(const OnTileHit_PointerDownArgs& args);
    void OnShielded(const Ref<TileBase>& tile, Vector3 position);
    void OnVfxToggled(const app::VfxToggleSignal& signal);

    std::vector<PrecisionEffectConfig> _precisionEffectConfigs;
    Ref<EffectContent> _transitionEffect;             // at a milestone
    Ref<EffectContent> _commonEffect;                 // below GREAT
    std::vector<Ref<EffectContent>> _perfectEffects;  // by the milestones that have been reached
    Ref<PerfectContinuity> _perfectTextEffect;
    Ref<ClipPlayer> _perfectTextAnimation;
    Ref<SceneObject> _comboEffectRoot;

    Ref<app::SignalBus> _signalBus;
    Ref<GamePlayCore> core;
    std::vector<int> _streakMilestone;
    int _streakLast = 100;  // from one milestone to the next, beyond those of the list
};

}  // namespace gameplay
