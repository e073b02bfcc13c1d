// What came from afar for the switches of the game, read once when the first fetch has ended.
#pragma once
#include "config/Room.h"
#include "engine/base/Dictionary.h"
#include "engine/data/Record.h"

namespace config {

// The remote value of one switch.
class RemoteFeature {
public:
    RemoteFeature() = default;
    RemoteFeature(std::string key, std::string_view text);

    bool IsEnabled() const;  // throws when the text is no JSON
    template <class T>
    T Config() const {
        T record;
        Read(ValueTypeOf<T>(), &record);
        return record;
    }

private:
    void Read(const ValueType& type, void* record) const;

    std::string key;
    std::string problem;  // before the value, whose reading fills it
    std::optional<Json> value;
};

class FeatureRemoteConfig : public Tracked {
public:
    // Made at its first use, which must come before the first fetch: it then waits for that.
    static Ref<FeatureRemoteConfig> Instance();
    // Whether it has heard the end of a fetch, be it a failed one.
    static bool IsCompleted() { return Instance()->_isCompleted; }

    const RemoteFeature* Find(const std::string& key) const { return _remoteConfig.Find(key); }

    FeatureRemoteConfig();

private:
    void Fill(bool worked);

    Dictionary<std::string, RemoteFeature> _remoteConfig;
    bool _isCompleted = false;
};

}  // namespace config
