/*
 * Reports how the popup for the song of the day is shown and used. The public methods each build
 * the parameters of one action and pass them through LogEvent, which adds how the popup was
 * opened. InitAnalytic has to run once, to let these event names through the Firebase whitelist.
 */
#include "events/daily/DailySongChoiceAnalytic.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/MyFireBaseAnalytic.h"
#include "engine/task/Wait.h"

namespace events {

Routine DailySongChoiceAnalytic::InitAnalytic() {
    using analytics::MyFireBaseAnalytic;
    if (!MyFireBaseAnalytic::IsInit()) co_await Until(MyFireBaseAnalytic::IsInit);
    MyFireBaseAnalytic::Whitelist->insert({EVENT_SOTD_POPUP_SHOW, EVENT_SOTD_POPUP_CLICK});
}

void DailySongChoiceAnalytic::LogPopupShow(int songCount, bool isAuto) const {
    LogEvent(EVENT_SOTD_POPUP_SHOW, {{"song_count", songCount}}, isAuto);
}

void DailySongChoiceAnalytic::LogPopupClose(bool isAuto) const {
    // Closing and playing share one event name; the action parameter tells them apart.
    LogEvent(EVENT_SOTD_POPUP_CLICK, {{PARAM_ACTION, "close"}}, isAuto);
}

void DailySongChoiceAnalytic::LogSongSelected(int songId, const std::string& songName, bool isAuto) const {
    LogEvent(EVENT_SOTD_POPUP_CLICK, {{PARAM_ACTION, "play"}, {"song_id", songId}, {"song_name", songName}}, isAuto);
}

void DailySongChoiceAnalytic::LogEvent(const char* eventName, Dictionary<std::string, Value> parameters, bool isAuto) {
    // Added here, so that none of the events can go out without its trigger.
    parameters.Set(PARAM_TRIGGER_TYPE, std::string(isAuto ? "auto" : "manual"));
    analytics::AnalyticsHelper::LogEventWithAccummulatedUpdate(eventName, std::move(parameters));
}

}  // namespace events
