/*
 * Leads a player to a rewarded video, or to a message that nothing is available, depending on the
 * remote switch useOfferWall. CheckShowOfferWall decides from a stored call count and the ruby
 * balance whether to go there by itself. The event handlers at the end hide the loading sign,
 * write to the log, or add reported credits to the player's rubies.
 */
#include "ads/MyOfferWall.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/SceneManager.h"

namespace ads {

namespace {

constexpr const char* OfferPlacement = "diamond_songlist";

void SayNotAvailable(const char* ending) {
    const auto scenes = navigation::SceneManager::Instance();
    scenes->SetLoadingVisible(false);
    AdHelper::Tell(Localization::Get("253") + ending);
    scenes->SetLoadingVisible(false);
}

}  // namespace

void MyOfferWall::Describe(TypeBuilder<MyOfferWall>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(MyOfferWall);

void MyOfferWall::CheckShowOfferWall() {
    constexpr const char* COUNT_BUY_PREMIUMSONGS = "COUNT_BUY_PREMIUMSONGS";
    const int count = Settings::GetInt(COUNT_BUY_PREMIUMSONGS);
    const int enough = config::ConfigManager::Instance()->configs->rubyLessThanToshowOffser;
    // The count does not include this call yet: the first call sees 0 and makes no offer, the
    // second sees 1, and 1 % 3 == 1. A balance equal to the limit gets no offer.
    if (count % 3 == 1 && player::PlayerDataService::Instance()->GetRuby() < enough)
        ShowOfferwallButtonClicked("Less than 50 Diamonds");
    // Counts whether or not an offer was made, so a player with enough rubies uses up the turn and
    // has the next chance three calls later.
    Settings::SetInt(COUNT_BUY_PREMIUMSONGS, count + 1);
    Settings::Flush();
}

void MyOfferWall::ShowOfferwallButtonClicked(const std::string& eventSource) {
    if (!config::ConfigManager::Instance()->configsFrb->useOfferWall)
        return AdHelper::ShowRewardedVideoAds(TypeReward::Ruby, eventSource, OfferPlacement);
    Log::Info("The offerwall is not available.");
    SayNotAvailable(".");
}

void MyOfferWall::ShowOfferwallButtonClickedOnceTime(const std::string& eventSource) {
    AdHelper::ShowRewardedVideoAds(TypeReward::RubyOnceTime, eventSource, OfferPlacement);
}

void MyOfferWall::TimeOufOfferWallMessage() { SayNotAvailable(""); }

Routine MyOfferWall::TimeOutOfferWall() {
    // Real seconds; the message follows unless the routine is stopped before they are over.
    co_await RealSeconds(6);
    TimeOufOfferWallMessage();
}

void MyOfferWall::OfferwallOpenedEvent() {
    Log::Info("I got OfferwallOpenedEvent");
    navigation::SceneManager::Instance()->SetLoadingVisible(false);
}

void MyOfferWall::OfferwallClosedEvent() {
    Log::Info("I got OfferwallClosedEvent2");
    navigation::SceneManager::Instance()->SetLoadingVisible(false);
}

void MyOfferWall::OfferwallAdCreditedEvent(const Dictionary<std::string, Value>& data) {
    // Both entries are required, though the total goes only into the log.
    if (!data.Has("credits") || !data.Has("totalCredits")) return;
    const auto credits = data.Get("credits").ToText();
    Log::Info("I got OfferwallAdCreditedEvent, current credits = " + credits +
              " totalCredits = " + data.Get("totalCredits").ToText());
    // Text that gives no number becomes 0 and, like amounts below 1, ends here with nothing added
    // or saved.
    const int amount = ParseInt(credits).value_or(0);
    if (amount < 1) return;
    player::PlayerDataService::Instance()->AddRuby(amount);
    player::PlayerDataService::Instance()->ForceSave(true);  // they are credited only once
    analytics::AnalyticsHelper::LogNormalAnalytic("OW_ClaimReward");
}

void MyOfferWall::OfferwallAvailableEvent(bool isAvailable) {
    Log::Info("I got OfferwallAvailableEvent, value = " + ToText(isAvailable));
}

}  // namespace ads
