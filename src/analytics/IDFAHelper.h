// What rewarded videos, replays and the result pass before they go on, for platforms that ask players whether they may
// be tracked. Here nobody is asked: tracking counts as requested and allowed, and everything goes on at once.
#pragma once
#include "analytics/Room.h"
#include "config/remote/DefaultConfigParts.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/task/Routine.h"

namespace analytics {

class IDFAHelper {
public:
    static constexpr const char* IDFA_REWARD_SONG_COUNT = "idfa_reward_song_count";
    static constexpr const char* IDFA_POPUP_SHOW_COUNT = "idfa_popup_show_count";
    static constexpr const char* PREF_ATT_PROMPT_SHOWN = "PREF_ATT_PROMPT_SHOWN";
    static constexpr const char* TARGET_IOS_VERSION = "14.0";  // the first that asks

    static inline Static<std::string> currentPlacement;  // of the open request
    // How a platform that asks is to explain it first: not at all.
    static inline Static<int> popupOption{-1};
    static inline Static<config::IDFAConfig> popupConfig;

    // Ends when no request is open, so in its first step. The callback is for the end of a request, and never runs.
    static Routine C_InitAndWait(Callback<> callback = {});
    static void CheckAndShowPopupToViewRW(const Callback<>& callback, const std::string&) { callback(); }
    static void CheckAndShowPopupToPlay(const Callback<>& callback, const std::string&) { callback(); }
    static bool CheckAndShowPopupToPlayRWSong(const Callback<>& callback, const std::string&) {
        callback();
        return true;
    }
    static void CountUnlockRWSong();  // a song was unlocked with a video
    // The address of the song table, which no refusal changes here.
    static std::string RefreshSongDataURL(const std::string& defaultUrl);
    static bool HasRequested() { return true; }
    static bool AllowedIDFAPermission() { return true; }

private:
    static void Init();

    static inline Static<bool> waitingRequestPermission{false};
    static inline Static<Callback<>> requestCallback;
    static inline Static<std::string> defaultSongUrl, currentSongUrl;
};

}  // namespace analytics
