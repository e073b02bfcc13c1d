// A list that one thread fills and another one takes whole, in order. Nobody ever waits.
// Items bear a `next` of their own.
#pragma once
#include <atomic>

namespace engine {

template <class T>
class HandOver {
public:
    void Give(T* item) {
        item->next = newest.load(std::memory_order_relaxed);
        while (!newest.compare_exchange_weak(item->next, item, std::memory_order_release, std::memory_order_relaxed)) {
        }
    }

    // The oldest item, linked by `next` to the younger ones.
    T* Take() {
        T* oldest = nullptr;
        for (T* item = newest.exchange(nullptr, std::memory_order_acquire); item;) {
            T* older = item->next;
            item->next = oldest;
            oldest = item;
            item = older;
        }
        return oldest;
    }

private:
    std::atomic<T*> newest = nullptr;
};

}  // namespace engine
