// Tells in the log which references of an object nobody has set: those to objects, assets and shared records that its
// class describes, but for the ones described as Optional().
#pragma once
#include "app/Room.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"

namespace app::kit {

class NullRefChecker {
public:
    static void Validate(const Ref<Component>& instance);
    static void Validate(const Asset<AssetObject>& instance);
    template <class T>
    static void Validate(const Shared<T>& instance) {
        if (instance) Check(TypeOf<T>(), instance.Get(), " in object: " + std::string(TypeName<T>()));
    }

private:
    static void Check(const Type& type, const void* object, const std::string& where);
};

}  // namespace app::kit
