/*
 * Switches a component on and off and ties its routines to its object's activity and its token to
 * its own life.
 */
#include "engine/scene/Component.h"

#include "engine/scene/World.h"

namespace engine {

void Component::SetEnabled(bool on) {
    // Setting the same state again does not reach the World.
    if (enabled == on) return;
    enabled = on;
    World::Get().ComponentSwitched(*this);
}

RoutineHandle Component::RunRoutine(Routine routine) {
    // The caller gets an empty handle and a warning, not an exception.
    if (!object || !object->IsActiveInScene()) {
        Log::Warning("a routine of " + std::string(type ? type->Name() : "") +
                     " was not started: its object is inactive");
        return {};
    }
    return routines.RunRoutine(std::move(routine));
}

void Component::StopRoutines() { routines.StopRoutines(); }

CancelToken Component::LifeToken() { return CancelToken::LifeOf(this); }

void Component::Describe(TypeBuilder<Component>& t) {
    t.Property<&Component::IsEnabled, &Component::SetEnabled>("enabled");
    t.Operation<&Component::SetEnabled>();
}
REGISTER_TYPE(Component);

}  // namespace engine
