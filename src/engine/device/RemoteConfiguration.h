// Values under names that remote config changes without a new release. A cycle is: set the limits, fetch, look at
// the status, activate, read all values.
#pragma once
#include "engine/base/Dictionary.h"
#include "engine/device/PlatformService.h"

namespace engine {

class RemoteConfiguration : public PlatformService<RemoteConfiguration> {
public:
    enum class Status { Success, Failure, Pending };
    using Values = Dictionary<std::string, std::string>;

    virtual Task<> SetLimits(int timeoutMs, int minimumIntervalMs) = 0;
    // A stored answer of this age, in seconds, still counts; with 0 the servers are always asked.
    virtual Task<> Fetch(double cacheExpiration) = 0;
    virtual Status LastStatus() const = 0;
    // What was fetched becomes what is read.
    virtual Task<> Activate() = 0;
    virtual Values AllValues() const = 0;

    static std::shared_ptr<RemoteConfiguration> MakeStandIn();
};

// Serves "platform/remote_configuration.json": names and values, which may be texts or any other JSON.
// Each fetch reads the file anew; without one there are no values, and the fetch succeeds.
class RemoteConfigurationStandIn : public RemoteConfiguration, public StandIn {
public:
    Task<> SetLimits(int timeoutMs, int minimumIntervalMs) override;
    Task<> Fetch(double cacheExpiration) override;
    Status LastStatus() const override { return status; }
    Task<> Activate() override;
    Values AllValues() const override { return active; }

    Values values;  // laid over those of the file

private:
    Status status = Status::Pending;
    Values fetched, active;
};

}  // namespace engine
