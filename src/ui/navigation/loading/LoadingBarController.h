// The bar of the splash and of the song that is being loaded, with its text and a light that turns as it fills:
//
//     bar->SetMessage("Loading {0}%");
//     bar->SetProgress(40);                  // as often as you like
//
// It walks to its goal instead of jumping there. A message without {0} hides the number.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

namespace navigation {

class LoadingBarController : public Component {
public:
    void SetProgress(float percent);
    void SetMessage(const std::string& message);

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<LoadingBarController>& t);

private:
    void Show();

    Ref<Slider> _slider;
    Ref<SceneObject> _rotatingIcon;
    Ref<Label> _percentText;
    float _animationDuration = 0.5f;  // seconds from one end of the bar to the other
    std::string _loadingTextFormat = "Loading... ";
    float _currentProgress = 0;
    float _targetProgress = 0;
};

}  // namespace navigation
