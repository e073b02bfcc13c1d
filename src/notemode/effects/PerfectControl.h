// How well a note was hit: a few signs that take turns, and the line, which answers every hit alike. The control hears
// the board's onTappedNote.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "notemode/Room.h"

namespace engine {
class Animator;
class SpriteRenderer;
}  // namespace engine

namespace notemode {

class PerfectEffect : public Component {
public:
    void ShowNormal() const { Display(0); }
    void ShowBad() const { Display(1); }
    void ShowGood() const { Display(2); }
    void ShowPerfect() const { Display(3); }
    static void Describe(TypeBuilder<PerfectEffect>& t);

private:
    void Display(size_t picture) const;

    Ref<Animator> animator;
    Ref<SpriteRenderer> spriteImage;
    std::vector<Asset<Sprite>> lstSprite;  // normal, bad, good, perfect
};

class PerfectControl : public Component {
public:
    Event<int> onShowStatus;

    void ShowStatus(int status);  // once asked while hidden, it shows nothing any more
    void PlayAnimationLine() {}

    void OnCreate() override;
    static void Describe(TypeBuilder<PerfectControl>& t);

private:
    std::vector<Ref<PerfectEffect>> lstPerfect;
    size_t count = 0;  // whose turn it is
    bool needShow = true;
};

// A sign of its own on the middle of the line, for every grade but the plain one.
class LineCenterEffectOp1 : public Component {
public:
    Ref<PerfectControl> perfectCtr;
    Ref<Animator> animator;
    Ref<SpriteRenderer> spriteImage;
    std::vector<Asset<Sprite>> lstSprite;  // normal, bad, good, perfect

    void ShowStatus(int status);
    void ShowNormal() const;

    void OnStart() override { perfectCtr->onShowStatus.AddOnce(this, &LineCenterEffectOp1::ShowStatus); }
    static void Describe(TypeBuilder<LineCenterEffectOp1>& t);
};

class LineCenterEffectOp2 : public Component {
public:
    void ShowStatus(int status);

    void OnEnable() override { perfectCtr->onShowStatus.AddOnce(this, &LineCenterEffectOp2::ShowStatus); }
    static void Describe(TypeBuilder<LineCenterEffectOp2>& t);

private:
    Ref<PerfectControl> perfectCtr;
    Ref<Animator> animator;
};

// Marks the object of the line.
class LineCenterGamePlay : public Component {
public:
    static void Describe(TypeBuilder<LineCenterGamePlay>& t) { t.Base<Component>(); }
};

}  // namespace notemode
