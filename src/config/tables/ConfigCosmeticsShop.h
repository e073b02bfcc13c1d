// What the shop of looks offers: sets of tiles, and themes. It always has the default of both.
#pragma once
#include "config/tables/GConfigDataTable.h"

namespace config {

struct ConfigCosmeticsShopModel {
    enum Kind { TileSet = 0, Theme = 1 };

    int id = 0;
    int type = TileSet;
    std::string name;
    int position = 0;
    std::string urlIcon, urlPreview, urlData, currencyType;
    int amount = 0;
    std::string tag;

    static Shared<ConfigCosmeticsShopModel> Default(Kind kind);
    static void Describe(TypeBuilder<ConfigCosmeticsShopModel>& t);
};

class ConfigCosmeticsShop : public GConfigDataTable<ConfigCosmeticsShopModel> {
public:
    ConfigCosmeticsShop();

    Row GetCosmeticById(int id) const { return FindRecordByIndex<&ConfigCosmeticsShopModel::id>(id); }
    Row GetTileById(int id) const { return Find(TileSets, id); }
    Row GetThemeById(int id) const { return Find(Themes, id); }

    Rows TileSets;
    Rows Themes;

private:
    static Row Find(const Rows& rows, int id);
    void OnDataLoaded() override;
};

}  // namespace config
