// Whatever is tapped at home sends a bead of light up the nearest string, to the thread from which all hangs.
#pragma once
#include "engine/scene/Component.h"
#include "ui/home/Room.h"

namespace engine {
struct PointerEvent;
}

namespace home {

// Its rectangle ends where the lights do, and they are copies of its one child.
class StringLights : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<StringLights>& t);

private:
    void OnTapped(const PointerEvent& event);

    std::vector<float> strings;  // how far each is from the middle
};

}  // namespace home
