// The root of a mood object, which the cosmetic controller lays over the theme: it shows the effect of the song's mood,
// plays a transition at each change, steps aside during fever, and lights an effect for each star. Where the
// progressive layers are in force it hears nothing.
#pragma once
#include "app/MessageBus.h"
#include "engine/scene/Component.h"
#include "themes/IThemeManager.h"

namespace engine {
class Animator;
class ParticleSystem;
}  // namespace engine
namespace app {
class SignalBus;
struct VfxToggleSignal;
}  // namespace app

namespace themes {

// Shows its effects in turn, one at each call.
class MoodChangeTransition : public Component {
public:
    std::vector<Ref<SceneObject>> _effects;

    void RunTransitionEffect();
    static void Describe(TypeBuilder<MoodChangeTransition>& t);

private:
    int _effectIndex = 0;
};

class MoodChangeController : public Component {
public:
    static constexpr const char* ANIM_TRANS = "effect";  // the animator's trigger

    Ref<Animator> anim;
    std::vector<Ref<SceneObject>> moodEffect;  // from mood 1 on; higher moods take the last
    Ref<SceneObject> moodFever;                // only ever hidden here
    Ref<SceneObject> initialMoodChange;        // before the first mood, in two themes
    std::vector<Ref<SceneObject>> starEffect;  // from the first star on
    Ref<ParticleSystem> particleTransition;    // at a star, in place of the animator
    Ref<MoodChangeTransition> moodChangeTransition;
    Ref<SceneObject> _bgEffect, _moodEffectParent;  // the player may switch them off
    bool ignoreFeverMess = false;
    Ref<IThemeManager> _themeManager;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<MoodChangeController>& t);

private:
    static constexpr int None = -1, Initial = -2, Chorus = 3;

    app::MessageBus::Listeners Listeners();
    std::string ThemeId() const;
    bool FeverTakesOver(int index) const;
    void PlayTransitionEffect(bool withAnimator);
    void OnMoodChange(const app::Message& message);
    void BeginRun();
    void OnFeverColor(const app::Message& message);
    void OnEndlessStart(const app::Message&) { Show(moodFever, false); }
    void OnStarChange(int star, bool manualPlay);
    void OnSpeedChange(float scale);
    void OnVfxToggled(const app::VfxToggleSignal& signal);
    void OnCreativeThemeChange(const app::Message& message);

    Ref<app::SignalBus> _signalBus;
    int idxBck = 0;  // the effect that is shown, or will be again after fever
    bool firstTimePlay = true;
};

}  // namespace themes
