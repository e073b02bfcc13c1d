/*
 * Maps the rows of the cosmetics table and, after each load, parts them into a tile list and a
 * theme list. Before a load each list holds one built-in row that is not among the records, so the
 * lookups by list find it and the indexed GetCosmeticById does not.
 */
#include "config/tables/ConfigCosmeticsShop.h"

#include "config/ABTestManager.h"

namespace config {

Shared<ConfigCosmeticsShopModel> ConfigCosmeticsShopModel::Default(Kind kind) {
    ConfigCosmeticsShopModel model;
    model.id = kind == TileSet ? 101 : 201;
    model.type = kind;
    model.name = kind == TileSet ? "tileDefault" : "themeDefault";
    model.urlData = model.currencyType = "default";
    return MakeShared<ConfigCosmeticsShopModel>(model);
}

void ConfigCosmeticsShopModel::Describe(TypeBuilder<ConfigCosmeticsShopModel>& t) {
    using C = ConfigCosmeticsShopModel;
    t.Field<&C::id>();
    t.Field<&C::type>().Empty("0");
    t.Field<&C::name>();
    t.Field<&C::position>().Empty("0");
    t.Fields<&C::urlIcon, &C::urlPreview, &C::urlData, &C::currencyType>();
    t.Field<&C::amount>().Empty("0");
    t.Field<&C::tag>();
}

ConfigCosmeticsShop::ConfigCosmeticsShop()
    : GConfigDataTable("ConfigCosmeticsShop"),
      TileSets{ConfigCosmeticsShopModel::Default(ConfigCosmeticsShopModel::TileSet)},
      Themes{ConfigCosmeticsShopModel::Default(ConfigCosmeticsShopModel::Theme)} {}

ConfigCosmeticsShop::Row ConfigCosmeticsShop::Find(const Rows& rows, int id) {
    const auto found = std::ranges::find(rows, id, [](const Row& row) { return row->id; });
    return found == rows.end() ? Row() : *found;
}

void ConfigCosmeticsShop::OnDataLoaded() {
    // Has to precede the reward lookup below, which goes through this index.
    RebuildIndexField<&ConfigCosmeticsShopModel::id>();
    TileSets.clear();
    Themes.clear();
    // Whatever is not a TileSet counts as a theme. The lists share their rows with the records, so
    // the price change below shows in both.
    for (const auto& row : records) (row->type == ConfigCosmeticsShopModel::TileSet ? TileSets : Themes).push_back(row);
    const auto& shop = ABTestManager::Instance()->CosmeticShop();
    // An id of 0 is skipped without a lookup, and an id that is not in the table changes nothing.
    for (const int reward : {shop.idRewardTile, shop.idRewardTheme})
        if (const auto row = reward != 0 ? GetCosmeticById(reward) : Row()) row->currencyType = "free";
}

}  // namespace config
