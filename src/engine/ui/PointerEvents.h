// What a finger does to the thing under it. A component hears of it by taking the interface:
//
//     class PlayButton : public Component, public PointerClickHandler {
//         void OnPointerClick(const PointerEvent& event) override;
//
// An event goes to the object hit, or to the nearest one above it that handles that kind of event; all components
// there that handle it are called. Who gets up, click and drag is settled at the press, for each on its own, and
// stays so until the release. Operations bound in data hear of the same events through an EventTrigger.
#pragma once
#include "engine/scene/SceneObject.h"

namespace engine {

struct PointerPlace {
    Vector2 screen;           // pixels from the lower left
    Vector3 world;            // on the object's own plane; where nothing was hit, on that of the main camera
    Ref<SceneObject> object;  // hit there, or none
};

struct PointerEvent {
    int finger = 0;  // as in Touch
    PointerPlace press;
    PointerPlace now;
    Vector2 delta;    // pixels since the last event of this finger
    float after = 0;  // of a press: seconds after the frame that the player saw began
};

enum class PointerEventKind { Down, Up, Click, Enter, Exit, BeginDrag, Drag, EndDrag };
void Describe(EnumBuilder<PointerEventKind>& e);

class PointerDownHandler {
public:
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};
class PointerUpHandler {
public:
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};
// Pressed and released over the same object, with no scroll view taking the finger away in between. The second tap of a
// double tap clicks nothing on a canvas that the first one has brought there.
class PointerClickHandler {
public:
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};
// While a finger is held: it came over this object or something below it in the tree, or left both. Also when the
// finger rests and the object moves.
class PointerEnterHandler {
public:
    virtual void OnPointerEnter(const PointerEvent& event) = 0;
};
class PointerExitHandler {
public:
    virtual void OnPointerExit(const PointerEvent& event) = 0;
};
class BeginDragHandler {
public:
    virtual void OnBeginDrag(const PointerEvent& event) = 0;
};
class DragHandler {
public:
    virtual void OnDrag(const PointerEvent& event) = 0;
    // A finger was set down that may begin to drag. True takes it from what was pressed, so there is no click.
    virtual bool OnTouched(const PointerEvent& event) { return (void)event, false; }
    // Pixels that the finger moves before drags begin; it is then taken from what was pressed, and there is no
    // click. 0: drags come at once and change nothing else.
    virtual float DragThreshold() const { return 0; }
    // A finger that sets out this way goes to the next handler above; asked only where there is a threshold.
    virtual bool WantsDrag(Vector2 direction) const { return (void)direction, true; }
};
class EndDragHandler {
public:
    virtual void OnEndDrag(const PointerEvent& event) = 0;
};

// Brings fingers and objects together.
class Pointers {
public:
    // Step 2 of a frame, after Touches::BeginFrame.
    static void Dispatch();

    // The input lock: while off, nothing anywhere is touched, and presses are dropped, not kept.
    static void SetEnabled(bool on);
    static bool IsEnabled();

    // Everything under a point, the first one in front. Screens come before the world, in which what is done
    // (HitRank) comes after the rest, and the backdrop last.
    static std::vector<PointerPlace> PickAll(Vector2 pixels);
    static PointerPlace Pick(Vector2 pixels);

    // Calls all components of this very object that handle the event; false when there are none.
    static bool Send(PointerEventKind kind, const Ref<SceneObject>& to, const PointerEvent& event);
    // The object itself or the nearest one above it that handles such events.
    static Ref<SceneObject> Receiver(PointerEventKind kind, const Ref<SceneObject>& from);

    // A finger is down on this object and would click it if it was lifted now.
    static bool IsPressed(const SceneObject& object);
    // No finger that is down now reaches this object any more.
    static void LetGo(SceneObject& object);
};

}  // namespace engine
