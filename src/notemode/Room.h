#pragma once
#include "engine/base/Type.h"

namespace notemode {
using namespace engine;
}
