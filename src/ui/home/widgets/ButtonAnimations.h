// What makes buttons of the menus catch the eye.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "ui/home/Room.h"
#include "ui/navigation/widgets/effects/EffectWidgets.h"

namespace home {

// Several play buttons in one place, which take turns; a bar shows how long each still stays.
class SliderHomeButton : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<SliderHomeButton>& t);

private:
    Routine Rotate();
    void ShowCurrent(float fadeSeconds) const;

    std::vector<Ref<Image>> objActive;
    std::vector<Ref<SceneObject>> objSwich;
    std::vector<Ref<Slider>> objslider;
    Ref<SceneObject> groupSwich;
    float timeWaiting = 8;
    size_t currentIndexObj = 0;
};

// A gleam runs over it again and again, picture by picture.
class FlashAnimationButton : public Component {
public:
    void MenuContext();  // from the beginning

    void OnEnable() override { MenuContext(); }
    static void Describe(TypeBuilder<FlashAnimationButton>& t);

private:
    Routine Flash();
    void ShowPicture(const std::string& name) const;

    Ref<Image> mainAnm;
    Ref<SceneObject> itemScale;
    std::vector<std::string> listImage = {"f0", "f1", "f2", "f3", "f4", "f0"};
    float changeImgValue = 0.15f, timeLoopFlash = 1, timeDelayFlash = 0, timeScaling = 0.3f;  // seconds
    float scaleValue = 1.4f;
};

// Plays a clip a moment after its object has appeared.
class DelayShowObject : public Component {
public:
    void OnEnable() override { RunRoutine(PlayLater()); }
    static void Describe(TypeBuilder<DelayShowObject>& t);

private:
    Routine PlayLater();

    float time_delay = 0.1f;
    Ref<ClipPlayer> focusAnm;
};

}  // namespace home
