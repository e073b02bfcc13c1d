/*
 * Moves a content rectangle within a view, by finger, wheel, glide or its own speed. Everything is
 * reckoned as a distance gone from the start, one axis at a time: Way tells how far the content
 * may go, Gone how far it is, and Go moves it there through its anchored position. Fingers set
 * down what they hold in OnBeginDrag, and OnDrag places the content from that. Step, once a frame,
 * measures the speed under a finger, or else carries on a glide, or else lets MoveOn throw and
 * spring back; then it reports a changed position.
 */
#include "engine/ui/ScrollView.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasTree.h"

namespace engine {

namespace {

constexpr float dragThreshold = 12;  // units of the canvas, before the finger takes the content along
constexpr float notchLength = 240;   // units
constexpr float stillSpeed = 8;      // units a second that nobody sees
constexpr float catchSpeed = 200;    // a tap on what moves faster only stops it

// Axis 0 is sideways and 1 is up and down, here and in all that takes an axis.
float& Along(Vector2& v, int axis) { return axis == 0 ? v.x : v.y; }
float Along(const Vector2& v, int axis) { return axis == 0 ? v.x : v.y; }

// How far content gives way that is pulled beyond its end: ever less, and never as far as the view is long.
float GiveWay(float beyond, float length) {
    // Keeps the sign and nears half the length: in a view of 1000, a pull of 100 gives 83 and one
    // of 500 gives 250.
    return length <= 0 ? 0 : beyond * length / (2 * std::abs(beyond) + length);
}

}  // namespace

Ref<RectTransform> ScrollView::View() const { return viewport ? viewport : GetComponent<RectTransform>(); }

// --- where the content is: its distance from its start, upwards and to the left

Rect ScrollView::ContentInView() const {
    const auto view = View();
    if (!view || !content) return {};
    // From the content's space to the world and from there into the view's, so content with a
    // scale of its own is measured in units of the view.
    return (view->Object()->Placement().Inverse() * content->Object()->Placement()).Around(content->Rect());
}

float ScrollView::Way(int axis) const {
    const auto view = View();
    if (!view || !content) return 0;
    // Content that is larger by a mere rounding error counts as fitting.
    const float more = Along(ContentInView().Size(), axis) - Along(view->Size(), axis);
    return more > 0.01f ? more : 0;
}

float ScrollView::Gone(int axis) const {
    const auto view = View();
    if (!view || !content) return 0;
    const Rect inside = ContentInView(), seen = view->Rect();
    // Grows as the content goes left or up: a left edge at -130 in a view that starts at -100 has
    // gone 30.
    return axis == 0 ? seen.x - inside.x : inside.Max().y - seen.Max().y;
}

void ScrollView::Go(int axis, float distance) {
    const auto view = View();
    if (!view || !content) return;
    // Only the difference to the present place is applied, so Go may be called at any time with a
    // total distance.
    const float step = distance - Gone(axis);
    if (std::abs(step) < 1e-4f) return;
    Vector2 way;
    Along(way, axis) = axis == 0 ? -step : step;
    // The step is known in the view's units, but the anchored position counts in those of the
    // content's parent; it is carried over as a direction, by way of the world.
    const Vector2 inWorld = view->Object()->Placement().Direction(way);
    const auto parent = content->Object()->Parent();
    content->SetAnchoredPosition(content->AnchoredPosition() +
                                 (parent ? parent->Placement().Inverse().Direction(inWorld) : inWorld));
}

void ScrollView::Shift(int axis, float distance) {
    const float before = Gone(axis);
    Go(axis, before + distance);
    // The start of a drag and the last measured place move along. Otherwise the next OnDrag would
    // take the content back, and Step would see the jump as speed: at 500, a shift of 300 makes
    // all of them 800.
    Along(begun, axis) += distance;
    Along(lastGone, axis) += distance;
}

float ScrollView::Position(int axis) const {
    const float way = Way(axis);
    const float share = way > 0 ? Gone(axis) / way : 0;
    // Upwards the share is turned over, as 1 is the top: 250 gone of 1000 is 0.25 sideways and
    // 0.75 upright. Content that fits gives 0 and 1, its start.
    return axis == 0 ? share : 1 - share;
}

void ScrollView::SetPosition(int axis, float position) {
    const float way = Way(axis);
    float share = axis == 0 ? position : 1 - position;
    // NaN leaves content that can scroll where it is, while content that fits goes to its start
    // whatever was asked. The speed on this axis ends in either case.
    if (way <= 0 || std::isnan(share)) share = 0;
    if (movementType != ScrollMovement::Unrestricted) share = Clamp01(share);
    if (way <= 0 || !std::isnan(position)) Go(axis, share * way);
    Along(velocity, axis) = 0;
}

void ScrollView::SetNormalizedPosition(Vector2 position) {
    // A glide still under way would overwrite the new position in the next Step.
    glideLength = 0;
    SetPosition(0, position.x);
    SetPosition(1, position.y);
}

void ScrollView::ScrollTo(Vector2 position, float seconds) {
    if (seconds <= 0) return SetNormalizedPosition(position);
    // Must come before the glide is set up, for it clears glideLength, which is what marks a glide
    // as running.
    StopMovement();
    glideTo = {Clamp01(position.x), Clamp01(position.y)};
    glideFrom = NormalizedPosition();
    glideLength = seconds;
    glideTime = 0;
}

void ScrollView::TurnWheel(Vector2 pixels, float notches) {
    if (!Pointers::IsEnabled()) return;
    for (auto object = Pointers::Pick(pixels).object; object; object = object->Parent()) {
        const auto view = object->GetComponent<ScrollView>();
        // A list that cannot scroll upright hands the wheel on to the next one around it.
        if (!view || !view->IsEnabled() || !view->vertical || view->Way(1) <= 0) continue;
        if (view->IsDragged()) return;
        // Quick notches add up from where the glide will end, not from where it is now. With a way
        // of 1200 a notch is 240 / 1200 = 0.2, so two of them from 0.5 lead to 0.9.
        const Vector2 from = view->glideLength > 0 ? view->glideTo : view->NormalizedPosition();
        return view->ScrollTo(from + Vector2{0, notches * notchLength / view->Way(1)}, 0.2f);
    }
}

void ScrollView::StopMovement() {
    velocity = {};
    glideLength = 0;
}

// --- fingers

std::optional<Vector2> ScrollView::PointOf(const PointerEvent& event) const {
    // In the view's space and not the content's, which would move away under the finger as it
    // scrolls.
    const auto canvas = Canvas::Of(Object());
    const auto view = View();
    return canvas && view ? view->ScreenToLocal(event.now.screen, canvas->SeenBy()) : std::nullopt;
}

bool ScrollView::OnTouched(const PointerEvent&) {
    // Read before StopMovement sets the speed to zero.
    const bool wasFast = velocity.Length() > catchSpeed;
    StopMovement();
    return wasFast;
}

float ScrollView::DragThreshold() const {
    const auto canvas = Canvas::Of(Object());
    // From canvas units to pixels: 12 units are 24 pixels at a scale of 2.
    return dragThreshold * (canvas ? canvas->ScaleFactor() : 1);
}

bool ScrollView::WantsDrag(Vector2 direction) const {
    // An exact diagonal counts as upright.
    const bool isSideways = std::abs(direction.x) > std::abs(direction.y);
    return isSideways ? horizontal : vertical;
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    const auto point = PointOf(event);
    // The first finger keeps the content; a second one is ignored until finger is -1 again.
    if (finger >= 0 || !point) return;
    finger = event.finger;
    StopMovement();
    grabbed = *point;
    begun = lastGone = {Gone(0), Gone(1)};
    OnDragBegun.Raise();
}

void ScrollView::OnDrag(const PointerEvent& event) {
    const auto point = PointOf(event);
    if (event.finger != finger || !point) return;
    // Measured from the start of the drag and not from the last event, so errors do not add up and
    // a pull beyond the end is undone by the same way back.
    const Vector2 moved = *point - grabbed;
    for (int axis = 0; axis < 2; ++axis) {
        if (!(axis == 0 ? horizontal : vertical)) continue;
        const float way = Way(axis), length = Along(View()->Size(), axis);
        const float wanted = Along(begun, axis) + (axis == 0 ? -moved.x : moved.y);
        float gone = wanted;
        if (movementType == ScrollMovement::Clamped) gone = Clamp(wanted, 0, way);
        if (movementType == ScrollMovement::Elastic && wanted < 0) gone = GiveWay(wanted, length);
        // With a way of 1000 and a view of 800, a finger that wants 1200 gets 1000 + 200 * 800 /
        // 1200, about 1133.
        if (movementType == ScrollMovement::Elastic && wanted > way) gone = way + GiveWay(wanted - way, length);
        Go(axis, gone);
    }
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    if (event.finger != finger) return;
    finger = -1;
    // The speed that Step measured stays as the throw. Without inertia it is dropped, yet elastic
    // content beyond its end still springs back, since MoveOn does that from rest as well.
    if (!inertia) velocity = {};
    OnDragEnded.Raise();
}

// The finger's end is not told to what is hidden.
void ScrollView::OnDisable() {
    // Left set, it would make OnBeginDrag refuse every later finger.
    finger = -1;
    StopMovement();
}

// --- moving on by itself

void ScrollView::MoveOn(int axis, float seconds) {
    const float way = Way(axis);
    float gone = Gone(axis);
    float& speed = Along(velocity, axis);
    const float end = Clamp(gone, 0, way);
    if (gone != end && movementType != ScrollMovement::Unrestricted) {
        // A spring that does not swing beyond the end.
        const float pull = 2 / std::max(elasticity, 0.001f), left = std::exp(-pull * seconds);
        // The exact solution for a critically damped spring, which stays stable in long frames.
        // With elasticity 0.1 the pull is 20; 100 units off and at rest, 0.1 seconds later (100 +
        // 2000 * 0.1) * exp(-2), about 41, are left.
        const float off = gone - end, push = speed + pull * off;
        const bool isElastic = movementType == ScrollMovement::Elastic;
        const float now = isElastic ? (off + push * seconds) * left : 0;
        speed = isElastic ? (speed - pull * push * seconds) * left : 0;
        // The curve only nears the end, so close and slow enough counts as arrived, and the
        // content is put exactly there.
        if (std::abs(now) < 0.1f && std::abs(speed) < 20) speed = 0;
        Go(axis, speed == 0 && std::abs(now) < 0.1f ? end : end + now);
        return;
    }
    if (speed == 0) return;
    // A power of the time, so the frame rate does not matter: at 0.135, a speed of 1000 is 367
    // after half a second and 135 after a whole one, in however many steps.
    speed *= std::pow(Clamp01(decelerationRate), seconds);
    if (std::abs(speed) < stillSpeed) speed = 0;
    gone += speed * seconds;
    // Elastic content may run past its end here; the spring above takes it over in the next frame.
    if (movementType == ScrollMovement::Clamped && gone != Clamp(gone, 0, way)) {
        gone = Clamp(gone, 0, way);
        speed = 0;
    }
    Go(axis, gone);
}

void ScrollView::Step(float seconds) {
    if (!content || !View()) return;
    if (finger >= 0) {
        // The speed that a throw begins with is that of the last few frames.
        const Vector2 gone{Gone(0), Gone(1)};
        // The blend depends on the frame's length, about 0.28 at 60 frames a second. A finger that
        // rests before it lets go thus brings the speed down, and a frame of no length is left
        // out.
        if (seconds > 0) velocity = Lerp(velocity, (gone - lastGone) / seconds, 1 - std::exp(-20 * seconds));
        lastGone = gone;
    } else if (glideLength > 0) {
        glideTime = std::min(glideTime + seconds, glideLength);
        const float left = 1 - glideTime / glideLength;
        // Quick at first, then slowing: at half the time 1 - 0.125 = 0.875 of the way is done.
        const Vector2 now = Lerp(glideFrom, glideTo, 1 - left * left * left);
        // SetPosition and not SetNormalizedPosition, which would end this very glide.
        if (horizontal) SetPosition(0, now.x);
        if (vertical) SetPosition(1, now.y);
        if (glideTime >= glideLength) glideLength = 0;
    } else {
        if (horizontal) MoveOn(0, seconds);
        if (vertical) MoveOn(1, seconds);
    }
    const Vector2 position = NormalizedPosition();
    if (told == position) return;
    // The first position is only remembered; listeners hear of changes from it.
    const bool isFirst = !told;
    told = position;
    if (!isFirst) OnScrolled.Raise(position);
}

void ScrollView::Describe(TypeBuilder<ScrollView>& t) {
    using S = ScrollView;
    t.Base<Component>();
    t.Fields<&S::content, &S::viewport, &S::horizontal, &S::vertical, &S::movementType, &S::inertia,
             &S::decelerationRate, &S::elasticity>();
    t.Operation<&S::StopMovement>();
}
REGISTER_COMPONENT(ScrollView);

void Describe(EnumBuilder<ScrollMovement>& e) {
    e.Values<ScrollMovement::Unrestricted, ScrollMovement::Elastic, ScrollMovement::Clamped>();
}

}  // namespace engine
