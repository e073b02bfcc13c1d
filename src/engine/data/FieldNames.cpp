/*
 * Keeps, for each type, tables that lead from a name to a field. Of makes them on first request,
 * Find tries the exact name before the lower-case one, and the tables then stay unchanged until
 * the program ends. They hold pointers and views into the fields, which must therefore outlive
 * them.
 */
#include "engine/data/FieldNames.h"

#include <shared_mutex>

namespace engine {
namespace {

std::string LowerCase(std::string_view name) {
    std::string lower(name);
    for (auto& c : lower)
        if (c >= 'A' && c <= 'Z') c = char(c | 0x20);
    return lower;
}

}  // namespace

const FieldNames& FieldNames::Of(const Type& type) {
    static std::shared_mutex lock;
    static std::unordered_map<const Type*, std::unique_ptr<FieldNames>> all;
    {
        std::shared_lock reading(lock);
        if (const auto found = all.find(&type); found != all.end()) return *found->second;
    }
    std::unique_lock writing(lock);
    auto& names = all[&type];
    // Another thread may have made the entry between the two locks. Nothing is erased and each
    // entry lives on the heap, so references given out stay valid.
    if (!names) names.reset(new FieldNames(type));
    return *names;
}

// The strongest claim to a name comes last and wins: members of derived classes over those of their bases,
// and a stated JSON name over a field that merely is called so.
FieldNames::FieldNames(const Type& type) {
    for (const auto& field : type.Fields()) {
        exact[field.name] = &field;
        lowerCase[LowerCase(field.name)] = &field;
    }
    for (const auto& field : type.Fields()) {
        if (field.jsonName.empty()) continue;
        exact[field.jsonName] = &field;
        lowerCase[LowerCase(field.jsonName)] = &field;
    }
    // A field that lost its name to a later one no longer stands under it in `exact`, and so is
    // left out.
    for (const auto& field : type.Fields())
        if ((field.IsMember() || !field.jsonName.empty()) && exact[NameOf(field)] == &field) written.push_back(&field);
}

const Field* FieldNames::Find(std::string_view name, bool exactly) const {
    if (const auto found = exact.find(name); found != exact.end()) return found->second;
    if (exactly) return nullptr;
    const auto found = lowerCase.find(LowerCase(name));
    return found == lowerCase.end() ? nullptr : found->second;
}

const Type& TypeOfShared(const ValueType& type, const void* shared) {
    const auto& declared = type.type();
    if (!type.holder->classOf || type.holder->classOf(shared) == declared.Id()) return declared;
    for (const auto* derived : Type::FindAll(declared.Id()))
        if (derived->Id() == type.holder->classOf(shared)) return *derived;
    // No known type has that class, so the declared one has to do.
    return declared;
}

}  // namespace engine
