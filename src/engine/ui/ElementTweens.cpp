/*
 * Builds tweens for screen elements by naming, for each, what is read and what is written; the
 * templates of Tween.h do the rest. Plain fields such as colour, opacity and fill amount are
 * written directly, while rectangles, sliders and scroll views go through their setters. Where no
 * single property fits, a pair of small functions takes its place.
 */
#include "engine/ui/ElementTweens.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

namespace engine {

Tween FadeTo(const Ref<Element>& element, float alpha, float seconds) {
    return TweenAlphaTo<&Element::color>(element, alpha, seconds);
}
// Alpha is part of the colour, so a FadeTo on the same element at the same time would write the
// same field.
Tween ColorTo(const Ref<Element>& element, Color color, float seconds) {
    return TweenTo<&Element::color>(element, color, seconds);
}
Tween FadeTo(const Ref<CanvasGroup>& group, float alpha, float seconds) {
    return TweenTo<&CanvasGroup::alpha>(group, alpha, seconds);
}

Tween MoveAnchoredTo(const Ref<RectTransform>& rect, Vector2 place, float seconds) {
    return TweenTo<&RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition>(rect, place, seconds);
}
// The setter reads the other coordinate afresh at each step instead of keeping the one from the
// start. So an x tween and a y tween can run on one rectangle together without undoing each other.
Tween MoveAnchoredXTo(const Ref<RectTransform>& rect, float x, float seconds) {
    return TweenTo(
        rect, x, seconds, [](const RectTransform& r) { return r.AnchoredPosition().x; },
        [](RectTransform& r, float v) { r.SetAnchoredPosition({v, r.AnchoredPosition().y}); });
}
Tween MoveAnchoredYTo(const Ref<RectTransform>& rect, float y, float seconds) {
    return TweenTo(
        rect, y, seconds, [](const RectTransform& r) { return r.AnchoredPosition().y; },
        [](RectTransform& r, float v) { r.SetAnchoredPosition({r.AnchoredPosition().x, v}); });
}
// Both corners travel as one value, min in x and y, max in z and w, so a single tween moves them
// in step. The target, the getter and the setter have to keep this order.
Tween AnchorsTo(const Ref<RectTransform>& rect, Vector2 min, Vector2 max, float seconds) {
    const auto both = [](Vector2 a, Vector2 b) { return Vector4(a.x, a.y, b.x, b.y); };
    return TweenTo(
        rect, both(min, max), seconds,
        [](const RectTransform& r) {
            return Vector4(r.AnchorMin().x, r.AnchorMin().y, r.AnchorMax().x, r.AnchorMax().y);
        },
        [](RectTransform& r, Vector4 v) { r.SetAnchors({v.x, v.y}, {v.z, v.w}); });
}
Tween PivotTo(const Ref<RectTransform>& rect, Vector2 pivot, float seconds) {
    return TweenTo<&RectTransform::Pivot, &RectTransform::SetPivot>(rect, pivot, seconds);
}
Tween SizeTo(const Ref<RectTransform>& rect, Vector2 size, float seconds) {
    return TweenTo<&RectTransform::Size, &RectTransform::SetSize>(rect, size, seconds);
}

Tween FillTo(const Ref<Image>& image, float fillAmount, float seconds) {
    return TweenTo<&Image::fillAmount>(image, fillAmount, seconds);
}
Tween SlideTo(const Ref<Slider>& slider, float value, float seconds) {
    return TweenTo<&Slider::Value, &Slider::Set>(slider, value, seconds);
}
Tween ScrollTo(const Ref<ScrollView>& view, Vector2 position, float seconds) {
    return TweenTo<&ScrollView::NormalizedPosition, &ScrollView::SetNormalizedPosition>(view, position, seconds);
}

}  // namespace engine
