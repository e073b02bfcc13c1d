/*
 * Drives a card with three states, whose label size goes 10, 20, 40 and whose lock is on only in
 * the first, through jumps, timed transitions, single steps and drags. The fixture counts
 * OnAfterChange in changed, and the listener notes each step and the state it saw. The tests move
 * time on with app.Step and RunSeconds, so a wait must cover what is left of a transition.
 */
#include "ui/navigation/visualstate/VisualState.h"

#include "engine/testing/TestApp.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace navigation {
namespace {

class Listener : public Component, public IVisualStateListener {
public:
    int changes = 0;
    int seen = -1;  // the state at the last of them
    void OnVSChange() override {
        ++changes;
        seen = GetComponent<VisualState>()->state();
    }
    static void Describe(TypeBuilder<Listener>& t) { t.Base<Component>(); }
};
REGISTER_COMPONENT(Listener);

class VisualStateTest : public testing::Test {
protected:
    VisualStateTest() {
        const auto object = SceneObject::Make("Card");
        // Kept inactive until states and properties are there, so that OnCreate shows the first
        // state with all of them in place.
        object->SetActive(false);
        label = SceneObject::Make("Title", object)->AddComponent<Label>();
        lock = SceneObject::Make("Lock", object);
        listener = object->AddComponent<Listener>();
        look = object->AddComponent<VisualState>();
        look->stateNames = {"Locked", "Open", "Done"};
        look->listeners = {listener};
        look->OnAfterChange.Add(app.Owner(), [this] { ++changed; });
        Property(label, "fontSize", {10, 20, 40});
        Property(lock, "active", {true, false, false});
        object->SetActive(true);
    }
    void Property(const Ref<Tracked>& target, const std::string& name, std::vector<Json> values) {
        VSValue value;
        value.target = target;
        value.property = name;
        value.stateValues = std::move(values);
        look->listValue.push_back(value);
    }

