#pragma once
#include "engine/base/Type.h"

namespace devtools {
using namespace engine;
}
