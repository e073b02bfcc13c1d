#pragma once
#include <stdexcept>

namespace engine {

// Thrown by `->` on a reference that reads as none: never set, or its object has been destroyed.
struct DeadReference : std::runtime_error {
    using std::runtime_error::runtime_error;
};

}  // namespace engine
