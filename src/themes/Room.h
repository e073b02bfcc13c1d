#pragma once
#include "engine/base/Type.h"

namespace themes {
using namespace engine;
}
