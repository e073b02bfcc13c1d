// A light under every finger on a canvas, whatever is touched: it grows where the finger comes down and follows it,
// and a ghost of it fades where the finger lifts. The mouse counts as finger 0.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Canvas;
class Label;
class RectTransform;
}  // namespace engine

namespace gameplay {

enum class TapEffectState : int { None = 0, Start = 1, Hold = 2, Release = 3 };
void Describe(EnumBuilder<TapEffectState>& e);

class GlobalTapFx : public Component {
public:
    Ref<SceneObject> startTemplate, releaseTemplate;  // each with a RectTransform, and usually a TransformOverDuration
    float startDuration = 0.2f, releaseDuration = 0.35f;
    Ref<Label> debugText;  // lists the fingers; may be none

    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<GlobalTapFx>& t);

private:
    struct TapData {
        TapEffectState currentState = TapEffectState::None;
        Ref<RectTransform> currentFxRectTransform;
        double startTime = 0;
    };

    void ProcessTapBegan(int id, Vector2 pixels);
    void ProcessTapMovedOrHeld(int id, Vector2 pixels);
    void ProcessTapEndedOrCanceled(int id, Vector2 pixels);
    void DestroyCurrentFxInstance(int id);
    Ref<RectTransform> MakeFx(const Ref<SceneObject>& original, std::string name) const;
    std::optional<Vector2> InCanvas(Vector2 pixels) const;
    void SetFxPosition(const Ref<RectTransform>& rect, Vector2 pixels) const;
    void ShowDebugText() const;

    Ref<Canvas> parentCanvas;
    std::map<int, TapData> activeTaps;
};

}  // namespace gameplay
