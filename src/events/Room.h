#pragma once
#include "engine/base/Type.h"

namespace events {
using namespace engine;
}
