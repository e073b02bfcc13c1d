/*
 * Decides whether a song pack is due, builds the reward from the player's list and opens it in the
 * reward popup. Claiming there logs the click and starts the rewarded video; showing it logs an
 * impression. OfferSongPackWhenDue puts the feature flag, the profile's mark and the once-only
 * rule in front of this.
 */
#include "results/SongPackOffer.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Static.h"
#include "engine/data/Localization.h"
#include "player/profile/PlayerDataService.h"
#include "results/RewardPopupModel.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

namespace results {
namespace {

void LogOffer(const char* event) {
    const auto songs = player::PlayerDataService::Instance()->GetListSongPackReward(false).size();
    analytics::AnalyticsHelper::LogSongPackRewardAnalyticDic(event,
                                                             {{"type", "songpack_reward"}, {"songs", int(songs)}});
}

// In the reward popup; the songs are opened when the video has been watched.
bool OfferSongPack() {
    const auto player = player::PlayerDataService::Instance();
    // The call to front() below has no check of its own and relies on this one having found songs.
    if (!player->CanOfferSongPackReward() || player->GetListSongPackReward(true).empty()) return false;
    const auto first = player->GetListSongPackReward(false).front();
    const RewardModel offer{
        .Title = Localization::Get("reward.song_pack"),
        .SubText = player->SongNameUnlockTracking(),
        .GetCoverImageAction = {player, [first](Ref<Image> cover) {
                                    cover->Object()->AddComponent<navigation::LoadWebImage>()->UpdateImageURL(
                                        first->squareCover);
                                }}};
    const auto watch = [] {
        LogOffer(analytics::EventNames::EVENT_SONGPACK_REWARD_BANNER_CLICK);
        ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::SongPackReward, "SingleRewardPopup", "songpack_reward");
    };
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::SingleRewardPopup,
                                               RewardPopupModel{.Rewards = {offer}, .ClaimAction = {player, watch}});
    LogOffer("impression");
    return true;
}

// Set only by OfferSongPackWhenDue. The developer entry goes round it, and round the flag and the
// profile's mark, so it can open the offer repeatedly.
Static<bool> hasOffered{false};

}  // namespace

void OfferSongPackWhenDue() {
    if (*hasOffered || !app::Singleton::FeatureConfig()->SongPackReward.IsEnabled()) return;
    // Takes the result of the attempt: if there was nothing to offer it stays false, and the next
    // call tries again.
    if (player::PlayerDataService::Instance()->GetPlayerData()->IsUserInOfferSongPackReward())
        hasOffered = OfferSongPack();
}

DEVELOPER_ENTRY("Rewards/Song pack", From::Home, [] { OfferSongPack(); });

}  // namespace results
