/*
 * Keeps events for a tracing client in a queue in memory and logs the steps, if the logger is
 * enabled. Settings must come first: until then events are dropped without a word.
 */
#include "content/tracing/HoneycombManager.h"

#include "content/client/GameService.h"
#include "content/client/LykSDK.h"

namespace content {

REGISTER_COMPONENT(HoneycombManager);

void HoneycombManager::Describe(TypeBuilder<HoneycombManager>& t) { t.Base<Component>(); }

// Needs a living SDK, whose session gives the answer.
bool HoneycombManager::UseHoneycombDotNet() { return LykSDK::Instance()->GameService().UseLibHoneyDotNET(); }

void HoneycombManager::Logger::Log(std::string_view message) const {
    if (Enable) engine::Log::Info("ILogger: " + std::string(message));
}

void HoneycombManager::InitLibDotNET(std::string writeKey, std::string dataSet, bool useProxy) {
    _logger.Log("events go to " + dataSet);  // without the key
    // A second call replaces the settings as a whole, while events already queued stay.
    _settings = Options{.writeKey = std::move(writeKey), .dataSet = std::move(dataSet), .useProxy = useProxy};
}

void HoneycombManager::Send_ByLibDotNET(Json attributes, int samplingValue, int64_t eventTime) {
    if (!_settings) return;
    queue.push_back({std::move(attributes), samplingValue, eventTime});
    if (queue.size() > 1000) queue.pop_front();
    _logger.Log(Format("{0} events are waiting", queue.size()));
}

}  // namespace content
