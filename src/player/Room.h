#pragma once
#include "engine/base/Type.h"

namespace player {
using namespace engine;
}
