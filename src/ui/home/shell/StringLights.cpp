/*
 * Hears taps through a shared event while enabled, and answers each one on its own canvas that
 * lies below its zero height. A copy of the first child starts at the height of the tap on the
 * nearest string, rises to zero and is destroyed there.
 */
#include "ui/home/shell/StringLights.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/RectTransform.h"

namespace home {

REGISTER_COMPONENT(StringLights);

void StringLights::Describe(TypeBuilder<StringLights>& t) {
    t.Base<Component>();
    t.Field<&StringLights::strings>();
}

void StringLights::OnEnable() { Button::OnTapped->Add(this, &StringLights::OnTapped); }
void StringLights::OnDisable() { Button::OnTapped->Remove(this, &StringLights::OnTapped); }

void StringLights::OnTapped(const PointerEvent& event) {
    const auto canvas = Canvas::Of(Object());
    // The check for empty strings has to come before the search below, whose result could not be
    // read without at least one entry.
    if (Canvas::Of(event.press.object) != canvas || strings.empty()) return;
    const auto place = GetComponent<RectTransform>()->ScreenToLocal(event.now.screen, canvas->SeenBy());
    if (!place || place->y >= 0) return;
    // With strings at -200, 0 and 200, a tap at 120 is 320, 120 and 80 away, so the light rises at
    // 200.
    const float nearest = *std::ranges::min_element(strings, {}, [&](float x) { return std::abs(x - place->x); });
    const auto light = Instantiate(Object()->Child(0), Object());
    light->SetActive(true);
    const auto rect = light->GetComponent<RectTransform>();
    rect->SetAnchoredPosition({nearest, place->y});
    MoveAnchoredYTo(rect, 0, 0.26f).With(Ease::InQuad).OnComplete(light, [light] { Destroy(light); });
}

}  // namespace home
