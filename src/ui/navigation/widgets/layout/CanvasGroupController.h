// Shows and hides a part of a screen as a whole, at once or with a fade. It answers nothing until it has been enabled
// for the first time.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class CanvasGroup;
class RectTransform;
}  // namespace engine

namespace navigation {

class CanvasGroupController : public Component {
public:
    // With affectGameObj its object is switched on or off as well, so that nothing below it works while it is hidden.
    void ToggleOnOff(bool isON, bool affectGameObj);
    void ToggleFadeOnOff(bool isON, float timer, bool affectGameObj);  // fingers are let through from the call on
    bool isON() const;                                                 // can be touched
    bool isVisible() const;
    float CanvasWidth() const;

    void OnEnable() override;

private:
    Ref<CanvasGroup> mCanvasGroup;
    Ref<RectTransform> mRectTransform;
};

}  // namespace navigation
