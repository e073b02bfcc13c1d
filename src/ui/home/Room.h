#pragma once
#include "engine/base/Type.h"

namespace home {
using namespace engine;
}
