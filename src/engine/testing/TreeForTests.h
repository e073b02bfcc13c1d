// Objects that a test writes on the spot, as a scene file would, and that begin at once.
#pragma once
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"

namespace engine {

// The first such component, on the root or below it.
template <class T>
Ref<T> MakeTree(const std::string& json) {
    auto* root = BuildTree(ReadJson(json).value(), "test");
    World::Get().Begin(*root, nullptr);
    return root->GetInChildren<T>(true);
}

}  // namespace engine
