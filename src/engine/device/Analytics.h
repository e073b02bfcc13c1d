// Counts what players do. The game's own analytics decide what is told; this only carries it away.
#pragma once
#include <variant>

#include "engine/device/PlatformService.h"

namespace engine {

struct AnalyticsParameter {
    std::string name;
    std::variant<int64_t, double, std::string> value;

    friend bool operator==(const AnalyticsParameter&, const AnalyticsParameter&) = default;
};

struct AnalyticsEvent {
    std::string name;
    std::vector<AnalyticsParameter> parameters;
};

class Analytics : public PlatformService<Analytics> {
public:
    // Whether the service can work here.
    virtual Task<bool> CheckAvailable() = 0;
    virtual void EnableCollection(bool enabled) = 0;
    virtual void LogEvent(AnalyticsEvent event) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void SetUserId(const std::string& id) = 0;

    static std::shared_ptr<Analytics> MakeStandIn();
};

class AnalyticsStandIn : public Analytics, public StandIn {
public:
    Task<bool> CheckAvailable() override;
    void EnableCollection(bool enabled) override { Note(enabled ? "EnableCollection" : "DisableCollection"); }
    void LogEvent(AnalyticsEvent event) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void SetUserId(const std::string& id) override { Note("SetUserId " + id); }

    std::vector<AnalyticsEvent> events;  // the newest last
    Json userProperties;
};

}  // namespace engine
