// A sheet over the running song on which developers change its speed, its hit boxes and what is shown of them. GMTool
// makes it when it is first asked for; the time scale stays as it was set when the sheet is closed.
#pragma once
#include "devtools/Room.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class Slider;
class Toggle;
}  // namespace engine
namespace gameplay {
class GamePlayCore;
}

namespace devtools {

class GMGameplay : public Component {
public:
    static inline Static<Ref<GMGameplay>> Api;
    // The next run marks the tutorial as done.
    static inline Static<bool> SkipTutorialReviveCheck{false};

    // Binds the sheet to a run, if it is there and shown.
    static void Setup(const Ref<gameplay::GamePlayCore>& core);

    Ref<Toggle> autoToggle, showDebugToggle, touchAssistant, TouchCountToggle, showGreenBG;
    Ref<Slider> speedSlider, sizeSlider, offsetSlider, flickSlider;
    Ref<Label> speedText, sizeText, offsetText, flickDistanceText, hideText;
    Ref<SceneObject> content, touchCountObj;

    void OnAutoToggle(bool on);
    void OnSpeedValueChanged(float value);
    void OnSizeValueChanged(float value);
    void OnYOffsetValueChanged(float value);
    void OnFlickDistanceValueChanged(float value);
    void OnResetSpeed();
    void OnShowDebugLine(bool on);
    void OnTouchAssistant(bool on);
    void onShowTouchCount(bool on) { touchCountObj->SetActive(on); }
    void onShowGreenBG(bool on);
    void ButtonSkipTutorialCheck_OnClick() { SkipTutorialReviveCheck = true; }
    void ShowHideContent();
    void OnCloseBtnClicked() { Object()->SetActive(false); }

    void OnEnable() override;
    void OnStart() override { RefreshUI(); }
    static void Describe(TypeBuilder<GMGameplay>& t);

private:
    void RefreshUI();
    Ref<gameplay::GamePlayCore> gamePlayCore;
};

}  // namespace devtools
