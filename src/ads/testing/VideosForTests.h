// Rewarded videos for a test that does not go through the game's start:
//
//     SetUpVideos(app);
//     Videos().script.none = true;      // the next request finds none
#pragma once
#include "ads/AdsHelperV2.h"
#include "ads/front/AdsV2.h"
#include "ads/platform/RewardedVideos.h"
#include "engine/testing/TestApp.h"

namespace ads {

inline RewardedVideosStandIn& Videos() { return dynamic_cast<RewardedVideosStandIn&>(RewardedVideos::Current()); }

// Steps the few frames until the first video is loaded. Each lasts a little under a second.
inline void SetUpVideos(TestApp& app) {
    if (!*AdsV2::Api) Scenes::KeepAcrossScenes(Instantiate("services/ads"));
    Videos().script.length = 0.9;
    AdsHelperV2::Init();
    app.RunUntil([] { return Videos().IsAvailable(); }, 0.1);
}

}  // namespace ads
