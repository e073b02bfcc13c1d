// The bar, the text and the two buttons in the show of the loading screen. It passes on what the gameplay scene reports
// about its loading, and the buttons lead back to that scene.
#pragma once
#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "gameplay/Room.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

namespace gameplay {

class GamePlaySceneController;

class LoadingInfoPanel : public Component {
public:
    [[clang::no_destroy]] static inline Event<> OnButtonHomeClicked;
    [[clang::no_destroy]] static inline Event<> OnButtonRetryClicked;

    void Reset();  // for the next song
    void HideButtons() const { _buttons->SetActive(false); }
    // Until loading is complete; the bar may still be on its way then.
    Wait WaitForLoadingProgress() const;
    // The scene that it told of since Reset has been left.
    bool HasSceneGone() const { return _gamePlaySceneController.Number() != 0 && !_gamePlaySceneController; }

    void OnClickHome();
    void OnClickRetry();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<LoadingInfoPanel>& t);

private:
    void OnSceneInitialized();
    void OnLoadingInfoUpdated(float percent, const std::string& message, bool isError);

    Ref<SceneObject> _buttons;
    Ref<Slider> _loadingBar;
    Ref<Label> _loadingMessage;
    Ref<GamePlaySceneController> _gamePlaySceneController;
    Tween _loadingBarTween;
    float _normalizedLoadingPercent = 0;
};

}  // namespace gameplay
