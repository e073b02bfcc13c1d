// Hands things of a scene to an optional effect that is loaded into it later, whose template cannot name them. The
// effect's components say which of their described fields want one:
//
//     class Show : public Component, public Injectable {
//         std::vector<InjectableAttribute> InjectableFields() const override { return {{"_bar", "_bar"}}; }
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace app {

struct InjectableAttribute {
    std::string_view field;
    std::string Key;  // in the table; without one the first entry that fits is taken
};

class Injectable {
public:
    virtual ~Injectable() = default;
    virtual std::vector<InjectableAttribute> InjectableFields() const = 0;
};

class DependencyInjector {
public:
    using Table = Dictionary<std::string, Ref<Tracked>>;

    // Into the components of this very object, not those below it.
    static void InjectInto(const Ref<SceneObject>& object, const Table& dependencies);
    // A field for which nothing fits stays as it is, with a warning.
    static void InjectInto(const Ref<Component>& target, const Table& dependencies);
    // Itself when it is of exactly that class, or an object's component of that class; else none.
    static Ref<Tracked> FindMatchingDependency(const Type& fieldType, const Ref<Tracked>& dependency);
};

}  // namespace app
