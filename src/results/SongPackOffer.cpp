// Several songs for one video, offered in the reward popup. The videos' side opens them when it has been watched.
#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "devtools/DeveloperEntry.h"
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

void OfferSongPack() {
    const auto player = player::PlayerDataService::Instance();
    if (!player->CanOfferSongPackReward() || player->GetListSongPackReward(true).empty()) return;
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
}

}  // namespace

DEVELOPER_ENTRY("Rewards/Song pack", From::Home, OfferSongPack);

}  // namespace results
