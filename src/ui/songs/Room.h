#pragma once
#include "engine/base/Type.h"

namespace songcards {
using namespace engine;
}
