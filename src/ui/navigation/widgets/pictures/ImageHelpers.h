// Images with one habit each.
#pragma once
#include "engine/ui/Image.h"
#include "ui/navigation/Room.h"

namespace navigation {

// The image of its object shows the splash background of this build, if that has one.
class Background : public Component {
public:
    void OnStart() override;
};

// Below a Mask it is seen only outside the mask's shape: a dimmed screen with a hole.
class CutoffMaskImage : public Image {
public:
    void OnCreate() override;
};

// A pointing hand that comes after a while, and then pulses.
class CircleEffect : public Component {
public:
    Ref<Image> handIcon;
    float duration = 1;  // seconds from bright to faint

    void OnStart() override;
    static void Describe(TypeBuilder<CircleEffect>& t);

private:
    void Pulse();
};

}  // namespace navigation
