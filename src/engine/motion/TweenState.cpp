/*
 * Keeps the states of all tweens and moves them on. StepAll takes each running state through
 * Advance to GoTo, which turns the time played into a pass and a share of it; Apply then sets a
 * value, or GoToPass and WalkParts move the parts of a sequence. Handlers may kill or begin tweens
 * at nearly every step, so the code compares numbers after calling them. Ended states stay in
 * place until the end of StepAll, which frees them for the next Make.
 */
#include "engine/motion/TweenState.h"

#include <cmath>
#include <deque>

#include "engine/base/Guard.h"
#include "engine/base/Time.h"

namespace engine {

namespace {

// Sums of frame times are off by less; without it, half of all tweens would end a frame late.
constexpr double Tolerance = 1e-6;

struct Pool {
    // A deque, because growing at its end leaves the addresses of the states as they are, and
    // handles hold these.
    std::deque<TweenState> all;
    std::vector<TweenState*> free;
    // May hold null, for tweens that became parts, and ended states, until StepAll sweeps.
    std::vector<TweenState*> running;
    std::uint64_t last = 0;
};

Pool& Tweens() {
    static auto& pool = *new Pool;
    return pool;
}

void Run(const Handler<void()>& handler) {
    if (handler) Guarded([&] { handler(); });
}

}  // namespace

std::vector<TweenState*> TweenState::Running() {
    std::vector<TweenState*> running;
    for (auto* state : Tweens().running)
        if (state && state->number != 0) running.push_back(state);
    return running;
}

TweenState& TweenState::Make(const Ref<Tracked>& owner, const Ref<Tracked>& target) {
    auto& pool = Tweens();
    if (pool.free.empty()) pool.free.push_back(&pool.all.emplace_back());
    auto& state = *pool.free.back();
    pool.free.pop_back();
    state.number = ++pool.last;
    state.owner = owner;
    state.target = target;
    state.frame = Time::Frame();
    pool.running.push_back(&state);
    return state;
}

void TweenState::Free() {
    // Parts aren't in the running list, so they are freed with their sequence, before the reset
    // below empties the list of them.
    for (const auto& part : parts)
        if (part.tween) part.tween->Free();
    *this = TweenState();
    Tweens().free.push_back(this);
}

void TweenState::StepAll(double game, double real) {
    auto& running = Tweens().running;
    const auto count = running.size();  // those begun meanwhile wait for the next frame
    // By index, as a handler may begin a tween and make the vector move.
    for (std::size_t i = 0; i < count; ++i) {
        if (!running[i] || running[i]->number == 0) continue;
        auto& state = *running[i];
        if (!state.owner.Hears() || !state.target.Hears()) {
            state.Finish();
        } else if (state.isPlaying && state.frame != Time::Frame()) {
            state.Advance(state.inRealTime ? real : game);
        }
    }
    // Only here states are used again: until now somebody may still have been inside of one.
    std::erase_if(running, [](TweenState* state) {
        if (!state) return true;
        if (state->number != 0) return false;
        state->Free();
        return true;
    });
}

void TweenState::Clear() {
    // Sets the number directly instead of calling Finish, so no OnKill runs; StepAll then only
    // sweeps.
    for (auto* state : Tweens().running)
        if (state) state->number = 0;
    StepAll(0, 0);
}

// --- moving on

double TweenState::Total() const {
    return loops < 0 ? std::numeric_limits<double>::infinity() : delay + duration * loops;
}

void TweenState::Advance(double seconds) {
    const auto self = number;
    double next = place + (isBackwards ? -seconds : seconds);
    const bool arrives = isBackwards ? next <= Tolerance : next >= Total() - Tolerance;
    if (arrives) next = isBackwards ? 0 : Total();
    GoTo(next, false);
    if (arrives && number == self) Arrive();
}

void TweenState::Arrive() {
    const auto self = number;
    // Set before the handler runs: if OnComplete calls Restart, isPlaying is true again and the
    // tween isn't finished below.
    isPlaying = false;
    if (!isBackwards) {
        isComplete = true;
        Run(onComplete);
    }
    if (number == self && !isKept && !isPlaying) Finish();
}

void TweenState::Complete() {
    if (loops < 0 || isComplete) return;
    const auto self = number;
    isBackwards = false;
    GoTo(Total(), false);
    if (number == self) Arrive();
}

void TweenState::Finish() {
    if (number == 0) return;
    // Zero before any handler runs, so a kill from inside OnKill returns at once.
    number = 0;
    for (const auto& part : parts)
        if (part.tween) part.tween->Finish();
    Run(onKill);
}

void TweenState::GoOn(bool forwards) {
    isBackwards = !forwards;
    // hasBegun matters for a tween without duration or delay: its Total() is 0 as well, and it
    // would never start.
    if (forwards ? place >= Total() && hasBegun : place <= 0) return;
    isPlaying = true;
    isComplete = false;
    frame = Time::Frame();
}

void TweenState::Rewind() {
    if (isSequence) {
        RewindParts();
    } else if (hasBegun) {
        Apply(0, 0);
    }
    pass = 0;
    place = 0;
    isComplete = false;
}

void TweenState::Begin() {
    hasBegun = true;
    if (isSequence) return;
    if (!hasFrom && how) from = how->get(*target);
    // Happens once, as hasBegun stays set through Rewind: from 3, a relative 2 ends at 5, after a
    // restart too.
    if (isRelative)
        for (int i = 0; i < 4; ++i) to.at[i] += from.at[i];
}

void TweenState::GoTo(double newPlace, bool quiet) {
    place = newPlace;
    const double played = place - delay;
    // Still in the first delay: nothing is read or written. Once begun, a place in the delay holds
    // the start value.
    if (played < 0 && !hasBegun) return;
    if (!hasBegun) Begin();

    int passes = 0;
    double share = played >= 0 ? 1 : 0;
    if (duration > 0) {
        const int last = loops < 0 ? std::numeric_limits<int>::max() : loops - 1;
        // With three passes of 0.5, 1.2 played gives pass 2 and share 0.4. At 1.5 the clamp keeps
        // pass 2 with share 1, not the start of a fourth.
        passes =
            static_cast<int>(std::clamp(std::floor((played + Tolerance) / duration), 0.0, static_cast<double>(last)));
        share = std::clamp(played / duration - passes, 0.0, 1.0);
    }
    if (loopKind == Loops::BackAndForth && passes % 2 == 1) share = 1 - share;
    if (isSequence) {
        const bool isEven = ease == Ease::Unset && !curve;
        GoToPass(passes, duration * (isEven ? share : Shaped(share)), quiet);
    } else {
        Apply(share, passes);
    }
    if (!quiet && number != 0) Run(onStep);
}

double TweenState::Shaped(double share) const {
    return curve ? curve->At(static_cast<float>(share)) : Eased(ease, static_cast<float>(share), easeShape);
}

void TweenState::Apply(double share, int passes) {
    TweenNumbers now = to;
    // Incremental adds whole passes: from 10 to 20, a shaped share of 0.5 in pass 2 gives 2.5 and
    // so 35.
    const double part = Shaped(share) + (loopKind == Loops::Incremental ? passes : 0);
    if (part != 1)
        for (int i = 0; i < 4; ++i) now.at[i] = from.at[i] + (to.at[i] - from.at[i]) * part;
    if (how) {
        Guarded([&] { how->set(*target, now); });
    } else if (step) {
        Guarded([&] { step(now.at[0]); });
    }
}

// --- parts of a sequence

void TweenState::Add(Part part) {
    if (part.tween) {
        auto& running = Tweens().running;  // somebody may be walking through it
        // Taken out of the running list, or it would be moved twice. Searched from the back, where
        // the newest are.
        if (const auto own = std::find(running.rbegin(), running.rend(), part.tween); own != running.rend())
            *own = nullptr;
    }
    lastStart = part.start;
    duration = std::max(duration, part.start + part.length);
    isComplete = false;
    const auto later = [](double start, const Part& other) { return start < other.start; };
    // upper_bound puts it behind parts with the same start, which keeps the order of adding.
    parts.insert(std::upper_bound(parts.begin(), parts.end(), part.start, later), std::move(part));
}

void TweenState::GoToPass(int newPass, double newPlace, bool quiet) {
    const bool turns = loopKind == Loops::BackAndForth;
    // Goes pass by pass, so that calls and parts in between aren't skipped in a long frame. Back
    // and forth, an odd pass runs from duration to 0, so the next begins where it ended and needs
    // no rewind.
    while (pass != newPass) {
        const bool up = newPass > pass;
        const bool isMirrored = turns && pass % 2 == 1;
        WalkParts(up != isMirrored ? duration : 0, quiet);
        if (number == 0) return;
        pass += up ? 1 : -1;
        if (turns) continue;
        if (up) {
            RewindParts();
        } else {
            WalkParts(duration, true);
        }
    }
    WalkParts(newPlace, quiet);
}

void TweenState::WalkParts(double newPlace, bool quiet) {
    const bool forwards = newPlace >= passPlace;
    passPlace = newPlace;
    const auto count = parts.size();
    for (std::size_t i = 0; i < count && number != 0; ++i) {
        // Backwards from the last, so where two parts move one value, the earlier has the final
        // word.
        auto& part = parts[forwards ? i : count - 1 - i];
        const double in = newPlace - part.start;
        if (forwards) {
            if (in < -Tolerance) break;
            if (part.passed == Passed::Yes) continue;
            const bool ends = in >= part.length - Tolerance;
            part.passed = ends ? Passed::Yes : Passed::Partly;
            if (!part.tween) {
                if (!quiet) Run(Handler<void()>(part.call));  // a copy: the call may add parts
                continue;
            }
            auto& tween = *part.tween;
            if (!tween.owner.Hears() || !tween.target.Hears()) continue;
            tween.GoTo(ends ? part.length : in, quiet);
            tween.isComplete = ends;
            if (ends && !quiet) Run(tween.onComplete);
        } else {
            // Skips what hasn't started or still lies wholly behind. For a part at 0.5 of length
            // 0.3, going back to 0.6 gives 0.1 inside it; going to 0.4 resets it, and a call reset
            // like this runs again forwards.
            if (part.passed == Passed::No || (in > 0 && in >= part.length)) continue;
            part.passed = in <= 0 ? Passed::No : Passed::Partly;
            if (!part.tween || !part.tween->owner.Hears() || !part.tween->target.Hears()) continue;
            part.tween->GoTo(std::max(in, 0.0), quiet);
            part.tween->isComplete = false;
        }
    }
}

void TweenState::RewindParts() {
    // Last to first: after parts from 0 to 5 and 5 to 9, the value goes to 5, then 0.
    for (auto part = parts.rbegin(); part != parts.rend(); ++part) {
        if (part->passed == Passed::No) continue;
        part->passed = Passed::No;
        if (part->tween && part->tween->owner.Hears() && part->tween->target.Hears()) part->tween->Rewind();
    }
    passPlace = 0;
}

}  // namespace engine
