/*
 * Passes values through two stores: Fetch fills one from the file, and Activate copies it to the
 * other, which readers see. New values thus stay invisible until they are activated.
 */
#include "engine/device/RemoteConfiguration.h"

#include "engine/base/DateTime.h"
#include "engine/base/Text.h"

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
    // Leaves before the clearing, so a failed fetch keeps what was fetched earlier.
    if (failing) co_return;
    fetched.Clear();
    const auto file = Data("remote_configuration");
    // "{month}" becomes "2031-04", so that the file names the events of any month and holds no year itself.
    const auto month = ToText(DateTime::Now(), "yyyy-MM");
    for (const auto& [name, value] : file.Members()) fetched.Set(name, Replace(value.ToText(), "{month}", month));
    // Set last, so these win over values of the same name from the file; "{month}" is not replaced
    // in them.
    for (const auto& [name, value] : values) fetched.Set(name, value);
}

Task<> RemoteConfigurationStandIn::Activate() {
    Note("Activate");
    active = fetched;
    return ReadyTask();
}

}  // namespace engine
