// A map that keeps the order in which its keys came. Replacing a value leaves its key in place.
#pragma once
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

// The pairs lie in entries in their order; places gives for each key its index there. Both must
// change together, and a reference or pointer to a value may be stale once a key is added or
// removed.
template <class K, class V>
class Dictionary {
public:
    using Entry = std::pair<K, V>;

    Dictionary() = default;
    // A key given twice keeps its first place and gets its last value.
    Dictionary(std::initializer_list<Entry> entries) {
        for (const auto& [key, value] : entries) Set(key, value);
    }

    // Adds or replaces.
    V& Set(const K& key, V value) { return (*this)[key] = std::move(value); }
    // Only for keys that are new: throws std::invalid_argument otherwise.
    V& Add(const K& key, V value) {
        if (Has(key)) throw std::invalid_argument("key added twice");
        return Set(key, std::move(value));
    }
    V& operator[](const K& key) {
        // entries.size() is the index the new pair will get; for a known key it is ignored.
        const auto [place, isNew] = places.try_emplace(key, entries.size());
        if (isNew) entries.emplace_back(key, V());
        return entries[place->second].second;
    }

    V* Find(const K& key) {
        const auto place = places.find(key);
        return place == places.end() ? nullptr : &entries[place->second].second;
    }
    // The other Find changes nothing, so casting const away does no harm to a const map.
    const V* Find(const K& key) const { return const_cast<Dictionary*>(this)->Find(key); }
    V Get(const K& key, V otherwise = V()) const {
        const V* value = Find(key);
        return value ? *value : otherwise;
    }
    bool Has(const K& key) const { return places.contains(key); }

    bool Remove(const K& key) {
        const auto place = places.find(key);
        if (place == places.end()) return false;
        const auto index = place->second;
        places.erase(place);
        entries.erase(entries.begin() + index);
        // The pairs behind the gap moved up by one: after removing index 1, positions 2 and 3
        // become 1 and 2. This walks the whole map.
        for (auto& [other, position] : places) position -= position > index;
        return true;
    }
    // Many at once; one by one would take long.
    template <class Test>
    void RemoveIf(Test test) {
        std::erase_if(entries, [&](const Entry& entry) { return test(entry.first); });
        // Any index may have shifted, so the map is built anew.
        places.clear();
        for (std::size_t place = 0; place < entries.size(); ++place) places.emplace(entries[place].first, place);
    }
    void Clear() {
        entries.clear();
        places.clear();
    }

    std::size_t Count() const { return entries.size(); }
    bool IsEmpty() const { return entries.empty(); }
    const Entry& At(std::size_t index) const { return entries.at(index); }
    V& ValueAt(std::size_t index) { return entries.at(index).second; }

    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    // The order counts: the same pairs added in another order are not equal.
    friend bool operator==(const Dictionary& a, const Dictionary& b) { return a.entries == b.entries; }

private:
    std::vector<Entry> entries;
    std::unordered_map<K, std::size_t> places;
};

}  // namespace engine
