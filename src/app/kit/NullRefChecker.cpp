/*
 * Walks the described fields of a component, asset or shared record and logs an error for each
 * required reference that is unset; the public calls differ only in the place they name.
 */
#include "app/kit/NullRefChecker.h"

#include "app/kit/ReflectionExtension.h"

namespace app::kit {

namespace {

// A shared record is unset when its count is 0, a reference or asset when it has no target; other
// kinds of field never are.
bool IsUnset(const Field& field, const void* object) {
    const auto& holder = field.type->holder;
    if (field.type->kind == Kind::Shared) return holder->count(field.In(object)) == 0;
    return (field.type->kind == Kind::Ref || field.type->kind == Kind::Asset) && !holder->target(field.In(object));
}

}  // namespace

void NullRefChecker::Validate(const Ref<Component>& instance) {
    if (!instance) return;
    const auto& type = instance->ComponentType();
    // Casting to void gives the start of the most derived object, which is where the fields of its
    // own type are looked up.
    Check(type, dynamic_cast<const void*>(instance.Get()),
          Format(" in component: {0} on GameObject: {1}", type.Name(), instance->Object()->Name()));
}

void NullRefChecker::Validate(const Asset<AssetObject>& instance) {
    if (const auto object = DescribedObject::Of(instance.Get()))
        Check(*object.type, object.place,
              Format(" on ScriptableObject:  {0} ({1})", instance->Name(), object.type->Name()));
}

void NullRefChecker::Check(const Type& type, const void* object, const std::string& where) {
    for (const auto& field : type.Fields())
        if (field.IsMember() && !field.optionalCell && IsUnset(field, object))
            Log::Error("Missing assignment for field: " + std::string(field.name) + where);
}

}  // namespace app::kit
