// The cosmetic shop, a panel of the home screen: the tile sets and backgrounds of the shop's table under two tabs, and
// a live picture of the chosen ones. A tap equips an item for all songs; the CosmeticController reads that from the
// profile. The reward of each list stays hidden until its popup has given it.
#pragma once
#include "engine/base/Static.h"
#include "engine/scene/Scenes.h"
#include "themes/shop/ShopProgress.h"

namespace engine {
class Camera;
class Image;
class Toggle;
}  // namespace engine
namespace app {
struct Message;
}

namespace themes {

class ShopItem;

class UGUI_Shop : public Component {
public:
    static constexpr const char* CURRENCY_FREE = "free";  // marks a reward
    static constexpr const char* LINK_THEME = "preview/themes/";
    static constexpr const char* LINK_TILE = "preview/tilesets/";

    static inline Static<Cosmetic> currentSelectedItem;  // the last one, under either tab
    static inline Static<float> backgroundScale{1.0f};   // of the background's preview

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<UGUI_Shop>& t);

private:
    // What lies under one tab.
    struct Shelf {
        Ref<Toggle> tab;
        Ref<SceneObject> list;   // parent of the cells, with their ToggleGroup
        Ref<SceneObject> stage;  // parent of the preview
        std::vector<Ref<ShopItem>> items;
        Ref<ShopItem> reward;
        Cosmetic selected;  // none when the table lacks what is equipped
        Ref<SceneObject> preview;
        int requests = 0;  // for previews; only the last one's answer counts

        static void Describe(TypeBuilder<Shelf>& t);
    };

    Shelf& ShelfOf(const Cosmetic& item);
    void SetUpStudio();
    void Init();
    void GenerateShopItems(Shelf& shelf, const std::vector<Cosmetic>& records) const;
    void SetCurrentEquip();
    void OnShopTabToggled(const std::string& tabName);
    void OnShopItemSelected(const Cosmetic& item);
    void Select(Cosmetic item);
    void SaveCurrentEquip(const Cosmetic& item) const;
    void SetShopItemsUI(const Shelf& shelf) const;
    void ShowPreview(const Cosmetic& item);
    void OnUnlockReward(const app::Message& message);
    void OnPlayerDataSync(const app::Message&) { Init(); }

    Ref<ShopItem> shopItemPrefab;
    Shelf tiles, backgrounds;
    Ref<SceneObject> studio;  // with the two stages, far from what the home's camera sees
    Ref<Camera> previewCamera;
    Ref<Image> rawImg;  // shows what that sees
    Ref<SceneObject> loadingObj;
    Ref<SceneObject> btnAd;  // may be none
};

}  // namespace themes
