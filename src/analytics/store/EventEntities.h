// Rows of the event tables. Fourteen events about songs, the organised ones, have a table each, named like the event
// and with these columns; all others share "OtherEvents".
#pragma once
#include "analytics/Room.h"

namespace analytics {

struct BaseEventEntity {
    virtual ~BaseEventEntity() = default;
    virtual const char* EventName() const = 0;  // also the table's

    std::string song_id, song_lyk_id, song_name, song_mode, song_unlock_type, song_play_type, location;
    std::string otherParamsJson;  // cut out of the text: not always valid JSON

    struct Column {
        const char* name;
        std::string BaseEventEntity::* field;
    };
    static const std::array<Column, 8> columns;  // in the table's order

    static bool IsOrganizedEvent(std::string_view eventName);
    // Throws when the text is no JSON object, as for an event without parameters.
    static std::shared_ptr<BaseEventEntity> FromJson(const std::string& eventName, const std::string& paramsJson);
    // The pieces between commas in which no column's name occurs, be it in the key or in the value.
    static std::string GetOtherFieldsJson(std::string_view fullJson);
};

struct EventMeResultEntity : BaseEventEntity {
    const char* EventName() const override { return "me_result"; }
};
struct EventMeStartEntity : BaseEventEntity {
    const char* EventName() const override { return "me_start"; }
};
struct EventSongApEntity : BaseEventEntity {
    const char* EventName() const override { return "song_ap"; }
};
struct EventSongClickEntity : BaseEventEntity {
    const char* EventName() const override { return "song_click"; }
};
struct EventSongEndEntity : BaseEventEntity {
    const char* EventName() const override { return "song_end"; }
};
struct EventSongFailEntity : BaseEventEntity {
    const char* EventName() const override { return "song_fail"; }
};
struct EventSongImpressionEntity : BaseEventEntity {
    const char* EventName() const override { return "song_impression"; }
};
struct EventSongResultEntity : BaseEventEntity {
    const char* EventName() const override { return "song_result"; }
};
struct EventSongReviveEntity : BaseEventEntity {
    const char* EventName() const override { return "song_revive"; }
};
struct EventSongReviveImpressionEntity : BaseEventEntity {
    const char* EventName() const override { return "song_revive_impression"; }
};
struct EventSongStartEntity : BaseEventEntity {
    const char* EventName() const override { return "song_start"; }
};
struct EventSongUnlockEntity : BaseEventEntity {
    const char* EventName() const override { return "song_unlock"; }
};
struct EventUniqueSongEndEntity : BaseEventEntity {
    const char* EventName() const override { return "unique_song_end"; }
};
struct EventUniqueSongStartEntity : BaseEventEntity {
    const char* EventName() const override { return "unique_song_start"; }
};

struct OtherEventEntity {
    std::string name;
    std::string paramsJson;  // "" for an event without parameters
};

}  // namespace analytics
