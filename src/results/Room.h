#pragma once
#include "engine/base/Type.h"

namespace results {
using namespace engine;
}
