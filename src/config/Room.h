#pragma once
#include "engine/base/Type.h"

namespace config {
using namespace engine;
}
