/*
 * Picks a setting's value by the version of the game. The first question sorts the entries, stores
 * the value found and clears isDirty; from then on the stored value is returned whatever version
 * is passed, until isDirty is set again. SetValue stores a value the same way and so overrides the
 * entries.
 */
#include "config/remote/VersionedValues.h"

#include <charconv>

#include "engine/base/Text.h"

namespace config {

void BoolByVersion::Describe(TypeBuilder<BoolByVersion>& t) {
    t.Fields<&BoolByVersion::version, &BoolByVersion::value>();
}

void BoolConfigByVersion::Describe(TypeBuilder<BoolConfigByVersion>& t) { t.Field<&BoolConfigByVersion::configs>(); }

void IntByVersion::Describe(TypeBuilder<IntByVersion>& t) { t.Fields<&IntByVersion::version, &IntByVersion::value>(); }

void IntConfigByVersion::Describe(TypeBuilder<IntConfigByVersion>& t) { t.Field<&IntConfigByVersion::configs>(); }

namespace {

// Versions count without their dots: 1.2.10 is 1210, and above 1.3.0.
template <class Entry, class Value>
Value ValueFor(const std::string& version, std::vector<Entry>& configs, Value otherwise) {
    const auto digits = Replace(version, ".", "");
    int number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    // No entries, a number too big for int or any character left over, as in "1.2b", all give the
    // fallback.
    if (configs.empty() || error != std::errc() || end != digits.data() + digits.size()) return otherwise;
    std::ranges::stable_sort(configs, {}, &Entry::version);
    // With entries 100 and 120, version 115 takes 100 and version 99, below both, takes the
    // lowest. Of equal versions the last listed wins, since the sort is stable.
    const auto above = std::ranges::upper_bound(configs, number, {}, &Entry::version);
    return above == configs.begin() ? above->value : std::prev(above)->value;
}

}  // namespace

bool BoolConfigByVersion::GetValueGreaterEqualTo(const std::string& version) {
    if (isDirty) SetValue(ValueFor(version, configs, false));
    return currentValue;
}

void BoolConfigByVersion::SetValue(bool value) {
    currentValue = value;
    isDirty = false;
}

int IntConfigByVersion::GetValueGreaterEqualTo(const std::string& version) {
    if (isDirty) SetValue(ValueFor(version, configs, -1));
    return currentValue;
}

void IntConfigByVersion::SetValue(int value) {
    currentValue = value;
    isDirty = false;
}

}  // namespace config
