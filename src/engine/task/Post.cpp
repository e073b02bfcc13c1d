/*
 * Collects actions from any thread behind one mutex; the thread that calls RunPosts runs them in
 * the order they came.
 */
#include "engine/task/Post.h"

#include <mutex>
#include <vector>

#include "engine/base/Guard.h"
#include "engine/task/PostsPrivate.h"

namespace engine {
namespace {

struct Posts {
    std::mutex mutex;
    std::vector<std::function<void()>> actions;
};

Posts& All() {
    static auto* posts = new Posts;  // outlives every static object
    return *posts;
}

std::vector<std::function<void()>> TakePosts() {
    std::lock_guard lock(All().mutex);
    return std::exchange(All().actions, {});
}

}  // namespace

void Post(std::function<void()> action) {
    std::lock_guard lock(All().mutex);
    All().actions.push_back(std::move(action));
}

void detail::RunPosts() {
    // The lock is released before the first action runs, so an action may itself call Post; that
    // one waits for the next call.
    for (const auto& action : TakePosts()) Guarded(action);
}

void detail::DropPosts() { TakePosts(); }

}  // namespace engine
