// One described field of an object or component, found by its name: what clips and visual states change without
// knowing any class.
#pragma once
#include "engine/motion/Tween.h"

namespace engine {

class BoundField {
public:
    BoundField() = default;  // none

    // "color", or a part of it: "color.a". An object stands for itself and for the first of its components that has it.
    static BoundField Find(const Ref<Tracked>& target, std::string_view name);

    // Also false once the target has gone.
    explicit operator bool() const { return field && target; }
    bool Hears() const { return target.Hears(); }
    const ValueType& Type() const { return *field->type; }

    // How many numbers the field has, which also true and false and enumerations are; 0 for texts, pictures and the
    // like.
    int Parts() const;
    int Part() const { return part; }  // the one that is meant, or -1 for all of them
    TweenNumbers Numbers() const;      // of the whole field
    void SetNumbers(const TweenNumbers& numbers) const;
    // A value of exactly its type.
    void Set(const Value& value) const;
    // The numbers of such a value.
    TweenNumbers NumbersOf(const Value& value) const;

private:
    static BoundField In(Tracked* object, const engine::Type& type, std::string_view name);

    Ref<Tracked> target;
    void* place = nullptr;  // the target as the class that has the field
    const Field* field = nullptr;
    int part = -1;
};

}  // namespace engine
