/*
 * Plays fingers on small scenes and checks who hears of them, in which order. Each test builds
 * boxes in the world or elements on a canvas, reports touches, lets frames pass and compares a
 * line of text. The components below append to that one text as events reach them, and Heard()
 * takes it and leaves it empty, so a check sees just what came since the last one. The fixture
 * clears it too, so that nothing carries over from one test to the next.
 */
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/testing/UiForTests.h"
#include "engine/ui/Button.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {

// One text for all objects, so the order between different objects is checked as well.
std::string heard;

void Note(const Component& component, const char* what) { heard += component.Object()->Name() + "." + what + " "; }

class Presses : public Component, public PointerDownHandler, public PointerUpHandler {
public:
    bool hides = false;
    void OnPointerDown(const PointerEvent&) override {
        Note(*this, "down");
        // After the note, so the down is still heard. Hiding the object in the middle of its own
        // event makes the pointers let go of it.
        if (hides) Object()->SetActive(false);
    }
    void OnPointerUp(const PointerEvent&) override { Note(*this, "up"); }
};
class Clicks : public Component, public PointerClickHandler {
    void OnPointerClick(const PointerEvent&) override { Note(*this, "click"); }
};
// Keeps the threshold of 0, so drags begin with the first movement and leave the click alone.
class Drags : public Component, public BeginDragHandler, public DragHandler, public EndDragHandler {
    void OnBeginDrag(const PointerEvent&) override { Note(*this, "begin"); }
    void OnDrag(const PointerEvent& event) override {
        // Just x, in whole pixels.
        heard += Format("{0}.drag({1:0}) ", Object()->Name(), event.now.screen.x);
    }
    void OnEndDrag(const PointerEvent&) override { Note(*this, "end"); }
};
// With a threshold the drag takes the finger from what was pressed, and is grabbed anew when the
// screen turns.
class Pulls : public Drags {
    float DragThreshold() const override { return 10; }
};
class Hovers : public Component, public PointerEnterHandler, public PointerExitHandler {
    void OnPointerEnter(const PointerEvent&) override { Note(*this, "enter"); }
    void OnPointerExit(const PointerEvent&) override { Note(*this, "exit"); }
};

// A board seen by a camera that shows 23.4 units from top to bottom, 100 pixels to each.
class PointersTest : public UiTest {
protected:
    PointersTest() {
        heard.clear();
        camera = SceneObject::Make("camera")->AddComponent<Camera>();
        // Half the height that is seen. The screen is 1080 by 2340, so the world's origin lies at
        // pixel (540, 1170), and x = 2 at pixel 740.
        camera->orthographicSize = 11.7f;
        Frame();
    }
    static std::string Heard() { return std::exchange(heard, ""); }
    Vector2 Pixels(Vector2 world) const { return camera->WorldToScreen(WithZ(world, 0)).XY(); }

    // Adds the parts in the order given, which is also the order of their notes when one event
    // reaches several.
    template <class... Parts>
    static Ref<HitBox> MakeBox(const std::string& name, Vector3 place, Vector2 size, Vector2 offset = {}) {
        auto box = SceneObject::Make(name)->AddComponent<HitBox>();
        box->size = size;
        box->offset = offset;
        box->Object()->SetPosition(place);
        (box->Object()->template AddComponent<Parts>(), ...);
        return box;
    }

    Ref<Camera> camera;
};

