#include "analytics/IDFAHelper.h"

#include "engine/data/Settings.h"
#include "engine/task/Wait.h"

namespace analytics {

void IDFAHelper::Init() { waitingRequestPermission = false; }

Routine IDFAHelper::C_InitAndWait(Callback<> callback) {
    requestCallback = std::move(callback);
    Init();
    while (waitingRequestPermission) co_await FrameEnd();
}

void IDFAHelper::CountUnlockRWSong() {
    Settings::SetInt(IDFA_REWARD_SONG_COUNT, Settings::GetInt(IDFA_REWARD_SONG_COUNT) + 1);
    Settings::Flush();
}

std::string IDFAHelper::RefreshSongDataURL(const std::string& defaultUrl) {
    defaultSongUrl = defaultUrl;
    currentSongUrl = defaultUrl;
    return *currentSongUrl;
}

}  // namespace analytics
