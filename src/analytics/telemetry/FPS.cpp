/*
 * Draws a text over the screens and keeps a smoothed frame time in it. Enabling the component
 * builds the overlay and disabling it destroys the overlay, so SetVisible only has to switch the
 * component, once OnCreate has registered it.
 */
#include "analytics/telemetry/FPS.h"

#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"

namespace analytics {

Ref<Label> MakeOverlayText(const Ref<SceneObject>& parent, float fontSize, Color color, float top) {
    const auto sheet = SceneObject::Make("Overlay", parent);
    sheet->AddComponent<Canvas>()->sortingOrder = 32000;
    const auto text = SceneObject::Make("Text", sheet);
    const auto rect = text->GetOrAddComponent<RectTransform>();
    rect->SetAnchors({0, 0}, {1, 1});
    rect->SetOffsets({0, 0}, {0, -top});
    const auto label = text->AddComponent<Label>();
    label->fontSize = fontSize;
    label->color = color;
    label->alignment = Alignment::UpperLeft;
    return label;
}

void FPS::SetVisible(bool visible) {
    if (*m_Instance) m_Instance->SetEnabled(visible);
}

void FPS::OnCreate() { m_Instance = Ref(this); }

void FPS::OnEnable() { label = MakeOverlayText(Object(), float(Device().screenHeight * 2 / 100), {1, 0, 0, 1}, 0); }

void FPS::OnDisable() {
    // The label's parent is the "Overlay" sheet; destroying that takes the text with it.
    if (label) Destroy(label->Object()->Parent());
}

void FPS::OnFrame() {
    // Each frame moves the value a tenth of the way. It starts at 0, so after one frame of 20 ms
    // it stands at 2 ms and needs some dozens of frames to settle.
    deltaTime += (Time::UnscaledDelta() - deltaTime) * 0.1f;
    if (deltaTime > 0) label->SetText(Format("{0:0.0} ms ({1:0} fps)", deltaTime * 1000, 1 / deltaTime));
}

void FPS::Describe(TypeBuilder<FPS>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(FPS);

}  // namespace analytics
