// Fever: begins when enough presses in a row were good, ends when the streak breaks, and colours the board meanwhile.
// A face: fever never begins.
#pragma once
#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class FeverModeController : public Component {
public:
    bool isInfeverMode = false;

    void CheckFeverModeCondition(int) {}
    Color GetCurrentColor() const { return Color::White; }
    Color GetPrevColor() const { return Color::White; }
    void UpdatePhaseColor(int) {}

    static void Describe(TypeBuilder<FeverModeController>& t);
};

}  // namespace gameplay
