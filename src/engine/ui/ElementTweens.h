// Tweens of screen elements and their rectangles; see Tween.h. Places and scales are those of ObjectTweens.h.
#pragma once
#include "engine/motion/Tween.h"

namespace engine {

class CanvasGroup;
class Element;
class Image;
class RectTransform;
class ScrollView;
class Slider;

Tween FadeTo(const Ref<Element>& element, float alpha, float seconds);
Tween ColorTo(const Ref<Element>& element, Color color, float seconds);
Tween FadeTo(const Ref<CanvasGroup>& group, float alpha, float seconds);

Tween MoveAnchoredTo(const Ref<RectTransform>& rect, Vector2 place, float seconds);
Tween MoveAnchoredXTo(const Ref<RectTransform>& rect, float x, float seconds);
Tween MoveAnchoredYTo(const Ref<RectTransform>& rect, float y, float seconds);
Tween AnchorsTo(const Ref<RectTransform>& rect, Vector2 min, Vector2 max, float seconds);
Tween PivotTo(const Ref<RectTransform>& rect, Vector2 pivot, float seconds);
Tween SizeTo(const Ref<RectTransform>& rect, Vector2 size, float seconds);

Tween FillTo(const Ref<Image>& image, float fillAmount, float seconds);
Tween SlideTo(const Ref<Slider>& slider, float value, float seconds);
// 1 is the top, sideways 0 is left.
Tween ScrollTo(const Ref<ScrollView>& view, Vector2 position, float seconds);

}  // namespace engine
