#pragma once
#include "engine/base/Type.h"

namespace app {
using namespace engine;
}
