/*
 * Builds notification records from the game's own values, from a definition or from JSON, and
 * reads their times when they are first asked for.
 */
#include "social/notifications/CorNotificationData.h"

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Record.h"

namespace social {

void CorNotificationData::Describe(TypeBuilder<CorNotificationData>& t) {
    using N = CorNotificationData;
    // fireTime and repeatInterval are left out, so a record that has gone through JSON comes back
    // without them.
    t.Fields<&N::notification_id, &N::id, &N::title, &N::content, &N::extra_info, &N::url_image, &N::url_image_logo,
             &N::sound, &N::is_vibrate, &N::url_redirect, &N::button_name, &N::icon_button, &N::channel_id, &N::group,
             &N::is_touch_all, &N::layout_small, &N::layout_big, &N::extra_text_1, &N::extra_text_2, &N::extra_text_3,
             &N::app_icon, &N::fireTimeStr, &N::startTimeStr, &N::endTimeStr, &N::action_data, &N::limitPerNDays,
             &N::isRecipientTimeZone, &N::type, &N::conditionBegin, &N::conditionEnd, &N::requirePassTutorial>();
}

// The one number serves as campaign id, in text, and as the copy's id. The clock reading is kept
// as it is and given the offset that the device has at that time.
CorNotificationData::CorNotificationData(int id, DateTime localTime, std::string title, std::string content,
                                         std::string extra_info)
    : notification_id(ToText(id)),
      id(id),
      title(std::move(title)),
      content(std::move(content)),
      extra_info(std::move(extra_info)),
      fireTime(DateTime::WithOffset(localTime, localTime.As(DateTime::Kind::Local).UtcOffset())),
      type("one_time") {}

// Only the id and the time differ from the definition; notification_id stays, which ties the
// copies together.
CorNotificationData::CorNotificationData(int copyId, DateTime time, const CorNotificationData& definition)
    : CorNotificationData(definition) {
    id = copyId;
    fireTime = time;
}

std::optional<CorNotificationData> CorNotificationData::FromJson(std::string_view text, std::string& problem) {
    // Blank text becomes a JSON null and so gives none without a complaint. Text that cannot be
    // read leaves its reason in `problem`, and a list such as [1] gets the message below.
    const auto json = IsBlank(text) ? Json() : ReadJson(text, &problem);
    if (!json || json->IsNull()) return {};
    if (json->IsObject()) return ReadRecord<CorNotificationData>(*json, {.problem = &problem});
    problem = "an object is expected";
    return {};
}

CorNotificationData::Type CorNotificationData::Kind() const {
    return type == "one_time" ? Type::one_time : type == "recurring" ? Type::recurring : Type::weekdays;
}

DateTime CorNotificationData::Parsed(DateTime& kept, const std::string& text) {
    // DateTime() stands for "not read yet" as well as "not given", so a missing or unreadable text
    // is tried again at each call. Once a time is kept, a later change of the text has no effect.
    if (kept == DateTime()) kept = DateTime::Parse(text, DateTime::Zoned::KeepOffset).value_or(DateTime());
    return kept;
}

}  // namespace social
