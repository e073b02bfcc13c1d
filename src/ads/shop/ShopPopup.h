// The shop: the profile's diamonds and coins, a notice that says why it was opened, and two pages that slide sideways.
//
//     ShopPopup::OpenForLackOf(ShopItemType::Diamond);
//     SceneManager::Instance()->OpenPopup(Scenes::ShopPopup, ShopItemType::Coin);
//
// With data it opens at the top of the page Currencies, without where it was left. The profile's coins and their
// exchange are hidden while the wallet's coins are the game's money.
#pragma once
#include "ads/ShopItemType.h"
#include "ads/shop/TabScrollBase.h"
#include "app/MessageBus.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Image;
class Label;
class Toggle;
}  // namespace engine
namespace themes {
class UseCurrencyWithConfig;
}

namespace ads {

struct OpenShopData {
    ShopItemType type{};
    std::string notify;  // may be empty
    static OpenShopData Create(ShopItemType type, std::string notify) { return {type, std::move(notify)}; }
};

class ShopPopup : public navigation::SVView {
public:
    static constexpr const char* LOCALIZE_NotEnoughDiamond = "609";
    static constexpr const char* LOCALIZE_NotEnoughCoin = "610";

    // With the notice for diamonds or for coins; also when the shop is open already.
    static void OpenForLackOf(ShopItemType currency);

    void showTabCurrentcies() { setShowTab(TabShopType::Currencies, false); }
    void showTabItems() { setShowTab(TabShopType::Items, false); }
    void setShow(bool isShow);  // the hint that there is more below
    TabShopType CurTabShopType() const { return curDisplayTab; }
    float CachePosScrollTabDisplay = 1;  // where the shown page has yet to scroll: 1 is the top, below 0 nowhere

    void OnSet(const Value& openedWith) override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<ShopPopup>& t);

private:
    Ref<TabScrollBase> Page(TabShopType type) const;
    Routine FirstStart();
    void ShowOnlyCurrentPage();
    void GoTo(TabShopType type);
    void setShowTab(TabShopType type, bool isForce);
    Routine SlideIn(Ref<TabScrollBase> page, bool isLeft);
    Ref<CanvasGroup> Notice() const;
    void showNotify(const std::string& text);
    app::MessageBus::Listeners Listeners();
    void OnChangedCoin(const app::Message&);
    void OnChangedRuby(const app::Message&);
    Tween Count(const Ref<Label>& label, int from, int to);

    Ref<Label> txtCoin, txtRuby, txtNotEnough;
    Ref<Image> imgScroll;
    std::vector<Ref<TabScrollBase>> tabs;
    std::vector<Ref<Toggle>> tabButtons;  // in the order of tabs
    std::vector<Ref<SceneObject>> profileCoins;
    Ref<themes::UseCurrencyWithConfig> useCurrencyWithConfig;  // optional

    TabShopType curDisplayTab = TabShopType::Currencies;
    bool isLaidOut = false;
    std::optional<TabShopType> delayScrollType;  // asked for before that
    RoutineHandle delayMove;
    Tween coinCount, rubyCount;
    std::optional<float> curPos;  // where the hint rests
    bool isHintShown = false;
};

}  // namespace ads
