/*
 * Fills the loading screens with the build's splash picture and logo, a random mascot and a
 * floating motion, and counts waits for a song. The components do not call each other: each does
 * its work in one engine callback, and the pictures of the splash come from the shared game info.
 * What needs doing once sits in OnCreate or OnStart, what must happen at each showing in OnEnable.
 */
#include "ui/navigation/loading/LoadingScreenParts.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/GameConst.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Random.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

namespace navigation {

using app::LogV2;

REGISTER_COMPONENT(LoadingSceneController);
REGISTER_COMPONENT(LoadingBackground);
REGISTER_COMPONENT(LogoLoadingScreen);
REGISTER_COMPONENT(FloatingObject);
REGISTER_COMPONENT(RandomMascotLoadingUI);
REGISTER_COMPONENT(RandomHintLoadingMainGame);

void LoadingBackground::OnStart() {
    const auto& picture = app::Singleton::GameConfigManager()->GameInfo()->SplashBackgroundSprite();
    // Without a splash picture the image and the fitter stay as the scene has them.
    if (!picture) return;
    if (_backgroundImage) _backgroundImage->sprite = picture;
    if (!_aspectRatioFitter) return;
    _aspectRatioFitter->aspectMode = AspectMode::EnvelopeParent;
    // Width over height: a picture of 1920 by 1080 gives about 1.78. A wrong ratio would stretch
    // the picture.
    _aspectRatioFitter->aspectRatio = picture->PixelSize().x / picture->PixelSize().y;
}

void LogoLoadingScreen::OnCreate() {
    if (!_backgroundImage) _backgroundImage = GetComponent<Image>();
    if (_backgroundImage)
        _backgroundImage->sprite = app::Singleton::GameConfigManager()->GameInfo()->SplashLogoSprite();
}

void FloatingObject::OnStart() {
    // The goal is relative to the place at the start: with the defaults, an object at y 2 floats
    // between 2 and 2.5, and there and back takes 3 s.
    _moveTween = MoveLocalYTo(Object(), Object()->LocalPosition().y + moveDistance, duration);
    // The loop has no end of its own, so OnDisable has to kill it.
    _moveTween.With(easeType).Loop(-1, Loops::BackAndForth);
}

void RandomMascotLoadingUI::OnEnable() {
    // Both checks come before the draw, which needs at least one sprite and an image to put it on.
    if (_mascotSprites.empty()) {
        LogV2::LogWarning("Mascot sprites list is empty!");
    } else if (!_mascotImage) {
        LogV2::LogWarning("Mascot image is not assigned!");
    } else {
        _mascotImage->sprite = Random::Pick(_mascotSprites);
    }
}

void RandomHintLoadingMainGame::OnEnable() {
    // Set to MENU, the component leaves the counter alone.
    if (hintInScene == HintInScene::MAINGAME) ++*config::GameConst::HINT_GAMEPLAY;
}

// --- what scene files may set

void LoadingBackground::Describe(TypeBuilder<LoadingBackground>& t) {
    t.Base<Component>();
    t.Fields<&LoadingBackground::_backgroundImage, &LoadingBackground::_aspectRatioFitter>();
}
void LogoLoadingScreen::Describe(TypeBuilder<LogoLoadingScreen>& t) {
    t.Base<Component>();
    t.Field<&LogoLoadingScreen::_backgroundImage>();
}
void FloatingObject::Describe(TypeBuilder<FloatingObject>& t) {
    t.Base<Component>();
    t.Fields<&FloatingObject::moveDistance, &FloatingObject::duration, &FloatingObject::easeType>();
}
void RandomMascotLoadingUI::Describe(TypeBuilder<RandomMascotLoadingUI>& t) {
    t.Base<Component>();
    t.Fields<&RandomMascotLoadingUI::_mascotImage, &RandomMascotLoadingUI::_mascotSprites>();
}
void Describe(EnumBuilder<HintInScene>& e) { e.Values<HintInScene::MENU, HintInScene::MAINGAME>(); }
void RandomHintLoadingMainGame::Describe(TypeBuilder<RandomHintLoadingMainGame>& t) {
    t.Base<Component>();
    t.Fields<&RandomHintLoadingMainGame::hintInScene, &RandomHintLoadingMainGame::hintlb>();
}

}  // namespace navigation
