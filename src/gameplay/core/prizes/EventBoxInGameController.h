// Shows that a box of an event was collected: it flies from that place, and a banner tells how many the player holds.
#pragma once
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/motion/After.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ClipPlayer;
class SpriteRenderer;
}  // namespace engine

namespace gameplay {

// One box that flies.
class BoxAnimation : public Component {
public:
    bool canPlay = true;

    void PlayAnm();  // from where it stands
    void EndAnim();
    static void Describe(TypeBuilder<BoxAnimation>& t);

private:
    Vector3 endPosition;  // under its parent
    float startScale = 1, endScale = 0.5f;
    float duration = 1;  // seconds
    DelayedCall ending;
};

class EventBoxInGameController : public Component {
public:
    void PlayAnimation(Vector3 startPos);  // in the world
    static void Describe(TypeBuilder<EventBoxInGameController>& t);

private:
    std::vector<Ref<BoxAnimation>> listAnm;
    Ref<ClipPlayer> showBoxCollected;
    Ref<SpriteRenderer> text;
    std::vector<Asset<Sprite>> sps;  // by the number of boxes
};

}  // namespace gameplay