TEST_F(PointersTest, TheOlderOfTwoTilesIsPickedAndDoneOnesShieldTheBackdrop) {
    // Around their offsets the lower box reaches from y = -0.6 to 7 and the upper one from 4.2 to
    // 11.8. Both lie under 5.5, where the smaller z of the lower one wins.
    const auto lower = MakeBox<Presses>("lower", {0, 0, -0.0000002f}, {2, 7.6f}, {0, 3.2f});
    const auto upper = MakeBox<Presses>("upper", {0, 4.8f, -0.0000001f}, {2, 7.6f}, {0, 3.2f});
    const auto back = MakeBox<Presses>("back", {0, 0, 5}, {20, 24});
    back->rank = HitRank::Backdrop;
    const auto press = [&](float y) {
        Tap(Pixels({0, y}));
        return Heard();
    };
    EXPECT_EQ(press(5.5f), "lower.down lower.up ");
    // Below both tiles, so just the backdrop is left.
    EXPECT_EQ(press(-5), "back.down back.up ");
    lower->rank = HitRank::Done;
    // Being done puts the lower tile in a later tier, and the tier is compared before z.
    EXPECT_EQ(press(5.5f), "upper.down upper.up ");
    // Its component is off, so it hears nothing; yet it keeps the press.
    lower->GetComponent<Presses>()->SetEnabled(false);
    // At 3 there are the lower tile and the backdrop. The tile is done but still in front, and the
    // press does not fall through to what lies behind.
    EXPECT_EQ(press(3), "");

    // A layer in front wins over any z, and screens over all.
    upper->Object()->AddComponent<SpriteRenderer>()->sortingOrder = -1;
    lower->rank = HitRank::Normal;
    lower->GetComponent<Presses>()->SetEnabled(true);
    // The order of -1 is negated to 1, which comes after the 0 of a tile without a renderer.
    EXPECT_EQ(press(5.5f), "lower.down lower.up ");
    const auto popup = MakeRect("popup", Pixels({0, 5.5f}), {100, 100});
    popup->Object()->AddComponent<Image>();
    // The image has no handler on it or above it, but it is what was hit, so the tiles hear
    // nothing.
    EXPECT_EQ(press(5.5f), "");
    popup->Object()->AddComponent<CanvasGroup>()->blocksRaycasts = false;
    EXPECT_EQ(press(5.5f), "lower.down lower.up ");
}

TEST_F(PointersTest, NotesInOnePlaceGoByTheSmallestStepsOfZ) {
    // Set through SetZ, because the place given to MakeBox is made of floats, which near 100 are
    // some 0.0000076 apart: dozens of these boxes would fall on one value.
    for (int i = 0; i < 5000; ++i) MakeBox(std::to_string(i), {0, 0, 0}, {2, 2})->Object()->SetZ(100 + i * 1e-7);
    const auto all = Pointers::PickAll(Pixels({0.5f, 0.5f}));
    // Must stop the test on failure, since the loop goes by the size of the list.
    ASSERT_EQ(all.size(), 5000u);
    for (std::size_t i = 0; i < all.size(); ++i) ASSERT_EQ(all[i].object->Name(), std::to_string(i));
}

TEST_F(PointersTest, EachEventFindsItsOwnReceiverAtThePress) {
    const auto tile = MakeBox<Clicks, Presses>("tile", {0, 0, 0}, {4, 4});
    const auto picture = MakeBox<Drags>("picture", {0, 0, -1}, {2, 2});
    // The picture is hit, but has no handler for down, up or click, so these go up to the tile,
    // while drags stay with the picture.
    picture->Object()->SetParent(tile->Object());
    const Vector2 middle = Pixels({0, 0});

    Tap(middle);
    EXPECT_EQ(Heard(), "tile.down tile.up tile.click ");
    // A quick swipe that began and ended between two frames.
    Finger(FingerReport::Down, middle);
    Finger(FingerReport::Up, middle + Vector2{150, 0});
    Frames(2);
    // The finger ends at 540 + 150 = 690, off the picture but within the tile, whose edge is at
    // 740. So the tile is still clicked, and the end of the drag comes after the click.
    EXPECT_EQ(Heard(), "tile.down picture.begin picture.drag(690) tile.up tile.click picture.end ");
    // Lifted elsewhere, there is no click; hidden under the finger, nothing comes any more.
    Drag(middle, middle + Vector2{500, 0}, 1);
    Finger(FingerReport::Up, middle + Vector2{500, 0});
    Frame();
    // 1040 lies beyond the tile's edge at 740. The tile still gets its up, for that goes to
    // whoever was pressed.
    EXPECT_EQ(Heard(), "tile.down picture.begin picture.drag(1040) tile.up picture.end ");
    tile->GetComponent<Presses>()->hides = true;
    Finger(FingerReport::Down, middle);
    Frame();
    // Shown again before the release, yet it hears no up: hiding it took it out of the finger's
    // receivers for good.
    tile->Object()->SetActive(true);
    Finger(FingerReport::Up, middle);
    Frame();
    EXPECT_EQ(Heard(), "tile.down ");
}

