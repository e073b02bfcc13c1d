// The loading screen of the start, with a bar that GameInitializer moves. When that has come to its end, it sends new
// players to the first song and all others home. It outlives its scene, and whoever takes over destroys it through
// `me`.
//
// There is only one such screen: no older one with another set of widgets, and no video before it.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/task/Task.h"
#include "player/session/GlobalService.h"
#include "ui/home/Room.h"
#include "ui/navigation/SSController.h"

namespace engine {
class Canvas;
class Image;
}  // namespace engine
namespace navigation {
class LoadingBarController;
}

namespace home {

class SplashSceneUGUI : public navigation::SSController {
public:
    static Static<Ref<SplashSceneUGUI>> me;
    static Static<Event<>> OnGameFinishedLoading;

    std::string sceneNameUsing;  // the scene that is being loaded behind it

    void Initialize();
    void ShowMessage(std::string message);  // until the next step of progress
    void HideMessage() {}
    void ShowRetryButton();
    void HideRetryButton();
    void CalculateLoadingProgress();
    // False when the next screen could not be shown, and this one is there again.
    Task<bool> EnterGame();
    static void CountSession();  // tells analytics when a new one begins

    void OnCreate() override;
    void OnShow() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SplashSceneUGUI>& t);

private:
    using Song = player::GlobalService::Song;

    void ChooseDefaultTheme();
    void ShowPartyPictures();
    void ShowDownloaded(const char* savedAddress, const Ref<Image>& image);
    void OnLanguageChanged();

    bool WantsTutorial();
    void PlayTutorialSong(const Song& song);
    Song TutorialSong() const;

    Ref<navigation::LoadingBarController> _loadingBar;
    Ref<SceneObject> retryButton;
    Ref<Canvas> canvasLayer;      // for snow in its season
    Ref<SceneObject> loadingVFX;  // instead of the logo, in the newer look
    Ref<Image> loadingBg;         // these two are lent by a party
    Ref<Image> loadingImage;
    Ref<Image> logo;
    Ref<Image> background;
    Ref<SceneObject> _bgDefault;
    Ref<SceneObject> _bgCustom;
    std::vector<Ref<SceneObject>> arrObjectHideDefault;  // hidden until the language is known
    bool _isUsingNewLoading = false;
    bool _isUseCustomBg = false;
    std::string _currentMessage;
    int _currentPercent = 0;
};

}  // namespace home
