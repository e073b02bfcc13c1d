// Small things on the screens that are shown while something loads: each acts by itself once its object is there.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "ui/navigation/SSController.h"

namespace engine {
class AspectFitter;
class Image;
class Label;
}  // namespace engine

namespace navigation {

// The overlay's own controller.
class LoadingSceneController : public SSController {};

// The picture that this build has for its splash; it covers the whole parent.
class LoadingBackground : public Component {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<LoadingBackground>& t);

private:
    Ref<Image> _backgroundImage;
    Ref<AspectFitter> _aspectRatioFitter;
};

// The logo that this build has for its splash.
class LogoLoadingScreen : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<LogoLoadingScreen>& t);

private:
    Ref<Image> _backgroundImage;  // the one beside it where none is set
};

// Floats up and down until it is first disabled.
class FloatingObject : public Component {
public:
    void OnStart() override;
    void OnDisable() override { _moveTween.Kill(); }
    static void Describe(TypeBuilder<FloatingObject>& t);

private:
    float moveDistance = 0.5f;
    float duration = 1.5f;  // seconds one way
    Ease easeType = Ease::InOutSine;
    Tween _moveTween;
};

// Another face each time it is shown.
class RandomMascotLoadingUI : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<RandomMascotLoadingUI>& t);

private:
    Ref<Image> _mascotImage;
    std::vector<Asset<Sprite>> _mascotSprites;
};

enum class HintInScene { MENU = 0, MAINGAME = 1 };
void Describe(EnumBuilder<HintInScene>& e);

// Counts how often the player has waited for a song.
class RandomHintLoadingMainGame : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<RandomHintLoadingMainGame>& t);

private:
    HintInScene hintInScene = HintInScene::MAINGAME;
    Ref<Label> hintlb;
};

}  // namespace navigation
