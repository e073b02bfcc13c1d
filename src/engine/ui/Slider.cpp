/*
 * Keeps a number within a range and shows it by the anchors of a fill and a handle. Presses and
 * drags become a share of the handle's way in Follow, and then a value. Change is where a new
 * value is limited, shown and, if wanted, told to listeners; Show is the reverse of Follow, from
 * value to share.
 */
#include "engine/ui/Slider.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace engine {

float Slider::Allowed(float wanted) const {
    // NaN keeps the present value. Rounding comes before the limits, so the limits have the last
    // word.
    if (std::isnan(wanted)) return value;
    return Clamp(wholeNumbers ? Round(wanted) : wanted, minValue, maxValue);
}

void Slider::Change(float newValue, bool tell) {
    const float allowed = Allowed(newValue);
    if (allowed == value) return;
    value = allowed;
    Show();
    if (!tell) return;
    // A listener may destroy the slider; the reference then turns false, and OnChanged and value
    // are not touched any more.
    const Ref<Slider> self(this);
    RunAll(onValueChanged, value);
    if (self) OnChanged.Raise(value);
}

void Slider::OnCreate() {
    isCreated = true;
    // Values stored by SetFromData are limited here for the first time, without telling listeners.
    value = Allowed(value);
    Show();
}

void Slider::SetFromData(float newValue) {
    // Before creation the value is stored as it is: the range may not be set yet, and limits of
    // that moment could cut it.
    if (isCreated) return SetQuiet(newValue);
    value = newValue;
}

float Slider::NormalizedValue() const { return InverseLerp(minValue, maxValue, value); }
void Slider::SetNormalizedValue(float share) { Set(LerpBeyond(minValue, maxValue, share)); }

void Slider::SetRange(float least, float most) {
    minValue = least;
    maxValue = most;
    Change(value, true);
    // Change shows nothing if the value stays, yet its share may differ: 5 is half of 0..10 but a
    // quarter of 0..20.
    Show();
}

void Slider::SetWholeNumbers(bool whole) {
    wholeNumbers = whole;
    Change(value, true);
}

void Slider::Show() {
    // Relies on the two upright directions being the last in the enum.
    const bool isUpright = direction >= SliderDirection::BottomToTop;
    const bool isTurned = direction == SliderDirection::RightToLeft || direction == SliderDirection::TopToBottom;
    const float share = isTurned ? 1 - NormalizedValue() : NormalizedValue();
    if (fillRect) {
        Vector2 low, high{1, 1};
        // One of four edges moves and the others stay at the parent's: from right to left, a value
        // of 0.3 fills from 0.7 to 1.
        float& end = isUpright ? (isTurned ? low.y : high.y) : (isTurned ? low.x : high.x);
        end = share;
        fillRect->SetAnchors(low, high);
    }
    if (handleRect) {
        // Both anchors share one place along the way, so the handle keeps its own length there and
        // spans the parent across it.
        const Vector2 low = isUpright ? Vector2{0, share} : Vector2{share, 0};
        handleRect->SetAnchors(low, isUpright ? Vector2{1, share} : Vector2{share, 1});
    }
}

void Slider::Follow(const PointerEvent& event) {
    if (!IsInteractable()) return;
    // The handle's way is that of its parent, which may be narrower than the whole.
    const auto moved = handleRect ? handleRect : fillRect;
    const auto way = moved && moved->Object()->Parent() ? moved->Object()->Parent()->GetComponent<RectTransform>()
                                                        : GetComponent<RectTransform>();
    const auto canvas = Canvas::Of(Object());
    if (!way || !canvas) return;
    const auto local = way->ScreenToLocal(event.now.screen, canvas->SeenBy());
    if (!local) return;
    // A finger beyond either end gives a share outside 0..1, which is cut below.
    const Vector2 share = way->Rect().ShareOf(*local);
    const float along = direction >= SliderDirection::BottomToTop ? share.y : share.x;
    const bool isTurned = direction == SliderDirection::RightToLeft || direction == SliderDirection::TopToBottom;
    SetNormalizedValue(Clamp01(isTurned ? 1 - along : along));
}

void Slider::OnPointerDown(const PointerEvent& event) { Follow(event); }
void Slider::OnDrag(const PointerEvent& event) { Follow(event); }

void Slider::Describe(TypeBuilder<Slider>& t) {
    t.Base<Control>();
    t.Fields<&Slider::onValueChanged, &Slider::fillRect, &Slider::handleRect, &Slider::direction>();
    t.Fields<&Slider::minValue, &Slider::maxValue, &Slider::wholeNumbers>();
    // Goes through SetFromData, so the order in which value and range are read does not matter.
    t.Property<&Slider::Value, &Slider::SetFromData>("value");
    t.Operations<&Slider::Set, &Slider::SetQuiet>();
}
REGISTER_COMPONENT(Slider);

void Describe(EnumBuilder<SliderDirection>& e) {
    using enum SliderDirection;
    e.Values<LeftToRight, RightToLeft, BottomToTop, TopToBottom>();
}

}  // namespace engine
