/*
 * Adapts single objects to their surroundings by setting a scale, a height or the cells of a grid.
 * The components do not depend on each other; several start from the screen's width divided by its
 * height, which is 0.5625 for 9 to 16. Apart from ScaleWidthBox, which works in each frame, they
 * act once in OnCreate or OnStart, so a later change of the window does not reach them.
 */
#include "ui/navigation/widgets/layout/ScreenShapes.h"

#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace navigation {

REGISTER_COMPONENT(ScaleFitTile);
REGISTER_COMPONENT(ScaleObjectByScreen);
REGISTER_COMPONENT(AutoScaleNUIPanel);
REGISTER_COMPONENT(ResizeTablet);
REGISTER_COMPONENT(ScaleObjectRatio);
REGISTER_COMPONENT(ScaleRectByRatio);
REGISTER_COMPONENT(ResizeItemWithGroup);
REGISTER_COMPONENT(ScaleWidthBox);

namespace {

float ScreenShape() { return static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()); }

}  // namespace

void ScaleFitTile::Describe(TypeBuilder<ScaleFitTile>& t) {
    using S = ScaleFitTile;
    t.Base<Component>();
    t.Fields<&S::Target, &S::Width, &S::WidthRatio>();
}

void ScaleFitTile::OnStart() {
    if (!Target || Width == 0) return;
    // Only the target's own local scale is counted here, not that of its parents.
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
    // The tolerance is a hundredth, relative to the screen's shape. The listed shapes are more
    // than five hundredths apart, so at most one fits and their order does not matter.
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
    // On 540 by 1200, a shape of 0.45, a height of 100 becomes 100 * 0.5625 / 0.45 = 125.
    if (panel) panel->SetHeight(panel->Height() * (9.0f / 16) / ScreenShape());
}

void ResizeTablet::Describe(TypeBuilder<ResizeTablet>& t) {
    t.Base<Component>();
    t.Field<&ResizeTablet::scaleSize>();
}

void ResizeTablet::OnStart() {
    // Shapes between about 0.65 and 0.85 pass, so 2 to 3 counts as a tablet too.
    if (std::abs(ScreenShape() - TABLET_RATIO) < 0.1f) Object()->SetLocalScale(scaleSize);
}

void ScaleObjectRatio::Describe(TypeBuilder<ScaleObjectRatio>& t) {
    t.Base<Component>();
    t.Fields<&ScaleObjectRatio::scale3_4, &ScaleObjectRatio::scale9_19>();
}

void ScaleObjectRatio::OnCreate() {
    const float narrowness = 9.0f / 16 / ScreenShape();
    // 768 by 1024 gives 0.75 and takes scale3_4; 540 by 1140 gives 1.19 and takes scale9_19.
    // Within a hundredth of 1, x and y stay as they are. The z becomes 0 in each case.
    const Vector2 scale = narrowness < 0.99f ? scale3_4 : narrowness > 1.01f ? scale9_19 : Object()->LocalScale().XY();
    Object()->SetLocalScale(WithZ(scale, 0));
}

void Describe(EnumBuilder<ScaleType>& e) { e.Values<ScaleType::Width, ScaleType::Height>(); }

void ScaleRectByRatio::Describe(TypeBuilder<ScaleRectByRatio>& t) {
    t.Base<Component>();
    t.Fields<&ScaleRectByRatio::_scaleType, &ScaleRectByRatio::_heighScaleFactor>();
}

void ScaleRectByRatio::OnCreate() {
    const auto canvas = SV_Root::Instance()->canvas;
    const auto rect = GetComponent<RectTransform>();
    if (!canvas || canvas->Width() <= 0) return;
    if (_scaleType == ScaleType::Height) {
        if (rect) rect->SetHeight(canvas->Height() * _heighScaleFactor);
    } else {
        const float factor = canvas->Width() / NORMAL_WIDTH;
        // The smaller of the factor and its inverse never exceeds 1: widths of 294 and 1176 both
        // give 0.5. The inverse needs the check for a positive width above.
        _scaleV = {std::min(factor, 1 / factor), std::min(factor, 1 / factor), 1};
    }
}

void ResizeItemWithGroup::OnStart() { RunRoutine(Fit()); }

Routine ResizeItemWithGroup::Fit() {
    co_await FrameEnd();  // its width is known then
    const auto group = GetComponent<GridLayout>();
    const auto rect = GetComponent<RectTransform>();
    if (!group || !rect) co_return;
    // A width of 490 gives (490 - 90) / 2 = 200. Two cells and the gap between them then take 430
    // of it.
    const float side = (rect->Width() - 3 * SPACE) / 2;
    group->cellSize = {side, side};
    group->spacing = {SPACE, SPACE};
    group->padding.left = group->padding.right = 0;
}

void ScaleWidthBox::Describe(TypeBuilder<ScaleWidthBox>& t) {
    t.Base<Component>();
    t.Fields<&ScaleWidthBox::x, &ScaleWidthBox::y>();
}

void ScaleWidthBox::OnFrame() {
    const auto image = GetComponent<Image>();
    // Done in each frame, so that a sprite set or exchanged later is followed; without one the
    // size is left alone.
    if (image && image->sprite) image->Transform()->SetSize(image->sprite->PixelSize() * Vector2{x, y});
}

}  // namespace navigation
