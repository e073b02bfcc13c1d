// Events of rewarded videos.
#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"

namespace analytics {

std::string AnalyticsHelper::GetTypeStringAdsVideo(ads::TypeReward type) {
    switch (type) {
        case ads::TypeReward::Ruby:
            return "Diamonds";
        case ads::TypeReward::UnlockSong:
            return "Special song";
        case ads::TypeReward::DubbleCoin:
            return "DoubleCoin";
        case ads::TypeReward::AbTrialSong:
            return trial_popular_pack;
        default:
            return ToText(type);
    }
}

void AnalyticsHelper::LogAdsRewardStateEvent(bool isStart, ads::TypeReward adsFor) {
    if (isStart) LogNormalAnalytic("rewarded_started", "for", GetTypeStringAdsVideo(adsFor));
}

}  // namespace analytics
