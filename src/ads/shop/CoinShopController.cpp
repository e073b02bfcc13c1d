/*
 * Fills the rows of the exchange and carries out a purchase. OnEnable copies prices and amounts
 * out of the two configs, and OnBuyCoin charges and pays from those same copies, so a tap costs
 * what the row showed even if a config has changed since. Row, price and amount belong together by
 * their index alone.
 */
#include "ads/shop/CoinShopController.h"

#include "ads/shop/ShopPopup.h"
#include "analytics/AnalyticsHelper.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "songs/audio/AudioEffectManager.h"

namespace ads {

void CoinShopItem::Describe(TypeBuilder<CoinShopItem>& t) {
    t.Base<Component>();
    t.Fields<&CoinShopItem::txtCoin, &CoinShopItem::txtRubyBuy, &CoinShopItem::imgCoin>();
}
REGISTER_COMPONENT(CoinShopItem);

void CoinShopItem::OnEnable() {
    // NaN is unequal even to itself, so only isnan finds it. Both coordinates are then replaced,
    // not just x.
    if (const auto rect = imgCoin->Transform(); std::isnan(rect->AnchoredPosition().x))
        rect->SetAnchoredPosition({0, -0.4f});
}

void CoinShopController::Describe(TypeBuilder<CoinShopController>& t) {
    using C = CoinShopController;
    t.Base<Component>();
    t.Field<&C::items>();
    t.Operations<&C::Op1Click, &C::Op2Click, &C::Op3Click>();
}
REGISTER_COMPONENT(CoinShopController);

void CoinShopController::OnEnable() {
    opRuby = config::ConfigManager::Instance()->configsFrb->coins_exchange_prices;
    opCoin = config::ConfigManager::Instance()->configs->coins_exchange_values;
    // A row that works shows what it really costs, also when the lists differ in length.
    for (std::size_t i = 0; i < std::min({items.size(), opRuby.size(), opCoin.size()}); ++i) {
        items[i]->txtCoin->SetText(Format("×{0:N0}", opCoin[i]));
        items[i]->txtRubyBuy->SetText(Format("×{0:N0}", opRuby[i]));
    }
}

void CoinShopController::OnBuyCoin(std::size_t index) {
    // The lists may be shorter than the three rows, and they are empty until the first OnEnable;
    // such a tap ends here with nothing charged.
    if (index >= opRuby.size() || index >= opCoin.size()) return Log::Error("OnBuyCoin err");
    const auto profile = player::PlayerDataService::Instance();
    // Owning exactly the price is enough: at a price of 50, 50 diamonds buy and 49 open the
    // notice. The balance is still untouched here.
    if (profile->GetRuby() < opRuby[index]) return ShopPopup::OpenForLackOf(ShopItemType::Diamond);
    profile->AddRuby(-opRuby[index]);
    profile->AddCoin(opCoin[index]);
    songs::AudioEffectManager::Instance()->PlayRubyEffect();
    constexpr const char* sizes[] = {"small", "medium", "large"};
    // The names cover the indexes 0 to 2; a higher one that has a price is still bought, but not
    // logged.
    if (index < std::size(sizes))
        analytics::AnalyticsHelper::LogNormalAnalytic("Coin_exchange_Diamond", "Package", sizes[index]);
}

}  // namespace ads
