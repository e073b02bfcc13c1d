// Turns an element of a screen for as long as it shows.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class bl_Rotator : public Component {
public:
    Vector3 Direction{0, 0, 1};
    float Speed = 50;  // a quarter of the degrees a second

    void OnFrame() override {
        Object()->SetLocalRotation(Object()->LocalRotation() + Direction * (Speed * 4 * Time::Delta()));
    }
    static void Describe(TypeBuilder<bl_Rotator>& t);
};

}  // namespace gameplay
