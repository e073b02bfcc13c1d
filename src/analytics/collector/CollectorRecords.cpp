/*
 * Turns events, user records, profiles and the facts of the device into JSON by appending to one
 * string that is handed from writer to writer. Whether a comma is due is read from the last
 * character of that string, so an object or list must be opened in it before its members are
 * written. User records hold values of many types and are written by following their type
 * descriptions. DeviceInfo's Update must run before its metrics are written.
 */
#include "analytics/collector/CollectorRecords.h"

#include "analytics/store/SQLiteTableUserProperties.h"
#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/WebRequest.h"
#include "engine/device/Device.h"

namespace analytics::CorAnalytics {

namespace {

// Before each member or item but the first.
void Comma(std::string& out) {
    // The string must not be empty here. A text that itself ends in a brace cannot mislead this
    // test, as its closing quote comes last.
    if (out.back() != '{' && out.back() != '[') out += ',';
}

void MemberName(std::string& out, std::string_view name) {
    Comma(out);
    Utils::JSONSerializeString(out, name);
    out += ':';
}

void WriteTexts(std::string& out, const Texts& texts) {
    out += '{';
    for (const auto& [key, text] : texts) {
        MemberName(out, key);
        Utils::JSONSerializeString(out, text);
    }
    out += '}';
}

}  // namespace

// ---- Utils

double Utils::GetCurrentTime() { return (DateTime::UtcNow() - DateTime::FromUnixMs(0)).TotalSeconds(); }

void Utils::JSONSerializeString(std::string& out, std::string_view text) {
    constexpr std::string_view special = "\b\t\n\f\r\"\\", letters = "btnfr\"\\";
    const auto bytes = ToUtf16Bytes(text);
    out += '"';
    for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) {
        const int unit = std::uint8_t(bytes[i]) | std::uint8_t(bytes[i + 1]) << 8;
        // Only units below 128 may be looked up: 0x010A would shrink to 0x0A in a char and be
        // taken for a line break. The place found in special is also that of the matching letter
        // in letters.
        const auto place = unit < 128 ? special.find(char(unit)) : special.npos;
        if (place != special.npos)
            out.append({'\\', letters[place]});
        else if (unit >= 32 && unit <= 126)
            out += char(unit);
        else
            out += "\\u" + Lower(Format("{0:X4}", unit));
    }
    out += '"';
}

void Utils::JSONSerializeDouble(std::string& out, double number) {
    out += std::isfinite(number) ? ToText(number) : "null";
}

std::string Utils::EscapeURL(std::string_view text) { return Replace(EscapeUrl(text), "%20", "+"); }

// ---- events, records, profiles

void Event::JSONSerialize(std::string& out) const {
    out += "{\"key\":";
    Utils::JSONSerializeString(out, Key);
    out += ",\"count\":" + ToText(Count) + ",\"timestamp\":" + ToText(Timestamp);
    // Sum and segmentation are left out if they are not set, but a sum that was set to 0 is
    // written.
    if (UsesSum()) {
        MemberName(out, "sum");
        Utils::JSONSerializeDouble(out, *Sum);
    }
    if (!Segmentation.IsEmpty()) {
        MemberName(out, "segmentation");
        WriteTexts(out, Segmentation);
    }
    out += '}';
}

UserRecord::UserRecord(Data data, std::vector<std::string> increasingFields, Texts segmentation)
    : _data(std::move(data)), _increasingFields(std::move(increasingFields)), _segmentation(std::move(segmentation)) {}

std::string UserRecord::JSONSerialize() const {
    std::string out = "{\"data\":";
    JSONSerializeData(out, _data);
    MemberName(out, "segmentation");
    WriteTexts(out, _segmentation);
    MemberName(out, "increasingFields");
    JSONSerializeValue(out, &ValueTypeOf<std::vector<std::string>>(), &_increasingFields);
    return out + '}';
}

void UserRecord::JSONSerializeData(std::string& out, const Data& data) {
    JSONSerializeValue(out, &ValueTypeOf<Data>(), &data);
}

