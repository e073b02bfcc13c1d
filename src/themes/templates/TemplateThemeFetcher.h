// Reads the list of over-the-air themes from its feature flag, once a run, and gives the model those whose container
// can be had.
#pragma once
#include "themes/templates/TemplateThemeModel.h"

namespace app::kit {
class ILogger;
}

namespace themes {

class TemplateThemeFetcher : public Tracked {
public:
    TemplateThemeFetcher(Ref<TemplateThemeModel> model, Ref<app::kit::ILogger> logger)
        : _model(std::move(model)), _logger(std::move(logger)) {}

    Task<> FetchThemesData();  // waits for remote config, the profile and the catalogue of assets
    static void VerifyLetterCases(TemplateThemeModel::List& list);
    Task<TemplateThemeModel::List> VerifyThemeAssetAvailability(TemplateThemeModel::List list);  // what is left

    static void Describe(TypeBuilder<TemplateThemeFetcher>& t);

private:
    Ref<TemplateThemeModel> _model;
    Ref<app::kit::ILogger> _logger;
};

}  // namespace themes
