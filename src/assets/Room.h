#pragma once
#include "engine/base/Type.h"

namespace assets {
using namespace engine;
}
