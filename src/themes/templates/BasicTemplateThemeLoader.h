// Loads the template of a template theme and dresses a copy of it in the theme's pictures. The TemplateThemeManager
// makes one for each request; it lets go of the container when it is disposed or dropped.
#pragma once
#include "themes/core/IThemeLoader.h"

namespace assets {
class ITextureLoader;
}

namespace themes {

class OtaThemeAssetContainer;
class TemplateThemeAnalytic;
class ThemeController;

class BasicTemplateThemeLoader : public IThemeLoader, public std::enable_shared_from_this<BasicTemplateThemeLoader> {
public:
    static constexpr const char* THEME_ADDRESSABLE_ADDRESS_PREFIX = "ThemeOTA/";

    BasicTemplateThemeLoader(Ref<assets::ITextureLoader> textureLoader, Ref<TemplateThemeAnalytic> analytic);
    ~BasicTemplateThemeLoader() override;
    // Without a container the load fails.
    void Init(std::string id, std::string templateId, Asset<OtaThemeAssetContainer> container);

    const std::string& ThemeId() const override { return themeId; }  // "RAIN"
    themes::ThemeType ThemeType() const override { return themes::ThemeType::Background; }
    LoadingStatus State() const override { return state; }
    const Asset<Template>& ThemeObject() const override { return themeObject; }
    bool IsAssetCached() const override { return false; }
    const std::string& Error() const override { return error; }
    float Progress() const override { return progress; }
    void StartLoad() override;  // a load on its way is cancelled, and reports nothing
    void Dispose() override;
    // Here each is added to those before.
    IThemeLoader& SetComplete(Report callback) override { return onComplete.push_back(callback), *this; }
    IThemeLoader& SetError(Report callback) override { return onError.push_back(callback), *this; }
    IThemeLoader& SetProgress(Report callback) override { return onProgress.push_back(callback), *this; }

    // For a theme of another class than the template's own: it keeps its backgrounds unless the container has some.
    static void ApplyThemeControllerAssets(ThemeController& controller, const OtaThemeAssetContainer& container);

private:
    Task<> Load(CancelToken token);
    Task<Asset<Template>> LoadTemplate(CancelToken token);
    void ApplyAssets(const Ref<SceneObject>& root) const;
    void End(LoadingStatus status, std::vector<Report> reports);
    void OnError(const std::string& message);
    void OnProgress(float percent);

    Ref<assets::ITextureLoader> _textureLoader;
    Ref<TemplateThemeAnalytic> _analytic;
    Asset<OtaThemeAssetContainer> _assetContainer;
    std::string themeId, _templateId, error;
    Asset<Template> themeObject;
    LoadingStatus state = LoadingStatus::Idle;
    float progress = 0;
    double _timeStartLoad = 0;  // by Time::Real
    std::vector<Report> onComplete, onError, onProgress;
    CancelSource _cancellationTokenSource;
};

}  // namespace themes
