/*
 * Walks a shown value towards a goal at constant speed. SetProgress only sets the goal, OnFrame
 * takes one step, and Show writes the present value to slider, light and text, any of which may be
 * absent.
 */
#include "ui/navigation/loading/LoadingBarController.h"

#include "engine/base/Format.h"
#include "engine/base/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace navigation {

namespace {
constexpr float Turns = 2;  // of the light, over the whole bar
}

void LoadingBarController::OnCreate() {
    if (_slider) _slider->SetRange(0, 1);
    _currentProgress = _targetProgress = 0;
    Show();
}

void LoadingBarController::SetProgress(float percent) {
    _targetProgress = percent > 0 ? std::min(percent / 100, 1.0f) : 0;  // also for not-a-number
}

void LoadingBarController::SetMessage(const std::string& message) {
    if (!_percentText) return;
    _loadingTextFormat = message;
    Show();
}

void LoadingBarController::OnFrame() {
    if (_currentProgress == _targetProgress) return;
    // With 0.5 s for the whole bar, a frame of 1/60 s moves it by 1/30. Without a duration the
    // step is 1, which reaches any goal at once.
    const float step = _animationDuration > 0 ? Time::Delta() / _animationDuration : 1;
    // Within a step of the goal this yields the goal itself, so the equality test above ends the
    // walk.
    _currentProgress = std::clamp(_targetProgress, _currentProgress - step, _currentProgress + step);
    Show();
}

void LoadingBarController::Show() {
    if (_slider) _slider->Set(_currentProgress);
    if (_rotatingIcon) _rotatingIcon->SetLocalRotation({0, 0, _currentProgress * -360 * Turns});
    if (_percentText) _percentText->SetText(Format(_loadingTextFormat, RoundToInt(_currentProgress * 100)));
}

void LoadingBarController::Describe(TypeBuilder<LoadingBarController>& t) {
    using C = LoadingBarController;
    t.Base<Component>();
    t.Fields<&C::_slider, &C::_rotatingIcon, &C::_percentText, &C::_animationDuration, &C::_loadingTextFormat>();
    t.Operations<&C::SetProgress, &C::SetMessage>();
}
REGISTER_COMPONENT(LoadingBarController);

}  // namespace navigation
