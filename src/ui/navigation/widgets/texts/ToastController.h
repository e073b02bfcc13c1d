// Shows a short message above everything: it pops in, lingers and fades. Anybody with a signal bus asks for one:
//
//     bus->Fire(app::ToastSignal{.Message = Localization::Get("shop.too_poor"), .Position = ToastPosition::Bottom});
//
// A new one takes the place of the one that shows, and a change of screen or tab ends it. There is one controller, in
// the template "services/toast".
#pragma once
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/signals/ProjectSignals.h"
#include "engine/motion/Tween.h"
#include "ui/navigation/Room.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
class RectTransform;
}  // namespace engine

namespace navigation {

// Seconds.
struct ToastControllerData {
    float ShowAnimationDuration = 0.3f;
    float HideAnimationDuration = 0.2f;
    float LingerDuration = 2;
    static void Describe(TypeBuilder<ToastControllerData>& t);
};

class ToastController : public Component {
public:
    void ResetToast();

    void OnCreate() override { ResetToast(); }
    void OnStart() override;
    static void Describe(TypeBuilder<ToastController>& t);

private:
    void OnToast(const app::ToastSignal& signal);
    void OnScreenChanges(const app::Message&) { ResetToast(); }
    void Fill(const app::ToastSignal& signal);
    Vector2 PlaceOf(const app::ToastSignal& signal) const;

    ToastControllerData _toastControlData;
    Ref<RectTransform> _toastRect;
    Ref<RectTransform> _toastContainer;
    Ref<RectTransform> _positionTop;
    Ref<RectTransform> _positionBottom;
    Ref<Label> _toastText;
    Ref<Image> _toastIcon;
    Ref<CanvasGroup> _toastCanvasGroup;
    Ref<app::SignalBus> _signalBus;
    Tween _currentAnimationTween;  // all of it, the lingering too
};

}  // namespace navigation
