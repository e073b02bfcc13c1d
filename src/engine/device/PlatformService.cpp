#include "engine/device/PlatformService.h"

#include "engine/base/Log.h"
#include "engine/data/Files.h"
#include "engine/task/TaskGroups.h"

namespace engine {

void StandIn::Note(std::string call) {
    constexpr size_t most = 10'000;  // a long evening of analytics must not fill the memory
    // At 10,000 calls the oldest 5,000 go in one step, so the erasing is rare and the newest stay.
    if (calls.size() >= most) calls.erase(calls.begin(), calls.begin() + most / 2);
    calls.push_back(std::move(call));
}

Task<> StandIn::Delay() const {
    if (delay <= 0) return ReadyTask();
    return AsTask(RealSeconds(delay));
}

Json StandIn::Data(const std::string& name) {
    auto path = Files::Persistent("platform/" + name + ".json");
    if (!Files::Exists(path)) path = Files::Packaged("platform/" + name, {".json"});
    if (path.empty()) return {};
    std::string problem;
    auto json = ReadJson(Files::Read(path).bytes, &problem);
    if (!json) Log::Error(path + ": " + problem);
    return json ? std::move(*json) : Json();
}

}  // namespace engine
