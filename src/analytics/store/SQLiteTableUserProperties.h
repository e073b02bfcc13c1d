// The place in the local database that is set aside for properties of the player. The game keeps none there: the table
// is never made, and what A/B tests and the collector hand over is dropped.
#pragma once
#include <atomic>

#include "analytics/Room.h"

namespace analytics {

class UserPropertiesEntity {
public:
    UserPropertiesEntity(std::string key, std::string value) : key(std::move(key)), value(std::move(value)) {}

    std::string key, value;

private:
    static inline std::atomic<std::int64_t> userPropertiesGlobalId{0};
    std::int64_t id = ++userPropertiesGlobalId;
};

class SQLiteTableUserProperties {
public:
    static constexpr const char* TABLE_NAME = "UserProps";
    static constexpr const char* COLUMN_ID = "id";
    static constexpr const char* COLUMN_KEY = "key";
    static constexpr const char* COLUMN_VALUE = "value";

    static void InsertOrUpdateIfExist(const UserPropertiesEntity&) {}
};

}  // namespace analytics
