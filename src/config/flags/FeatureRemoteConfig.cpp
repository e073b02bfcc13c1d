#include "config/flags/FeatureRemoteConfig.h"

#include <stdexcept>

#include "config/flags/Feature.h"
#include "config/flags/RemoteConfigManager.h"
#include "engine/base/Static.h"

namespace config {

RemoteFeature::RemoteFeature(std::string key, std::string_view text)
    : key(std::move(key)), value(ReadJson(text, &problem)) {}

bool RemoteFeature::IsEnabled() const {
    if (!value) throw std::runtime_error(key + ": " + problem);
    return (*value)["is_enabled"].Bool();
}

void RemoteFeature::Read(const ValueType& type, void* record) const {
    if (!value) throw std::runtime_error(key + ": " + problem);
    const auto& config = (*value)["config"];
    if (config.IsNull()) throw std::runtime_error("'config' key not found in " + key + ".");
    std::string misfit;
    const ReadRules rules{.allOrNothing = true, .extend = true, .fromAfar = true, .source = key, .problem = &misfit};
    const bool isRead =
        config.IsText() ? ReadText(config.TextView(), type, record, rules) : ReadValue(config, type, record, rules);
    if (!isRead) throw std::runtime_error(key + ": " + misfit);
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
        for (const auto& [key, text] : *values) _remoteConfig.Set(key, RemoteFeature(key, text));
    _isCompleted = true;
}

const RemoteFeature* FeatureFlag::Remote() const {
    return _preferDefaultValue ? nullptr : FeatureRemoteConfig::Instance()->Find(_key);
}

bool FeatureFlag::IsEnabled() const {
    const auto* remote = Remote();
    return remote ? remote->IsEnabled() : _defaultIsEnabledValue;
}

}  // namespace config
