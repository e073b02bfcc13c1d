/*
 * Finds a field by its name and lets it be read and written as a few numbers, whatever its kind.
 * Find settles the target, the field and perhaps one part of it; Numbers and SetNumbers then
 * translate between the stored type and numbers. A field that is a member is reached in place,
 * another one through its get and set with a small buffer between.
 */
#include "engine/motion/BoundField.h"

#include "engine/scene/SceneObject.h"

namespace engine {

namespace {

// Also the limit for named parts: "a" is part 3, which a Color has and a Vector3 has not.
int PartsOf(const ValueType& type) {
    switch (type.kind) {
        case Kind::Bool:
        case Kind::Int:
        case Kind::Enum:
        case Kind::Float:
        case Kind::Double:
            return 1;
        case Kind::Vector2:
            return 2;
        case Kind::Vector3:
            return 3;
        case Kind::Vector4:
        case Kind::Color:
            return 4;
        default:
            return 0;
    }
}

TweenNumbers ReadNumbers(const ValueType& type, const void* value) {
    switch (type.kind) {
        case Kind::Bool:
            return *static_cast<const bool*>(value);
        case Kind::Int:
        case Kind::Enum:
            return WholeNumber(type, value);
        case Kind::Double:
            return *static_cast<const double*>(value);
        default: {  // floats, one after the other
            TweenNumbers numbers;
            for (int i = 0; i < PartsOf(type); ++i) numbers.at[i] = static_cast<const float*>(value)[i];
            return numbers;
        }
    }
}

// Whole numbers are rounded down, so 2.9 is still 2, but 2.9999999 counts as 3 thanks to the
// tolerance. A bool turns true from one half on.
void WriteNumbers(const ValueType& type, void* value, const TweenNumbers& numbers) {
    constexpr double tolerance = 1e-6;  // of sums of shares
    switch (type.kind) {
        case Kind::Bool:
            *static_cast<bool*>(value) = numbers.at[0] >= 0.5;
            break;
        case Kind::Int:
        case Kind::Enum:
            SetWholeNumber(type, value, static_cast<std::int64_t>(std::floor(numbers.at[0] + tolerance)));
            break;
        case Kind::Double:
            *static_cast<double*>(value) = numbers.at[0];
            break;
        default:
            for (int i = 0; i < PartsOf(type); ++i) static_cast<float*>(value)[i] = static_cast<float>(numbers.at[i]);
    }
}

// "color.a" is the fourth part of "color".
int PartNamed(std::string_view name) {
    // Both sets of letters fit any type with enough parts, so "color.x" means the same as
    // "color.r".
    if (name.size() != 1) return -1;
    if (const auto place = std::string_view("xyzw").find(name[0]); place != name.npos) return static_cast<int>(place);
    const auto place = std::string_view("rgba").find(name[0]);
    return place == name.npos ? -1 : static_cast<int>(place);
}

}  // namespace

// The full name is tried first and split at its last dot only if no field has it. A part that the
// type lacks clears the field, which makes the result count as not found.
BoundField BoundField::In(Tracked* object, const engine::Type& type, std::string_view name) {
    BoundField found;
    found.field = type.FindField(name);
    if (const auto dot = name.rfind('.'); !found.field && dot != name.npos) {
        found.field = type.FindField(name.substr(0, dot));
        found.part = PartNamed(name.substr(dot + 1));
        if (found.field && (found.part < 0 || found.part >= found.Parts())) found.field = nullptr;
    }
    found.target = object;
    // The address of the complete object, whatever base the pointer came by; field access starts
    // from there.
    found.place = dynamic_cast<void*>(object);
    return found;
}

// A component answers for itself alone. For an object its own fields come first, then those of its
// components in their order, so an earlier one hides a later one of the same name.
BoundField BoundField::Find(const Ref<Tracked>& target, std::string_view name) {
    if (const auto component = target.As<Component>()) return In(component.Get(), component->ComponentType(), name);
    const auto object = target.As<SceneObject>();
    if (!object) return {};
    auto found = In(object.Get(), TypeOf<SceneObject>(), name);
    for (const auto& component : object->Components()) {
        if (found) break;
        found = In(component.Get(), component->ComponentType(), name);
    }
    return found;
}

int BoundField::Parts() const { return PartsOf(*field->type); }

TweenNumbers BoundField::NumbersOf(const Value& value) const { return ReadNumbers(*field->type, value.Data()); }

// Just for fields with Parts() above 0: the buffer holds four floats, the largest of the numeric
// kinds, and a text has no place in it.
TweenNumbers BoundField::Numbers() const {
    if (field->IsMember()) return ReadNumbers(*field->type, field->In(place));
    alignas(16) std::byte value[16];
    field->get(place, value);
    return ReadNumbers(*field->type, value);
}

// Writes all parts of the field. Whoever means one part reads Numbers first and changes that one,
// as BoundClip does.
void BoundField::SetNumbers(const TweenNumbers& numbers) const {
    if (field->IsMember()) return WriteNumbers(*field->type, field->In(place), numbers);
    alignas(16) std::byte value[16]{};
    field->get(place, value);
    WriteNumbers(*field->type, value, numbers);
    field->set(place, value);
}

void BoundField::Set(const Value& value) const {
    if (field->IsMember()) {
        value.ConvertTo(*field->type, field->In(place));
    } else {
        field->set(place, value.Data());
    }
}

}  // namespace engine
