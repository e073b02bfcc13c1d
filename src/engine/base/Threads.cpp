#include "engine/base/Threads.h"

#include <thread>

namespace engine {

static const std::thread::id mainThread = std::this_thread::get_id();

bool OnMainThread() {
    // Before this file's turn at start there is only one thread.
    return mainThread == std::thread::id() || std::this_thread::get_id() == mainThread;
}

}  // namespace engine
