#pragma once
#include "engine/base/Type.h"

namespace battle {
using namespace engine;
}
