// The panel before a song: the player's best, and the boosts for this run. Stub: it shows nothing.
#pragma once
#include "engine/scene/Component.h"
#include "ui/home/Room.h"

namespace home {

class UIBoost : public Component {
public:
    bool isMultiplierSelected = false;
    bool isShieldSelected = false;
    bool isCheckpointSelected = false;

    void InitBoostUI() {}
    void UseBoost() {}
    static void Describe(TypeBuilder<UIBoost>& t);
};

// Chooses what the loading screen of a song looks like. Stub: always the same.
class ChangeLoadingSong {
public:
    static bool DefaultChangeLoadingSong() { return true; }
    static void SetCountIndexLoadingNormal() {}
    static void SetCountLoadingChangeSong() {}
};

}  // namespace home
