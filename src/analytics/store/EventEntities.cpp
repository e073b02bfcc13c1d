#include "analytics/store/EventEntities.h"

#include "engine/base/Text.h"
#include "engine/data/Json.h"

namespace analytics {

const std::array<BaseEventEntity::Column, 8> BaseEventEntity::columns{{
    {"song_id", &BaseEventEntity::song_id},
    {"song_lyk_id", &BaseEventEntity::song_lyk_id},
    {"song_name", &BaseEventEntity::song_name},
    {"song_mode", &BaseEventEntity::song_mode},
    {"song_unlock_type", &BaseEventEntity::song_unlock_type},
    {"song_play_type", &BaseEventEntity::song_play_type},
    {"location", &BaseEventEntity::location},
    {"otherParamsJson", &BaseEventEntity::otherParamsJson},
}};

bool BaseEventEntity::IsOrganizedEvent(std::string_view eventName) {
    static constexpr std::string_view organizedEvents[] = {
        "me_result",  "me_start",    "song_ap",         "song_click",        "song_end",
        "song_fail",  "song_result", "song_impression", "song_revive",       "song_revive_impression",
        "song_start", "song_unlock", "unique_song_end", "unique_song_start",
    };
    return std::ranges::count(organizedEvents, eventName) > 0;
}

BaseEventEntity BaseEventEntity::FromJson(const std::string& eventName, const std::string& paramsJson) {
    const auto parameters = ReadJson(paramsJson);
    if (!parameters || !parameters->IsObject()) throw std::invalid_argument(eventName + " has no parameters");
    BaseEventEntity entity;
    for (const auto& [name, field] : columns)
        if (const auto& value = (*parameters)[name]; !value.IsNull()) entity.*field = value.ToText();
    entity.otherParamsJson = GetOtherFieldsJson(paramsJson);
    return entity;
}

std::string BaseEventEntity::GetOtherFieldsJson(std::string_view fullJson) {
    auto pieces = Split(Replace(Replace(fullJson, "{", ""), "}", ""), ',');
    std::erase_if(pieces, [](const std::string& piece) {
        const auto isNamed = [&](const Column& column) { return piece.find(column.name) != std::string::npos; };
        return piece.empty() || std::ranges::any_of(columns, isNamed);
    });
    return "{" + Join(pieces, ",") + "}";
}

}  // namespace analytics
