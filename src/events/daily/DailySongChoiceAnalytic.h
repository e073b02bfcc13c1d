// The analytics events of the popup in which the song of the day is chosen.
#pragma once
#include "engine/base/Dictionary.h"
#include "engine/base/Value.h"
#include "engine/task/Routine.h"
#include "events/Room.h"

namespace events {

class DailySongChoiceAnalytic {
public:
    static constexpr const char* EVENT_SOTD_POPUP_SHOW = "ss_daily_song_popup_show";
    static constexpr const char* EVENT_SOTD_POPUP_CLICK = "ss_daily_song_popup_click";
    static constexpr const char* PARAM_TRIGGER_TYPE = "trigger_type";
    static constexpr const char* PARAM_ACTION = "action";

    // Ends when the mobile sink is ready and takes these events.
    static Routine InitAnalytic();
    void LogPopupShow(int songCount, bool isAuto) const;
    void LogPopupClose(bool isAuto) const;
    void LogSongSelected(int songId, const std::string& songName, bool isAuto) const;

private:
    static void LogEvent(const char* eventName, Dictionary<std::string, Value> parameters, bool isAuto);
};

}  // namespace events