// Follows the type description and calls itself for what a Value, map or list holds. A map whose
// key "a" holds a list of 1 and true gives {"a":[1,true]}.
void UserRecord::JSONSerializeValue(std::string& out, const ValueType* type, const void* value) {
    if (!type) {
        out += "null";
    } else if (type->kind == Kind::Any) {
        const auto& held = *static_cast<const Value*>(value);
        JSONSerializeValue(out, held.ValueKind(), held.Data());
    } else if (*type->id == typeid(int)) {
        // The test above is for the exact type, so a long does not come here but ends in the last
        // branch, as a quoted text. An int fits into a double without loss.
        Utils::JSONSerializeDouble(out, *static_cast<const int*>(value));
    } else if (type->kind == Kind::Float) {
        Utils::JSONSerializeDouble(out, *static_cast<const float*>(value));
    } else if (type->kind == Kind::Double) {
        Utils::JSONSerializeDouble(out, *static_cast<const double*>(value));
    } else if (type->kind == Kind::Bool) {
        out += *static_cast<const bool*>(value) ? "true" : "false";
    } else if (type->kind == Kind::Map || type->kind == Kind::List) {
        const bool isMap = type->kind == Kind::Map;
        out += isMap ? '{' : '[';
        for (std::size_t i = 0; i < type->holder->count(value); ++i) {
            if (isMap)
                MemberName(out, ToText(*type->key, type->holder->keyAt(value, i)));
            else
                Comma(out);
            JSONSerializeValue(out, type->element, type->holder->at(const_cast<void*>(value), i));
        }
        out += isMap ? '}' : ']';
    } else {
        Utils::JSONSerializeString(out, ToText(*type, value));
    }
}

UserProfile::UserProfile(const std::string& name, const Texts& custom) {
    SetName(name);
    // These are set after the name, so a custom entry called "name" replaces it.
    for (const auto& [key, text] : custom) Set(key, text);
}

std::string UserProfile::JSONSerializeProfile() const {
    std::string out;
    WriteTexts(out, *this);
    return out;
}

// ---- the device

void DeviceInfo::Update() {
    const auto& facts = engine::Device();
    // These facts are read only at the first call, the ones below at each call, since the screen
    // and the language can change while the game runs.
    if (!std::exchange(_isInitialized, true)) {
        UDID = DetectUDID();
        OSVersion = GetOsVersion(facts.system);
        DPI = GetDPIAsStringValue(facts.dpi);
        Device = OSName = "Android";
        AppVersion = facts.appVersion;
    }
    Carrier.clear();
    Resolution = DetectResolution();
    Locale = facts.language;
    if (std::exchange(isStoreDB, true)) return;
    SQLiteTableUserProperties::InsertOrUpdateIfExist({"platform", OSName});
    SQLiteTableUserProperties::InsertOrUpdateIfExist({"app_version", AppVersion});
}

void DeviceInfo::JSONSerializeMetrics(std::string& out) const {
    Texts metrics{{"_device", Device}, {"_os", OSName}, {"_os_version", OSVersion}, {"_density", DPI}};
    if (!Carrier.empty()) metrics.Set("_carrier", Carrier);
    metrics.Set("_resolution", Resolution);
    if (!Locale.empty()) metrics.Set("_locale", Locale);
    if (!AppVersion.empty()) metrics.Set("_app_version", AppVersion);
    WriteTexts(out, metrics);
}

std::string DeviceInfo::DetectUDID() { return engine::Device().id; }

std::string DeviceInfo::DetectResolution() {
    return Format("{0}x{1}", engine::Device().screenWidth, engine::Device().screenHeight);
}

// The version is the word behind a fixed one: "Android OS 13 / API-33" contains "Android", and its
// word "OS" is followed by "13". A system that is not listed gives "0".
std::string DeviceInfo::GetOsVersion(std::string_view system) {
    constexpr std::pair<const char*, const char*> systems[] = {{"Mac", "X"}, {"Android", "OS"}, {"Windows", "Windows"}};
    for (const auto& [name, before] : systems)
        if (system.find(name) != system.npos) return GetNextTokenAfter(Split(system, ' '), before);
    return "0";
}

std::string DeviceInfo::GetNextTokenAfter(const std::vector<std::string>& tokens, std::string_view word) {
    const auto found = std::ranges::find(tokens, word);
    // The distance is 0 if the word is missing and 1 if it is the last; in neither case is there a
    // word behind it.
    return tokens.end() - found > 1 ? found[1] : "unknown";
}

std::string DeviceInfo::GetDPIAsStringValue(float dpi) {
    constexpr std::pair<float, const char*> bands[] = {
        {120, "LDPI"}, {160, "MDPI"}, {240, "HDPI"}, {320, "XHDPI"}, {480, "XXHDPI"}};
    // A bound belongs to its lower band: 160 is MDPI, 161 is HDPI, and anything above 480 is
    // XXXHDPI. NaN fails each comparison and is given as its own text.
    for (const auto& [most, band] : bands)
        if (dpi <= most) return band;
    return std::isnan(dpi) ? ToText(dpi) : "XXXHDPI";
}

}  // namespace analytics::CorAnalytics
