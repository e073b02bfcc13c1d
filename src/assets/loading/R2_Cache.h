// Finds an object again by its key, for as long as somebody else holds it.
#pragma once
#include "assets/Room.h"
#include "engine/base/Log.h"

namespace assets {

template <class T>
class R2_Cache {
public:
    void Add(const std::string& key, const std::shared_ptr<T>& object) {
        if (dict.size() >= sweepAt) {
            std::erase_if(dict, [](const auto& entry) { return entry.second.expired(); });
            sweepAt = dict.size() * 2 + 64;
        }
        dict[key] = object;
    }
    std::shared_ptr<T> Get(const std::string& key) const {
        if (key.empty()) Log::Warning("key should not be null or empty");
        const auto entry = dict.find(key);
        return entry == dict.end() ? nullptr : entry->second.lock();
    }

private:
    std::unordered_map<std::string, std::weak_ptr<T>> dict;
    size_t sweepAt = 64;  // keys that nobody asks for again would stay for ever
};

}  // namespace assets
