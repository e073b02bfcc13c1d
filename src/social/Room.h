#pragma once
#include "engine/base/Type.h"

namespace social {
using namespace engine;
}
