#pragma once
#include "engine/base/Type.h"

namespace navigation {
using namespace engine;
}