    TestApp app;
    Ref<Label> label;
    Ref<SceneObject> lock;
    Ref<Listener> listener;
    Ref<VisualState> look;
    int changed = 0;
};

TEST_F(VisualStateTest, TakesOnWhatTheFileSaysOfAState) {
    EXPECT_EQ(label->fontSize, 10) << "from the beginning";
    Property(label->Object(), "color", {"#FF0000", "red", "#00FF0080"});
    // Stands after color in the list and is set after it, so red ends with an alpha of 0.5.
    Property(label, "color.a", {1, 0.5, 0.25});
    Property(label, "m_Text", {"no", "yes", "done"});
    Property(label, "m_FontData.m_FontStyle", {"Normal", "Bold", "Normal"});
    Property(label, "nothing", {1, 2, 3});
    // The bad value belongs to state 1, so its warning comes with SetState("Open") and not before.
    Property(label, "lineSpacing", {1, "much", 2});
    LogLines lines;
    look->SetState("Open");
    look->SetState("Unknown");
    // It is in state 1 already and the unknown name was ignored, so changed stays at 1.
    look->SetState(1);
    EXPECT_EQ(changed, 1);
    EXPECT_EQ(look->stateName(), "Open");
    EXPECT_EQ(label->color, Color::Red.WithAlpha(0.5f));
    EXPECT_TRUE(label->Text() == "yes" && label->fontStyle == FontStyle::Bold && !lock->IsActive());
    EXPECT_EQ(lines.Count("Property not implement :: nothing target: Card/Title"), 1);
    EXPECT_EQ(lines.Count("lineSpacing cannot be"), 1);

    look->SetState(1, true);
    EXPECT_EQ(changed, 2);
    for (const auto& [asked, given] : {std::pair(99, 2), std::pair(-3, 0)}) {
        look->SetState(asked);
        EXPECT_EQ(look->state(), given);
    }
    look->SetState2(1.25f);
    // A quarter of the way from 20 to 40.
    EXPECT_EQ(label->fontSize, 25);
    look->SetState2(5);
    EXPECT_EQ(label->fontSize, 40);

    const auto copy = Instantiate(look);
    copy->SetState(0);
    // The copy has bound to the label under itself; the first one still shows the 40 from
    // SetState2.
    EXPECT_TRUE(label->fontSize == 40 && copy->Object()->GetInChildren<Label>()->fontSize == 10);

    look->stateNames.clear();
    // Without names each index is taken as 0.
    look->SetState(1);
    look->SetState2(1);
    EXPECT_EQ(look->state(), 0);
}

TEST_F(VisualStateTest, GoesOverFromOneStateToTheNext) {
    look->transitionData = {.curve = Curve::Linear(0, 0, 1, 1), .time = 0.3f};
    look->SetState(2);
    look->SetState(1);  // not heard
    app.Step(0.1);
    // Raises OnBeforeChange but starts no second tween.
    look->RefreshState();  // on its way already
    app.Step(0.1);
    EXPECT_GT(label->fontSize, 10);
    EXPECT_LT(label->fontSize, 40);
    EXPECT_TRUE(lock->IsActive()) << "until the end";
    // The tween must reach its end on an inactive object too.
    look->Object()->SetActive(false);
    app.RunSeconds(0.3);
    EXPECT_TRUE(label->fontSize == 40 && !lock->IsActive() && look->state() == 2 && changed == 1);
    EXPECT_GT(listener->changes, 2);

    look->SetState(0);
    app.Step(0.1);
    look->SetStateWithoutTransition(1);
    app.RunSeconds(0.5);
    // The tween that was cut short never raises OnAfterChange, so changed grows by one only.
    EXPECT_TRUE(label->fontSize == 20 && look->state() == 1 && changed == 2);

    // Ends at 0, where the old state's 20 would be shown; 40 proves that the curve is not asked.
    look->transitionData.curve = Curve::Linear(0, 0, 1, 0);  // there and back
    look->SetStateWithoutTransition(2);
    EXPECT_EQ(label->fontSize, 40);
    EXPECT_EQ(listener->seen, 2);
}

TEST_F(VisualStateTest, ATransitionIsMadeInSingleSteps) {
    look->transitionData = {.curve = Curve::Linear(0, 0, 1, 1), .time = 0.3f};
    for (const int sign : {1, -1}) {
        look->setTargetState(0, 2);
        look->UpdateTween(0.5f);
        EXPECT_EQ(label->fontSize, 25);
        look->tweenToComplete(0.5f, sign);
        EXPECT_EQ(look->isTweenToEnd(), sign > 0);
        // Half of the 0.3 seconds is left, so 0.2 is enough either way.
        app.RunSeconds(0.2);
        EXPECT_EQ(look->state(), sign > 0 ? 2 : 0);
    }
}

TEST_F(VisualStateTest, IsDraggedToItsNeighbour) {
    look->transitionData = {.curve = Curve::Linear(0, 0, 1, 1), .time = 0.3f};
    struct Drag {
        float way;
        int sign;
        int state;
        bool answer;
    };
    // From state 0: 0.95 passes 0.9 and goes on; 0.5 turns against either sign; 0.05 falls back as
    // asked; 9 is held at 2, the last state.
    for (const auto& [way, sign, state, answer] :
         {Drag{0.95f, 1, 1, false}, Drag{0.5f, 1, 0, true}, Drag{0.05f, -1, 0, false}, Drag{0.5f, -1, 1, true},
          Drag{9, 1, 2, false}}) {
        look->SetStateWithoutTransition(0);
        look->BeginDrag();
        look->OnDrag(way);
        if (way == 0.5f) EXPECT_EQ(label->fontSize, 15);
        EXPECT_EQ(look->OnEndDrag(sign), answer) << way;
        app.RunSeconds(0.5);
        EXPECT_EQ(look->state(), state) << way;
        // Shifting 10 by the state gives 10, 20 and 40, the sizes of the label.
        EXPECT_EQ(label->fontSize, 10 << state) << way;
    }
}

}  // namespace
}  // namespace navigation
