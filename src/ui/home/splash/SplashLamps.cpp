/*
 * Lights a row of lamps in step with a slider, compared anew in every frame.
 */
#include "ui/home/splash/SplashLamps.h"

#include "engine/ui/Slider.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace home {

REGISTER_COMPONENT(SplashLamps);

void SplashLamps::Describe(TypeBuilder<SplashLamps>& t) {
    t.Base<Component>();
    t.Fields<&SplashLamps::bar, &SplashLamps::lamps>();
}

void SplashLamps::OnFrame() {
    const auto count = static_cast<float>(lamps.size());
    // With four lamps a value of 0.3 exceeds 0 and 0.25, so two are lit; at 0 none is, as the
    // comparison is strict.
    for (std::size_t i = 0; i < lamps.size(); ++i)
        lamps[i]->SetState(bar->Value() > static_cast<float>(i) / count ? 1 : 0);
}

}  // namespace home
