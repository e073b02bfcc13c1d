// What rewarded videos, replays and the result pass before they go on, for platforms that ask players whether they may
// be tracked. Here nobody is asked, and everything goes on at once.
// Stub: unlocked songs are not counted.
#pragma once
#include "analytics/Room.h"
#include "engine/base/Event.h"

namespace analytics {

class IDFAHelper {
public:
    static void CheckAndShowPopupToViewRW(const Callback<>& callback, const std::string&) { callback(); }
    static void CheckAndShowPopupToPlay(const Callback<>& callback, const std::string&) { callback(); }
    static bool CheckAndShowPopupToPlayRWSong(const Callback<>& callback, const std::string&) {
        callback();
        return true;
    }
    static void CountUnlockRWSong() {}
    static std::string RefreshSongDataURL(const std::string& defaultUrl) { return defaultUrl; }
    static bool HasRequested() { return true; }
    static bool AllowedIDFAPermission() { return true; }
};

}  // namespace analytics
