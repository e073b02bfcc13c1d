// For developers: the frame time and rate, evened out, in the upper left corner. It stands in the template "Singleton",
// switched off.
#pragma once
#include "analytics/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace analytics {

// A text above all screens, so many pixels below the upper edge, on a new child of `parent`.
Ref<Label> MakeOverlayText(const Ref<SceneObject>& parent, float fontSize, Color color, float top);

class FPS : public Component {
public:
    static void SetVisible(bool visible);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<FPS>& t);

private:
    static inline Static<Ref<FPS>> m_Instance;
    float deltaTime = 0;  // seconds
    Ref<Label> label;
};

}  // namespace analytics
