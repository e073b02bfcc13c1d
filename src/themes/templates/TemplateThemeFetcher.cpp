/*
 * Waits for its sources in turn, reads the theme list from the feature flag, puts its ids in upper
 * case, drops the entries whose container is not found, and hands the rest to the model in their
 * old order. The waits are bound to the life of the fetcher. A disabled flag or an empty list ends
 * the run with a warning and leaves the model as it was.
 */
#include "themes/templates/TemplateThemeFetcher.h"

#include "app/kit/GenericLogger.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressablesLoader.h"
#include "assets/packs/PackCatalog.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/RemoteConfigManager.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "player/profile/PlayerDataService.h"

namespace themes {

Task<> TemplateThemeFetcher::FetchThemesData() {
    const auto life = CancelToken::LifeOf(this);
    co_await Until([] { return config::RemoteConfigManager::Instance()->IsCompleted(); }, life);
    co_await Until([] { return player::PlayerDataService::IsInstanceValid(); }, life);
    co_await NextFrame(life);
    co_await app::Singleton::AddressablesLoader->AsyncWaitForInitialization().With(life);

    const auto& flag = app::Singleton::FeatureConfig()->ThemeOta;
    // A copy, because the ids are changed below and the flag's own list should stay as it was
    // read.
    auto list = flag.Config().OtaThemes;
    if (!flag.IsEnabled() || list.empty())
        co_return _logger->LogWarning(
            "[TemplateThemeFetcher] Config \"feature_theme_ota\" is disabled or OTA theme list is empty. Skipping "
            "fetch.");
    // Has to come before the check and the model, which compare ids exactly: "base" would not
    // count as "BASE", and "rain" would ask for "rain_ThemeAssetContainer" instead of
    // "RAIN_ThemeAssetContainer".
    VerifyLetterCases(list);
    list = co_await VerifyThemeAssetAvailability(std::move(list)).With(life);
    _model->SetupThemeShop(list);
}

void TemplateThemeFetcher::VerifyLetterCases(TemplateThemeModel::List& list) {
    for (auto& entry : list) {
        entry.ThemeID = Upper(entry.ThemeID);
        entry.TemplateID = Upper(entry.TemplateID);
    }
}

Task<TemplateThemeModel::List> TemplateThemeFetcher::VerifyThemeAssetAvailability(TemplateThemeModel::List list) {
    const auto life = CancelToken::LifeOf(this);
    co_await NextFrame(life);
    TemplateThemeModel::List kept;
    for (const auto& entry : list) {
        // A base entry skips the check and stays, as the model counts its place in the list.
        if (entry.TemplateID != TemplateThemeModel::BASE_THEME_TEMPLATE_ID) {
            const TaskSource<bool> isFound;
            app::Singleton::AddressablesLoader->CheckResourcesAvailability(
                Format(TemplateThemeModel::THEME_ASSET_CONTAINER_ADDRESSABLE_KEY_FORMAT, entry.ThemeID),
                {this, [isFound](std::vector<assets::ResourceLocation>) { isFound.Complete(true); }},
                {this, [isFound] { isFound.Complete(false); }});
            // The entries are asked for one after another, which keeps their order but makes the
            // waits add up over a long list.
            if (!co_await isFound.AsTask().With(life)) continue;
        }
        kept.push_back(entry);
    }
    co_return kept;
}

void TemplateThemeFetcher::Describe(TypeBuilder<TemplateThemeFetcher>& t) {
    t.Constructor<Ref<TemplateThemeModel>, Ref<app::kit::ILogger>>();
}

}  // namespace themes
