/*
 * Shows the popup for a cosmetic reward and decides when the badge that leads to it is lit. The
 * popup receives the record, words itself by the record's type, and on the button announces that
 * the item is to be unlocked; it does not change the player's data itself. The badge works out its
 * state afresh when it is enabled and after either of two messages, and sends the result out as a
 * message.
 */
#include "themes/shop/RewardCosmeticShop.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "engine/data/Settings.h"
#include "engine/ui/Label.h"
#include "themes/shop/CosmeticShopEventTracking.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

namespace themes {

// The popup counts as shown even if the value holds no usable record. In that case an error is
// logged, with one text for no value and another for a value without a record, and the labels and
// the icon are not set.
void RewardCosmeticShop::OnSet(const Value& given) {
    CosmeticShopEventTracking::LogPopupRewardCosmeticShown();
    _cosmetic = given.Get<Cosmetic>();
    if (!_cosmetic) return app::LogV2::LogError(given.IsNone() ? "xxx no cosmetic object" : "xxx cosmetic not exist");
    const bool isBackground = _cosmetic->type == config::ConfigCosmeticsShopModel::Theme;
    titleTxt->SetTextKey(isBackground ? "1347" : "1346");
    congratText->SetTextKey(isBackground ? "1349" : "1348");
    iconReward->ForceUpdateImgUrl(_cosmetic->urlIcon);
}

void RewardCosmeticShop::OnEquipClicked() {
    CosmeticShopEventTracking::LogPopupRewardCosmeticReceived();
    // Without a record nothing is unlocked, but the tap is still logged and the popup still
    // closes.
    if (_cosmetic) app::MessageBus::Announce({app::MessageBusType::UnlockFreeCosmetic, _cosmetic});
    OnClose();
}

void RewardCosmeticShop::Describe(TypeBuilder<RewardCosmeticShop>& t) {
    using R = RewardCosmeticShop;
    t.Base<SVView>();
    t.Fields<&R::titleTxt, &R::congratText, &R::iconReward>();
    t.Operation<&R::OnEquipClicked>();
}
REGISTER_COMPONENT(RewardCosmeticShop);

void CosmeticRewardBadge::OnCreate() {
    // Subscribing at creation instead of in OnEnable keeps repeated enabling from adding further
    // subscriptions.
    for (const auto type : {app::MessageBusType::EquipRewardCosmetic, app::MessageBusType::PlayerDataSyncFinished})
        app::MessageBus::Subscribe(type, {this, &CosmeticRewardBadge::OnChanged});
}

void CosmeticRewardBadge::OnEnable() {
    const auto& test = config::ABTestManager::Instance()->CosmeticShop();
    const auto reward = config::ConfigManager::Instance()->CosmeticsShop->GetTileById(test.idRewardTile);
    // The reward is tested before IsObtained, so an unknown tile id simply means not due. The
    // count includes the limit: with requiredME at 5, a result of 5 is enough.
    const bool isDue = test.enable && reward && !IsObtained(ShopDataOfPlayer(), reward) &&
                       Settings::GetInt(config::GameConst::ME_RESULT) >= test.requiredME;
    // A false result is announced as well, which is what puts the dot out once the reward is
    // obtained.
    app::MessageBus::Announce({app::MessageBusType::ShowBotButtomNotification,
                               app::BotItemNotificationData{navigation::MergeSceneType::COSMETIC_SHOP, isDue}});
}

void CosmeticRewardBadge::Describe(TypeBuilder<CosmeticRewardBadge>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(CosmeticRewardBadge);

}  // namespace themes
