// What remote config holds for the feature flags of the game, read once when the first fetch has ended. What is damaged
// there costs a line in the log, and the packaged value holds: nobody should be kept from playing by a slip of the pen.
#pragma once
#include "config/Room.h"
#include "engine/base/Dictionary.h"
#include "engine/data/Record.h"

namespace config {

// The remote value of one feature flag.
class RemoteFeature {
public:
    RemoteFeature() = default;
    RemoteFeature(std::string key, Json value) : key(std::move(key)), value(std::move(value)) {}

    bool IsEnabled() const { return value["is_enabled"].Bool(); }
    // None when there is no record, or one that does not fit.
    template <class T>
    std::optional<T> Config() {
        std::optional<T> record(std::in_place);
        if (!Read(ValueTypeOf<T>(), &*record)) record.reset();
        return record;
    }

private:
    bool Read(const ValueType& type, void* record);

    std::string key;
    Json value;
};

class FeatureRemoteConfig : public Tracked {
public:
    // Made at its first use, which must come before the first fetch: it then waits for that.
    static Ref<FeatureRemoteConfig> Instance();
    // Whether it has heard the end of a fetch, be it a failed one.
    static bool IsCompleted() { return Instance()->_isCompleted; }

    RemoteFeature* Find(const std::string& key) { return _remoteConfig.Find(key); }

    FeatureRemoteConfig();

private:
    void Fill(bool worked);
    void Take(const std::string& key, std::string_view text);

    Dictionary<std::string, RemoteFeature> _remoteConfig;
    bool _isCompleted = false;
};

}  // namespace config
