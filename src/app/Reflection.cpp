/*
 * Reaches the fields and operations of a component through the type description that the component
 * itself returns. Reads and writes share one lookup, which warns of unknown names, and then part
 * ways: members are used in place, properties go through their getter and setter with a temporary
 * value between.
 */
#include "app/Reflection.h"

#include "app/LogV2.h"
#include "engine/data/HeldValue.h"

namespace app {

namespace {

// No object or an empty name gives none without a word; only a name that the type lacks is logged.
const Field* FindField(const Ref<Component>& obj, std::string_view name, std::string_view caller) {
    if (!obj || name.empty()) return nullptr;
    const auto& type = obj->ComponentType();
    const auto* field = type.FindField(name);
    if (!field)
        LogV2::LogWarning(
            Format("{0} Error : <{1}> does not contains a field with name <{2}>", caller, type.FullName(), name));
    return field;
}

}  // namespace

bool Reflection::HasMethod(const Ref<Component>& obj, std::string_view methodName) {
    return obj && obj->ComponentType().FindOperation(methodName);
}

void Reflection::Invoke(const Ref<Component>& obj, std::string_view methodName, const Value& parameter) {
    if (!obj || methodName.empty()) return;
    const auto& type = obj->ComponentType();
    const auto* operation = type.FindOperation(methodName);
    // The cast to void* yields the start of the whole object, whatever base the Ref points to, and
    // that is what the type's operations get. The warning covers both a missing operation and one
    // whose Run answers false.
    if (!operation || !operation->Run(dynamic_cast<void*>(obj.Get()), parameter))
        LogV2::LogWarning(Format("Invoke Error : <{0}> is not a method of type <{1}>", methodName, type.FullName()));
}

bool Reflection::HasField(const Ref<Component>& obj, std::string_view name) {
    return obj && obj->ComponentType().FindField(name);
}

Value Reflection::GetField(const Ref<Component>& obj, std::string_view name) {
    const auto* field = FindField(obj, name, "GetField");
    if (!field) return {};
    const void* object = dynamic_cast<const void*>(obj.Get());
    if (field->IsMember()) return Value::From(*field->type, field->In(object));
    // A property has no storage to point at, so its getter's result is held just long enough to
    // make the Value from it.
    return Value::From(*field->type, HeldValue(*field->type, field->get, object).Data());
}

void Reflection::SetField(const Ref<Component>& obj, std::string_view name, const Value& value) {
    const auto* field = FindField(obj, name, "SetField");
    if (!field) return;
    void* object = dynamic_cast<void*>(obj.Get());
    // A member is converted straight into its place. A property is converted into a temporary
    // first, and its setter runs only if that succeeded.
    if (field->IsMember()) {
        value.ConvertTo(*field->type, field->In(object));
    } else if (HeldValue held(*field->type); value.ConvertTo(*field->type, held.Data())) {
        field->set(object, held.Data());
    }
}

}  // namespace app
