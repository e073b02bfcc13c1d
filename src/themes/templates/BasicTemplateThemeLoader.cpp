/*
 * StartLoad opens a new cancel source and runs Load, which awaits the shared template, reads a
 * copy of it and dresses that copy from the container given to Init. A load that succeeds or fails
 * goes through End, which sets the state, sends the analytic and calls the reports; a cancelled
 * one skips End. Init has to come before StartLoad, as it supplies the template id and the
 * container. Dispose cancels the load and gives the container back, so a later StartLoad ends in
 * an error.
 */
#include "themes/templates/BasicTemplateThemeLoader.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressablesLoader.h"
#include "assets/pictures/Texture2DLoader.h"
#include "engine/base/Time.h"
#include "engine/scene/TreeReader.h"
#include "themes/moods/DynamicBackgroundGroup.h"
#include "themes/templates/TemplateThemeAnalytic.h"
#include "themes/templates/TemplateThemeController.h"

namespace themes {

BasicTemplateThemeLoader::BasicTemplateThemeLoader(Ref<assets::ITextureLoader> textureLoader,
                                                   Ref<TemplateThemeAnalytic> analytic)
    : _textureLoader(std::move(textureLoader)), _analytic(std::move(analytic)) {}

BasicTemplateThemeLoader::~BasicTemplateThemeLoader() { BasicTemplateThemeLoader::Dispose(); }

void BasicTemplateThemeLoader::Init(std::string id, std::string templateId, Asset<OtaThemeAssetContainer> container) {
    themeId = std::move(id);
    _templateId = std::move(templateId);
    _assetContainer = std::move(container);
    state = LoadingStatus::Idle;
}

void BasicTemplateThemeLoader::Dispose() {
    _cancellationTokenSource.Cancel();
    // Emptying the member first lets Dispose run twice, as it does when the destructor follows a
    // Dispose call: the second run finds null and releases nothing.
    const auto container = std::exchange(_assetContainer, nullptr);
    if (const auto catalogue = *app::Singleton::AddressablesLoader; catalogue && container)
        catalogue->Release(container);
    if (_textureLoader) _textureLoader->ClearMemoryCache();
}

void BasicTemplateThemeLoader::StartLoad() {
    // The new source is in place before the old one is cancelled, so the token taken below belongs
    // to this load alone.
    std::exchange(_cancellationTokenSource, CancelSource()).Cancel();
    Load(_cancellationTokenSource.Token());
}

Task<> BasicTemplateThemeLoader::Load(CancelToken token) {
    const auto self = shared_from_this();  // its reports may let go of it
    state = LoadingStatus::Loading;
    _timeStartLoad = Time::Real();
    try {
        const auto loaded = co_await LoadTemplate(token);
        // The container is checked only after the wait, so a loader without one still loads its
        // template before it fails.
        if (!loaded || !_assetContainer) co_return OnError("Failed to load theme prefab or assets");
        // The loaded one is shared by all themes on this template.
        const auto own = ReadTemplateAnew(loaded->Name());
        // If no copy can be read, the loaded template itself is used.
        themeObject = own ? own : loaded;
        ApplyAssets(themeObject->Root());
    } catch (const Cancelled&) {
        // The state is left alone here, because after a second StartLoad it already belongs to the
        // newer load.
        co_return app::LogV2::Log("Theme loading cancelled for theme: " + themeId);
    } catch (const std::exception& failure) {
        co_return OnError(std::string("Failed to load theme assets: ") + failure.what());
    }
    // Set before the reports, so that a complete callback reads 1 from Progress.
    progress = 1;
    End(LoadingStatus::Loaded, onComplete);
}

// Turns the catalogue's callbacks into one awaited result. A failed load and a caught exception
// both give null, which Load reports as a single error.
Task<Asset<Template>> BasicTemplateThemeLoader::LoadTemplate(CancelToken token) {
    try {
        const TaskSource<Asset<Template>> answer;
        const auto complete = [answer](Asset<Template> loaded) { answer.Complete(loaded); };
        app::Singleton::AddressablesLoader->LoadAssetAsync<Template>(
            THEME_ADDRESSABLE_ADDRESS_PREFIX + _templateId, {this, complete}, {this, [complete] { complete(nullptr); }},
            {this, &BasicTemplateThemeLoader::OnProgress}, token);
        const auto loading = answer.AsTask();
        // Waiting on the token as well lets a cancel end the wait even if the catalogue has not
        // answered.
        co_await Until([loading] { return loading.Done(); }, token);
        if (!loading.Result()) app::LogV2::LogError("Failed to load addressable prefab with ID: " + _templateId);
        co_return loading.Result();
    } catch (const Cancelled&) {
        app::LogV2::Log("Theme prefab loading cancelled for template: " + _templateId);
        // Passed on so that Load ends silently; a null here would be reported as an error.
        throw;
    } catch (const std::exception& failure) {
        app::LogV2::LogError("Error loading addressable prefab " + _templateId + ": " + failure.what());
    }
    co_return nullptr;
}

void BasicTemplateThemeLoader::ApplyAssets(const Ref<SceneObject>& root) const {
    // Asked for first, because a TemplateThemeController is a ThemeController too and would
    // otherwise be dressed by the rule for other classes.
    if (const auto theme = root->GetComponent<TemplateThemeController>()) {
        theme->ApplyAssets(*_assetContainer);
    } else if (const auto other = root->GetComponent<ThemeController>()) {
        ApplyThemeControllerAssets(*other, *_assetContainer);
    }
    if (const auto group = root->GetInChildren<DynamicBackgroundGroup>(true))
        group->ApplyAssets(_assetContainer->ThemeBackgroundSprites);
}

void BasicTemplateThemeLoader::ApplyThemeControllerAssets(ThemeController& controller,
                                                          const OtaThemeAssetContainer& container) {
    TemplateThemeController::DressTiles(controller, container);
    if (!container.ThemeBackgroundSprites.empty()) controller.moodChangeBgs = container.ThemeBackgroundSprites;
}

// The reports are taken by value, so a callback may add another to the loader's lists without
// disturbing this loop.
void BasicTemplateThemeLoader::End(LoadingStatus status, std::vector<Report> reports) {
    state = status;
    if (_analytic) _analytic->LogThemeLoading({themeId, status, static_cast<float>(Time::Real() - _timeStartLoad)});
    for (const auto& report : reports) report(this);
}

void BasicTemplateThemeLoader::OnError(const std::string& message) {
    // Stored before End, since error callbacks read it through Error.
    error = message;
    End(LoadingStatus::Error, onError);
}

void BasicTemplateThemeLoader::OnProgress(float) {
    for (const auto& report : std::vector(onProgress)) report(this);
}

}  // namespace themes
