/*
 * Shows shared theme entries in cells that are used again. Init takes an entry and loads its
 * cover, from the web if it has an address and else from the theme's icon, while selection and
 * loading are read from the entry at each UpdateState. A double item hands its entries to its
 * cells in order and hides the rest.
 */
#include "themes/shop/ThemeShopItem.h"

#include "analytics/AnalyticsHelper.h"
#include "assets/loading/AddressableAssetsDatabase.h"
#include "assets/loading/Resources2.h"
#include "engine/ui/Image.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace themes {

// The id is taken by value because the caller's string may be gone by the time the wait is over.
Task<> ThemeItemHelper::LoadCoverManual(std::string themeId, Callback<Asset<Sprite>> onComplete) {
    if (const auto icon = co_await assets::AddressableAssetsDatabase::GetThemeIcon(themeId)) onComplete(icon);
}

void ThemeShopItem::Init(const Shared<ThemeShopItemData>& entry) {
    // The new entry is already in place when the cover is fetched. Getting the same entry again
    // only updates the marks, so its picture does not vanish and load anew.
    if (std::exchange(data, entry) != entry) UpdateBackground();
    UpdateState();
}

void ThemeShopItem::OnClickTheme() {
    if (!data) return;
    // Copied before the callback, which may give this cell another entry; the log must name the
    // theme that was tapped.
    const auto themeId = ThemeID();
    data->OnClick(this);
    analytics::AnalyticsHelper::LogNormalAnalytic("theme_shop_item_click", "themeId", themeId);
}

void ThemeShopItem::SetState(ThemeShopItemState state) {
    data->state = state;
    UpdateState();
}

void ThemeShopItem::UpdateState() const {
    Show(adIcon, false);
    for (const auto& mark : {borderLine, checkIcon}) mark->Object()->SetActive(data->isSelected);
    downloadProgress->Object()->SetActive(data->isLoading);
    UpdateOnProgress(data->progress);
}

void ThemeShopItem::UpdateOnProgress(float progress) const {
    // The shade covers what is left to load: 0.25 leaves 0.75, and 1.2 is held at 0. It is only
    // written while visible, so UpdateState switches it on first.
    if (downloadProgress->Object()->IsActiveInScene()) downloadProgress->fillAmount = std::max(1 - progress, 0.0f);
}

// Until it has come there is none: the cell has shown another theme before.
void ThemeShopItem::UpdateBackground() {
    ShowCover(nullptr);
    if (!data->coverUrl.empty()) return LoadCoverManualFromUrl();
    const auto show = [this, asked = data](Asset<Sprite> icon) {
        // Ids are compared, not entries, so the icon also counts for another entry of the same
        // theme.
        if (data->themeId == asked->themeId) ShowCover(icon);
    };
    ThemeItemHelper::LoadCoverManual(data->themeId, {this, show});
}

void ThemeShopItem::LoadCoverManualFromUrl() {
    const auto url = data->coverUrl;
    if (const auto known = navigation::ImageFactory::GetWithoutCheck(url)) return ShowCover(known);
    const auto show = [this, url](Asset<Texture> picture) {
        // A failed load or an answer for an earlier address leaves the cell as it is.
        if (picture && data->coverUrl == url) ShowCover(Sprite::Make(picture, {0.5f, 0}));
    };
    assets::Resources2::Load_WebCache<Texture>(url).Set_GlobalId(url).Set_OnComplete({this, show});
}

void ThemeShopItem::ShowCover(const Asset<Sprite>& cover) const {
    bgImageIcon->sprite = cover;
    bgImageIcon->Object()->SetActive(static_cast<bool>(cover));
}

void ThemeShopItem::Describe(TypeBuilder<ThemeShopItem>& t) {
    using T = ThemeShopItem;
    t.Base<Component>();
    t.Fields<&T::borderLine, &T::checkIcon, &T::downloadProgress, &T::bgImageIcon, &T::adIcon>();
    t.Operation<&T::OnClickTheme>();
}
REGISTER_COMPONENT(ThemeShopItem);

void ThemeShopDoubleItem::SetUp(const std::vector<Shared<ThemeShopItemData>>& entries) const {
    for (std::size_t i = 0; i < themeShopItems.size(); ++i) {
        // Entries from the third on are ignored, and cells without an entry are switched off.
        // GetItemAtIndex still returns such a hidden cell.
        const bool isUsed = i < 2 && i < entries.size();
        themeShopItems[i]->Object()->SetActive(isUsed);
        if (isUsed) themeShopItems[i]->Init(entries[i]);
    }
}

Ref<ThemeShopItem> ThemeShopDoubleItem::GetItemAtIndex(int index) const {
    return index >= 0 && index < std::ssize(themeShopItems) ? themeShopItems[static_cast<std::size_t>(index)] : nullptr;
}

void ThemeShopDoubleItem::Describe(TypeBuilder<ThemeShopDoubleItem>& t) {
    t.Base<Component>();
    t.Field<&ThemeShopDoubleItem::themeShopItems>();
}
REGISTER_COMPONENT(ThemeShopDoubleItem);

}  // namespace themes
