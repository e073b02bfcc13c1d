/*
 * Decides how the free diamonds are given and pays them out when no video is needed. With videos
 * on, a tap is handed to AdHelper and nothing is paid or dated here. With them off, the stored
 * time of the last collection decides. The button's state and the tap ask the same two functions,
 * so they follow the same rules.
 */
#include "ads/shop/RubyShopController.h"

#include "ads/AdHelper.h"
#include "config/ConfigManager.h"
#include "config/device/TimeHelper.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/data/Settings.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace ads {

namespace {

constexpr const char* LastCollection = "FREE_DIAMOND_LAST_TIME";  // ticks of the local clock

int FreeDiamonds() { return config::ConfigManager::Instance()->configsFrb->videoAdsRewardRuby; }

// Without a global config, videos count as on.
bool AreVideosOn() {
    const auto& global = config::ConfigManager::Instance()->configsFrb->globalConfig;
    return !global || global->enableRewardVideo;
}

bool CanCollect() {
    // Without a stored time the text is "0", which parses and goes on to the comparison; text that
    // is no number yields nothing and refuses.
    const auto ticks = ParseLong(Settings::GetText(LastCollection, "0"));
    return ticks && !config::TimeHelper::Lasts(DateTime::FromTicks(*ticks).AddDays(1), Span::Days(1));
}

}  // namespace

void RubyShopController::Describe(TypeBuilder<RubyShopController>& t) {
    using R = RubyShopController;
    t.Base<Component>();
    t.Fields<&R::txtFreeRubyGet, &R::freeRubyVS>();
    t.Operations<&R::ShowVideoAds>();
}
REGISTER_COMPONENT(RubyShopController);

void RubyShopController::OnStart() {
    // With a reward of 0 the label keeps the text it has.
    if (FreeDiamonds() != 0) txtFreeRubyGet->SetText(Format("×{0:N0}", FreeDiamonds()));
}

void RubyShopController::RefreshFreeDiamondBtn() {
    freeRubyVS->SetState(AreVideosOn() ? 0 : CanCollect() ? 1 : 2, true);
}

void RubyShopController::ShowVideoAds() {
    if (AreVideosOn()) return AdHelper::ShowRewardedVideoAds(TypeReward::Ruby, "BuyDiamondPopUp", "diamond_shop");
    // Asked again at the tap, because the button's state dates from the last refresh.
    if (!CanCollect()) return;
    // At least 5 are paid: a configured 0 gives 5, and 20 gives 20.
    player::PlayerDataService::Instance()->AddRuby(std::max(FreeDiamonds(), 5));
    player::PlayerDataService::Instance()->ForceSave(true);  // as the day is below
    Settings::SetText(LastCollection, ToText(DateTime::Now().Ticks()));
    Settings::Flush();
    // Has to follow the writing of the time, which CanCollect reads back.
    RefreshFreeDiamondBtn();
}

}  // namespace ads
