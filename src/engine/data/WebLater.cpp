/*
 * Keeps posted actions in a locked list until Pump runs them on its caller's thread; each job gets
 * a detached thread.
 */
#include "engine/data/WebLater.h"

#include <thread>
namespace engine::later {
static std::mutex mutex;
static std::vector<std::function<void()>> posts;
void Post(std::function<void()> action) {
    std::lock_guard lock(mutex);
    posts.push_back(std::move(action));
}
void OnWorker(std::function<void()> job) { std::thread(std::move(job)).detach(); }
void Pump() {
    std::vector<std::function<void()>> some;
    {
        std::lock_guard lock(mutex);
        // Run outside the lock, an action may post again; that waits for the next Pump.
        some.swap(posts);
    }
    for (auto& action : some) action();
}
}  // namespace engine::later
