// Rows of the event tables. Fourteen events about songs, the organised ones, have a table each, named like the event
// and with these columns; all others share "OtherEvents".
#pragma once
#include "analytics/Room.h"

namespace analytics {

struct BaseEventEntity {
    std::string song_id, song_lyk_id, song_name, song_mode, song_unlock_type, song_play_type, location;
    std::string otherParamsJson;  // cut out of the text: not always valid JSON

    struct Column {
        const char* name;
        std::string BaseEventEntity::* field;
    };
    static const std::array<Column, 8> columns;  // in the table's order

    static bool IsOrganizedEvent(std::string_view eventName);
    // Throws when the text is no JSON object, as for an event without parameters.
    static BaseEventEntity FromJson(const std::string& eventName, const std::string& paramsJson);
    // The pieces between commas in which no column's name occurs, be it in the key or in the value.
    static std::string GetOtherFieldsJson(std::string_view fullJson);
};

struct OtherEventEntity {
    std::string name;
    std::string paramsJson;  // "" for an event without parameters
};

}  // namespace analytics
