// Waiting for several things together: tasks, running routines and waits, in any mixture.
//
//     co_await WhenAll(LoadChart(song), LoadMusic(song));
//     if (co_await WhenAny(answer, Seconds(5)) == 1) ShowTimeOut();
#pragma once
#include "engine/task/Task.h"

namespace engine {

// A task that ends with the wait.
template <class Awaitable>
Task<> AsTask(Awaitable awaitable) {
    co_await awaitable;
}

namespace detail {

using Endings = std::vector<std::shared_ptr<Ending>>;
Task<> AllOf(const Endings& parts);
Task<int> AnyOf(const Endings& parts);

template <class Awaitable>
std::shared_ptr<Ending> EndingOf(Awaitable awaitable) {
    return EndingOf(AsTask(std::move(awaitable)));
}

template <class T>
Endings EndingsOf(const std::vector<Task<T>>& tasks) {
    Endings endings;
    for (const auto& task : tasks) endings.push_back(EndingOf(task));
    return endings;
}

template <class T>
Task<std::vector<T>> Results(std::vector<Task<T>> tasks) {
    co_await AllOf(EndingsOf(tasks));
    std::vector<T> results;
    for (const auto& task : tasks) results.push_back(task.Result());
    co_return results;
}

}  // namespace detail

// The first failure ends the whole with it; the others run on.
template <class First, class... Others>
Task<> WhenAll(First first, Others... others) {
    using detail::EndingOf;
    return detail::AllOf({EndingOf(std::move(first)), EndingOf(std::move(others))...});
}
inline Task<> WhenAll(const std::vector<Task<>>& tasks) { return detail::AllOf(detail::EndingsOf(tasks)); }
template <class T>
Task<std::vector<T>> WhenAll(std::vector<Task<T>> tasks) {
    return detail::Results(std::move(tasks));
}

// The place of the one that ended first, well or not; the others run on.
template <class First, class... Others>
Task<int> WhenAny(First first, Others... others) {
    using detail::EndingOf;
    return detail::AnyOf({EndingOf(std::move(first)), EndingOf(std::move(others))...});
}
template <class T>
Task<int> WhenAny(const std::vector<Task<T>>& tasks) {
    return detail::AnyOf(detail::EndingsOf(tasks));
}

}  // namespace engine
