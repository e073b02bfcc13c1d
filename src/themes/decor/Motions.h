// Decorations of themes that run by themselves, with pauses of random length. Each begins anew when it is shown, in
// place of what it did before. Places are under the object's parent.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/motion/After.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class ClipPlayer;
class ParticleSystem;
class SpriteRenderer;
}  // namespace engine

namespace themes {

// Bursts again and again, anywhere between two corners, once its theme has asked for it.
class FireworkShow : public Component {
public:
    Vector2 bottomLeft, topRight;
    Ref<SceneObject> tfMain;
    Ref<ParticleSystem> pars;
    float minScale = 50, maxScale = 130;

    void ActiveEffect(float min, float max);  // seconds of real time between two bursts
    static void Describe(TypeBuilder<FireworkShow>& t);

private:
    void Burst();

    DelayedCall next;
};

// Rises from anywhere between two corners to a higher place, and shrinks to nothing on the way.
class RandomPosMove : public Component {
public:
    Vector2 bottomLeft, topRight;
    Vector2 limmitTimeWait{1, 10};  // seconds
    Vector2 normalSpeed{10, 40};    // units a second

    void OnEnable() override;
    void OnDisable() override { KillTweens(Object()); }
    static void Describe(TypeBuilder<RandomPosMove>& t);

private:
    void Move();

    DelayedCall next;
};

// Now and then it tilts and plays its clip.
class RandomRotateObj : public Component {
public:
    Vector2 limmitRotate{-10, 10};  // degrees
    Vector2 limmitTimeWait{0, 7};   // seconds
    Ref<ClipPlayer> anm;

    void OnEnable() override { RunRoutine(Twitch()); }
    void OnDisable() override { StopRoutines(); }
    static void Describe(TypeBuilder<RandomRotateObj>& t);

private:
    Routine Twitch();
};

// One cloud after the other crosses the sky.
class CloudsMove : public Component {
public:
    Vector2 startPos, endPos;
    Ref<SceneObject> tfMove;
    Ref<SpriteRenderer> rend;
    std::vector<Asset<Sprite>> clounds;
    float randomDelay = 2;  // at most so many seconds of real time lie between two
    float speed = 30;       // seconds for a crossing

    void SetStartPos() { startPos = Object()->LocalPosition().XY(); }
    void SetEndPos() { endPos = Object()->LocalPosition().XY(); }

    void OnEnable() override { Cross(); }
    static void Describe(TypeBuilder<CloudsMove>& t);

private:
    void Cross();

    DelayedCall next;
};

// After a while it begins to breathe.
class LightFade : public Component {
public:
    Ref<SpriteRenderer> rend;  // else the one beside it
    float delayFade = 3;       // seconds of real time
    float speedFade = 0.5f;    // seconds for one way
    float fadeEndValue = 0.2f;

    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<LightFade>& t);

private:
    float fullAlpha = 1;
    DelayedCall next;
};

// After a while it plays its clip.
class SmokeEffect : public Component {
public:
    Ref<ClipPlayer> anm;
    float time = 0;  // seconds of real time

    void OnEnable() override;
    static void Describe(TypeBuilder<SmokeEffect>& t);

private:
    DelayedCall next;
};

}  // namespace themes
