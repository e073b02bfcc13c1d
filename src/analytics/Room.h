#pragma once
#include "engine/base/Type.h"

namespace analytics {
using namespace engine;
}
