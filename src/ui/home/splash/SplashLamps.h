// The lamps over the lake: each quarter of the loading lights one.
#pragma once
#include "engine/scene/Component.h"
#include "ui/home/Room.h"

namespace engine {
class Slider;
}
namespace navigation {
class VisualState;
}

namespace home {

class SplashLamps : public Component {
public:
    void OnFrame() override;
    static void Describe(TypeBuilder<SplashLamps>& t);

private:
    Ref<Slider> bar;
    std::vector<Ref<navigation::VisualState>> lamps;  // state 1 is lit
};

}  // namespace home
