// Lets the hit line follow the height at which the player taps, and lays out anew what is still to come.
// Stub: the line stays where it is.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class TileBase;

class ChangeSyncLineBaseOnTouch : public Component {
public:
    void ChangeSyncLine(float, const Ref<TileBase>&) {}
    void ChangeSyncLineFirstTileOrDeadAtTile(const Ref<TileBase>&) {}
    void ResetPerfectLine() {}
    static void SetPerfectAreaPosition();  // announces SyncLineChanged
    static bool IsActiveABMovingPerfectLine() { return false; }

    static void Describe(TypeBuilder<ChangeSyncLineBaseOnTouch>& t);
};

}  // namespace gameplay
