// Themes that come from a server: a template of the game, filled with pictures and sounds of its own.
// Stub: no container has one, so ask before use; without it no id is such a theme.
#pragma once
#include "themes/core/IThemeLoader.h"

namespace themes {

class TemplateThemeManager : public Tracked {
public:
    bool IsTemplateTheme(const std::string&) const { return false; }
    std::string GetTemplateThemeCoverUrl(const std::string&) const { return ""; }
    Task<Shared<IThemeLoader>> GetThemeLoader(std::string) { co_return nullptr; }
};

}  // namespace themes