TEST_F(PointersTest, AListIsGrabbedAnewAfterTheWindowWasTurnedUnderTheFinger) {
    MakeBox<Pulls>("list", {0, 0, 0}, {4, 4});
    const Vector2 middle = Pixels({0, 0});
    Drag(middle, middle + Vector2{0, 50}, 1);
    // 50 pixels are past the threshold of 10. The way is straight up, so x stays at 540.
    EXPECT_EQ(Heard(), "list.begin list.drag(540) ");
    Screen::Pretend(2340, 1080);
    Frame();
    // A finger that has not moved is left alone before the size of the screen is compared, so the
    // turn goes unnoticed until the next movement.
    EXPECT_EQ(Heard(), "");
    Finger(FingerReport::Move, {800, 500});
    Frame();
    // The jump from 540 to 800 comes from the turn, so it is not passed on as a drag. The next
    // movement is an ordinary one again.
    EXPECT_EQ(Heard(), "list.end list.begin ");
    Finger(FingerReport::Move, {810, 500});
    Frame();
    EXPECT_EQ(Heard(), "list.drag(810) ");
}

TEST_F(PointersTest, ADoubleTapDoesNotClickWhatItsFirstTapBrings) {
    class Opens : public Component, public PointerClickHandler {
    public:
        std::function<void()> open;
        void OnPointerClick(const PointerEvent&) override { open(); }
    };
    const auto make = [&](const char* name, Vector2 middle, Vector2 size) {
        const auto object = MakeRect(name, middle, size)->Object();
        object->AddComponent<Image>();
        object->AddComponent<Clicks>();
        return object;
    };
    // Covers the whole view, behind every element, and lies on no canvas.
    MakeBox<Clicks>("lamp", {0, 0, 0}, {20, 24});
    // The two meet at x = 550, so taps at 540 and 560 are 20 pixels apart but on different
    // buttons.
    const auto button = make("button", {500, 500}, {100, 100}), neighbour = make("neighbour", {600, 500}, {100, 100});
    const auto popup = make("popup", {540, 1000}, {1080, 2000});
    const auto opens = button->AddComponent<Opens>();
    // Down and up are heard even where the click is refused, which shows that the second tap did
    // reach the popup.
    popup->AddComponent<Presses>();
    const auto nothing = [] {};
    const auto open = [&] { popup->SetActive(true); };
    const auto leave = [&] { button->SetActive(false); };
    // Hiding the button makes the pointers forget that it was the one clicked, so when it comes
    // back it counts as new.
    const auto comeAnew = [&] {
        button->SetActive(false);
        button->SetActive(true);
    };
    const Vector2 place{540, 500};
    // A click is refused within 0.3 seconds and a tenth of the shorter side, here 108 pixels, of
    // the last one. The shaken finger is off by 40 both ways, about 57 pixels, and is refused; at
    // y = 900 it is 400 away and clicks. A wait of 10 frames is within the time, 20 are past it.
    // The neighbour clicks while the first button still lies there, but not once that has gone.
    const struct {
        const char* name;
        std::function<void()> first;
        int frames;  // between the taps
        Vector2 second;
        std::string heard;
    } cases[] = {
        {"the same button", nothing, 0, place, "button.click "},
        {"its neighbour", nothing, 0, {560, 500}, "neighbour.click "},
        {"a popup over it", open, 10, place, "popup.down popup.up "},
        {"the popup, with a finger that shook", open, 10, {580, 540}, "popup.down popup.up "},
        {"the popup elsewhere", open, 10, {540, 900}, "popup.down popup.up popup.click "},
        {"the popup later", open, 20, place, "popup.down popup.up popup.click "},
        {"a button beside the one that went", leave, 10, {560, 500}, ""},
        {"a lamp behind it", leave, 10, place, "lamp.click "},
        {"the same button, which may ask something else now", comeAnew, 10, place, ""},
    };
    for (const auto& [name, first, frames, second, expected] : cases) {
        SCOPED_TRACE(name);
        popup->SetActive(false);
        button->SetActive(true);
        opens->open = first;
        // Long enough for the last tap of the case before to be forgotten, or the first tap here
        // could be refused.
        Frames(60);
        Tap(place);
        EXPECT_EQ(Heard(), "button.click ");
        Frames(frames);
        Tap(second);
        EXPECT_EQ(Heard(), expected);
    }
}

