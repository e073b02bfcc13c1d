// Tells analytics and attribution what an ad has earned, and for a rewarded video which song and reward it was watched
// for. The events go straight to the platform's services, past AnalyticsHelper and its list of allowed names.
#pragma once
#include "ads/platform/RewardedVideos.h"

namespace ads {

// Session, song and reward of a rewarded video; nothing for an ad of another format.
Dictionary<std::string, std::string> GetSongAddingParams(const std::string& adUnit);

// An impression without revenue is not reported.
void ImpressionDataReadyEvent(const AdImpression& impression);

}  // namespace ads
