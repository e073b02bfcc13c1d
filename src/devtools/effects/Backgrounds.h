// Components of the scene "EffectSandbox" with which changes of the background are tried.
#pragma once
#include "devtools/effects/SandboxParts.h"

namespace devtools {

// Shows one of its pool; a click on it, or the space key, goes to the next.
class SwitchBackground : public Component {
public:
    void SwitchToNext();
    void PerformSwitch(int index);

    void OnStart() override { ShowOnly(objectPool, current); }
    void OnFrame() override;
    static void Describe(TypeBuilder<SwitchBackground>& t);

private:
    Routine HideAfterAnimation(Ref<SceneObject> old);

    ObjectList objectPool;
    bool TargetIsOnTop = true;
    bool ExpectAnimator = false;  // the one that goes is told "out" first
    int current = 0;
};

// The same through a copy of a transition, whose children "bg_before" and "bg_after" show the two sprites.
class SwitchBackgroundWithTransition : public Component {
public:
    void OnSwitchObject();

    void OnFrame() override;
    static void Describe(TypeBuilder<SwitchBackgroundWithTransition>& t);

private:
    Routine Reveal();

    ObjectList objectPool;
    Ref<SceneObject> transitionPrefab;  // lies switched off where its copies belong
    int current = 0;
};

// Shows a blurred and enlarged picture of a background on a panel; it is taken once, at the start.
class BackgroundZoomBlur : public Component {
public:
    void OnStart() override { RunRoutine(Capture()); }
    static void Describe(TypeBuilder<BackgroundZoomBlur>& t);

private:
    Routine Capture();

    Ref<SceneObject> originalBackground;  // with a sprite
    Ref<SceneObject> newRectangle;        // with an image
    float blurSize = 0.02f;
    float zoomFactor = 1.5f;
    std::string blurShader = "Sprite/Blur";
};

}  // namespace devtools
