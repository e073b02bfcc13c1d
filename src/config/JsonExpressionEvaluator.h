// Whether this player meets a condition that remote config has written as JSON:
//
//     {"$and": [{"$ge": {"$daydiff": 3}}, {"$not": {"$ab.AB_LOCAL_SONG": 1}}, {"song_start": 5}]}
//
// "$and", "$or" and "$not" join conditions; "$ge", "$gt", "$le" and "$lt" compare, and a bare operand asks for
// equality. Operands: "$ab." and a test (the player's option, or -1), "$daydiff" (calendar days since the
// installation), else an event (how often it was counted). Of each object only the first member counts. A condition
// that is no JSON, or breaks these rules where it is reached, throws std::invalid_argument.
#pragma once
#include "config/Room.h"
#include "engine/data/Json.h"

namespace config {

class JsonExpressionEvaluator {
public:
    static constexpr std::string_view AbPrefix = "$ab.";
    static constexpr std::string_view DaydiffSymbol = "$daydiff";

    // A document without any condition matches.
    static bool IsMatch(std::string_view text);
    static bool IsMatch(const std::same_as<Json> auto& token) { return token.Size() == 0 || GetResult(FirstOf(token)); }

    static bool GetResult(const Json::Member& property);
    static bool GetResult(const std::string& key, const Json& value);
    static float GetValue(const std::string& name);

private:
    static const Json::Member& FirstOf(const Json& object);
};

}  // namespace config
