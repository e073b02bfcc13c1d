// The loading screen of the start. It outlives its scene, and whoever takes over destroys it through `me`. A face:
// there is none.
#pragma once
#include "ui/home/Room.h"
#include "ui/navigation/SSController.h"

namespace home {

class SplashSceneUGUI : public navigation::SSController {
public:
    static Static<Ref<SplashSceneUGUI>> me;
    static Static<Event<>> OnGameFinishedLoading;

    std::string sceneNameUsing;  // the scene that is being loaded behind it

    void Initialize() {}
    void ShowMessage(std::string) {}
    void HideMessage() {}
    void ShowRetryButton() {}
    void HideRetryButton() {}
    void CalculateLoadingProgress() {}
    void EnterGame() {}

    static void Describe(TypeBuilder<SplashSceneUGUI>& t);
};

}  // namespace home
