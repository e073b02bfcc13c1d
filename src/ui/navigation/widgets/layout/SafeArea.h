// Keeps parts of a screen clear of notches and round corners.
#pragma once
#include "engine/base/Rect.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class RectTransform;
}

namespace navigation {

enum class NotchScreenOrientaton : int { Landscape = 0, Portrait = 1 };
void Describe(EnumBuilder<NotchScreenOrientaton>& e);

class NotchScreenUtils {
public:
    // Only the lower edge counts, or in landscape the left one.
    static bool IsNotchScreen(NotchScreenOrientaton orientation);
    static engine::Rect GetAreaSafe();  // in pixels of the screen
};

// Anchors its own rectangle to what is safe; it has to fill the screen otherwise.
class DetectNotchScreen : public Component {
public:
    void CalculateNotchScreen();
    void OnEnable() override { CalculateNotchScreen(); }
};

// Moves something of the world, once.
class ChangePositionOnNotchScreen : public Component {
public:
    Vector2 PosOffset;
    NotchScreenOrientaton GameOrientation = NotchScreenOrientaton::Portrait;

    void OnStart() override;
    static void Describe(TypeBuilder<ChangePositionOnNotchScreen>& t);
};

}  // namespace navigation
