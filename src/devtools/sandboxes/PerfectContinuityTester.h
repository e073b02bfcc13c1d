// Tries out the digits of the streak without a streak: they show a number, and their colours fill and change by
// themselves or as they are told.
#pragma once
#include "devtools/Room.h"
#include "engine/scene/Component.h"

namespace gameplay {
class PerfectContinuity;
}

namespace devtools {

class PerfectContinuityTester : public Component {
public:
    void ShowTestNumber();
    void Fill(float percent);  // 0 to 100
    void NextGradient();
    void ResetGradients();

    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<PerfectContinuityTester>& t);

private:
    static constexpr float PercentPerSecond = 20;

    Ref<gameplay::PerfectContinuity> digits;
    int testNumber = 199;
    bool autoFill = false;  // and on to the next gradient when they are full
    float progress = 0;
};

}  // namespace devtools
