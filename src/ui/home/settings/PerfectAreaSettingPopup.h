// Where lamps are hit: on a line that follows the finger, or on one at a height that the player sets. The board reads
// the choice from the settings. PerfectAreaOnboardingPopup leads here from a song.
#pragma once
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "ui/home/Room.h"
#include "ui/home/settings/SlideToggle.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class PerfectAreaSettingPopup : public navigation::SVView {
public:
    void OnToggle(Ref<Toggle> toggle);
    void OnFixedPerfectAreaToggle(bool isOn);
    void ButtonSetPosition_OnClick();
    void OnScrollbarValueChanged();
    void ButtonDone_OnClick();
    void ButtonClose_OnClick();

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<PerfectAreaSettingPopup>& t);

private:
    Ref<RectTransform> perfectAreaArrangerRect, perfectArea;
    Ref<Slider> scrollbar;  // moves perfectArea
    Ref<SceneObject> setPerfectAreaPositionBtn, onboarding, onboardingTextTop, onboardingTextBottom;
    Ref<Toggle> adaptableToggle, fixToggle;
    Ref<SlideToggle> adaptableSToggle, fixSToggle;
    bool cacheAdaptableOn = false, cacheFixOn = false;
};

class PerfectAreaOnboardingPopup : public navigation::SVView {
public:
    void ButtonGoToSetting_OnClick();
    void ButtonNoThanks_OnClick();

    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<PerfectAreaOnboardingPopup>& t);
};

}  // namespace home
