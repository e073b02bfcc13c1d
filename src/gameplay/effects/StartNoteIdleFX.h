// What moves on the start tile while it waits for the player's tap.
// A face: nothing moves.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class StartNoteIdleFX : public Component {
public:
    void Play() {}
    void StopAndClear() {}
    void SetStartTextSprite(const Asset<Sprite>&) {}
    void ResetIdleStartingText() {}
};

}  // namespace gameplay
