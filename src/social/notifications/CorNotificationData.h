// One local notification: what it says, what a tap on it does, and when it is due. Definitions come as JSON from remote
// config; the schedule makes a copy of one for each of its times, and a tap hands that copy's JSON back to the game.
// Only title and content are shown; what else tells of its look travels along.
#pragma once
#include <climits>

#include "engine/base/DateTime.h"
#include "social/Room.h"

namespace social {

struct CorNotificationData {
    enum class Type { one_time = 0, recurring = 1, weekdays = 2 };
    static constexpr const char* NOTIFICATION_CHANNEL = "Tessaro 3";

    CorNotificationData() = default;
    // One of the game's own making, at a time of the device's clock.
    CorNotificationData(int id, DateTime localTime, std::string title, std::string content, std::string extra_info);
    CorNotificationData(int id, DateTime fireTime, const CorNotificationData& definition);

    // None for a text that is no record; `problem` then tells why, but for "null" and blanks.
    static std::optional<CorNotificationData> FromJson(std::string_view text, std::string& problem);
    Type Kind() const;  // any unknown text is weekdays
    // With their own offset from UTC; DateTime() when they are not given.
    DateTime startTime() const { return Parsed(_startTime, startTimeStr); }
    DateTime endTime() const { return Parsed(_endTime, endTimeStr); }

    std::string notification_id;  // of the campaign: all copies share it
    int id = INT_MIN;             // of this copy, at the platform
    std::string title, content;   // texts, or their keys
    std::string extra_info, url_image, url_image_logo, sound;
    bool is_vibrate = false;
    std::string url_redirect, button_name;
    int icon_button = -1;
    std::string channel_id = NOTIFICATION_CHANNEL, group = NOTIFICATION_CHANNEL;
    bool is_touch_all = true;
    std::string layout_small = "custom_notification_small", layout_big = "custom_notification_big";
    std::string extra_text_1, extra_text_2, extra_text_3, app_icon;
    DateTime fireTime;        // it fires when the device's clock reads the same. Not in the JSON
    std::string fireTimeStr;  // a date, a period as "3d", or weekdays and weeks as "1,3,5/2"
    std::string startTimeStr, endTimeStr;
    Span repeatInterval;  // by the platform. Not in the JSON
    std::string action_data;
    int limitPerNDays = 0;  // between two copies, at least
    bool isRecipientTimeZone = false;
    std::string type;
    std::string conditionBegin, conditionEnd;  // queries on the local database that must give 1, and 0
    bool requirePassTutorial = false;

    static void Describe(TypeBuilder<CorNotificationData>& t);

private:
    static DateTime Parsed(DateTime& kept, const std::string& text);

    mutable DateTime _startTime, _endTime;
};

}  // namespace social
