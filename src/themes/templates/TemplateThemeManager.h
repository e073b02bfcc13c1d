// Themes that come from a server: a template of the game, dressed in pictures of their own. The gameplay scene asks
// here which ids are such themes, and for their loaders. A scene that was opened before the game's root was built has
// no manager, and then no id is one.
#pragma once
#include "themes/core/IThemeLoader.h"

namespace engine {
class Container;
}

namespace themes {

class TemplateThemeModel;

class TemplateThemeManager : public Tracked {
public:
    TemplateThemeManager(Ref<TemplateThemeModel> model, Ref<Container> resolver)
        : _model(std::move(model)), _resolver(std::move(resolver)) {}

    bool IsTemplateTheme(const std::string& themeId) const;
    std::string GetTemplateThemeCoverUrl(const std::string& themeId) const;  // empty for other themes
    // None for other themes, and for a template that this build does not know.
    Task<Shared<IThemeLoader>> GetThemeLoader(std::string themeId);

private:
    Ref<TemplateThemeModel> _model;
    Ref<Container> _resolver;
};

}  // namespace themes
