// Components of the scene "EffectSandbox" that answer the pointer with particles, colours and switches.
#pragma once
#include "devtools/effects/SandboxParts.h"

namespace engine {
class ParticleSystem;
}

namespace devtools {

// Shows one of four objects, by the quarter of the screen's width that is touched.
class ScreenClickParticles : public Component {
public:
    void OnFrame() override;
    static void Describe(TypeBuilder<ScreenClickParticles>& t);

private:
    ObjectList triggerObjects;
};

// A burst where the pointer goes down, a trail while it is held, and a burst where it is lifted; each is optional.
class MouseControlledParticles : public Component {
public:
    void OnFrame() override;
    static void Describe(TypeBuilder<MouseControlledParticles>& t);

private:
    Ref<ParticleSystem> initParticle, loopParticle, endParticle;
    bool isDragging = false;
};

// Tints sprites and images, each time it is enabled.
class ChangeColor : public Component {
public:
    void ApplyColorToTargets() const;
    void OnEnable() override { ApplyColorToTargets(); }
    static void Describe(TypeBuilder<ChangeColor>& t);

private:
    ObjectList targetObjects;
    Color newColor = Color::White;
};

// Dims them while the pointer is held, and lets them come back.
class ChangeColorOnHold : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ChangeColorOnHold>& t);

private:
    void SetAlpha(float alpha) const;

    ObjectList targetObjects;
    float alphaOnHold = 0.5f, alphaDefault = 1;
    float fadeOutDuration = 1;  // seconds
    bool isHolding = false;
    float fadeTimer = 0;
};

class ToggleOnOff : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ToggleOnOff>& t);

private:
    Ref<SceneObject> onChild, offChild;
};

}  // namespace devtools
