// A ring that runs out, with a bead of light at its end and the seconds that are left in its middle. Whoever counts
// tells it in each frame. Template "parts/countdown".
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Image;
class Label;
class RectTransform;
}  // namespace engine

namespace gameplay {

class CountdownRing : public Component {
public:
    void Show(float seconds, float share);

    static void Describe(TypeBuilder<CountdownRing>& t);

private:
    Ref<Image> ring;
    Ref<RectTransform> bead;
    Ref<Label> number;
    float radius = 255;
};

}  // namespace gameplay
