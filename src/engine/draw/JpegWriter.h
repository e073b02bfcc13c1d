// Writes a picture as a JPEG file, for caches of photographs. Any thread.
#pragma once
#include "engine/draw/Picture.h"

namespace engine {

// What is clear comes out black. "" when there is no picture.
std::string WriteJpeg(const Picture& picture, int quality = 85);

}  // namespace engine
