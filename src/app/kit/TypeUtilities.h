// All classes of the program that derive from one, itself included, for tools that offer a choice of them. Only those
// are found that are registered by name (REGISTER_TYPE).
#pragma once
#include "app/Room.h"

namespace app::kit {

class TypeUtilities {
public:
    using Types = std::vector<const Type*>;

    template <class T>
    static Types FindAllDerivedTypes(bool includeAbstract = false) {
        auto types = Type::FindAll(typeid(T));
        if (!includeAbstract) std::erase_if(types, [](const Type* type) { return !type->create && !type->make; });
        return types;
    }
    // Without those from which others of them derive.
    template <class T>
    static Types FindLeafDerivedTypes(bool includeAbstract = false) {
        const auto all = FindAllDerivedTypes<T>(includeAbstract);
        auto leaves = all;
        std::erase_if(leaves, [&](const Type* type) {
            return std::ranges::any_of(all, [&](const Type* other) { return other->Base() == type; });
        });
        return leaves;
    }
};

}  // namespace app::kit
