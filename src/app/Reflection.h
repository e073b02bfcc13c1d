// Fields and operations of a component by their names, for data and tools. Only what its class describes can be
// reached; a name that it lacks costs a warning.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace app {

class Reflection {
public:
    static bool HasMethod(const Ref<Component>& obj, std::string_view methodName);
    static void Invoke(const Ref<Component>& obj, std::string_view methodName, const Value& parameter = {});
    // Fields and properties alike.
    static bool HasField(const Ref<Component>& obj, std::string_view name);
    static Value GetField(const Ref<Component>& obj, std::string_view name);
    static void SetField(const Ref<Component>& obj, std::string_view name, const Value& value);
    static const Type* GetTypeByName(std::string_view typeName) { return Type::Find(typeName); }
};

}  // namespace app
