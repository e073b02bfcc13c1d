/*
 * Resolves a textual path to a Target and then reads, writes or runs what it found. Find takes the
 * last part off the path, resolves the rest by calling itself, and looks the part up in the
 * result, so work proceeds from the root object outwards. A Target is either a value at an
 * address, a property reached through its get and set, or an operation; the public methods differ
 * in what they do with each of these.
 */
#include "app/kit/ReflectionExtension.h"

#include <stdexcept>

#include "engine/base/Number.h"
#include "engine/data/HeldValue.h"

namespace app::kit {

namespace {

// Where a path leads: to a value in its place, or to a member of an object that has none.
struct Target {
    const ValueType* type = nullptr;
    void* place = nullptr;
    DescribedObject owner;
    const Field* property = nullptr;
    const Operation* operation = nullptr;

    // An owner alone does not count: MemberOf fills it in even when the name was not found.
    explicit operator bool() const { return type || property || operation; }
};

DescribedObject ObjectIn(const Target& target) {
    // Properties and operations have no type here, so a path cannot lead on through them.
    if (!target.type) return {};
    switch (target.type->kind) {
        case Kind::Record:
            return {&target.type->type(), target.place};
        case Kind::Shared:
            // An empty holder has nothing to enter, and the path ends as none.
            if (!target.type->holder->count(target.place)) return {};
            return {&target.type->type(), target.type->holder->at(target.place, 0)};
        case Kind::Ref:
        case Kind::Asset:
            return DescribedObject::Of(target.type->holder->target(target.place));
        default:
            return {};
    }
}

Target MemberOf(const DescribedObject& owner, std::string_view name) {
    if (!owner) return {};
    const auto* field = owner.type->FindField(name);
    // A field with an address is used in place. An operation is looked up only if no field has the
    // name.
    if (field && field->IsMember()) return {.type = field->type, .place = field->In(owner.place), .owner = owner};
    return {.owner = owner, .property = field, .operation = field ? nullptr : owner.type->FindOperation(name)};
}

Target ElementOf(const Target& list, int index) {
    if (!list) return {};
    // A missing list gives none, but a value that is no list, or an index at or past its count,
    // throws. Negative indexes are turned away by Find.
    if (!list.type || list.type->kind != Kind::List || index >= int(list.type->holder->count(list.place)))
        throw std::out_of_range("there is no element " + ToText(index));
    return {.type = list.type->element, .place = list.type->holder->at(list.place, std::size_t(index))};
}

Target Find(const Ref<Tracked>& object, std::string_view path) {
    constexpr std::string_view element = ".Array.data[";
    // Elements come before the split at dots, because their suffix has dots of its own. For
    // "stars.Array.data[2]" the suffix starts at 5, the digits are "2", and "stars" is resolved
    // first.
    if (path.ends_with(']')) {
        const auto start = path.rfind(element);
        if (start == path.npos) return {};
        const auto digits = path.substr(start + element.size(), path.size() - start - element.size() - 1);
        const auto index = ParseInt(digits);
        return index && *index >= 0 ? ElementOf(Find(object, path.substr(0, start)), *index) : Target();
    }
    const auto dot = path.rfind('.');
    if (dot == path.npos) return MemberOf(DescribedObject::Of(object.Get()), path);
    return MemberOf(ObjectIn(Find(object, path.substr(0, dot))), path.substr(dot + 1));
}

}  // namespace

DescribedObject DescribedObject::Of(Tracked* object) {
    if (!object) return {};
    if (const auto* component = dynamic_cast<Component*>(object))
        return {&component->ComponentType(), dynamic_cast<void*>(object)};
    // The class must match exactly, so an object of an unregistered subclass gets none, not its
    // base's description. The cast to void* yields the start of the complete object.
    for (const auto* type : Type::FindAll(typeid(*object)))
        if (type->Id() == typeid(*object)) return {type, dynamic_cast<void*>(object)};
    return {};
}

bool ReflectionExtension::IsMemberPathCorrect(const Ref<Tracked>& targetObject, std::string_view memberName) {
    return memberName.empty() || Find(targetObject, memberName);
}

Value ReflectionExtension::GetDeepValue(const Ref<Tracked>& targetObject, std::string_view memberPath) {
    if (!targetObject || memberPath.empty()) return targetObject;
    const auto target = Find(targetObject, memberPath);
    if (target.type) return Value::From(*target.type, target.place);
    if (target.operation) target.operation->Run(target.owner.place, {});
    if (!target.property) return {};
    const auto& type = *target.property->type;
    // A property has no address to read from, so its getter's result is held in a temporary while
    // the Value is made.
    return Value::From(type, HeldValue(type, target.property->get, target.owner.place).Data());
}

void ReflectionExtension::SetDeepValue(const Ref<Tracked>& targetObject, std::string_view memberName,
                                       const Value& value) {
    const auto target = Find(targetObject, memberName);
    if (target.type) {
        value.ConvertTo(*target.type, target.place);
    } else if (target.operation) {
        target.operation->Run(target.owner.place, value);
    } else if (target.property) {
        // The setter runs only after the value was converted into a temporary, so a failed
        // conversion leaves the property as it was.
        if (HeldValue held(*target.property->type); value.ConvertTo(*target.property->type, held.Data()))
            target.property->set(target.owner.place, held.Data());
    }
}

void ReflectionExtension::InvokeDeep(const Ref<Tracked>& targetObject, std::string_view memberName) {
    const auto target = Find(targetObject, memberName);
    if (target.operation) target.operation->Run(target.owner.place, {});
}

}  // namespace app::kit
