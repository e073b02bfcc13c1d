// A value set by sliding, or a bar that shows one.
#pragma once
#include "engine/ui/Control.h"

namespace engine {

class RectTransform;

enum class SliderDirection { LeftToRight = 0, RightToLeft = 1, BottomToTop = 2, TopToBottom = 3 };
void Describe(EnumBuilder<SliderDirection>& e);

class Slider : public Control, public PointerDownHandler, public DragHandler {
public:
    // With the new value, each time it changes; onValueChanged is the same for data.
    Event<float> OnChanged;
    std::vector<Binding> onValueChanged;

    // Both are moved within their parents, by their anchors: the fill reaches up to the value, the handle stands at it.
    Ref<RectTransform> fillRect;
    Ref<RectTransform> handleRect;
    SliderDirection direction = SliderDirection::LeftToRight;

    float Value() const { return value; }
    void Set(float newValue) { Change(newValue, true); }
    void SetQuiet(float newValue) { Change(newValue, false); }
    // 0..1 between the ends.
    float NormalizedValue() const;
    void SetNormalizedValue(float share);

    // The value is kept between the ends.
    float MinValue() const { return minValue; }
    float MaxValue() const { return maxValue; }
    void SetRange(float least, float most);
    bool WholeNumbers() const { return wholeNumbers; }
    void SetWholeNumbers(bool whole);

    void OnCreate() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    static void Describe(TypeBuilder<Slider>& t);

private:
    void Change(float newValue, bool tell);
    float Allowed(float wanted) const;
    void Show();
    void Follow(const PointerEvent& event);
    void SetFromData(float newValue);

    float value = 0;
    float minValue = 0;
    float maxValue = 1;
    bool wholeNumbers = false;
    bool isCreated = false;  // until then the range may still be about to change
};

}  // namespace engine
