// The log as a service of the project's container, for what should not know where its lines go.
#pragma once
#include "app/Room.h"

namespace app::kit {

class ILogger {
public:
    virtual ~ILogger() = default;
    virtual void LogInfo(std::string_view message) = 0;
    virtual void LogWarning(std::string_view message) = 0;
    virtual void LogError(std::string_view message) = 0;
};

class GenericLogger : public Tracked, public ILogger {
public:
    void LogInfo(std::string_view message) override;
    void LogWarning(std::string_view message) override;
    void LogError(std::string_view message) override;
};

}  // namespace app::kit
