// By which names JSON may call the fields of a type. Found once for each type, then shared by all threads.
#pragma once
#include "engine/base/Type.h"

namespace engine {

class FieldNames {
public:
    static const FieldNames& Of(const Type& type);

    // Null for a name that no field has.
    const Field* Find(std::string_view name, bool exactly) const;
    // What JSON is written from, in order: no member that a derived class hides behind one of its own.
    std::span<const Field* const> Written() const { return written; }
    static std::string_view NameOf(const Field& field) {
        return field.jsonName.empty() ? field.name : std::string_view(field.jsonName);
    }

private:
    explicit FieldNames(const Type& type);

    std::unordered_map<std::string_view, const Field*> exact;
    std::unordered_map<std::string, const Field*> lowerCase;
    std::vector<const Field*> written;
};

// The class of the record that a Shared holds, which may derive from the declared one.
const Type& TypeOfShared(const ValueType& type, const void* shared);

}  // namespace engine
