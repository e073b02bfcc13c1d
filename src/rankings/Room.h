#pragma once
#include "engine/base/Type.h"

namespace rankings {
using namespace engine;
}