TEST_F(PointersTest, HoverGoesOnUnderAStillFinger) {
    const auto tile = MakeBox<Hovers>("tile", {0, 0, 0}, {2, 2});
    const auto body = MakeBox<Hovers>("body", {0, 2, 0}, {2, 2});
    body->Object()->SetParent(tile->Object());
    // The tile reaches up to y = 1 and the body from there to 3, so the finger starts on the tile.
    Finger(FingerReport::Down, Pixels({0, 0.5f}));
    Frame();
    EXPECT_EQ(Heard(), "tile.enter ");
    // No new report of the finger: it is held, so each frame looks again at what lies under it,
    // now y = 1.5 and so the body.
    camera->Object()->SetPosition(Vector2{0, 1});
    Frame();
    EXPECT_EQ(Heard(), "body.enter ");  // no exit from the tile: the body is part of it
    camera->Object()->SetPosition(Vector2{0, 3});
    Frame();
    // At 3.5 the finger is above both. Those left are told from the inner one outwards.
    EXPECT_EQ(Heard(), "body.exit tile.exit ");
}

TEST_F(PointersTest, SecondFingerAndInputLock) {
    MakeBox<Presses>("left", {-2, 0, 0}, {2, 2});
    MakeBox<Presses, Clicks>("right", {2, 0, 0}, {2, 2});
    Finger(FingerReport::Down, Pixels({-2, 0}), 1);
    Finger(FingerReport::Down, Pixels({2, 0}), 2);
    Frame();
    Finger(FingerReport::Up, Pixels({2, 0}), 2);
    Frame();
    // Finger 1 stays down all the while, so each finger must keep its own receivers.
    EXPECT_EQ(Heard(), "left.down right.down right.up right.click ");
    Pointers::SetEnabled(false);
    Finger(FingerReport::Down, Pixels({2, 0}), 2);
    Frame();
    // The lock ends the finger that was held, with an up and no click, and drops the new press on
    // the right.
    EXPECT_EQ(Heard(), "left.up ");
    Pointers::SetEnabled(true);
    Finger(FingerReport::Up, Pixels({2, 0}), 2);
    Frames(2);
    // Both fingers went down before the lock was lifted and are no longer held, so lifting one
    // reaches nobody.
    EXPECT_EQ(Heard(), "");
}

TEST_F(PointersTest, DataBindsButtonsAndTriggers) {
    class Listener : public Component {
    public:
        void OnPlay(int song) { heard += Format("play {0} ", song); }
        void OnTouch(const PointerEvent& event) { heard += Format("touch {0:0} ", event.press.world.x); }
        static void Describe(TypeBuilder<Listener>& t) {
            t.Base<Component>();
            // The names by which the data below finds these methods.
            t.Operations<&Listener::OnPlay, &Listener::OnTouch>();
        }
    };
    const auto listener = SceneObject::Make("listener")->AddComponent<Listener>();
    const auto rect = MakeRect("button", {200, 200}, {100, 100});
    rect->Object()->AddComponent<Image>();
    const auto button = rect->Object()->AddComponent<Button>();
    // The target may be the component or its object, and a number may also come as text: "8"
    // arrives as 8.
    button->onClick = {{listener, "OnPlay", 7, {}}, {listener->Object(), "OnPlay", "8", {}}};
    button->OnClick.Add(listener, [] { heard += "code "; });
    const auto trigger = rect->Object()->AddComponent<EventTrigger>();
    trigger->triggers = {{PointerEventKind::Down, {{listener, "OnTouch", {}, {}}}}};
    Tap({200, 200});
    // The press comes first, with 200 for x since pixels are world units on this canvas. At the
    // click, calls bound in data run before those added in code.
    EXPECT_EQ(Heard(), "touch 200 play 7 play 8 code ");
    button->interactable = false;
    Tap({200, 200});
    // A button that is off stops its own click; the trigger beside it still hears the press.
    EXPECT_EQ(Heard(), "touch 200 ");
}

}  // namespace
}  // namespace engine
