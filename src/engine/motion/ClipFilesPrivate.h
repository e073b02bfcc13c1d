// Where clips and the states of animators lie.
#pragma once
#include <optional>
#include <string>

#include "engine/data/Json.h"

namespace engine {

// None when there is no such file, or when it cannot be read, which is logged.
std::optional<Json> ReadClipFile(const std::string& path, std::string& file);

}  // namespace engine
