/*
 * Turns the JSON parameters of a song event into a row object for that event's table. A map from
 * event names to factories decides which names have a table and makes the matching entity; the
 * column list then fills its fields through member pointers, and the rest is kept as text. Ask
 * IsOrganizedEvent before FromJson, which also throws for a name that is not in the map.
 */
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

namespace {

using MakeEntity = std::shared_ptr<BaseEventEntity> (*)();

template <class... Entities>
std::map<std::string, MakeEntity, std::less<>> ByEventName() {
    // A temporary of each type supplies its name, so a new event needs only its struct and a place
    // in the list below. The explicit base pointer gives every lambda the same signature, as
    // MakeEntity requires.
    return {{Entities().EventName(), [] { return std::shared_ptr<BaseEventEntity>(std::make_shared<Entities>()); }}...};
}

const auto& OrganizedEvents() {
    static const auto organizedEvents =
        ByEventName<EventMeResultEntity, EventMeStartEntity, EventSongApEntity, EventSongClickEntity,
                    EventSongEndEntity, EventSongFailEntity, EventSongImpressionEntity, EventSongResultEntity,
                    EventSongReviveEntity, EventSongReviveImpressionEntity, EventSongStartEntity, EventSongUnlockEntity,
                    EventUniqueSongEndEntity, EventUniqueSongStartEntity>();
    return organizedEvents;
}

}  // namespace

bool BaseEventEntity::IsOrganizedEvent(std::string_view eventName) { return OrganizedEvents().contains(eventName); }

std::shared_ptr<BaseEventEntity> BaseEventEntity::FromJson(const std::string& eventName,
                                                           const std::string& paramsJson) {
    const auto parameters = ReadJson(paramsJson);
    if (!parameters || !parameters->IsObject()) throw std::invalid_argument(eventName + " has no parameters");
    const auto entity = OrganizedEvents().at(eventName)();
    for (const auto& [name, field] : columns)
        if (const auto& value = (*parameters)[name]; !value.IsNull()) (*entity).*field = value.ToText();
    // Has to follow the loop: the columns include otherParamsJson itself, so a parameter of that
    // name would otherwise replace the collected rest.
    entity->otherParamsJson = GetOtherFieldsJson(paramsJson);
    return entity;
}

std::string BaseEventEntity::GetOtherFieldsJson(std::string_view fullJson) {
    // {"song_id":"7","level":3} is cut into "song_id":"7" and "level":3; the first names a column
    // and goes, which leaves {"level":3}. For "{}" no piece is left, and the result is "{}" again.
    auto pieces = Split(Replace(Replace(fullJson, "{", ""), "}", ""), ',');
    std::erase_if(pieces, [](const std::string& piece) {
        const auto isNamed = [&](const Column& column) { return piece.find(column.name) != std::string::npos; };
        return piece.empty() || std::ranges::any_of(columns, isNamed);
    });
    return "{" + Join(pieces, ",") + "}";
}

}  // namespace analytics
