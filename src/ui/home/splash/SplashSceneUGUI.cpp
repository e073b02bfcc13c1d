/*
 * Runs the loading screen until the game takes over. On creation it settles the default theme,
 * makes itself reachable through `me` and puts in party pictures that are already cached. When
 * shown, it chooses between two looks by a single feature flag and takes the background and logo
 * of the older look from the game info. The bar is not fed by events: each call of
 * CalculateLoadingProgress reads the progress from GameInitializer and sets the text again.
 */
#include "ui/home/splash/SplashSceneUGUI.h"

#include "app/registry/Singleton.h"
#include "assets/loading/Resources2.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/flags/MenuFlags.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "events/PartyListener.h"
#include "start/GameInitializer.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/loading/LoadingBarController.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace home {

using navigation::ImageFactory;
using navigation::SmoothSwichScene;

REGISTER_COMPONENT(SplashSceneUGUI);

Static<Ref<SplashSceneUGUI>> SplashSceneUGUI::me;
Static<Event<>> SplashSceneUGUI::OnGameFinishedLoading;

namespace {

bool IsPackaged(const std::string& theme) {
    // A blank name is turned away first, since the path would otherwise be that of the folder
    // holding all themes.
    return !Trim(theme).empty() && !Files::Packaged("templates/themes/" + theme, {".json"}).empty();
}

// Null when there is no config manager, so callers check the result before use.
Asset<config::GameInfo> Info() {
    const auto manager = app::Singleton::GameConfigManager();
    return manager ? manager->GameInfo() : nullptr;
}

}  // namespace

void SplashSceneUGUI::Describe(TypeBuilder<SplashSceneUGUI>& t) {
    using S = SplashSceneUGUI;
    t.Base<SSController>();
    t.Fields<&S::_loadingBar, &S::retryButton, &S::canvasLayer, &S::loadingVFX, &S::loadingBg, &S::loadingImage,
             &S::logo, &S::background, &S::_bgDefault, &S::_bgCustom, &S::arrObjectHideDefault>();
}

void SplashSceneUGUI::OnCreate() {
    // EnterGame loads other scenes and afterwards still asks whether this object is active, so it
    // must not go away with its own scene.
    Scenes::KeepAcrossScenes(Object());
    SSController::OnCreate();
    Guarded([this] { ChooseDefaultTheme(); });
    me = this;
    ShowPartyPictures();
}

// A look of the board that this build lacks gives way to the last one that it has.
void SplashSceneUGUI::ChooseDefaultTheme() {
    const auto info = Info();
    if (!info) return;
    const auto flags = app::Singleton::FeatureConfig();
    // An enabled flag overrides the theme of the game info, but its choice has to pass the same
    // check for packaged files.
    auto theme =
        flags->DefaultThemeSwitch.IsEnabled() ? flags->DefaultThemeSwitch.Config().DefaultTheme : info->DefaultTheme();
    if (!IsPackaged(theme)) {
        theme = "DEFAULT";
        // The loop does not stop at a match, so the last packaged name wins: of A, B and C with
        // only A and B packaged, B is taken. If none is, "DEFAULT" remains.
        for (const auto& [name, isFirstChoice] : info->CachedThemesInfo())
            if (IsPackaged(name)) theme = name;
    }
    info->SetDefaultTheme(theme);
}

void SplashSceneUGUI::ShowPartyPictures() {
    ShowDownloaded("Party_LoadingUrl", loadingBg);
    ShowDownloaded("Party_IndicatorUrl", loadingImage);
}

void SplashSceneUGUI::ShowDownloaded(const char* savedAddress, const Ref<Image>& image) {
    const auto address = Settings::GetText(savedAddress);
    // Only pictures already in the cache are asked for; otherwise the image keeps the sprite it
    // has.
    if (!image || address.empty() || !events::PartyListener::IsDataCached(address)) return;
    assets::Resources2::Load_WebCache<Texture>(address).Set_OnComplete(
        {image, [image, address](const Asset<Texture>& texture) {
             image->sprite = ImageFactory::TryGetSprite(address, texture);
         }});
}

void SplashSceneUGUI::Initialize() {
    HideRetryButton();
    // Objects are hidden only while the setting is 0; OnLanguageChanged brings them back once it
    // is exactly 1.
    if (Settings::GetInt(config::GameConst::CHECK_LANGUAGE) != 0) return;
    for (const auto& object : arrObjectHideDefault) Show(object, false);
}

void SplashSceneUGUI::OnShow() {
    SSController::OnShow();
    if (canvasLayer && config::ConfigManager::Instance()->configsFrb->showXmasSnow2)
        canvasLayer->Object()->SetActive(true);
    SmoothSwichScene::Instance()->OffBG();
    Localization::OnChanged.AddOnce(this, &SplashSceneUGUI::OnLanguageChanged);

    _isUsingNewLoading = _isUseCustomBg = app::Singleton::FeatureConfig()->SplashScreenConfig.IsEnabled();
    // The backgrounds are switched before the game info is looked up, so the right one shows even
    // when there is none.
    Show(_bgDefault, !_isUseCustomBg);
    Show(_bgCustom, _isUseCustomBg);
    const auto info = Info();
    if (!info) return;
    // Only the older look takes this sprite, and without one the background keeps its own.
    if (!_isUsingNewLoading && background && info->SplashBackgroundSprite())
        background->sprite = info->SplashBackgroundSprite();
    Show(loadingVFX, _isUsingNewLoading);
    if (!logo) return;
    // The logo needs three things: the older look, the permission of the game info and a sprite.
    // The sprite is set below even if the logo stays hidden.
    logo->Object()->SetActive(!_isUsingNewLoading && info->ShowLogo() && info->SplashLogoSprite());
    if (info->SplashLogoSprite()) logo->sprite = info->SplashLogoSprite();
}

// Pairs with the subscription in OnShow, so that a disabled screen is not called when the language
// changes.
void SplashSceneUGUI::OnDisable() { Localization::OnChanged.Remove(this, &SplashSceneUGUI::OnLanguageChanged); }

void SplashSceneUGUI::OnLanguageChanged() {
    if (Settings::GetInt(config::GameConst::CHECK_LANGUAGE) != 1) return;
    for (const auto& object : arrObjectHideDefault) Show(object, true);
}

// ---- the bar

void SplashSceneUGUI::CalculateLoadingProgress() {
    // Clamping before rounding keeps the bar within 0 to 100: a progress of 0.456 gives 46, and
    // 1.2 gives 100.
    _currentPercent = RoundToInt(std::clamp(app::GameInitializer::dataProgress(), 0.0f, 1.0f) * 100);
    _currentMessage = Localization::Get("289");
    // The percentage and the text are kept in the fields even when there is no bar to show them.
    if (!_loadingBar) return;
    _loadingBar->SetMessage(_currentMessage);
    _loadingBar->SetProgress(float(_currentPercent));
}

void SplashSceneUGUI::ShowMessage(std::string message) {
    // The text is moved away here, so the bar has to be given the field and not the parameter.
    _currentMessage = std::move(message);
    if (_loadingBar) _loadingBar->SetMessage(_currentMessage);
}

void SplashSceneUGUI::ShowRetryButton() { Show(retryButton, true); }
void SplashSceneUGUI::HideRetryButton() { Show(retryButton, false); }

}  // namespace home
