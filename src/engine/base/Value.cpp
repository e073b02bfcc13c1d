/*
 * Copies, converts, compares and prints values whose type is known just by its ValueType table.
 * Value::ConvertTo is the centre: it takes equal types first, then whole numbers, then a Value as
 * the target, then references. Operation::Run uses it to fit an argument to a parameter, and whole
 * numbers pass through 64 bits on their way between widths.
 */
#include "engine/base/Value.h"

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"

namespace engine {

// The size must be at most 8 bytes. A short of -1 is first read as 65535; shifting it up and down
// by 48 bits spreads its sign and gives -1 again.
std::int64_t WholeNumber(const ValueType& type, const void* value) {
    std::int64_t number = 0;
    std::memcpy(&number, value, type.size);  // little-endian: the low bytes come first
    const int unused = 64 - 8 * static_cast<int>(type.size);
    return type.isSigned ? number << unused >> unused : number;
}

// Cuts the number to the target's width, widens it again and compares. For a short, 70000 comes
// back as 4464, so the answer is false and the target stays untouched.
bool SetWholeNumber(const ValueType& type, void* value, std::int64_t number) {
    const int unused = 64 - 8 * static_cast<int>(type.size);
    const auto back = type.isSigned ? number << unused >> unused
                                    : static_cast<std::int64_t>(static_cast<std::uint64_t>(number) << unused >> unused);
    // With 64 unsigned bits a negative number passes with its bits kept, the form in which
    // WholeNumber returns large unsigned numbers.
    if (back != number || (!type.isSigned && unused > 0 && number < 0)) return false;
    std::memcpy(value, &number, type.size);
    return true;
}

bool Value::ConvertTo(const ValueType& wanted, void* to) const {
    if (!type) return false;
    // Compares the type_info objects, not their addresses, as one type may have several of them
    // across libraries.
    if (*type->id == *wanted.id) {
        wanted.assign(to, Data());
        return true;
    }
    const auto isWhole = [](const ValueType& some) { return some.kind == Kind::Int || some.kind == Kind::Enum; };
    if (isWhole(*type) && isWhole(wanted)) return SetWholeNumber(wanted, to, WholeNumber(*type, Data()));
    if (wanted.kind == Kind::Any) {
        *static_cast<Value*>(to) = *this;
        return true;
    }
    // The object is first found as a Tracked, then cast to the wanted class. A reference to
    // nothing returns false and leaves the target as it was.
    if (type->holder && type->holder->target && wanted.holder && wanted.holder->point) {
        auto* target = type->holder->target(Data());
        return target && wanted.holder->point(to, target);
    }
    return false;
}

Value Value::From(const ValueType& type, const void* value) {
    // Copies the inner Value itself, so a Value never ends up wrapped in another one here.
    if (type.kind == Kind::Any) return *static_cast<const Value*>(value);
    Value made;
    made.type = &type;
    // The same rule as in the constructor: what fits and has nothing to destroy lies in place.
    if (type.isPlain && type.size <= sizeof(small)) {
        std::memcpy(made.small, value, type.size);
    } else {
        auto* copy = ::operator new(type.size);
        type.copy(copy, value);
        // The deleter keeps the destroy function, for the shared pointer knows no type: it ends
        // the value first, then frees the raw memory.
        made.large = std::shared_ptr<const void>(copy, [destroy = type.destroy](const void* gone) {
            destroy(const_cast<void*>(gone));
            ::operator delete(const_cast<void*>(gone));
        });
    }
    return made;
}

std::string Value::ToText() const { return type ? engine::ToText(*type, Data()) : std::string(); }

bool operator==(const Value& a, const Value& b) {
    // Two empty values are equal, an empty and a filled one are not.
    if (!a.type || !b.type) return a.type == b.type;
    // Types must match exactly, so an int 1 differs from a short 1. A type without an equal
    // function is unequal even to itself.
    return *a.type->id == *b.type->id && a.type->equal && a.type->equal(a.Data(), b.Data());
}

bool Operation::Run(void* object, const Value& argument) const {
    // Without a parameter the argument is ignored and the call counts as done.
    if (!parameter) {
        call(object, nullptr);
        return true;
    }
    // An exact match is passed in place, without a copy.
    if (argument.ValueKind() && *argument.ValueKind()->id == *parameter->id) {
        call(object, argument.Data());
        return true;
    }
    // The pointer frees just the memory; the value inside is constructed and destroyed by hand
    // around the call.
    const std::unique_ptr<void, void (*)(void*)> converted(::operator new(parameter->size),
                                                           [](void* memory) { ::operator delete(memory); });
    parameter->construct(converted.get());
    const bool fits = argument.ConvertTo(*parameter, converted.get());
    if (fits) call(object, converted.get());
    parameter->destroy(converted.get());
    return fits;
}

std::string ToText(const ValueType& type, const void* value) {
    switch (type.kind) {
        case Kind::Bool:
            return *static_cast<const bool*>(value) ? "True" : "False";
        case Kind::Int:
            // Unsigned 64-bit numbers need the cast, as their upper half would print as negative.
            return type.isSigned || type.size < 8
                       ? std::to_string(WholeNumber(type, value))
                       : std::to_string(static_cast<std::uint64_t>(WholeNumber(type, value)));
        case Kind::Enum:
            return type.type().NameOf(WholeNumber(type, value));
        case Kind::Float:
            return ToText(*static_cast<const float*>(value));
        case Kind::Double:
            return ToText(*static_cast<const double*>(value));
        case Kind::Text:
            return *static_cast<const std::string*>(value);
        case Kind::Date:
            return ToText(*static_cast<const DateTime*>(value));
        case Kind::Vector2: {
            const auto& v = *static_cast<const Vector2*>(value);
            return Format("({0}, {1})", v.x, v.y);
        }
        case Kind::Vector3: {
            const auto& v = *static_cast<const Vector3*>(value);
            return Format("({0}, {1}, {2})", v.x, v.y, v.z);
        }
        case Kind::Color:
            return '#' + static_cast<const Color*>(value)->ToHtml();
        case Kind::Any:
            return static_cast<const Value*>(value)->ToText();
        case Kind::Optional:
        case Kind::Shared:
            // An empty one prints as "". An optional prints its element; a Shared has no element
            // table and falls through to the type name.
            if (type.holder->count(value) == 0) return {};
            if (type.element) return ToText(*type.element, type.holder->at(const_cast<void*>(value), 0));
            break;
        default:
            break;
    }
    return std::string(type.name);
}

}  // namespace engine
