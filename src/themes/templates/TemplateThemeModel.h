// The template themes of this run, as remote config has listed them, and their places in the theme strip. It knows none
// until the TemplateThemeFetcher has set it up. One for the whole game.
#pragma once
#include "config/flags/MenuFlags.h"
#include "engine/base/Dictionary.h"
#include "themes/templates/OtaThemeAssetContainer.h"

namespace themes {

class TemplateThemeModel : public Tracked {
public:
    using List = std::vector<config::OtaThemeInfo>;
    static constexpr const char* THEME_ASSET_CONTAINER_ADDRESSABLE_KEY_FORMAT = "{0}_ThemeAssetContainer";
    static constexpr const char* BASE_THEME_TEMPLATE_ID = "BASE";  // a packaged theme, listed for its place

    Dictionary<std::string, config::OtaThemeInfo> OtaThemeItems;

    // A list that has a template theme twice is logged, and changes nothing.
    void SetupThemeShop(const List& list);
    bool IsTemplateTheme(const std::string& themeId) const { return OtaThemeItems.Has(themeId); }
    static Task<Asset<OtaThemeAssetContainer>> LoadThemeAssetContainer(std::string themeId);  // none after a failure

private:
    static void UpdateThemeShopItems(const List& list);
    static void OverrideThemeListInThemeShop(const List& list);
    static void InsertOtaThemesToShop(const List& list);
};

}  // namespace themes
