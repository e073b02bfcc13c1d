// The themes of the note mode; each stands on the root of a template in "ThemesActionPhase/". Their names are only
// keys. The Popular ones and the reskins also show an effect where a themed note is touched, and some of them move
// that of a hold with the speed.
#pragma once
#include "notemode/themes/ActionPhaseBGMainGameController.h"
#include "notemode/themes/EffectTouchPopularController.h"
#include "notemode/themes/PhaseDecor.h"

namespace engine {
class Animator;
class ParticleSystem;
}  // namespace engine
namespace themes {
class FireworkShow;
}

namespace notemode {

class NormalActionPhaseThemes : public ActionPhaseBGMainGameController {
public:
    static constexpr const char* TRIGGER_FIRST_STAR = "FirstStar";
    static constexpr const char* TRIGGER_FIRST_CROWN = "FirstCrown";
    static constexpr const char* TRIGGER_SECOND_CROWN = "SecondCrown";

    Ref<Animator> bgAnimator;
    Ref<ParticleSystem> particleBubble, particleSnow, particleStarFly;
    Ref<ParticleSystem> particleWinter;  // optional

    void OnChangeActionPhase(const app::Message& m) override;
    static void Describe(TypeBuilder<NormalActionPhaseThemes>& t);
};

class IndependenceDayAPThemes : public ActionPhaseBGMainGameController {
public:
    std::vector<Ref<themes::FireworkShow>> fireworks;
    Ref<ClipPlayer> planes;
    float minRandomFirework = 2, maxRandomFirework = 4;  // seconds between two bursts of a show

    void OnChangeActionPhase(const app::Message& m) override;
    void RandomPlayPlanes() const { PlayNowAndThen(planes, 5, 14); }
    void OnTest();  // the first two phases at once
    static void Describe(TypeBuilder<IndependenceDayAPThemes>& t);

private:
    void StartFireworks() const;
};

// Hands the touches of themed notes to its pool of effects.
class IndipendentEffectActionThemes : public ActionPhaseBGMainGameController {
public:
    Ref<EffectTouchPopularController> effectTouch;

    using ActionPhaseBGMainGameController::NoteTouched;
    void NoteTouched(Vector3 wPos, int tileIndex, bool isLongNote) override;
    void NoteEnded(int tileIndex) override { effectTouch->EndedEffectLong(tileIndex); }
    static void Describe(TypeBuilder<IndipendentEffectActionThemes>& t);

protected:
    // Passed on only when it differs from the last one, so the template's own value holds until then.
    void LiftLongEffects(float height);

private:
    float curY = 0;
};

// A theme whose phases are those of a decor.
template <class Theme, class Decor>
class Decorated : public Theme, public Decor {
public:
    void OnChangeActionPhase(const app::Message& m) override { Decor::React(m.data.Get<int>(-1)); }

protected:
    static void DescribeBoth(auto& t) {
        t.template Base<Theme>();
        Decor::DescribeDecor(t);
    }
};

template <class Theme>
class RockTheme : public Decorated<Theme, RockDecor> {
public:
    using Theme::NoteTouched;
    void NoteTouched(bool touchOn, bool endRoundMidi) override { this->Answer(touchOn, endRoundMidi); }
    void OnEnable() override {
        Theme::OnEnable();
        this->PlayEffectAudience(0);
    }
    void OnDestroy() override { this->tween.Kill(); }
};

template <class Theme>
class WorldCupTheme : public Decorated<Theme, WorldCupDecor> {
public:
    void OnEnable() override {
        Theme::OnEnable();
        this->DimGoal();
    }
};

// ---- plain

class PianoActionPhaseThemes : public Decorated<ActionPhaseBGMainGameController, CoastDecor> {
public:
    static void Describe(TypeBuilder<PianoActionPhaseThemes>& t);
};

class BlueSkyActionPhaseThemes : public Decorated<ActionPhaseBGMainGameController, ValleyDecor> {
public:
    static void Describe(TypeBuilder<BlueSkyActionPhaseThemes>& t);
};

class SummerActionPhaseThemes : public Decorated<ActionPhaseBGMainGameController, SummerDecor> {
public:
    static void Describe(TypeBuilder<SummerActionPhaseThemes>& t);
};

class RockThemesActionThemes : public RockTheme<ActionPhaseBGMainGameController> {
public:
    static void Describe(TypeBuilder<RockThemesActionThemes>& t);
};

class WorldCupThemesActionThemes : public WorldCupTheme<ActionPhaseBGMainGameController> {
public:
    static void Describe(TypeBuilder<WorldCupThemesActionThemes>& t);
};

// ---- with effects of touches

class PopularActionPhaseThemes : public Decorated<IndipendentEffectActionThemes, PopularDecor> {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<PopularActionPhaseThemes>& t);
};

class PopularFadedActionPhaseThemes : public PopularActionPhaseThemes {
public:
    void OnChangeCameraSpeed(float speed) override;
    static void Describe(TypeBuilder<PopularFadedActionPhaseThemes>& t);
};

class BlueSkyReskinThemesActionThemes : public Decorated<IndipendentEffectActionThemes, CoastDecor> {
public:
    void OnChangeCameraSpeed(float speed) override;
    static void Describe(TypeBuilder<BlueSkyReskinThemesActionThemes>& t);
};

class ValleyReskinThemesActionThemes : public Decorated<IndipendentEffectActionThemes, ValleyDecor> {
public:
    void OnChangeCameraSpeed(float speed) override;
    static void Describe(TypeBuilder<ValleyReskinThemesActionThemes>& t);
};

class SummerReskinThemesActionThemes : public Decorated<IndipendentEffectActionThemes, SummerDecor> {
public:
    static void Describe(TypeBuilder<SummerReskinThemesActionThemes>& t);
};

class RockReskinThemesActionThemes : public RockTheme<IndipendentEffectActionThemes> {
public:
    static void Describe(TypeBuilder<RockReskinThemesActionThemes>& t);
};

class WorldCupReskinThemesActionThemes : public WorldCupTheme<IndipendentEffectActionThemes> {
public:
    void OnChangeCameraSpeed(float speed) override;
    static void Describe(TypeBuilder<WorldCupReskinThemesActionThemes>& t);

private:
    float curPivot = -0.31f;
};

}  // namespace notemode
