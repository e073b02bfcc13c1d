/*
 * Plays an attribution service without a network: calls are noted, and a start is answered later
 * by an event.
 */
#include "engine/device/Attribution.h"

#include "engine/device/Device.h"

namespace engine {

std::shared_ptr<Attribution> Attribution::MakeStandIn() { return std::make_shared<AttributionStandIn>(); }

void AttributionStandIn::Initialize(const std::string&, const std::string& appId) { Note("Initialize " + appId); }

void AttributionStandIn::Start() {
    Note("Start");
    Report();
}

Task<> AttributionStandIn::Report() {
    co_await Delay();
    co_await NextFrame();
    // One of the two events follows, never both. `failing` is read after the waits, so a change
    // made meanwhile still counts.
    if (failing)
        OnConversionFailure.Raise("told to fail");
    else
        OnConversionData.Raise(R"({"af_status":"Organic","install_time":"","af_message":"organic install"})");
}

void AttributionStandIn::LogEvent(const std::string& name, const Dictionary<std::string, std::string>& values) {
    auto json = Json::Object();
    for (const auto& [key, value] : values) json.Set(key, value);
    Note("LogEvent " + name + " " + json.Write());
}

// An id of 32 digits gives 38 characters here.
std::string AttributionStandIn::InstallId() const { return "local-" + Device().id; }

}  // namespace engine
