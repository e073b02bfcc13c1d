#pragma once
#include "engine/base/Type.h"

namespace content {
using namespace engine;
}
