/*
 * Uses the device's safe area to keep content away from notches: an element gets its anchors
 * pulled in whenever it is enabled, while an object of the world is shifted once, at its start.
 * Both read the same pixel rectangle through NotchScreenUtils, and neither watches it for later
 * changes.
 */
#include "ui/navigation/widgets/layout/SafeArea.h"

#include "app/LogV2.h"
#include "engine/device/Device.h"
#include "engine/ui/RectTransform.h"

namespace navigation {

REGISTER_COMPONENT(DetectNotchScreen);
REGISTER_COMPONENT(ChangePositionOnNotchScreen);

void Describe(EnumBuilder<NotchScreenOrientaton>& e) {
    e.Values<NotchScreenOrientaton::Landscape, NotchScreenOrientaton::Portrait>();
}

bool NotchScreenUtils::IsNotchScreen(NotchScreenOrientaton orientation) {
    const auto area = GetAreaSafe();
    return (orientation == NotchScreenOrientaton::Portrait ? area.y : area.x) > 0;
}

engine::Rect NotchScreenUtils::GetAreaSafe() { return Device().safeArea; }

void DetectNotchScreen::CalculateNotchScreen() {
    const auto rect = GetComponent<RectTransform>();
    const Vector2 screen{static_cast<float>(Device().screenWidth), static_cast<float>(Device().screenHeight)};
    // Both sides of the screen are divisors below, so without a size the anchors stay as they
    // were.
    if (!rect || screen.x <= 0 || screen.y <= 0) return;
    const auto area = NotchScreenUtils::GetAreaSafe();
    // Anchors are fractions of the screen: 50 to 900 of 1000 pixels become 0.05 to 0.9.
    rect->SetAnchors(area.Min() / screen, area.Max() / screen);
}

void ChangePositionOnNotchScreen::Describe(TypeBuilder<ChangePositionOnNotchScreen>& t) {
    using C = ChangePositionOnNotchScreen;
    t.Base<Component>();
    t.Fields<&C::PosOffset, &C::GameOrientation>();
}

void ChangePositionOnNotchScreen::OnStart() {
    if (!NotchScreenUtils::IsNotchScreen(GameOrientation)) return;
    if (GetComponent<RectTransform>())
        return app::LogV2::LogWarning(Object()->Name() +
                                      " (ChangePositionOnNotchScreen): please use script DetectNotchScreen for "
                                      "RecTransform !!");
    Object()->SetLocalPosition(Object()->LocalPosition().XY() + PosOffset);
}

}  // namespace navigation
