#include "engine/ui/PointerEvents.h"

#include "engine/base/Guard.h"
#include "engine/base/Time.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Component.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/Touches.h"

namespace engine {

namespace {

Vector2 PictureSize() { return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}; }

// A finger that is down, and who gets what of it.
struct Held {
    PointerEvent event;
    Ref<SceneObject> up, click, drag;
    float threshold = 0;  // of the drag, until it has begun
    bool drags = false;
    std::vector<Ref<SceneObject>> under;  // the object under the finger and all above it
    Vector2 picture = PictureSize();      // in which it last moved
};

// In a list of pointers, since whoever hears of an event may begin or end others.
using AllHeld = std::vector<std::shared_ptr<Held>>;
Static<AllHeld> held;
Static<bool> isEnabled{true};

template <class Handler>
Handler* As(Component& component) {
    return static_cast<Handler*>(component.ComponentType().Cast(&component, typeid(Handler)));
}

// Calls the component if it handles such events; only asks when there is no event.
bool Tell(Component& component, PointerEventKind kind, const PointerEvent* event) {
    const auto tell = [&]<class Handler>(void (Handler::*method)(const PointerEvent&)) {
        Handler* handler = As<Handler>(component);
        if (handler && event) Guarded([&] { (handler->*method)(*event); });
        return handler != nullptr;
    };
    if (const auto* trigger = As<EventTrigger>(component)) {
        if (event) trigger->Run(kind, *event);
        return trigger->Handles(kind);
    }
    switch (kind) {
        case PointerEventKind::Down:
            return tell(&PointerDownHandler::OnPointerDown);
        case PointerEventKind::Up:
            return tell(&PointerUpHandler::OnPointerUp);
        case PointerEventKind::Click:
            return tell(&PointerClickHandler::OnPointerClick);
        case PointerEventKind::Enter:
            return tell(&PointerEnterHandler::OnPointerEnter);
        case PointerEventKind::Exit:
            return tell(&PointerExitHandler::OnPointerExit);
        case PointerEventKind::BeginDrag:
            return tell(&BeginDragHandler::OnBeginDrag);
        case PointerEventKind::Drag:
            return tell(&DragHandler::OnDrag);
        case PointerEventKind::EndDrag:
            return tell(&EndDragHandler::OnEndDrag);
    }
    return false;
}

bool HandlesHere(const SceneObject& object, PointerEventKind kind) {
    for (Component* component : object.ComponentsInPlace())
        if (component->IsActiveAndEnabled() && component->TrackedLife().Hears() && Tell(*component, kind, nullptr))
            return true;
    return false;
}

std::vector<Ref<SceneObject>> WithAllAbove(const Ref<SceneObject>& object) {
    std::vector<Ref<SceneObject>> all;
    for (Ref<SceneObject> one = object; one; one = one->Parent()) all.push_back(one);
    return all;
}

bool Has(const std::vector<Ref<SceneObject>>& objects, const Ref<SceneObject>& object) {
    return std::find(objects.begin(), objects.end(), object) != objects.end();
}

void Hover(Held& finger, const Ref<SceneObject>& over) {
    const auto before = std::exchange(finger.under, WithAllAbove(over));
    const auto now = finger.under;
    const PointerEvent event = finger.event;
    for (const auto& object : before)
        if (!Has(now, object)) Pointers::Send(PointerEventKind::Exit, object, event);
    for (const auto& object : now)
        if (!Has(before, object)) Pointers::Send(PointerEventKind::Enter, object, event);
}

// Who taps twice does not mean what his first tap brings under the finger: the answer of a popup that appears, or what
// lay behind the page that goes. So for a moment nothing that is new in that place can be clicked; it can be dragged.
// The board is free of this, for there lamps come under the fingers all the time.
struct LastClick {
    Vector2 place;
    Ref<SceneObject> object;  // none once it was hidden: what comes back may ask something else
    double time = -1;         // as the player sees it pass, so a load counts as one frame
};
Static<LastClick> lastClick;

bool IsAfterthought(const Held& finger) {
    constexpr double seconds = 0.3;
    constexpr float reach = 0.1f;  // of the screen's shorter side
    const LastClick& last = lastClick;
    const Vector2 place = finger.event.press.screen, picture = PictureSize();
    if (finger.click == last.object || Time::Unscaled() - last.time > seconds) return false;
    if (!Canvas::Of(finger.click)) return false;
    if ((place - last.place).Length() > reach * std::min(picture.x, picture.y)) return false;
    // While the first one still lies there, nothing is new: he has moved on to its neighbour.
    const auto there = Pointers::Receiver(PointerEventKind::Click, Pointers::Pick(last.place).object);
    return !there || there != last.object;
}

std::vector<DragHandler*> DragHandlers(const Ref<SceneObject>& object) {
    std::vector<DragHandler*> handlers;
    if (!object) return handlers;
    for (Component* component : object->ComponentsInPlace())
        if (auto* handler = component->IsActiveAndEnabled() ? As<DragHandler>(*component) : nullptr)
            handlers.push_back(handler);
    return handlers;
}

void Press(const Touch& touch) {
    const auto finger = std::make_shared<Held>();
    finger->event.finger = touch.id;
    finger->event.after = touch.after;
    finger->event.press = finger->event.now = Pointers::Pick(touch.position);
    const Ref<SceneObject> hit = finger->event.press.object;
    finger->up = Pointers::Receiver(PointerEventKind::Up, hit);
    finger->click = Pointers::Receiver(PointerEventKind::Click, hit);
    finger->drag = Pointers::Receiver(PointerEventKind::Drag, hit);
    if (finger->click && IsAfterthought(*finger)) finger->click = nullptr;
    held->push_back(finger);

    const PointerEvent event = finger->event;
    const auto down = Pointers::Receiver(PointerEventKind::Down, hit);
    for (DragHandler* handler : DragHandlers(finger->drag)) {
        finger->threshold = std::max(finger->threshold, handler->DragThreshold());
        if (handler->OnTouched(event)) finger->click = nullptr;
    }
    Hover(*finger, hit);
    Pointers::Send(PointerEventKind::Down, down, event);
}

// A finger with some way to go takes leave of what it pressed, and goes to the first above it that moves that way.
bool TakeOver(Held& finger) {
    const Vector2 way = finger.event.now.screen - finger.event.press.screen;
    if (way.Length() < finger.threshold) return false;
    const auto wants = [&](const Ref<SceneObject>& object) {
        const auto handlers = DragHandlers(object);
        return std::any_of(handlers.begin(), handlers.end(), [&](auto* handler) { return handler->WantsDrag(way); });
    };
    Ref<SceneObject> taker = finger.drag;
    while (taker && !wants(taker)) taker = Pointers::Receiver(PointerEventKind::Drag, taker->Parent());
    finger.drag = taker;
    if (!taker) return false;
    finger.click = nullptr;
    const auto pressed = std::exchange(finger.up, nullptr);
    Pointers::Send(PointerEventKind::Up, pressed, PointerEvent(finger.event));
    return true;
}

void Move(Held& finger, Vector2 position) {
    finger.event.delta = position - finger.event.now.screen;
    finger.event.now = Pointers::Pick(position);
    Hover(finger, finger.event.now.object);
    if (finger.event.delta == Vector2::Zero || !finger.drag) return;
    const bool hasTurned = std::exchange(finger.picture, PictureSize()) != PictureSize();
    if (hasTurned && finger.drags && finger.threshold > 0) {
        // All places have changed, but the finger has not gone anywhere: the list stays, and is grabbed anew.
        finger.event.delta = {};
        Pointers::Send(PointerEventKind::EndDrag, finger.drag, PointerEvent(finger.event));
        Pointers::Send(PointerEventKind::BeginDrag, finger.drag, PointerEvent(finger.event));
        return;
    }
    if (!finger.drags) {
        if (finger.threshold > 0 && !TakeOver(finger)) return;
        finger.drags = true;
        Pointers::Send(PointerEventKind::BeginDrag, finger.drag, PointerEvent(finger.event));
    }
    Pointers::Send(PointerEventKind::Drag, finger.drag, PointerEvent(finger.event));
}

void Release(Held& finger, bool mayClick) {
    finger.event.delta = {};
    const PointerEvent event = finger.event;
    const auto clicked = finger.click;
    mayClick &= clicked && Pointers::Receiver(PointerEventKind::Click, event.now.object) == clicked;
    Pointers::Send(PointerEventKind::Up, finger.up, event);
    // What heard of the end may have hidden it.
    if (mayClick && finger.click) {
        *lastClick = {event.press.screen, clicked, Time::Unscaled()};
        Pointers::Send(PointerEventKind::Click, finger.click, event);
    }
    if (finger.drags) Pointers::Send(PointerEventKind::EndDrag, finger.drag, event);
    Hover(finger, nullptr);
}

std::shared_ptr<Held> FindHeld(int id) {
    for (const auto& finger : *held)
        if (finger->event.finger == id) return finger;
    return nullptr;
}

const bool isListening = (World::OnDeactivated(&Pointers::LetGo), true);

}  // namespace

