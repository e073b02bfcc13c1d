// Lets its object climb with the board's camera while it is shown, so that an effect stays where it was seen instead of
// sinking with its tile.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class StaysOnScreen : public Component {
public:
    void OnEnable() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<StaysOnScreen>& t) { t.Base<Component>(); }

private:
    float cameraY = 0;
};

}  // namespace gameplay
