// A piece of the screen with several looks: locked or open, chosen or not. Each look is a state with a name, and for
// each of them the file says what other components and objects are like:
//
//     { "is": "VisualState", "stateNames": ["Locked", "Open"], "transitionData": { "time": 0.2 }, "listValue": [
//         { "target": "@lock", "property": "active", "stateValues": [true, false] },
//         { "target": "@title:Label", "property": "color", "stateValues": ["#BFD3CF", "#FFF4DF"] },
//         { "target": "@cover", "property": "sprite", "stateValues": ["ui/card_locked", "ui/card"] } ] }
//
//     card->SetState("Open");
//
// With a transition, numbers and colours go over into each other. What is switched on in one of the two states is on
// until the end; texts, pictures and the like change half way. While a transition runs, other states wait for nobody:
// who asks for one is not heard, except by SetStateWithoutTransition.
#pragma once
#include "engine/data/Json.h"
#include "engine/motion/BoundField.h"
#include "ui/navigation/Room.h"

namespace navigation {

// Components that want to hear of a change, at every step of it.
class IVisualStateListener {
public:
    virtual ~IVisualStateListener() = default;
    virtual void OnVSChange() = 0;
};

struct TransitionData {
    Curve curve = Curve::EaseInOut(0, 0, 1, 1);
    float time = 0;  // seconds; 0: at once

    static void Describe(TypeBuilder<TransitionData>& t);
};

// One property and what it is like in each state.
class VSValue {
public:
    Ref<Tracked> target;
    std::string property;
    std::vector<Json> stateValues;
    Curve curve;  // its own way from one state to the next

    // A share of the way; what cannot be found is left alone.
    void SetToState(int from, int to, float share);

    static void Describe(TypeBuilder<VSValue>& t);

private:
    struct Look {
        Value value;
        TweenNumbers numbers;
    };
    void Bind();

    std::optional<Ref<Tracked>> boundTo;  // a copy finds its own
    BoundField field;
    std::vector<Look> looks;
};

class VisualState : public Component {
public:
    TransitionData transitionData;
    std::vector<std::string> stateNames;
    std::vector<VSValue> listValue;
    std::vector<Ref<Component>> listeners;
    Event<> OnBeforeChange;
    Event<> OnAfterChange;

    int state() const { return _state; }
    int nStates() const { return static_cast<int>(stateNames.size()); }
    std::string stateName() const;

    // Nothing happens when it is in that state already, unless forced. An index outside is taken as the nearest one, an
    // unknown name as no call at all.
    void SetState(int stateIndex, bool force = false);
    void SetState(const std::string& name);
    void SetStateWithoutTransition(int stateIndex);
    // Any place between the states: 1.25 is a quarter of the way from the second to the third.
    void SetState2(float value);
    void RefreshState();

    // By hand from one state to its neighbour; a delta of 1 is a whole one.
    void BeginDrag();
    void OnDrag(float delta);
    // It goes on, or back where it has not come far enough. Answers whether it turned against the sign.
    bool OnEndDrag(int sign);

    // A transition in single steps: between which states, one step at a share of the way, and the rest by itself, on
    // (a positive sign) or back.
    void setTargetState(int oldState, int newState);
    void UpdateTween(float amount) { Step(amount); }
    void tweenToComplete(float amount, int sign);
    bool isTweenToEnd() const { return isGoingOn; }

    bool isTweening = false;

    void OnCreate() override;
    static void Describe(TypeBuilder<VisualState>& t);

private:
    int Clamped(int index) const { return std::max(std::min(index, nStates() - 1), 0); }
    void Show(int from, int to, float share);
    void Run(float from, bool isForward);  // from a share of the way to targetState
    void Step(double progress);
    void Arrive(bool isForward);
    void End(bool isForward);

    int _state = 0;
    int _oldState = 0;
    int targetState = 0;
    float curAmount = 0;  // of a drag, in states
    bool isGoingOn = true;
    Tween transition;
};

}  // namespace navigation
