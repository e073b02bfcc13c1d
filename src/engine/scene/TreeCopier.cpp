/*
 * Copies a tree of scene objects in two passes. CopyObject first makes each object and component
 * and notes which copy stands for which original; only then does CopyFields carry over the
 * components' fields, since a reference may lead to a part that comes later in the tree. Redirect
 * turns the copied references to the copies noted in the first pass and leaves those that lead
 * outside the tree as they are. ReferringFields remembers, for each type, which fields need that.
 */
#include "engine/scene/TreeReader.h"

namespace engine {

namespace {

bool CanRefer(const ValueType& type);

// The fields of a type through which a copy could still point into its original.
const std::vector<const Field*>& ReferringFields(const Type& type) {
    // Callers hold the returned list while nested calls add more types; references to values of an
    // unordered_map survive its growth, iterators do not.
    static std::unordered_map<const Type*, std::vector<const Field*>> known;
    const auto [place, isNew] = known.try_emplace(&type);
    if (isNew) {
        std::vector<const Field*> fields;
        for (const auto& field : type.Fields())
            if (field.IsMember() && CanRefer(*field.type)) fields.push_back(&field);
        known[&type] = std::move(fields);  // not through `place`: the map may have grown meanwhile
        return known[&type];
    }
    return place->second;
}

// Containers are judged by their element and records by their fields, so a list of references
// counts and a list of numbers does not.
bool CanRefer(const ValueType& type) {
    switch (type.kind) {
        case Kind::Ref:
            return true;
        case Kind::List:
        case Kind::Map:
        case Kind::Optional:
            return CanRefer(*type.element);
        case Kind::Record:
            return !ReferringFields(type.type()).empty();
        default:
            return false;
    }
}

}  // namespace

class TreeCopier {
public:
    SceneObject* Copy(SceneObject& original) {
        auto* root = CopyObject(original);
        for (const auto& [from, to] : components) CopyFields(*from, *to);
        return root;
    }

private:
    SceneObject* CopyObject(const SceneObject& from) {
        auto* to = new SceneObject(from.name);
        copies.emplace(from.Number(), to);
        to->tag = from.tag;
        to->layer = from.layer;
        to->active = from.active;
        to->position = from.position;
        to->z = from.z;
        to->rotation = from.rotation;
        to->scale = from.scale;
        to->components.reserve(from.components.size());
        for (const auto* component : from.components) {
            // A component that can no longer be read gets no copy, so references to it are left as
            // they are.
            if (!component->TrackedLife().Reads()) continue;
            auto* copy = static_cast<Component*>(component->type->make(nullptr));
            to->Take(*copy, *component->type);
            // Set here because CopyFields leaves the property of this name out.
            copy->enabled = component->enabled;
            copies.emplace(component->TrackedLife().number, copy);
            components.emplace_back(component, copy);
        }
        to->children.reserve(from.children.size());
        for (const auto* child : from.children) {
            auto* copy = CopyObject(*child);
            copy->parent = to;
            to->children.push_back(copy);
        }
        return to;
    }

    void CopyFields(const Component& from, Component& to) {
        for (const auto& field : from.type->Fields()) {
            if (field.IsMember()) {
                field.type->assign(field.In(&to), field.In(&from));
            } else if (field.name != "enabled") {
                CopyProperty(field, from, to);
            }
        }
        // The members were assigned whole and may still point into the source tree.
        for (const auto* field : ReferringFields(*from.type)) Redirect(*field->type, field->In(&to));
    }

    void CopyProperty(const Field& field, const Component& from, Component& to) {
        alignas(16) std::byte small[64];
        // A value of up to 64 bytes lies in the local buffer; a larger one gets memory of its own,
        // freed at the end once the value is destroyed.
        void* value = field.type->size <= sizeof(small) ? small : ::operator new(field.type->size);
        field.get(&from, value);
        // Redirected first, since the setter acts on the value it is handed.
        if (CanRefer(*field.type)) Redirect(*field.type, value);
        field.set(&to, value);
        field.type->destroy(value);
        if (value != small) ::operator delete(value);
    }

    void Redirect(const ValueType& type, void* value) {
        switch (type.kind) {
            case Kind::Ref:
                if (auto* target = type.holder->target(value))
                    if (const auto copy = copies.find(target->TrackedLife().number); copy != copies.end())
                        type.holder->point(value, copy->second);
                break;
            case Kind::List:
            case Kind::Map:
            case Kind::Optional:
                for (std::size_t i = 0; i < type.holder->count(value); ++i)
                    Redirect(*type.element, type.holder->at(value, i));
                break;
            case Kind::Record:
                for (const auto* field : ReferringFields(type.type())) Redirect(*field->type, field->In(value));
                break;
            default:
                break;
        }
    }

    // Keyed by the life number of the source part; objects and components share the one map.
    std::unordered_map<std::uint64_t, Tracked*> copies;
    std::vector<std::pair<const Component*, Component*>> components;
};

SceneObject* CopyTree(SceneObject& original) { return TreeCopier().Copy(original); }

}  // namespace engine
