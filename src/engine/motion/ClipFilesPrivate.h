// Where clips and the states of animators lie.
#pragma once
#include <string>

#include "engine/base/Type.h"

namespace engine {

// Fills a new asset from its file and answers that file's name; "" when there is none, or none that can be read, which
// is logged.
std::string ReadClipFile(const std::string& path, const Type& type, void* asset);

}  // namespace engine
