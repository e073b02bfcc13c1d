#pragma once
#include "engine/base/Type.h"

namespace songs {
using namespace engine;
}
