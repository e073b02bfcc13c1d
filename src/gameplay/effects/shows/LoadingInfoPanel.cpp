/*
 * Turns the loading reports of the gameplay scene into a text, a sliding bar and a number that
 * others can wait on. The number jumps with each report while the bar follows at its own pace. A
 * report of an error brings up the buttons, which call the scene first and then raise an event for
 * the show around the panel. Reset has to come before each new song, as the number and the scene
 * are kept until then.
 */
#include "gameplay/effects/shows/LoadingInfoPanel.h"

#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gameplay/core/scene/GamePlaySceneController.h"

namespace gameplay {

void LoadingInfoPanel::OnEnable() {
    GamePlaySceneController::OnInitialized.AddOnce(this, &LoadingInfoPanel::OnSceneInitialized);
    GamePlaySceneController::OnLoadingInfoUpdated.AddOnce(this, &LoadingInfoPanel::OnLoadingInfoUpdated);
}

void LoadingInfoPanel::OnDisable() {
    GamePlaySceneController::OnInitialized.Remove(this, &LoadingInfoPanel::OnSceneInitialized);
    GamePlaySceneController::OnLoadingInfoUpdated.Remove(this, &LoadingInfoPanel::OnLoadingInfoUpdated);
}

void LoadingInfoPanel::Reset() {
    HideButtons();
    _loadingBarTween.Kill();
    _loadingBar->Set(0);
    _loadingMessage->SetText("");
    _normalizedLoadingPercent = 0;
    // An empty reference, unlike one whose scene has been destroyed, keeps HasSceneGone false
    // until the next scene reports in.
    _gamePlaySceneController = nullptr;
}

void LoadingInfoPanel::OnSceneInitialized() { _gamePlaySceneController = Scenes::FindFirst<GamePlaySceneController>(); }

void LoadingInfoPanel::OnLoadingInfoUpdated(float percent, const std::string& message, bool isError) {
    _loadingMessage->SetText(Replace(message, "{0}", ToText(percent)));
    // An error leaves the number and the bar where they were, so it does not by itself let
    // WaitForLoadingProgress go on.
    if (isError) return _buttons->SetActive(true);
    _normalizedLoadingPercent = percent / 100;
    _loadingBarTween.Kill();
    // The curve is drawn by number, so it depends on the order of the Ease values; the + 1 lets
    // InOutQuart be drawn too.
    const auto ease = static_cast<Ease>(Random::Int(int(Ease::Linear), int(Ease::InOutQuart) + 1));
    _loadingBarTween = SlideTo(_loadingBar, _normalizedLoadingPercent, Random::Float(1, 2)).With(ease).InRealTime();
}

Wait LoadingInfoPanel::WaitForLoadingProgress() const {
    return Until([this] { return _normalizedLoadingPercent >= 1; });
}

void LoadingInfoPanel::OnClickHome() {
    // Until a scene has reported in there is nothing to call, and the click leaves the buttons and
    // the text alone.
    if (!_gamePlaySceneController) return;
    HideButtons();
    _loadingMessage->SetText(Localization::Get("song.loading.returning"));
    _gamePlaySceneController->OnClick_Home();
    OnButtonHomeClicked.Raise();
}

void LoadingInfoPanel::OnClickRetry() {
    if (!_gamePlaySceneController) return;
    HideButtons();
    _loadingMessage->SetText(Localization::Get("song.loading.retrying"));
    _gamePlaySceneController->OnClick_Retry();
    OnButtonRetryClicked.Raise();
}

void LoadingInfoPanel::Describe(TypeBuilder<LoadingInfoPanel>& t) {
    using L = LoadingInfoPanel;
    t.Base<Component>();
    t.Fields<&L::_buttons, &L::_loadingBar, &L::_loadingMessage>();
    t.Operations<&L::OnClickHome, &L::OnClickRetry>();
}
REGISTER_COMPONENT(LoadingInfoPanel);

}  // namespace gameplay
