#pragma once
#include "engine/base/Type.h"

namespace ads {
using namespace engine;
}
