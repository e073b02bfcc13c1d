// For a data wipe, which must come after everything that still writes.
#pragma once
#include <functional>

#include "engine/app/App.h"

namespace engine {

// As App::Quit. The action runs when all objects are gone and all workers have ended; what it changes in the settings
// it flushes itself. Once somebody has asked to discard, a later quit saves nothing either.
void QuitThen(App::Leave how, std::function<void()> lastAction);

}  // namespace engine
