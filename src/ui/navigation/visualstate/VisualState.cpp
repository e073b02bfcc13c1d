/*
 * Blends properties of other objects between named states and tells listeners of each step.
 * SetState fixes the two ends, _oldState and targetState; Run then arrives at once or starts a
 * tween that goes through Step to Show, where each VSValue sets its field. Both ways finish in
 * End, which settles _state and raises OnAfterChange. Dragging and single steps set the same two
 * ends by hand and join at tweenToComplete. While isTweening holds, SetState and drags are turned
 * away.
 */
#include "ui/navigation/visualstate/VisualState.h"

#include "app/LogV2.h"
#include "engine/scene/Binding.h"

namespace navigation {

REGISTER_COMPONENT(VisualState);

void TransitionData::Describe(TypeBuilder<TransitionData>& t) {
    t.Fields<&TransitionData::curve, &TransitionData::time>();
}

void VSValue::Describe(TypeBuilder<VSValue>& t) {
    using V = VSValue;
    t.Fields<&V::target, &V::property, &V::stateValues, &V::curve>();
}

void VisualState::Describe(TypeBuilder<VisualState>& t) {
    using V = VisualState;
    t.Base<Component>();
    t.Fields<&V::transitionData, &V::stateNames, &V::listValue, &V::listeners, &V::_state>();
    t.Operations<&V::SetStateWithoutTransition, static_cast<void (V::*)(const std::string&)>(&V::SetState)>();
}

// ---- properties

namespace {

// Older looks have other names for some fields.
std::string PresentName(const std::string& path) {
    static const Dictionary<std::string, std::string> names{
        {"m_IsActive", "active"},
        {"m_Color.rgba", "color"},
        {"m_BackGroundColor", "backgroundColor"},
        {"orthographic size", "orthographicSize"},
        {"m_NormalizedViewPortRect", "rect"},
        {"m_FontData.m_FontStyle", "fontStyle"},
        {"m_FontData.m_FontSize", "fontSize"},
        {"m_FontData.m_LineSpacing", "lineSpacing"},
        {"m_FontData.m_Alignment", "alignment"},
        {"m_FontData.m_RichText", "richText"},
    };
    if (const auto* name = names.Find(path)) return *name;
    if (!path.starts_with("m_") || path.size() < 3) return path;
    auto name = path.substr(2);
    name[0] = static_cast<char>(std::tolower(static_cast<unsigned char>(name[0])));
    return name;
}

}  // namespace

void VSValue::Bind() {
    // Noted before the search, so that a property that is not found is reported once per target
    // and not at each step.
    boundTo = target;
    looks.clear();
    field = BoundField::Find(target, property);
    if (!field) field = BoundField::Find(target, PresentName(property));
    if (!field) {
        const auto object = target.As<SceneObject>();
        const auto component = target.As<Component>();
        const auto name = object ? object->Path() : component ? component->Object()->Path() : "none";
        app::LogV2::LogWarning("Property not implement :: " + property + " target: " + name);
        return;
    }
    looks.resize(stateValues.size());
}

void VSValue::SetToState(int from, int to, float share) {
    if (boundTo != target) Bind();
    // A look is read when it is first shown: it may have a picture that few players see.
    const auto read = [this](int state) -> const Look* {
        // No looks means that the property was not found or had a bad value; a state past the end
        // of stateValues leaves the field as it is.
        if (!field || state >= static_cast<int>(looks.size())) return nullptr;
        Look& look = looks[static_cast<std::size_t>(state)];
        const Json& text = stateValues[static_cast<std::size_t>(state)];
        if (field.Part() >= 0) {
            look.numbers = text.Number();
        } else if (!look.value) {
            const auto value = ReadConstant(text, field.Type());
            if (!value) {
                app::LogV2::LogWarning(property + " cannot be " + text.Write());
                // One bad value puts the property out of use for all states, but only once its
                // state is shown; until then the others work.
                looks.clear();
                return nullptr;
            }
            look.value = *value;
            if (field.Parts() > 0) look.numbers = field.NumbersOf(look.value);
        }
        return &look;
    };
    const auto *before = read(from), *after = read(to);
    if (!before || !after) return;
    if (!curve.Empty()) share = curve.At(share);

    const auto kind = field.Type().kind;
    if (field.Parts() == 0 || kind == Kind::Enum) return field.Set((share < 0.5f ? before : after)->value);
    // Starting from the field's present numbers keeps the parts that are not written: color.a
    // changes the alpha and leaves the rest.
    auto now = field.Numbers();
    const int part = field.Part();
    for (int i = std::max(part, 0); i < (part >= 0 ? part + 1 : field.Parts()); ++i) {
        const int own = part >= 0 ? 0 : i;
        now.at[i] = before->numbers.at[own] * (1 - share) + after->numbers.at[own] * share;
    }
    // From true to false, a share of 0.9 gives 0.1, which is above 0 and so still on.
    if (kind == Kind::Bool) now.at[0] = now.at[0] > 0;
    field.SetNumbers(now);
}

// ---- changes

// What the file says of its first state holds, whatever else stands there.
void VisualState::OnCreate() {
    if (isTweening) return;
    _oldState = targetState = _state;
    Show(_state, _state, 1);
}

std::string VisualState::stateName() const {
    return _state < nStates() ? stateNames[static_cast<std::size_t>(_state)] : std::string();
}

void VisualState::SetState(const std::string& name) {
    const auto found = std::ranges::find(stateNames, name);
    if (found != stateNames.end()) SetState(static_cast<int>(found - stateNames.begin()));
}

void VisualState::SetState(int stateIndex, bool force) {
    if ((stateIndex == _state && !force) || isTweening) return;
    targetState = Clamped(stateIndex);
    // From here on state() gives the new state, though the way there has just begun; _oldState
    // holds where it started.
    _oldState = std::exchange(_state, targetState);
    RefreshState();
}

void VisualState::RefreshState() {
    OnBeforeChange.Raise();
    if (!isTweening) Run(0, true);
}

void VisualState::SetStateWithoutTransition(int stateIndex) {
    // A tween left running would go on showing its own two states over this one.
    transition.Kill();
    targetState = Clamped(stateIndex);
    Arrive(true);
}

void VisualState::SetState2(float value) {
    // With three states Clamped(3) is 2, so 5 becomes 2: below and its neighbour are then both 2
    // and the share is 0. _state is not touched.
    const float place = std::clamp(value, 0.0f, static_cast<float>(Clamped(nStates())));
    const int below = static_cast<int>(place);
    Show(below, Clamped(below + 1), place - static_cast<float>(below));
    OnAfterChange.Raise();
}

void VisualState::Show(int from, int to, float share) {
    for (auto& property : listValue) Guarded([&] { property.SetToState(from, to, share); });
    // Goes through a copy, since a listener may change the list while it is called.
    for (const auto& listener : std::vector(listeners))
        if (const auto hears = listener.As<IVisualStateListener>()) Guarded([&] { hears->OnVSChange(); });
}

// ---- transitions

void VisualState::Run(float from, bool isForward) {
    isGoingOn = isForward;
    if (transitionData.time <= 0 || transitionData.curve.Empty()) return Arrive(isForward);
    const float to = isForward ? 1 : 0;
    isTweening = true;
    // Only the rest of the way takes time: with 0.3 seconds, going on from 0.5 takes 0.15. The
    // tween is linear because Step applies the curve; easing here would bend the way twice.
    transition = TweenValue(this, from, to, transitionData.time * std::abs(to - from), &VisualState::Step)
                     .With(Ease::Linear)
                     .OnComplete(this, [this, isForward] { End(isForward); });
}

void VisualState::Step(double progress) {
    const auto& curve = transitionData.curve;
    const auto share = static_cast<float>(progress);
    Show(_oldState, targetState, curve.Empty() ? share : curve.At(share));
}

// Where no curve has a say.
void VisualState::Arrive(bool isForward) {
    _state = isForward ? targetState : _oldState;  // before the listeners ask for it
    // Shows the state itself and not the end of the curve, which may lie elsewhere than at 1.
    Show(_state, _state, 1);
    End(isForward);
}

void VisualState::End(bool isForward) {
    // Cleared before the event, so that a handler may ask for the next state.
    isTweening = false;
    _state = _oldState = isForward ? targetState : _oldState;
    OnAfterChange.Raise();
}

// ---- by hand

void VisualState::setTargetState(int oldState, int newState) {
    _oldState = Clamped(oldState);
    targetState = Clamped(newState);
    isGoingOn = true;
}

void VisualState::tweenToComplete(float amount, int sign) {
    transition.Kill();
    OnBeforeChange.Raise();
    Run(Clamp01(amount), sign > 0);
}

void VisualState::BeginDrag() {
    if (!isTweening) curAmount = static_cast<float>(_state);
}

void VisualState::OnDrag(float delta) {
    if (isTweening || nStates() < 2) return;
    curAmount = std::clamp(curAmount + delta, 0.0f, static_cast<float>(nStates() - 1));
    // At 1.25 the ends are 1 and 2 and the share is 0.25. At 2, the last of three states, they
    // stay 1 and 2 with a share of 1; without the limit the target would be 3, which does not
    // exist.
    _oldState = std::min(static_cast<int>(curAmount), nStates() - 2);
    targetState = _oldState + 1;
    Step(curAmount - static_cast<float>(_oldState));
}

bool VisualState::OnEndDrag(int sign) {
    if (isTweening || nStates() < 2) return false;
    const float share = curAmount - static_cast<float>(_oldState);
    // Forward needs nine tenths of the way; backward, more than one tenth left is enough to spring
    // forward again. At 0.5 both signs turn round, and the answer is true.
    const bool goesOn = sign > 0 ? share >= 0.9f : share > 0.1f;
    tweenToComplete(share, goesOn ? 1 : -1);
    return goesOn != (sign > 0);
}

}  // namespace navigation
