/*
 * Posts an action to the engine's queue, skips an empty one and turns a std::exception from it
 * into a logged warning.
 */
#include "app/MainThread.h"

#include "engine/task/Post.h"

namespace app {

void MainThread::Do(std::function<void()> action) {
    if (!action) return;
    Post([action = std::move(action)] {
        try {
            action();
        } catch (const std::exception& failure) {
            Log::Warning(std::string("MainThread.Process() - Execute error: ") + failure.what());
        }
    });
}

}  // namespace app
