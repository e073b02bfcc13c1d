/*
 * Evaluates a condition by recursion: "$not", "$and" and "$or" lead back to GetResult for their
 * inner conditions, and the rest ends in a comparison of two floats. GetValue supplies the
 * player's side, the JSON the other. Lists stop at the first item that decides, so a malformed
 * item after it does not throw.
 */
#include "config/JsonExpressionEvaluator.h"

#include "analytics/AnalyticsHelper.h"
#include "config/AbtestController.h"
#include "player/profile/PlayerDataService.h"

namespace config {

namespace {

// Takes 3 as well as the text "3"; text that is no number throws.
float NumberInCondition(const Json& value) {
    if (value.IsNumber()) return static_cast<float>(value.Number());
    if (const auto number = ParseFloat(value.TextView())) return *number;
    throw std::invalid_argument("not a number: " + value.Write());
}

}  // namespace

bool JsonExpressionEvaluator::IsMatch(std::string_view text) {
    std::string problem;
    const auto document = ReadJson(text, &problem);
    if (!document) throw std::invalid_argument(problem);
    return IsMatch(*document);
}

const Json::Member& JsonExpressionEvaluator::FirstOf(const Json& object) {
    // An empty object is an error inside a condition, although IsMatch accepts an empty document.
    if (!object.IsObject() || object.Size() == 0) throw std::invalid_argument("not a condition: " + object.Write());
    return object.Members().front();
}

bool JsonExpressionEvaluator::GetResult(const Json::Member& property) {
    const auto& [name, value] = property;
    const auto matches = [](const Json& condition) { return GetResult(FirstOf(condition)); };
    if (name == "$not") return !matches(value);
    if (name != "$and" && name != "$or") return GetResult(name, value);
    if (!value.IsList()) throw std::invalid_argument(name + " needs a list");
    // An empty list makes "$and" true and "$or" false.
    return name == "$and" ? std::ranges::all_of(value.Items(), matches) : std::ranges::any_of(value.Items(), matches);
}

bool JsonExpressionEvaluator::GetResult(const std::string& key, const Json& value) {
    if (key != "$ge" && key != "$gt" && key != "$le" && key != "$lt") return GetValue(key) == NumberInCondition(value);
    const auto& [operand, bound] = FirstOf(value);
    const float own = GetValue(operand), other = NumberInCondition(bound);
    // Equality is settled first: 3 against 3 holds for "$ge" and "$le", which end in 'e', and
    // fails for "$gt" and "$lt". After that the second character gives the direction.
    if (own == other) return key.ends_with('e');
    return key[1] == 'g' ? own > other : own < other;
}

float JsonExpressionEvaluator::GetValue(const std::string& name) {
    if (name == DaydiffSymbol) return static_cast<float>(player::PlayerDataService::Instance()->install_day_0h);
    if (!name.starts_with(AbPrefix))
        return static_cast<float>(analytics::AnalyticsHelper::GetAccumulatedCount(name, 1) - 1);
    const auto test = name.substr(AbPrefix.size());
    // A test may be given by its name or by its number; one that is neither yields -1.
    auto number = TypeOf<ABName>().NumberOf(test);
    if (!number) number = ParseInt(test);
    return static_cast<float>(number ? AbtestController::Instance()->GetOptionAb(static_cast<ABName>(*number)) : -1);
}

}  // namespace config
