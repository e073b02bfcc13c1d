#pragma once
#include <functional>

namespace engine {

// Runs the action on the main thread, in the next step for posted actions; never inside this call. From any thread.
// What it captures may have gone by then: hand over a Ref, and test it.
void Post(std::function<void()> action);

}  // namespace engine
