/*
 * Plays one toast at a time on a single set of elements. A signal resets what is showing, fills in
 * text and icon, places the toast and starts one sequence that brings it in, waits and takes it
 * out. The tween handle is what ties this together: ResetToast kills it, and serves creation, a
 * new signal, a change of screen and the end of the sequence alike.
 */
#include "ui/navigation/widgets/texts/ToastController.h"

#include "engine/draw/Camera.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

namespace navigation {

REGISTER_COMPONENT(ToastController);

void ToastControllerData::Describe(TypeBuilder<ToastControllerData>& t) {
    using D = ToastControllerData;
    t.Fields<&D::ShowAnimationDuration, &D::HideAnimationDuration, &D::LingerDuration>();
}

void ToastController::Describe(TypeBuilder<ToastController>& t) {
    using T = ToastController;
    t.Base<Component>();
    t.Fields<&T::_toastControlData, &T::_toastRect, &T::_toastContainer, &T::_positionTop, &T::_positionBottom,
             &T::_toastText, &T::_toastIcon, &T::_toastCanvasGroup>();
    t.InjectOptional<&T::_signalBus>();
}

void ToastController::OnStart() {
    // The bus is an optional injection. Without one no signal arrives, but the screen messages are
    // still subscribed to.
    if (_signalBus) _signalBus->Subscribe<app::ToastSignal>({this, &ToastController::OnToast});
    for (const auto type : {app::MessageBusType::OnChangeScene, app::MessageBusType::SetSceneType})
        app::MessageBus::Subscribe(type, {this, &ToastController::OnScreenChanges});
}

void ToastController::ResetToast() {
    // Killed first, or the old sequence could go on changing scale and alpha, and later reset a
    // toast that is not its own.
    _currentAnimationTween.Kill();
    _toastCanvasGroup->alpha = 0;
    _toastRect->Object()->SetLocalScale(0);
    _toastRect->Object()->SetActive(false);
}

void ToastController::OnToast(const app::ToastSignal& signal) {
    // Leaves scale and alpha at 0, from where the opening tweens start.
    ResetToast();
    Fill(signal);
    const auto toast = _toastRect->Object();
    toast->SetPosition(PlaceOf(signal));
    toast->SetActive(true);

    const auto& times = _toastControlData;
    // Scale and fade run side by side in each phase. With the default times the whole takes 0.3 +
    // 2 + 0.2 = 2.5 seconds; a Duration above 0 in the signal replaces only the 2.
    _currentAnimationTween = Sequence(this)
                                 .Append(ScaleTo(toast, 1, times.ShowAnimationDuration).With(Ease::OutBack))
                                 .Join(FadeTo(_toastCanvasGroup, 1, times.ShowAnimationDuration).With(Ease::Linear))
                                 .Wait(signal.Duration > 0 ? signal.Duration : times.LingerDuration)
                                 .Append(ScaleTo(toast, 0, times.HideAnimationDuration).With(Ease::Linear))
                                 .Join(FadeTo(_toastCanvasGroup, 0, times.HideAnimationDuration).With(Ease::Linear))
                                 .OnComplete(this, &ToastController::ResetToast);
}

void ToastController::Fill(const app::ToastSignal& signal) {
    constexpr float WidestText = 810;  // a longer one is wrapped
    _toastText->SetText(signal.Message);
    // Measured after SetText, since the width depends on the new text. One that measures 300 gets
    // 301, one of 900 gets 810.
    _toastText->GetComponent<LayoutElement>()->preferredWidth = std::min(_toastText->PreferredWidth() + 1, WidestText);
    _toastIcon->sprite = signal.Icon;
    // Switched on again as well, because the toast before may have had no icon.
    _toastIcon->Object()->SetActive(static_cast<bool>(signal.Icon));
}

// The toast lies on an overlay, whose world is the pixels of the screen.
Vector2 ToastController::PlaceOf(const app::ToastSignal& signal) const {
    switch (signal.Position) {
        case app::ToastPosition::Top:
            return _positionTop->WorldCenter();
        case app::ToastPosition::Bottom:
            return _positionBottom->WorldCenter();
        case app::ToastPosition::Custom: {
            // A custom position is a point of the world that the main camera turns into pixels;
            // without a camera its x and y are used as they are.
            const auto camera = Camera::Main();
            return (camera ? camera->WorldToScreen(signal.CustomPositon) : signal.CustomPositon).XY();
        }
        default:
            return _toastContainer->WorldCenter();
    }
}

}  // namespace navigation
