// Measures how late the player hears the game, for the speaker and for headphones each. A point runs along a track in
// time with a click, and where it is when the player taps is the offset by which songs then begin earlier.
//
// That measures only while the click of the clip lies at -minValue (it loops over the range of the offset), and the
// track runs from x 0 over the width of the scrollbar.
#pragma once
#include "engine/base/Number.h"
#include "engine/motion/After.h"
#include "engine/motion/Sequence.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class SyncMusicPopup : public navigation::SVView {
public:
    void OnClickPinkGround();
    void OnScrollbarChange(float val);
    void ButtonDecrease_OnClick() { SetOffset(currentValue - stepValue); }
    void ButtonIncrease_OnClick() { SetOffset(currentValue + stepValue); }
    void OnDcrDown() { Hold(dcrPress, icrPress, -stepValue); }
    void OnIcrDown() { Hold(icrPress, dcrPress, stepValue); }
    void OnDcrUp() { dcrPress = false, counter = 0; }
    void OnIcrUp() { icrPress = false, counter = 0; }
    void OnChangeHideToggle(bool on) { runningPoint->Object()->GetComponent<CanvasGroup>()->alpha = on ? 0 : 1; }
    void ButtonReset_OnClick();
    void ButtonDone_OnClick();
    void ClosePopup();  // asks first when the offset has changed
    void YesChange() { ButtonDone_OnClick(); }
    void NoChange() { CloseAction(); }
    void CloseAction() { OnClose(); }

    float MapToScrollValue() const { return InverseLerp(minValue, maxValue, currentValue); }
    void MapToCurValue(float val) { currentValue = Lerp(minValue, maxValue, val); }

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    void OnAfterShow() override;
    void OnBeforeHide() override;
    void OnCreate() override;
    void OnFrame() override;
    void OnPauseApp(bool paused) override;
    void OnFocusApp(bool focused) override { OnPauseApp(!focused); }
    static void Describe(TypeBuilder<SyncMusicPopup>& t);

private:
    void StartAudio();
    void StopAudio();
    void Halt();
    void Hold(bool& pressed, bool isOtherPressed, float step);
    void SetOffset(float seconds);
    void UpdateSyncLine();
    float& LoadedValue();  // of the output that plays now

    Ref<AudioSource> audioSource;
    Ref<Slider> scrollbar;
    float minValue = 0, maxValue = 1, stepValue = 0.005f;  // seconds
    Ref<Label> syncTimeTxt;
    Ref<Image> yellowLine;
    Ref<RectTransform> leftPos, rightPos, startPos, runningPoint, resetBtn, doneBtn;
    Ref<SceneObject> confirmPopup;
    Ref<Toggle> hideToggle;

    float defaultValueNormal = 0, defaultValueHeadset = 0, currentValue = 0;
    float speed = 0;    // of the point, in units a second
    float counter = 0;  // seconds for which a button has been held
    bool startMoving = false, isShown = false, dcrPress = false, icrPress = false;
    Sequence seq;
    DelayedCall start;
};

}  // namespace home