void Pointers::Dispatch() {
    const auto touches = Touches::All();
    for (const Touch& touch : touches) {
        const auto finger = FindHeld(touch.id);
        if (!finger) {
            if (touch.phase == TouchPhase::Began && isEnabled) Press(touch);
            continue;
        }
        if (!isEnabled) {
            std::erase(*held, finger);
            Release(*finger, false);
            continue;
        }
        if (touch.phase != TouchPhase::Canceled) Move(*finger, touch.position);
        if (touch.IsHeld()) continue;
        Release(*finger, touch.phase == TouchPhase::Ended && isEnabled);
        std::erase(*held, finger);
    }
}

void Pointers::SetEnabled(bool on) { isEnabled = on; }
bool Pointers::IsEnabled() { return isEnabled; }

bool Pointers::Send(PointerEventKind kind, const Ref<SceneObject>& to, const PointerEvent& event) {
    if (!to.Hears() || !to->IsActiveInScene()) return false;
    bool any = false;
    for (const auto& component : to->Components())
        if (component.Hears() && component->IsActiveAndEnabled()) any |= Tell(*component, kind, &event);
    return any;
}

Ref<SceneObject> Pointers::Receiver(PointerEventKind kind, const Ref<SceneObject>& from) {
    for (SceneObject* object = from.Get(); object; object = object->Parent().Get())
        if (HandlesHere(*object, kind)) return object;
    return nullptr;
}

