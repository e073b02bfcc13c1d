#include "engine/ui/ElementTweens.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

namespace engine {

Tween FadeTo(const Ref<Element>& element, float alpha, float seconds) {
    return TweenTo(
        element, alpha, seconds, [](const Element& e) { return e.color.a; },
        [](Element& e, float a) { e.color.a = a; });
}
Tween ColorTo(const Ref<Element>& element, Color color, float seconds) {
    return TweenTo(
        element, color, seconds, [](const Element& e) { return e.color; }, [](Element& e, Color c) { e.color = c; });
}
Tween FadeTo(const Ref<CanvasGroup>& group, float alpha, float seconds) {
    return TweenTo(
        group, alpha, seconds, [](const CanvasGroup& g) { return g.alpha; },
        [](CanvasGroup& g, float a) { g.alpha = a; });
}

Tween MoveAnchoredTo(const Ref<RectTransform>& rect, Vector2 place, float seconds) {
    return TweenTo(
        rect, place, seconds, [](const RectTransform& r) { return r.AnchoredPosition(); },
        [](RectTransform& r, Vector2 v) { r.SetAnchoredPosition(v); });
}
Tween MoveAnchoredXTo(const Ref<RectTransform>& rect, float x, float seconds) {
    return TweenTo(
        rect, x, seconds, [](const RectTransform& r) { return r.AnchoredPosition().x; },
        [](RectTransform& r, float v) {
            r.SetAnchoredPosition({v, r.AnchoredPosition().y});
        });
}
Tween MoveAnchoredYTo(const Ref<RectTransform>& rect, float y, float seconds) {
    return TweenTo(
        rect, y, seconds, [](const RectTransform& r) { return r.AnchoredPosition().y; },
        [](RectTransform& r, float v) {
            r.SetAnchoredPosition({r.AnchoredPosition().x, v});
        });
}
Tween AnchorsTo(const Ref<RectTransform>& rect, Vector2 min, Vector2 max, float seconds) {
    const auto both = [](Vector2 a, Vector2 b) { return Vector4(a.x, a.y, b.x, b.y); };
    return TweenTo(
        rect, both(min, max), seconds,
        [](const RectTransform& r) {
            return Vector4(r.AnchorMin().x, r.AnchorMin().y, r.AnchorMax().x, r.AnchorMax().y);
        },
        [](RectTransform& r, Vector4 v) {
            r.SetAnchors({v.x, v.y}, {v.z, v.w});
        });
}
Tween PivotTo(const Ref<RectTransform>& rect, Vector2 pivot, float seconds) {
    return TweenTo(
        rect, pivot, seconds, [](const RectTransform& r) { return r.Pivot(); },
        [](RectTransform& r, Vector2 v) { r.SetPivot(v); });
}
Tween SizeTo(const Ref<RectTransform>& rect, Vector2 size, float seconds) {
    return TweenTo(
        rect, size, seconds, [](const RectTransform& r) { return r.Size(); },
        [](RectTransform& r, Vector2 v) { r.SetSize(v); });
}

Tween FillTo(const Ref<Image>& image, float fillAmount, float seconds) {
    return TweenTo(
        image, fillAmount, seconds, [](const Image& i) { return i.fillAmount; },
        [](Image& i, float v) { i.fillAmount = v; });
}
Tween SlideTo(const Ref<Slider>& slider, float value, float seconds) {
    return TweenTo(
        slider, value, seconds, [](const Slider& s) { return s.Value(); }, [](Slider& s, float v) { s.Set(v); });
}
Tween ScrollTo(const Ref<ScrollView>& view, Vector2 position, float seconds) {
    return TweenTo(
        view, position, seconds, [](const ScrollView& v) { return v.NormalizedPosition(); },
        [](ScrollView& v, Vector2 p) { v.SetNormalizedPosition(p); });
}

}  // namespace engine
