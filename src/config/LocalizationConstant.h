// Keys of the table of texts that have a name.
#pragma once

namespace config {

struct LocalizationConstant {
    static constexpr auto CUSTOM_MATCH_ROOM_NAME = "1078";  // the names that a new room is offered, parted by "|"
};

}  // namespace config
