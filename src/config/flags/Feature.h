// One feature flag of the game with what it sets up. Its default is what the build is packaged with; unless it prefers
// that, remote config can change both without a new release, under the feature flag's key:
//
//     "feature_endless_mode": { "is_enabled": true, "config": { "count_down_duration": 4 } }
//
// A remote value without "is_enabled" is off. A remote record begins with the values that stand in its header; without
// one, or with a damaged one, that of the default counts.
#pragma once
#include "config/flags/FeatureRemoteConfig.h"
#include "engine/data/Record.h"

namespace config {

struct EmptyFeatureConfig {
    static void Describe(TypeBuilder<EmptyFeatureConfig>&) {}
};

enum class Prefers { Remote, Default };

class FeatureFlag {
public:
    FeatureFlag(std::string key, Prefers prefers, bool isEnabled)
        : _key(std::move(key)), _preferDefaultValue(prefers == Prefers::Default), _defaultIsEnabledValue(isEnabled) {}

    const std::string& Key() const { return _key; }
    bool IsEnabled() const;

protected:
    // None when the default counts.
    RemoteFeature* Remote() const;

    std::string _key;
    bool _preferDefaultValue = false;
    bool _defaultIsEnabledValue = false;
};

template <class T>
class Feature : public FeatureFlag {
public:
    explicit Feature(std::string key = "", Prefers prefers = Prefers::Remote, bool isEnabled = false)
        : FeatureFlag(std::move(key), prefers, isEnabled) {}
    // A copy is a feature flag of its own.
    Feature(const Feature& other) : FeatureFlag(other), _defaultConfigValue(Copied(other)) {}
    Feature& operator=(const Feature& other) {
        FeatureFlag::operator=(other);
        _defaultConfigValue = Copied(other);
        return *this;
    }

    T Config() const {
        if (auto* remote = Remote())
            if (auto config = remote->template Config<T>()) return std::move(*config);
        return _defaultConfigValue ? *_defaultConfigValue : T();
    }

    // For tests and developers: from now on this counts, whatever remote config says.
    void Set(bool isEnabled) {
        _preferDefaultValue = true;
        _defaultIsEnabledValue = isEnabled;
    }
    void Set(bool isEnabled, T config) {
        Set(isEnabled);
        _defaultConfigValue = MakeShared<T>(std::move(config));
    }

    static void Describe(TypeBuilder<Feature>& t) {
        t.template Fields<&Feature::_key, &Feature::_preferDefaultValue, &Feature::_defaultIsEnabledValue,
                          &Feature::_defaultConfigValue>();
    }

private:
    static Shared<T> Copied(const Feature& other) {
        return other._defaultConfigValue ? MakeShared<T>(*other._defaultConfigValue) : Shared<T>();
    }

    Shared<T> _defaultConfigValue;  // none: that of the record's header
};

}  // namespace config
