#pragma once
#include "engine/data/Json.h"

namespace standin {
using namespace engine;
}
