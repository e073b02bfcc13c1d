/*
 * Fills a component's declared reference fields from a table of named dependencies. For each field
 * it takes the first entry that fits by key and type, and writes the pointer through the type's
 * description. A field that can't be filled is logged, and the others still get their turn.
 */
#include "app/registry/DependencyInjector.h"

namespace app {

void DependencyInjector::InjectInto(const Ref<SceneObject>& object, const Table& dependencies) {
    for (const auto& component : object->Components()) InjectInto(component, dependencies);
}

void DependencyInjector::InjectInto(const Ref<Component>& target, const Table& dependencies) {
    const auto injectable = target.As<Injectable>();
    if (!injectable || dependencies.IsEmpty()) return;
    const auto& type = target->ComponentType();
    for (const auto& [name, key] : injectable->InjectableFields()) {
        const auto* field = type.FindField(name);
        if (!field || !field->IsMember() || (field->type->kind != Kind::Ref && field->type->kind != Kind::Asset)) {
            Log::Error(Format("[DI] {0}.{1} is no described reference", type.Name(), name));
            continue;
        }
        const auto& wanted = field->type->type();
        Ref<Tracked> match;
        // An empty key accepts every entry, so the table's order decides; otherwise only an entry
        // of that name is tried. The first match stays.
        for (const auto& [entry, dependency] : dependencies)
            if (!match && (key.empty() || key == entry)) match = FindMatchingDependency(wanted, dependency);

        // The cast gives the start of the whole object, whichever base class the reference points
        // to, and the field is found from there.
        void* place = field->In(dynamic_cast<void*>(target.Get()));
        if (!match)
            Log::Warning(Format("[DI] No dependency found for {0} (key: '{1}') in {2}.{3}", wanted.Name(), key,
                                type.Name(), name));
        else if (field->type->kind == Kind::Ref)
            field->type->holder->point(place, match.Get());
        else
            field->type->holder->pointAsset(place, Asset<AssetObject>::To(match.As<AssetObject>().Get()));
    }
}

Ref<Tracked> DependencyInjector::FindMatchingDependency(const Type& fieldType, const Ref<Tracked>& dependency) {
    const Tracked* given = dependency.Get();
    if (!given) return nullptr;
    // An exact match: an object of a derived type doesn't pass here. A field that wants the
    // SceneObject itself is served before its components are searched.
    if (typeid(*given) == fieldType.Id()) return dependency;
    if (const auto object = dependency.As<SceneObject>())
        for (const auto& component : object->Components())
            if (component->ComponentType().Is(fieldType)) return component;
    return nullptr;
}

}  // namespace app
