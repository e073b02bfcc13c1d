// A value of a type that is only known at run time, kept on the side: what a property gives, what a list held before.
#pragma once
#include "engine/base/ValueType.h"

namespace engine {

class HeldValue {
public:
    explicit HeldValue(const ValueType& type) : HeldValue(type, nullptr) {}
    HeldValue(const ValueType& type, const void* original) : type(type), place(::operator new(type.size)) {
        if (original)
            type.copy(place, original);
        else
            type.construct(place);
    }
    // With what a property gives.
    HeldValue(const ValueType& type, void (*get)(const void* object, void* value), const void* object)
        : type(type), place(::operator new(type.size)) {
        get(object, place);
    }
    ~HeldValue() {
        type.destroy(place);
        ::operator delete(place);
    }
    HeldValue(const HeldValue&) = delete;
    HeldValue& operator=(const HeldValue&) = delete;

    void* Data() const { return place; }

private:
    const ValueType& type;
    void* place;
};

}  // namespace engine
