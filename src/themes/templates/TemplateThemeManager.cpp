/*
 * Answers questions about theme ids from the model, and prepares loaders. GetThemeLoader looks up
 * the template, waits for the theme's container and returns a loader that has been through Init;
 * setting the callbacks and calling StartLoad are left to the caller.
 */
#include "themes/templates/TemplateThemeManager.h"

#include "assets/pictures/Texture2DLoader.h"
#include "engine/scene/Container.h"
#include "themes/templates/BasicTemplateThemeLoader.h"
#include "themes/templates/TemplateThemeAnalytic.h"
#include "themes/templates/TemplateThemeModel.h"

namespace themes {

bool TemplateThemeManager::IsTemplateTheme(const std::string& themeId) const {
    return _model->IsTemplateTheme(themeId);
}

std::string TemplateThemeManager::GetTemplateThemeCoverUrl(const std::string& themeId) const {
    return _model->OtaThemeItems.Get(themeId).ThemeCoverURL;
}

Task<Shared<IThemeLoader>> TemplateThemeManager::GetThemeLoader(std::string themeId) {
    const auto life = CancelToken::LifeOf(this);
    co_await NextFrame(life);
    const auto templateId = _model->OtaThemeItems.Get(themeId).TemplateID;
    // A new template has to be named here before its themes get a loader.
    if (templateId != "TEMPLATE_01" && templateId != "TEMPLATE_02") co_return nullptr;
    // The container is null after a failed load. The loader is still made, and reports the failure
    // once it is started.
    const auto container = co_await TemplateThemeModel::LoadThemeAssetContainer(themeId).With(life);
    const auto loader = MakeShared<BasicTemplateThemeLoader>(
        _resolver->Resolve<assets::ITextureLoader>(ServiceKey::Of<BasicTemplateThemeLoader>()),
        _resolver->Resolve<TemplateThemeAnalytic>());
    loader->Init(themeId, templateId, container);
    co_return loader;
}

}  // namespace themes
