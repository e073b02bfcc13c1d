/*
 * Turns calls on the handles Tween and Sequence into changes of the TweenState behind them, and
 * begins and kills tweens. Options and controls first ask State(), which gives null once the tween
 * has ended, so late calls fall through. BeginTween takes a state from TweenState::Make and fills
 * it; from then on StepAll moves it. A sequence uses the same kind of state and takes over the
 * tweens put into it.
 */
#include "engine/motion/Tween.h"

#include "engine/base/Log.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/TweenState.h"

namespace engine {

Tween::Tween(TweenState& state) : state(&state), number(state.number) {}

// States are used again, so the pointer alone proves nothing. The number differs for each use and
// is 0 after the end, which makes old handles miss.
TweenState* Tween::State() const { return state && state->number == number ? state : nullptr; }

// --- options

const Tween& Tween::With(Ease ease, float shape) const {
    if (auto* s = State()) {
        s->ease = ease;
        s->easeShape = shape;
        // A curve would win over the ease in Shaped, so an earlier one has to go.
        s->curve = nullptr;
    }
    return *this;
}

const Tween& Tween::With(Curve curve) const {
    if (auto* s = State()) s->curve = std::make_shared<Curve>(std::move(curve));
    return *this;
}

const Tween& Tween::Delay(float seconds) const {
    if (auto* s = State()) s->delay = std::max(seconds, 0.0f);
    return *this;
}

const Tween& Tween::Loop(int times, Loops how) const {
    auto* s = State();
    if (!s) return *this;
    // A sequence is let through, as its duration may still be 0 here and grow with the parts added
    // later.
    if (times < 0 && s->duration <= 0 && !s->isSequence) times = 1;  // what takes no time would never let go
    s->loops = times == 0 ? 1 : times;
    s->loopKind = how;
    return *this;
}

const Tween& Tween::From(const TweenNumbers& start) const {
    auto* s = State();
    if (!s) return *this;
    s->from = start;
    s->hasFrom = true;
    // A tween with a step handler has no `how`; its new start shows only when it is stepped.
    if (s->how && s->target) s->how->set(*s->target, start);
    return *this;
}

const Tween& Tween::Relative() const {
    if (auto* s = State()) s->isRelative = true;
    return *this;
}

const Tween& Tween::InRealTime() const {
    if (auto* s = State()) s->inRealTime = true;
    return *this;
}

const Tween& Tween::OwnedBy(const Ref<Tracked>& owner) const {
    if (auto* s = State()) s->owner = owner;
    return *this;
}

const Tween& Tween::Named(std::string id) const {
    if (auto* s = State()) s->id = std::move(id);
    return *this;
}

const Tween& Tween::Kept() const {
    if (auto* s = State()) s->isKept = true;
    return *this;
}

const Tween& Tween::SetOnStep(Handler<void()> handler) const {
    if (auto* s = State()) s->onStep = std::move(handler);
    return *this;
}
const Tween& Tween::SetOnComplete(Handler<void()> handler) const {
    if (auto* s = State()) s->onComplete = std::move(handler);
    return *this;
}
const Tween& Tween::SetOnKill(Handler<void()> handler) const {
    if (auto* s = State()) s->onKill = std::move(handler);
    return *this;
}

// --- at any time

const Tween& Tween::Pause() const {
    // Whoever waits for this tween with co_await goes on now, as that wait only asks IsPlaying.
    if (auto* s = State()) s->isPlaying = false;
    return *this;
}
const Tween& Tween::Play() const {
    if (auto* s = State(); s && !s->isPlaying) s->GoOn(!s->isBackwards);
    return *this;
}
const Tween& Tween::PlayForwards() const {
    if (auto* s = State()) s->GoOn(true);
    return *this;
}
const Tween& Tween::PlayBackwards() const {
    if (auto* s = State()) s->GoOn(false);
    return *this;
}
const Tween& Tween::Restart() const {
    if (auto* s = State()) {
        // Rewind comes first: at the end of its way GoOn(true) would return without doing
        // anything.
        s->Rewind();
        s->GoOn(true);
    }
    return *this;
}

void Tween::Complete() const {
    if (auto* s = State()) s->Complete();
}
void Tween::Kill(bool complete) const {
    if (complete) Complete();
    // Asks for the state again, because Complete may have ended the tween already; OnKill then
    // isn't run a second time.
    if (auto* s = State()) s->Finish();
}

bool Tween::IsPlaying() const { return State() && state->isPlaying; }
bool Tween::IsComplete() const { return State() && state->isComplete; }

// --- beginning and ending

Tween BeginTween(const Ref<Tracked>& object, const TweenTarget& target, const TweenNumbers& to, float seconds) {
    if (!object) ThrowDeadReference("what a tween moves", false);
    auto& state = TweenState::Make(object, object);
    state.how = &target;
    state.to = to;
    state.duration = std::max(seconds, 0.0f);
    return state.Handle();
}

Tween BeginTween(Handler<void(double)> step, double from, double to, float seconds) {
    // The owner is read before the handler is moved away. It serves as target too, so KillTweens
    // finds the tween by it.
    auto& state = TweenState::Make(step.Owner(), step.Owner());
    state.step = std::move(step);
    state.from = from;
    state.to = to;
    state.hasFrom = true;
    state.duration = std::max(seconds, 0.0f);
    return state.Handle();
}

namespace {

template <class Test>
void KillIf(bool complete, Test test) {
    // Running() gives a copy, since the handlers run by Kill may begin tweens and so change the
    // list. The number is tested again because an earlier kill may have ended a later entry.
    for (auto* state : TweenState::Running())
        if (state->number != 0 && test(*state)) state->Handle().Kill(complete);
}

// A component that places its object, as rectangles do, is one with it: whoever ends the motion of one means both.
Ref<Tracked> Moved(const Ref<Tracked>& target) {
    const auto component = target.As<Component>();
    const bool places = component && component->ComponentType().overriddenHooks & Component::Places;
    return places ? Ref<Tracked>(component->Object()) : target;
}

}  // namespace

void KillTweens(const Ref<Tracked>& target, bool complete) {
    // Both sides go through Moved, so a tween of the rectangle is found by its object, and the
    // other way round.
    const auto moved = Moved(target);
    KillIf(complete, [&](const TweenState& state) { return Moved(state.target) == moved; });
}
void KillTweens(std::string_view id, bool complete) {
    // Tweens without a name have an empty id, so an empty one must match nothing.
    KillIf(complete, [&](const TweenState& state) { return !id.empty() && state.id == id; });
}
void KillAllTweens(const Ref<SceneObject>& object, bool complete) {
    KillIf(complete, [&](const TweenState& state) {
        if (state.target == Ref<Tracked>(object)) return true;
        const auto component = state.target.As<Component>();
        return component && component->Object() == object;
    });
}

// --- Sequence

Sequence::Sequence(const Ref<Tracked>& owner) : Tween(TweenState::Make(owner, owner)) { state->isSequence = true; }

const Sequence& Sequence::Put(double at, const Tween& tween) const {
    auto* whole = State();
    auto* part = tween.State();
    if (!whole || !part || part == whole) return *this;
    // Has to come before Total() below, which is infinite for endless loops and would make the
    // whole sequence so.
    if (part->loops < 0) {
        Log::Warning("a part of a sequence has no end: it plays once");
        part->loops = 1;
    }
    part->isPart = true;
    // The length is taken now: a delay of 0.2 and two passes of 0.5 give 1.2. Options changed
    // later don't move the parts behind it.
    whole->Add({.start = at, .length = part->Total(), .tween = part});
    return *this;
}
const Sequence& Sequence::Append(const Tween& tween) const { return Put(State() ? state->duration : 0, tween); }
// Wait doesn't touch lastStart: after Append(a).Wait(0.5), a joined tween starts together with a,
// not after the pause.
const Sequence& Sequence::Join(const Tween& tween) const { return Put(State() ? state->lastStart : 0, tween); }
const Sequence& Sequence::Insert(float at, const Tween& tween) const { return Put(at, tween); }

const Sequence& Sequence::Wait(float seconds) const {
    if (auto* whole = State()) whole->duration += seconds;
    return *this;
}

const Sequence& Sequence::AddCall(float at, Handler<void()> call) const {
    if (auto* whole = State()) whole->Add({.start = at < 0 ? whole->duration : at, .call = std::move(call)});
    return *this;
}

float Sequence::Length() const { return State() ? static_cast<float>(state->duration) : 0; }

}  // namespace engine
