#pragma once
#include <exception>

#include "engine/base/CallStack.h"

namespace engine {

// Where an exception was thrown, also when another thread threw it. Empty when that is too long ago.
CallStack ThrownFrom(const std::exception_ptr& thrown);

}  // namespace engine
