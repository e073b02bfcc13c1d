// Fever: begins when enough presses in a row were good, ends when the streak has fallen back, and colours the board
// meanwhile. Everybody hears of it by the message FeverModeColor; white ends it. Only for players in its test.
#pragma once
#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class FeverModeController : public Component {
public:
    // How the test wants this player to see it; none for players outside, or when that can't be read.
    struct Variant {
        int numKeepCombo = 30;       // good presses in a row
        bool needSliceAnim = false;  // cuts through the background in place of colours
    };
    static std::optional<Variant> VariantOfPlayer();

    bool isInfeverMode = false;

    void CheckFeverModeCondition(int streakPerfect);
    Color GetCurrentColor() const { return ColorAt(curColor); }
    Color GetPrevColor() const { return ColorAt(curColor - 1); }
    void UpdatePhaseColor(int phase);

    void OnCreate() override;
    static void Describe(TypeBuilder<FeverModeController>& t);

private:
    void StartFever();
    void StopFever();
    void ShowParticles(bool on);
    Color ColorAt(int phase) const;

    bool enable = false;
    bool needSliceAnim = false;
    int numKeepCombo = 30;
    float timeStart = 0;
    std::vector<Color> changeColor;  // by phase
    int curColor = 0;
    std::vector<Ref<ParticleSystem>> bgParticles;
};

}  // namespace gameplay
