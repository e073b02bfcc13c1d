/*
 * Turns what the player does with the perfect line setting into named analytics events, with the
 * enum values written out as words.
 */
#include "ui/home/settings/PerfectAreaEventTracking.h"

#include "analytics/AnalyticsHelper.h"
#include "ui/navigation/SceneManager.h"

namespace home {

using analytics::AnalyticsHelper;
using navigation::SceneManager;

void PerfectAreaEventTracking::LogPerfectZoneMode(Mode mode) {
    // The mode can be changed in the middle of a song as well as outside one, and the scene at the
    // moment of the call tells the two apart: GamePlay is logged as "action_phase", any other
    // scene as "setting". A call made after the scene has changed would therefore report the wrong
    // place.
    const bool isInSong = SceneManager::Instance()->CurrentScene == navigation::Scenes::GamePlay;
    AnalyticsHelper::LogEventWithAccummulatedUpdate(
        "perfect_zone_mode",
        {{"mode", mode == Mode::fix ? "fix" : "adaptive"}, {"location", isInSong ? "action_phase" : "setting"}});
}

void PerfectAreaEventTracking::LogChangePerfectPosClick() {
    AnalyticsHelper::LogEventWithAccummulatedUpdate("change_perfect_pos_click");
}

void PerfectAreaEventTracking::LogChangePerfectPosDone() {
    AnalyticsHelper::LogEventWithAccummulatedUpdate("change_perfect_pos_done");
}

void PerfectAreaEventTracking::LogPerfectZonePopupShown() {
    AnalyticsHelper::LogEventWithAccummulatedUpdate("perfect_zone_popup_shown");
}

void PerfectAreaEventTracking::LogPerfectZonePopupClick(Status status) {
    AnalyticsHelper::LogEventWithAccummulatedUpdate("perfect_zone_popup_click",
                                                    {{"status", status == Status::setting ? "setting" : "close"}});
}

}  // namespace home
