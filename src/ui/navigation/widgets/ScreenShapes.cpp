/*
 * Turns a sprite's width or the screen's shape, width divided by height, into a scale or a height
 * that is set in OnStart or OnCreate and not followed afterwards.
 */
#include "ui/navigation/widgets/ScreenShapes.h"

#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/RectTransform.h"

namespace navigation {

REGISTER_COMPONENT(ScaleFitTile);
REGISTER_COMPONENT(ScaleObjectByScreen);
REGISTER_COMPONENT(AutoScaleNUIPanel);

namespace {

float ScreenShape() { return static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()); }

}  // namespace

void ScaleFitTile::Describe(TypeBuilder<ScaleFitTile>& t) {
    using S = ScaleFitTile;
    t.Base<Component>();
    t.Fields<&S::Target, &S::Width, &S::WidthRatio>();
}

void ScaleFitTile::OnStart() {
    // A Width of zero would divide by zero below. With a Target drawn 3 wide at scale 2, a Width
    // of 4 and a WidthRatio of 1, x becomes 1 * 6 / 4 = 1.5.
    if (!Target || Width == 0) return;
    const float width = Target->DrawnSize().x * Target->Object()->LocalScale().x;
    Object()->SetLocalScale(Vector3{WidthRatio * width / Width, 1, 1});
}

void ScaleObjectByScreen::Describe(TypeBuilder<ScaleObjectByScreen>& t) {
    using S = ScaleObjectByScreen;
    t.Base<Component>();
    t.Fields<&S::vec_9_16, &S::vec_9_18, &S::vec_3_4, &S::vec_2_3, &S::vec_9_19, &S::useFullScale>();
}

void ScaleObjectByScreen::OnStart() {
    const float shape = ScreenShape();
    if (!useFullScale) {
        if (shape <= 9.0f / 16) Object()->SetLocalScale(vec_9_18);
        return;
    }
    const std::pair<float, Vector3> shapes[] = {
        {9.0f / 16, vec_9_16}, {9.0f / 18, vec_9_18}, {3.0f / 4, vec_3_4}, {2.0f / 3, vec_2_3}, {9.0f / 19, vec_9_19}};
    // One percent keeps 9 to 18 and 9 to 19 apart. 1080 by 2340 is 0.4615, and 9/19 is 2.6 percent
    // more, so nothing fits and vec_9_16 is taken.
    const auto fits = [&](const auto& each) { return std::abs(each.first / shape - 1) <= 0.01f; };
    const auto found = std::ranges::find_if(shapes, fits);
    Object()->SetLocalScale(found == std::end(shapes) ? vec_9_16 : found->second);
}

void AutoScaleNUIPanel::Describe(TypeBuilder<AutoScaleNUIPanel>& t) {
    t.Base<Component>();
    t.Field<&AutoScaleNUIPanel::panel>();
}

void AutoScaleNUIPanel::OnCreate() {
    if (!panel) panel = GetComponent<RectTransform>();
    // At 1080 by 2160 the shape is 0.5, so the height is multiplied by 0.5625 / 0.5 = 1.125. A
    // second call would multiply it again.
    if (panel) panel->SetHeight(panel->Height() * (9.0f / 16) / ScreenShape());
}

}  // namespace navigation
