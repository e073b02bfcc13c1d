// What every analytics event passes before it is sent: each middleware may add, change or remove parameters, and sees
// what those before it did.
#pragma once
#include "app/Room.h"
#include "engine/base/Dictionary.h"

namespace app {

using AnalyticsParameters = Dictionary<std::string, Value>;

class IAnalyticMiddleware {
public:
    virtual ~IAnalyticMiddleware() = default;
    virtual void Process(const std::string& eventName, AnalyticsParameters& parameters) = 0;
};

class AnalyticsMiddlewarePipeline {
public:
    void Use(Shared<IAnalyticMiddleware> middleware) { middlewares.push_back(std::move(middleware)); }
    void Process(const std::string& eventName, AnalyticsParameters& parameters) const {
        for (const auto& middleware : middlewares) middleware->Process(eventName, parameters);
    }

private:
    std::vector<Shared<IAnalyticMiddleware>> middlewares;
};

}  // namespace app
