// Pointer events for operations that are bound in data:
//
//     { "is": "EventTrigger", "triggers": [
//         { "event": "Down", "calls": [ { "target": "@core", "call": "OnPointerDown_BackCollider" } ] } ] }
//
// An operation that takes a PointerEvent gets it.
#pragma once
#include "engine/scene/Binding.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

class EventTrigger : public Component {
public:
    struct Entry {
        PointerEventKind event = PointerEventKind::Click;
        std::vector<Binding> calls;
        static void Describe(TypeBuilder<Entry>& t);
    };
    std::vector<Entry> triggers;

    bool Handles(PointerEventKind kind) const;
    void Run(PointerEventKind kind, const PointerEvent& event) const;
    static void Describe(TypeBuilder<EventTrigger>& t);
};

}  // namespace engine
