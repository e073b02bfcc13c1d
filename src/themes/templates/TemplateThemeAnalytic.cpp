/*
 * Turns the end of a load into an analytics event: the status picks the name, and the theme's id
 * and the duration go along as values. Creating the object puts the event names on the whitelist,
 * so this comes before any logging through it.
 */
#include "themes/templates/TemplateThemeAnalytic.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/MyFireBaseAnalytic.h"

namespace themes {

TemplateThemeAnalytic::TemplateThemeAnalytic() {
    // Just the two states in which a load ends are listed; the name for Loading is not added.
    for (const auto end : {LoadingStatus::Loaded, LoadingStatus::Error})
        analytics::MyFireBaseAnalytic::Whitelist->insert(GetEventName(end));
}

void TemplateThemeAnalytic::LogThemeLoading(const ThemeLoadingState& state) const {
    analytics::AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
        GetEventName(state.Status), {{"themeId", state.ThemeId}, {"duration", state.Duration}});
}

std::string TemplateThemeAnalytic::GetEventName(LoadingStatus status) {
    switch (status) {
        case LoadingStatus::Loading:
            return "theme_ota_loading";
        case LoadingStatus::Error:
            return "theme_ota_loading_fail";
        case LoadingStatus::Loaded:
            return "theme_ota_loading_success";
        default:
            throw std::out_of_range("status");
    }
}

}  // namespace themes