bool Pointers::IsPressed(const SceneObject& object) {
    return std::any_of(held->begin(), held->end(), [&](const std::shared_ptr<Held>& finger) {
        return finger->click.Get() == &object && Has(finger->under, finger->click);
    });
}

void Pointers::LetGo(SceneObject& object) {
    const Ref<SceneObject> gone(&object);
    if (lastClick->object == gone) lastClick->object = nullptr;
    for (const auto& finger : *held) {
        for (Ref<SceneObject>* receiver : {&finger->up, &finger->click, &finger->drag})
            if (*receiver == gone) *receiver = nullptr;
        std::erase(finger->under, gone);
    }
}

void Describe(EnumBuilder<PointerEventKind>& e) {
    using enum PointerEventKind;
    e.Values<Down, Up, Click, Enter, Exit, BeginDrag, Drag, EndDrag>();
}

// --- triggers bound in data

bool EventTrigger::Handles(PointerEventKind kind) const {
    const auto isDrag = [](PointerEventKind one) { return one >= PointerEventKind::BeginDrag; };
    return std::any_of(triggers.begin(), triggers.end(), [&](const Entry& entry) {
        return entry.event == kind || (kind == PointerEventKind::Drag && isDrag(entry.event));
    });
}

void EventTrigger::Run(PointerEventKind kind, const PointerEvent& event) const {
    const auto now = triggers;  // a call may change them
    for (const Entry& entry : now)
        if (entry.event == kind) RunAll(entry.calls, event);
}

void EventTrigger::Entry::Describe(TypeBuilder<Entry>& t) {
    t.Field<&Entry::event>().AsName();
    t.Field<&Entry::calls>();
}

void EventTrigger::Describe(TypeBuilder<EventTrigger>& t) {
    t.Base<Component>();
    t.Field<&EventTrigger::triggers>();
}
REGISTER_COMPONENT(EventTrigger);

}  // namespace engine
