// Many settings are texts that hold JSON of their own. This reads one over the values that the record has. A damaged
// text changes nothing and costs one line in the log; an empty one is no fault.
//
//     ReadSetting("newGameplayConfig", newGameplayConfig, rules);
#pragma once
#include "config/Room.h"
#include "engine/base/Log.h"
#include "engine/data/Record.h"

namespace config {

template <class T>
void ReadSetting(std::string_view name, std::string_view text, T& record) {
    std::string problem;
    if (!text.empty() && !ReadRecord(text, record, {.problem = &problem}))
        Log::Error("Setting " + std::string(name) + " is damaged: " + problem);
}

// A packaged text that is JSON; null, with a line in the log, when it is missing or damaged.
Json PackagedJson(const std::string& name);

}  // namespace config
