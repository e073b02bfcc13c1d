// A window on content that is larger than itself: drag it, throw it, or set its place.
//
// Positions are shares of the way: 1 is the top, 0 the bottom; sideways 0 is left. Content that fits stays at its
// start, whatever position is set. Put a RectMask on the viewport to hide what is outside.
#pragma once
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"

namespace engine {

enum class ScrollMovement {
    Unrestricted = 0,
    Elastic = 1,  // gives way beyond the ends and springs back
    Clamped = 2,
};
void Describe(EnumBuilder<ScrollMovement>& e);

class ScrollView : public Component, public BeginDragHandler, public DragHandler, public EndDragHandler {
public:
    Ref<RectTransform> content;
    Ref<RectTransform> viewport;  // none: its own rectangle
    bool horizontal = false;
    bool vertical = true;
    ScrollMovement movementType = ScrollMovement::Elastic;
    bool inertia = true;
    float decelerationRate = 0.135f;  // what is left of the speed after a second
    float elasticity = 0.1f;          // seconds, roughly, to spring back

    Event<Vector2> OnScrolled;  // with the new position, at most once a frame
    Event<> OnDragBegun;
    Event<> OnDragEnded;

    Vector2 NormalizedPosition() const { return {HorizontalPosition(), VerticalPosition()}; }
    void SetNormalizedPosition(Vector2 position);
    float VerticalPosition() const { return Position(1); }
    float HorizontalPosition() const { return Position(0); }
    void SetVerticalPosition(float position) { SetPosition(1, position); }
    void SetHorizontalPosition(float position) { SetPosition(0, position); }
    // Glides there; a finger or any other order ends it.
    void ScrollTo(Vector2 position, float seconds);

    // A mouse wheel over this point of the screen moves the list there; notches away from the player go to its top.
    static void TurnWheel(Vector2 pixels, float notches);

    // Ends throwing, springing back and gliding.
    void StopMovement();
    Vector2 Velocity() const { return velocity; }  // units a second
    void SetVelocity(Vector2 speed) { velocity = speed; }
    bool IsDragged() const { return finger >= 0; }

    Ref<RectTransform> View() const;

    bool OnTouched(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    float DragThreshold() const override;
    bool WantsDrag(Vector2 direction) const override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ScrollView>& t);

private:
    friend class CanvasTree;
    friend class ListView;

    Rect ContentInView() const;
    std::optional<Vector2> PointOf(const PointerEvent& event) const;
    // How far the content may go from its start, in units of the view (0 where it fits), and how far it has gone.
    float Way(int axis) const;
    float Gone(int axis) const;
    void Go(int axis, float distance);
    float Position(int axis) const;
    void SetPosition(int axis, float position);
    void Step(float seconds);  // once a frame
    void MoveOn(int axis, float seconds);
    // The content changes before its present place: what is seen stays, and a finger keeps its hold.
    void Shift(int axis, float distance);

    int finger = -1;
    Vector2 grabbed;  // where the finger holds the content, and what had been scrolled then
    Vector2 begun;
    Vector2 velocity;  // as the content goes: up and to the left
    Vector2 lastGone;
    std::optional<Vector2> told;
    Vector2 glideFrom, glideTo;
    float glideTime = 0, glideLength = 0;
};

}  // namespace engine
