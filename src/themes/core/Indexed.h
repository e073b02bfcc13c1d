// Lists that a theme's author fills and a mood or a star picks from: an index outside them is no fault.
#pragma once
#include "engine/scene/SceneObject.h"
#include "themes/Room.h"

namespace themes {

template <class T>
bool HasIndex(const std::vector<T>& list, int index) {
    return index >= 0 && index < std::ssize(list);
}

// An empty value outside the list.
template <class T>
T EntryAt(const std::vector<T>& list, int index) {
    return HasIndex(list, index) ? list[static_cast<std::size_t>(index)] : T();
}

// The first or the last entry outside the list.
template <class T>
T NearestEntry(const std::vector<T>& list, int index) {
    return EntryAt(list, std::max(std::min(index, static_cast<int>(list.size()) - 1), 0));
}

// Hides all others; outside the list, all.
inline void ShowOnly(const std::vector<Ref<SceneObject>>& objects, int index) {
    for (int i = 0; i < std::ssize(objects); ++i) Show(EntryAt(objects, i), i == index);
}

}  // namespace themes
