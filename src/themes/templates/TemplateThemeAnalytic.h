// Tells analytics how the load of a template theme has ended, and how long it took.
#pragma once
#include "themes/core/IThemeLoader.h"

namespace themes {

struct ThemeLoadingState {
    std::string ThemeId;
    LoadingStatus Status = LoadingStatus::Idle;
    float Duration = 0;  // seconds
};

class TemplateThemeAnalytic : public Tracked {
public:
    TemplateThemeAnalytic();
    void LogThemeLoading(const ThemeLoadingState& state) const;
    static std::string GetEventName(LoadingStatus status);  // throws std::out_of_range for Idle
};

}  // namespace themes
