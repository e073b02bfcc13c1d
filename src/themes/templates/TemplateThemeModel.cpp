/*
 * Takes the fetched list, keeps its template themes by id, and writes their places into the unlock
 * order that ThemeShop shares with the rest of the game. The flag decides whether the list
 * replaces that order or is inserted into it. Loading a theme's container is a separate, static
 * step that needs no list.
 */
#include "themes/templates/TemplateThemeModel.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressablesLoader.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Format.h"
#include "themes/ThemeShop.h"

namespace themes {

void TemplateThemeModel::SetupThemeShop(const List& list) {
    // Filled apart and moved in only after the whole list has passed, so a duplicate leaves both
    // the items and the shop untouched. Base entries are skipped before that check and may repeat.
    decltype(OtaThemeItems) items;
    for (const auto& entry : list) {
        if (entry.TemplateID == BASE_THEME_TEMPLATE_ID) continue;
        if (items.Has(entry.ThemeID))
            return app::LogV2::LogError("[TemplateThemeModel] The theme " + entry.ThemeID + " is listed twice.");
        items.Set(entry.ThemeID, entry);
    }
    OtaThemeItems = std::move(items);
    UpdateThemeShopItems(list);
}

void TemplateThemeModel::UpdateThemeShopItems(const List& list) {
    const bool overrides = app::Singleton::FeatureConfig()->ThemeOta.Config().IsOverridingThemeShop;
    overrides ? OverrideThemeListInThemeShop(list) : InsertOtaThemesToShop(list);
}

// Builds the order anew: the free themes first, each once, then the listed ones that are not free.
// Base entries are added here too, as the old order is gone.
void TemplateThemeModel::OverrideThemeListInThemeShop(const List& list) {
    const auto& free = ThemeShop::themesForFree();
    auto& order = *ThemeShop::themesToUnlock;
    order.clear();
    for (const auto& id : free)
        if (std::ranges::count(order, id) == 0) order.push_back(id);
    for (const auto& entry : list)
        if (std::ranges::count(free, entry.ThemeID) == 0) order.push_back(entry.ThemeID);
    ThemeShop::isOrderListed = true;
}

void TemplateThemeModel::InsertOtaThemesToShop(const List& list) {
    auto& order = *ThemeShop::themesToUnlock;
    // The place counts base entries too, which keeps a gap for the packaged theme already there.
    // With X in the order and A, a base entry and C listed, A goes to 0, 1 is passed over, and C
    // goes to 2: A X C. A place past the end is cut to the end.
    for (std::ptrdiff_t place = 0; const auto& entry : list) {
        if (entry.TemplateID != BASE_THEME_TEMPLATE_ID)
            order.insert(order.begin() + std::min(place, std::ssize(order)), entry.ThemeID);
        ++place;
    }
}

Task<Asset<OtaThemeAssetContainer>> TemplateThemeModel::LoadThemeAssetContainer(std::string themeId) {
    const Ref<assets::AddressablesLoader> catalogue = app::Singleton::AddressablesLoader;
    const TaskSource<Asset<OtaThemeAssetContainer>> answer;
    const auto complete = [answer](Asset<OtaThemeAssetContainer> container) { answer.Complete(container); };
    // With no object of its own, this static method names the catalogue as owner of the callbacks.
    catalogue->LoadAssetAsync<OtaThemeAssetContainer>(Format(THEME_ASSET_CONTAINER_ADDRESSABLE_KEY_FORMAT, themeId),
                                                      {catalogue, complete},
                                                      {catalogue, [complete] { complete(nullptr); }});
    return answer.AsTask();
}

}  // namespace themes
