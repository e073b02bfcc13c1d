/*
 * Lists the ad event types for the engine and turns an event into one line of text. ToString takes
 * the bare name, the error form or the timing form, tested in that order.
 */
#include "ads/front/AdsEvent.h"

#include "engine/base/Format.h"

namespace ads {

void Describe(EnumBuilder<AdsEventType>& e) {
    using enum AdsEventType;
    e.Values<INIT_START, INIT_END, INTER_REQUEST, INTER_LOAD_SUCCESS, INTER_LOAD_FAILED, INTER_SHOW_CALLED, INTER_OPEN,
             INTER_BEFORE_SHOW, INTER_SHOW_SUCCESS, INTER_SHOW_FAILED, INTER_SHOW_EXPIRED, INTER_SCHEDULE_CHECK_EXPIRED,
             INTER_CLICK, INTER_CLOSE, INTER_REWARD_RECEIVED, REWARD_ADS_REQUEST, REWARD_ADS_LOAD_SUCCESS,
             REWARD_ADS_LOAD_FAILED, REWARD_ADS_SHOW_CALLED, REWARD_ADS_OPEN, REWARD_ADS_BEFORE_SHOW,
             REWARD_ADS_SHOW_SUCCESS, REWARD_ADS_SHOW_FAILED, REWARD_ADS_VIDEO_START, REWARD_ADS_VIDEO_END,
             REWARD_ADS_CLICK, REWARD_ADS_CLOSE, REWARD_ADS_REWARD_RECEIVED, INTER_SHOW_READY, INTER_SHOW_NOTREADY,
             REWARD_ADS_SHOW_READY, REWARD_ADS_SHOW_NOTREADY, BANNERADS_REQUEST, BANNERADS_REQUEST_FAILED,
             BANNERADS_REQUEST_SUCCESS, BANNERADS_READY, BANNERADS_NOT_READY, BANNERADS_SHOW, BANNERADS_HIDE,
             BANNERADS_CLICK>();
}

std::string AdsEvent::ToString() const {
    const auto name = ToText(type);
    // Without a network id, error and timing are left out even if they are set.
    if (adsNetworkId.empty()) return name;
    // Either sign of an error is enough: a message with code 0 takes this form, and so does code
    // -1 with an empty message.
    if (errorCode != 0 || !errorMessage.empty())
        return Format("{0} : {1} - errorCode:{2} errorMessage:{3}", adsNetworkId, name, errorCode, errorMessage);
    return Format("{0} : {1} - responseTime:{2} retryCount:{3}", adsNetworkId, name, responseTime, retryCount);
}

}  // namespace ads
