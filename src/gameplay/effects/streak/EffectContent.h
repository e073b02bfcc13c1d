// Small effects that are shown and hidden by whoever follows the presses (NewComboEffect, NormalComboEffect): the word
// for a grade, a burst of sparks, a "+N" for coins. What they look like is their template's affair.
#pragma once
#include <vector>

#include "engine/base/Value.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ClipPlayer;
class ParticleSystem;
class SpriteRenderer;
}  // namespace engine

namespace gameplay {

class PerfectContinuity;

class EffectContent : public Component {
public:
    virtual void Init(const Value&) {}
    virtual void OnShowEffect(int) {}  // with a number to show, for those that have one
    virtual void OnHideEffect() { Object()->SetActive(false); }
    const Ref<SceneObject>& GetTransform() const { return Object(); }
    static void Describe(TypeBuilder<EffectContent>& t) { t.Base<Component>(); }
};

// Only shows its object; a clip that plays on enable does the rest.
class ActiveEffect : public EffectContent {
public:
    void OnShowEffect(int) override { Object()->SetActive(true); }
    static void Describe(TypeBuilder<ActiveEffect>& t) { t.Base<EffectContent>(); }
};

class EffectNormal : public ActiveEffect {};

// Its object stays active when it is hidden.
class ParticleEffect : public EffectContent {
public:
    void OnShowEffect(int) override;
    void OnHideEffect() override;
    static void Describe(TypeBuilder<ParticleEffect>& t);

private:
    const Ref<ParticleSystem>& Particles();
    Ref<ParticleSystem> _particleSystem;  // its own when unset
};

// A grade with the length of the streak.
class EffectPerfect : public EffectContent {
public:
    void OnShowEffect(int data) override;
    void OnHideEffect() override;
    static void Describe(TypeBuilder<EffectPerfect>& t);

protected:
    virtual bool InterruptsItself() const { return false; }  // else a clip that runs goes on to its end

private:
    Ref<ClipPlayer> anm;
    Ref<PerfectContinuity> perShow;
};

class EffectGreat : public EffectPerfect {};

class EffectFever : public EffectPerfect {
protected:
    bool InterruptsItself() const override { return true; }
};

// "+N" at the board's right edge, for 1 to 999.
class EffectCoin : public EffectContent {
public:
    void OnShowEffect(int add) override;
    static void Describe(TypeBuilder<EffectCoin>& t);

private:
    std::vector<Asset<Sprite>> phase_1;          // the digits 0 to 9
    std::vector<Ref<SpriteRenderer>> mainRendr;  // from right to left
    std::vector<int> numSplit;
    Ref<ClipPlayer> anm;
    Asset<Sprite> addSprite;
    float posXWithRatio = 1;  // from the edge
    bool isSetup = false;
};

}  // namespace gameplay
