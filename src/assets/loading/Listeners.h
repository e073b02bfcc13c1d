// Those who wait for a load. Each is held once and called in the order in which they came; one that throws is logged,
// and the loading goes on.
#pragma once
#include "assets/Room.h"
#include "engine/base/Event.h"

namespace assets {

template <class... Args>
class Listeners {
public:
    void Add(const Callback<Args...>& listener) {
        if (!listener) return;
        std::erase(all, listener);
        all.push_back(listener);
    }
    void Raise(const Args&... args) const {
        for (const auto& listener : std::vector(all)) Guarded([&] { listener(args...); });
    }
    void Clear() { all.clear(); }

private:
    std::vector<Callback<Args...>> all;
};

}  // namespace assets
