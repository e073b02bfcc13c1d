// Elements below a mask are seen, and can be touched, only inside it.
#pragma once
#include "engine/scene/Component.h"

namespace engine {

// Cut to the object's upright rectangle, which costs nothing. Lists and scroll views use it.
class RectMask : public Component {
public:
    // What passes the upper edge fades over that many units below it, or what passes the right one before that.
    float softTop = 0, softRight = 0;

    static void Describe(TypeBuilder<RectMask>& t);
};

// Cut to the shape of the image on the object, with hard edges: for pictures with round corners see Image::rounding.
// An element whose material has _StencilComp 6 is drawn outside the shape instead.
class Mask : public Component {
public:
    bool showMaskGraphic = true;
    static void Describe(TypeBuilder<Mask>& t);
};

}  // namespace engine
