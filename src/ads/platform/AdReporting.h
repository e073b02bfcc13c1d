// What only ads want of the platform's analytics and attribution services.
#pragma once
#include "ads/Room.h"
#include "engine/base/Dictionary.h"
#include "engine/device/PlatformService.h"

namespace ads {

struct AdRevenue {
    std::string network, mediationNetwork;
    double amount = 0;
    std::string currency;
    Dictionary<std::string, std::string> fields;
};

class AdReporting : public PlatformService<AdReporting> {
public:
    // By which analytics knows this installation; none when it cannot tell.
    virtual Task<std::optional<std::string>> AppInstanceId() = 0;
    // Attribution's name for the mediation service.
    virtual std::string MediationNetwork() const = 0;
    virtual void LogAdRevenue(const AdRevenue& revenue) = 0;

    static std::shared_ptr<AdReporting> MakeStandIn();
};

class AdReportingStandIn : public AdReporting, public StandIn {
public:
    Task<std::optional<std::string>> AppInstanceId() override;
    std::string MediationNetwork() const override { return "stand-in"; }
    void LogAdRevenue(const AdRevenue& revenue) override;
};

}  // namespace ads
