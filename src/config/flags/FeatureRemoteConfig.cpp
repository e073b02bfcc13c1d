/*
 * Once a fetch has ended, the values under feature_ keys are parsed into one RemoteFeature each,
 * which flags then find by their key. Damaged JSON is refused at that point, whereas a config that
 * does not fit its record type shows only when a flag first reads it. A flag without an entry, or
 * one that prefers its default, answers from its own values.
 */
#include "config/flags/FeatureRemoteConfig.h"

#include "config/flags/Feature.h"
#include "config/flags/RemoteConfigManager.h"
#include "engine/base/Static.h"

namespace config {

bool RemoteFeature::Read(const ValueType& type, void* record) {
    const auto& config = value["config"];
    if (config.IsNull()) return false;
    std::string problem;
    const ReadRules rules{.allOrNothing = true, .extend = true, .isRemote = true, .source = key, .problem = &problem};
    // The config may be an object or a text that itself holds JSON; both end in the same record.
    if (config.IsText() ? ReadText(config.TextView(), type, record, rules) : ReadValue(config, type, record, rules))
        return true;
    Log::Error("the remote record of " + key + " does not fit: " + problem);
    // The next call stops at the null above, while is_enabled stays in value and still decides.
    value.Set("config", Json());  // some ask for each tile: it is told once
    return false;
}

Ref<FeatureRemoteConfig> FeatureRemoteConfig::Instance() {
    static Static<std::shared_ptr<FeatureRemoteConfig>> instance;
    if (!*instance) *instance = std::make_shared<FeatureRemoteConfig>();
    return Ref<FeatureRemoteConfig>((*instance).get());
}

FeatureRemoteConfig::FeatureRemoteConfig() {
    RemoteConfigManager::Instance()->OnFetchComplete({this, &FeatureRemoteConfig::Fill});
}

void FeatureRemoteConfig::Fill(bool) {
    _remoteConfig.Clear();
    if (const auto& values = RemoteConfigManager::Instance()->Values())
        for (const auto& [key, text] : *values) Take(key, text);
    _isCompleted = true;
}

void FeatureRemoteConfig::Take(const std::string& key, std::string_view text) {
    if (!key.starts_with("feature_")) return;  // a setting, no feature flag
    std::string problem = "no record";
    auto value = ReadJson(text, &problem);
    // A bare false parses but is no object, so it is logged as "no record". A null is stored, and
    // the flag's default then no longer decides.
    if (value && (value->IsObject() || value->IsNull())) {
        _remoteConfig.Set(key, RemoteFeature(key, std::move(*value)));
    } else {
        Log::Error("the remote value of " + key + " is damaged: " + problem);
    }
}

RemoteFeature* FeatureFlag::Remote() const {
    return _preferDefaultValue ? nullptr : FeatureRemoteConfig::Instance()->Find(_key);
}

bool FeatureFlag::IsEnabled() const {
    const auto* remote = Remote();
    return remote ? remote->IsEnabled() : _defaultIsEnabledValue;
}

}  // namespace config
