#include "engine/device/RemoteConfiguration.h"

namespace engine {

std::shared_ptr<RemoteConfiguration> RemoteConfiguration::MakeStandIn() {
    return std::make_shared<RemoteConfigurationStandIn>();
}

Task<> RemoteConfigurationStandIn::SetLimits(int timeoutMs, int minimumIntervalMs) {
    Note("SetLimits " + std::to_string(timeoutMs) + " " + std::to_string(minimumIntervalMs));
    return ReadyTask();
}

Task<> RemoteConfigurationStandIn::Fetch(double) {
    Note("Fetch");
    status = Status::Pending;
    co_await Delay();
    status = failing ? Status::Failure : Status::Success;
    if (failing) co_return;
    fetched.Clear();
    const auto file = Data("remote_configuration");
    for (const auto& [name, value] : file.Members()) fetched.Set(name, value.ToText());
    for (const auto& [name, value] : values) fetched.Set(name, value);
}

Task<> RemoteConfigurationStandIn::Activate() {
    Note("Activate");
    active = fetched;
    return ReadyTask();
}

}  // namespace engine
