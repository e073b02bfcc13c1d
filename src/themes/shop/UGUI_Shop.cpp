/*
 * Runs the shop panel: it builds a shelf of cells for tile sets and one for backgrounds, marks
 * what the profile has equipped and draws previews through a camera of its own. A tap or a change
 * of tab goes through OnShopItemSelected to Select, which loads the preview, saves the choice and
 * marks the cell. While the loading sign is up, choices are turned away. Each shelf numbers its
 * preview requests, so late answers are dropped. An unlocked reward is shown and equipped along
 * the same path.
 */
#include "themes/shop/UGUI_Shop.h"

#include "ads/AdsAnalyticsHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "assets/loading/Resources2.h"
#include "config/ConfigManager.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "themes/shop/ShopItem.h"
#include "themes/shop/ShopPreviews.h"
#include "themes/shop/ShopTab.h"

namespace themes {

namespace {

// Applied to the camera's target and to the picture on the panel alike, so that the pixels drawn
// fit the size shown.
constexpr float PreviewScale = 0.77f;

bool IsTileSet(const Cosmetic& item) { return item->type == config::ConfigCosmeticsShopModel::TileSet; }

}  // namespace

void UGUI_Shop::OnCreate() {
    using app::MessageBusType;
    // The studio comes first, as Init asks for previews that are put on its stages and handed its
    // camera.
    SetUpStudio();
    ShopItem::onShopItemSelected.Add(this, &UGUI_Shop::OnShopItemSelected);
    ShopTab::onShopTabToggled.Add(this, &UGUI_Shop::OnShopTabToggled);
    app::MessageBus::Subscribe({{MessageBusType::UnlockFreeCosmetic, {this, &UGUI_Shop::OnUnlockReward}},
                                {MessageBusType::PlayerDataSyncFinished, {this, &UGUI_Shop::OnPlayerDataSync}}});
    Init();
}

void UGUI_Shop::OnEnable() {
    studio->SetActive(true);
    // The profile is read again at each opening, as the equipped items may have changed since. The
    // tile set is then chosen anew, which also reloads its preview.
    SetCurrentEquip();
    OnShopItemSelected(tiles.selected);
}

// The studio no longer lies below the panel, so it has to be switched off, and later destroyed, by
// hand.
void UGUI_Shop::OnDisable() { Show(studio, false); }

void UGUI_Shop::OnDestroy() {
    if (studio) Destroy(studio);
}

// Out of the canvas, whose scale and sliding it must not share.
void UGUI_Shop::SetUpStudio() {
    studio->SetParent(Object()->SceneRoot(), Keep::Local);
    const Vector2 pixels = rawImg->GetComponent<RectTransform>()->SizeDelta() * PreviewScale;
    // A picture of 400 by 600 gets a target of 308 by 462.
    previewCamera->target = Texture::MakeTarget(RoundToInt(pixels.x), RoundToInt(pixels.y));
    rawImg->sprite = Sprite::Make(previewCamera->target);
    const float scale = PreviewScale * player::GlobalService::Instance()->GetScaleOptimizedForPortrait();
    rawImg->Object()->SetLocalScale(Vector3{scale, scale, 0});
}

UGUI_Shop::Shelf& UGUI_Shop::ShelfOf(const Cosmetic& item) { return IsTileSet(item) ? tiles : backgrounds; }

// --- the lists

void UGUI_Shop::Init() {
    const auto table = config::ConfigManager::Instance()->CosmeticsShop;
    GenerateShopItems(tiles, table->TileSets);
    GenerateShopItems(backgrounds, table->Themes);
    SetCurrentEquip();
    // After a sync the profile may name other items, so the old previews go at once. A shelf with
    // nothing selected keeps an empty stage.
    for (auto* shelf : {&backgrounds, &tiles}) {
        if (shelf->preview) Destroy(shelf->preview);
        if (shelf->selected) ShowPreview(shelf->selected);
    }
}

void UGUI_Shop::GenerateShopItems(Shelf& shelf, const std::vector<Cosmetic>& records) const {
    // Init also runs after each sync of the player's data, so the cells of the last run are
    // cleared away first.
    for (const auto& stale : std::exchange(shelf.items, {})) Destroy(stale->Object());
    for (const auto& record : records) {
        const auto cell = shelf.items.emplace_back(Instantiate(shopItemPrefab, shelf.list));
        cell->Init(record);
        cell->SetToggleGroup(shelf.list->GetComponent<ToggleGroup>());
        // What follows is for the reward alone. Its cell is made like the others but stays off
        // until the profile counts it as obtained.
        if (record->currencyType != CURRENCY_FREE) continue;
        shelf.reward = cell;
        cell->Object()->SetActive(IsObtained(ShopDataOfPlayer(), record));
    }
}

void UGUI_Shop::SetCurrentEquip() {
    const auto table = config::ConfigManager::Instance()->CosmeticsShop;
    // Either lookup may find nothing; the shelf then has no selection, no cell is marked and
    // OnShopItemSelected ignores it.
    tiles.selected = table->GetTileById(ShopDataOfPlayer().currentTileId);
    backgrounds.selected = table->GetThemeById(ShopDataOfPlayer().currentThemeId);
    backgrounds.tab->Set(false);
    tiles.tab->Set(true);
    SetShopItemsUI(backgrounds);
    SetShopItemsUI(tiles);
}

void UGUI_Shop::SetShopItemsUI(const Shelf& shelf) const {
    for (const auto& cell : shelf.items) {
        const bool isSelected = shelf.selected && cell->getItemId() == shelf.selected->id;
        cell->SetToggleWithoutNoti(isSelected);
        cell->SetIconSelectedUI(isSelected);
    }
}

// --- an item is chosen

void UGUI_Shop::OnShopTabToggled(const std::string& tabName) {
    OnShopItemSelected(tabName == ToText(ShopTabName::TilesTab) ? tiles.selected : backgrounds.selected);
}

// The toggle of a choice that is dropped goes back, or a second tap on it would not be heard.
void UGUI_Shop::OnShopItemSelected(const Cosmetic& item) {
    if (!item) return;
    loadingObj->IsActive() ? SetShopItemsUI(ShelfOf(item)) : Select(item);
}

namespace {

// With its tick, which hangs below it.
void BringIntoView(const Ref<SceneObject>& cell) {
    const auto scroll = cell->GetInParents<ScrollView>();
    if (!scroll) return;
    const auto view = scroll->View()->Corners(), page = scroll->content->Corners();
    const auto place = cell->GetComponent<RectTransform>()->Corners();
    // How far the page can travel: 1000 in a view of 400 leaves 600. At 0 or less all of it fits,
    // and the division below must not be reached.
    const float way = (page[1].y - page[0].y) - (view[1].y - view[0].y);
    const float room = (place[1].y - place[0].y) * 0.25f;
    // The margin is a quarter of the cell's height. If a cell 100 high ends 35 below the view,
    // below is 35 + 25 = 60, and with a way of 600 the position drops by 0.1, towards 0 at the
    // bottom.
    const float below = view[0].y - place[0].y + room, above = place[1].y + room - view[1].y;
    if (way <= 0 || (below <= 0 && above <= 0)) return;
    scroll->ScrollTo({0, Clamp01(scroll->VerticalPosition() + (below > 0 ? -below : above) / way)}, 0.25f);
}

}  // namespace

// The item is taken by value because callers pass a shelf's own selected, which is written here.
void UGUI_Shop::Select(Cosmetic item) {
    ShelfOf(item).selected = item;
    currentSelectedItem = item;
    ads::AdsAnalyticsHelper::shopItem = ads::AdsAnalyticsHelper::Cosmetic{item->id, item->amount};
    ShowPreview(item);
    Show(btnAd, false);
    SaveCurrentEquip(item);
    SetShopItemsUI(ShelfOf(item));
    for (const auto& cell : ShelfOf(item).items)
        if (cell->getItemId() == item->id) BringIntoView(cell->Object());
}

void UGUI_Shop::SaveCurrentEquip(const Cosmetic& item) const {
    // An item of another type must not land in currentThemeId, which the choice below would
    // otherwise give it.
    if (!IsTileSet(item) && item->type != config::ConfigCosmeticsShopModel::Theme) return;
    auto& data = ShopDataOfPlayer();
    // The id is stored and compared in one step. Opening the shop or changing tabs chooses the
    // equipped item again, and this return spares the profile a save each time.
    if (std::exchange(IsTileSet(item) ? data.currentTileId : data.currentThemeId, item->id) == item->id) return;
    const auto service = player::PlayerDataService::Instance();
    service->GetPlayerData()->NeedSave();
    service->Save();
}

// The one before stays until the answer has come, so that the picture does not blink.
void UGUI_Shop::ShowPreview(const Cosmetic& item) {
    auto& shelf = ShelfOf(item);
    loadingObj->SetActive(true);
    // Each request keeps its number. If a second one raises the count from 4 to 5, the answer to
    // number 4 no longer matches and changes nothing, whichever comes first.
    const auto show = [this, &shelf, request = ++shelf.requests](Asset<Template> loaded) {
        if (request != shelf.requests) return;
        loadingObj->SetActive(false);
        if (shelf.preview) Destroy(shelf.preview);
        // After a failure the stage stays empty, but the loading sign is already down, so the next
        // tap is accepted.
        if (!loaded) return;
        shelf.preview = Instantiate(loaded->Root(), shelf.stage);
        shelf.preview->SetLocalPosition(Vector3::Zero);
        if (const auto theme = shelf.preview->GetComponent<PreviewThemeShop>()) theme->InitWithCamera(previewCamera);
    };
    // A failure is handled as an answer without a template, so it passes the same check of its
    // number.
    const auto fail = [show](std::string) { show(nullptr); };
    assets::Resources2::Load_AssetBundle<Template>((IsTileSet(item) ? LINK_TILE : LINK_THEME) + item->urlPreview,
                                                   {this, show}, {this, fail});
}

void UGUI_Shop::OnUnlockReward(const app::Message& message) {
    const auto item = message.data.Get<Cosmetic>();
    if (!item) return;
    auto& shelf = ShelfOf(item);
    // Only the shelf's own reward is given this way; messages about other items are ignored.
    if (!shelf.reward || shelf.reward->getItemId() != item->id) return;
    ForceFullUnlock(ShopDataOfPlayer(), item->id);
    if (!IsTileSet(item)) {
        // Places are counted from 1, so a reward in the third cell is logged as 3.
        const auto order = std::ranges::find(shelf.items, shelf.reward) - shelf.items.begin() + 1;
        analytics::AnalyticsHelper::LogThemeUnlockedEvent(ToText(item->id), int(order), "reward", "shop",
                                                          shelf.preview != nullptr);
    }
    shelf.reward->SetStatus();
    shelf.reward->Object()->SetActive(true);
    // Set before the tab is switched, since opening a tab chooses the shelf's selected item;
    // otherwise the old one would be equipped again.
    shelf.selected = item;
    loadingObj->SetActive(false);  // a preview on its way must not keep the gift from being equipped
    shelf.reward->SetToggle(true);
    shelf.tab->Set(true);
    app::MessageBus::Announce(app::MessageBusType::EquipRewardCosmetic);
    // ForceFullUnlock saved before the gift was equipped, so the profile is saved once more with
    // the choice in it.
    player::PlayerDataService::Instance()->ForceSave(true);
}

// Only what the panel's layout supplies is described; the cells, the reward, the selection and the
// preview are filled in while the shop runs.
void UGUI_Shop::Shelf::Describe(TypeBuilder<Shelf>& t) { t.Fields<&Shelf::tab, &Shelf::list, &Shelf::stage>(); }

void UGUI_Shop::Describe(TypeBuilder<UGUI_Shop>& t) {
    using S = UGUI_Shop;
    t.Base<Component>();
    t.Fields<&S::shopItemPrefab, &S::tiles, &S::backgrounds, &S::studio, &S::previewCamera, &S::rawImg, &S::loadingObj,
             &S::btnAd>();
}
REGISTER_COMPONENT(UGUI_Shop);

}  // namespace themes
