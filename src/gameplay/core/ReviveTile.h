// The older offer to go on after a loss: a tile in the lane that was lost, and the popup that counts down beside it.
// Stub: no scene has them, so ask before use.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Camera;
}

namespace gameplay {

enum class ReviveType : int { Normal = 0, Free = 1, Vip = 2, ExtraRevive = 3 };

class ReviveTile : public Component {
public:
    void Refresh(ReviveType, int, const Ref<Camera>&, bool, int) {}
};

class ContinuePopUpAB_Apr1 : public Component {
public:
    // Where the tile and the camera stand.
    [[clang::no_destroy]] static inline Event<Vector2, Vector2> OnShowPopup;

    static bool IsActiveABReviveTile() { return false; }
};

}  // namespace gameplay
