/*
 * Loads JSON packaged with the game by its name without ".json"; a failed read surfaces as bytes
 * that do not parse.
 */
#include "config/remote/ReadSetting.h"

#include "engine/data/Files.h"

namespace config {

Json PackagedJson(const std::string& name) {
    std::string problem;
    const auto file = Files::Read(Files::Packaged(name, {".json"}));
    auto json = ReadJson(file.bytes, &problem);
    if (!json) Log::Error("The packaged text \"" + name + "\" is missing or damaged: " + problem);
    return json.value_or(Json());
}

}  // namespace config
