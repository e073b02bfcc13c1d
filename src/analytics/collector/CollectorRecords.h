// What the collector is told, and its JSON: written by hand, without blanks and in ASCII alone, as its server and the
// session file expect it.
#pragma once
#include "analytics/Room.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Value.h"

namespace analytics::CorAnalytics {

using Texts = Dictionary<std::string, std::string>;

struct Utils {
    static double GetCurrentTime();  // seconds since 1970, UTC
    static void JSONSerializeString(std::string& out, std::string_view text);
    static void JSONSerializeDouble(std::string& out, double number);
    static std::string EscapeURL(std::string_view text);  // as in a form: "+" for a blank
};

struct Event {
    std::string Key;
    std::int64_t Count = 0;
    std::int64_t Timestamp = std::int64_t(Utils::GetCurrentTime());
    std::optional<double> Sum;
    Texts Segmentation;

    bool UsesSum() const { return Sum.has_value(); }
    void JSONSerialize(std::string& out) const;
};

class UserRecord {
public:
    using Data = Dictionary<std::string, Value>;

    UserRecord(Data data, std::vector<std::string> increasingFields, Texts segmentation);
    std::string JSONSerialize() const;

    static void JSONSerializeData(std::string& out, const Data& data);
    // Ints and reals are numbers, a value that is none is null; longs, like all else, are texts.
    static void JSONSerializeValue(std::string& out, const ValueType* type, const void* value);

private:
    Data _data;
    std::vector<std::string> _increasingFields;
    Texts _segmentation;
};

class UserProfile : public Texts {
public:
    explicit UserProfile(const std::string& name, const Texts& custom = {});

    std::string Name() const { return Get("name"); }
    void SetName(const std::string& name) { Set("name", name); }
    std::string JSONSerializeProfile() const;
};

class DeviceInfo {
public:
    std::string UDID, Device, OSName, OSVersion, AppVersion, DPI;  // read once
    std::string Carrier, Resolution, Locale;                       // at each update

    void Update();
    void JSONSerializeMetrics(std::string& out) const;

    static std::string DetectUDID();
    static std::string DetectResolution();
    static std::string GetOsVersion(std::string_view system);
    static std::string GetDPIAsStringValue(float dpi);
    static std::string GetNextTokenAfter(const std::vector<std::string>& tokens, std::string_view word);

private:
    bool _isInitialized = false;
    bool isStoreDB = false;
};

}  // namespace analytics::CorAnalytics
