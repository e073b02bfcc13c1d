// What the ad front tells its listeners: one record for every step of an ad, whichever network serves it.
#pragma once
#include "ads/Room.h"

namespace ads {

enum class AdsEventType : int {
    INIT_START,
    INIT_END,
    INTER_REQUEST,
    INTER_LOAD_SUCCESS,
    INTER_LOAD_FAILED,
    INTER_SHOW_CALLED,
    INTER_OPEN,
    INTER_BEFORE_SHOW,
    INTER_SHOW_SUCCESS,
    INTER_SHOW_FAILED,
    INTER_SHOW_EXPIRED,
    INTER_SCHEDULE_CHECK_EXPIRED,
    INTER_CLICK,
    INTER_CLOSE,
    INTER_REWARD_RECEIVED,
    REWARD_ADS_REQUEST,
    REWARD_ADS_LOAD_SUCCESS,
    REWARD_ADS_LOAD_FAILED,
    REWARD_ADS_SHOW_CALLED,
    REWARD_ADS_OPEN,
    REWARD_ADS_BEFORE_SHOW,
    REWARD_ADS_SHOW_SUCCESS,
    REWARD_ADS_SHOW_FAILED,
    REWARD_ADS_VIDEO_START,
    REWARD_ADS_VIDEO_END,
    REWARD_ADS_CLICK,
    REWARD_ADS_CLOSE,
    REWARD_ADS_REWARD_RECEIVED,
    INTER_SHOW_READY,
    INTER_SHOW_NOTREADY,
    REWARD_ADS_SHOW_READY,
    REWARD_ADS_SHOW_NOTREADY,
    BANNERADS_REQUEST,
    BANNERADS_REQUEST_FAILED,
    BANNERADS_REQUEST_SUCCESS,
    BANNERADS_READY,
    BANNERADS_NOT_READY,
    BANNERADS_SHOW,
    BANNERADS_HIDE,
    BANNERADS_CLICK,
};
void Describe(EnumBuilder<AdsEventType>& e);

struct AdsEvent {
    AdsEventType type{};
    std::string adsNetworkId;  // "" when the front raises it without a network
    float responseTime = 0;    // seconds since the request, for the outcome of a load
    int retryCount = 0;        // failed interstitial loads in a row
    float initDuration = 0;    // seconds, for INIT_END
    std::string adSource;      // who has served the ad
    std::string placementId;   // of the last rewarded video, whatever the event
    int errorCode = 0;         // -1: a failure without a code
    std::string errorMessage;

    std::string ToString() const;
};

}  // namespace ads
