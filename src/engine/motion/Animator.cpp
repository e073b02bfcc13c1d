/*
 * Runs one clip at a time for an object and switches between them by the states and changes of a
 * file. Each StepClip first lets ChangeState look for a change that holds, then moves the bound
 * clip on. Enter is the one way into a state, whether from Play, a change or enabling, and resets
 * the times that the conditions and the blending rest on.
 */
#include "engine/motion/Animator.h"

#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/motion/ClipFilesPrivate.h"
#include "engine/scene/Assets.h"

namespace engine {

void AnimatorStates::State::Describe(TypeBuilder<State>& t) { t.Fields<&State::clip, &State::speed>(); }
void AnimatorStates::Change::Describe(TypeBuilder<Change>& t) {
    t.Fields<&Change::from, &Change::to, &Change::when, &Change::seconds>();
}
void AnimatorStates::Describe(TypeBuilder<AnimatorStates>& t) {
    t.Base<AssetObject>();
    t.Fields<&AnimatorStates::states, &AnimatorStates::changes>();
}

namespace {

Asset<AssetObject> ReadStates(const std::string& path) {
    const Asset<AnimatorStates> states(new AnimatorStates);
    const auto file = ReadClipFile(path, TypeOf<AnimatorStates>(), states.Get());
    if (file.empty()) return nullptr;
    // Unknown names are logged, but the states are still used: a change from one never matches,
    // and ChangeState passes over a change to one.
    for (const auto& change : states->changes)
        for (const auto& name : {change.from, change.to})
            if (!name.empty() && !states->states.Has(name)) Log::Error(file + ": there is no state " + name);
    return states;
}

const AssetReader reader(&TypeOf<AnimatorStates>, &ReadStates);

}  // namespace

float Animator::GetFloat(const std::string& name) const {
    const auto found = numbers.find(name);
    return found == numbers.end() ? 0 : found->second;
}

float Animator::Length() const { return static_cast<float>(bound.Length()); }
float Animator::NormalizedTime() const {
    // Not held at 1: 3 seconds into a clip of 2 give 1.5. Without a length it is 0 until the end
    // has been noted, then 1.
    return bound.Length() > 0 ? static_cast<float>(shownTime / bound.Length()) : hasEnded;
}

void Animator::Play(const std::string& name) {
    if (!states || !states->states.Has(name)) {
        Log::Warning(Object()->Path() + " has no state " + name);
        return;
    }
    Enter(name, 0);
}

void Animator::Enter(const std::string& name, float seconds) {
    // The name must be known, as the result of Find isn't checked; all callers see to that.
    const auto& next = *states->states.Find(name);
    const auto clip = Assets::Load<AnimationClip>(next.clip);
    if (!clip && !next.clip.empty()) Log::Warning("there is no clip " + next.clip);
    state = name;
    stateSpeed = next.speed;
    shownTime = 0;
    hasEnded = false;
    blended = 0;
    blendTime = seconds;
    bound.Bind(clip, Object());
    // With time to blend, nothing is applied here and StepClip brings the new clip in by shares.
    if (seconds <= 0) bound.Show();
    BeginClip();
}

bool Animator::Holds(const AnimatorStates::Change& change) const {
    // Without `from` a change holds in any state but its own goal, or it would start that state
    // again at each step.
    if (!change.from.empty() ? change.from != state : change.to == state) return false;
    // No condition means: once the clip has ended.
    if (change.when.empty()) return hasEnded;
    const std::string_view when = change.when;
    if (when.starts_with('!')) return !GetBool(change.when.substr(1));
    const auto sign = when.find_first_of("<>");
    if (sign == when.npos) return triggers.contains(change.when) || GetBool(change.when);
    // "speed > 0.5" compares the number "speed" with 0.5. A number never set and a limit that
    // can't be read both count as 0.
    const float number = GetFloat(std::string(Trim(when.substr(0, sign))));
    const float limit = ParseFloat(Trim(when.substr(sign + 1))).value_or(0);
    return when[sign] == '<' ? number < limit : number > limit;
}

void Animator::ChangeState() {
    if (!states) return;
    // The first change that holds wins, so their order in the file is their rank, and there is at
    // most one a step.
    for (const auto& change : states->changes) {
        if (!Holds(change) || !states->states.Has(change.to)) continue;
        // Only the change that is taken uses up its trigger.
        triggers.erase(change.when);
        Enter(change.to, change.seconds);
        return;
    }
}

void Animator::StepClip(double seconds) {
    const auto shown = state;
    ChangeState();
    // This frame's time belonged to the old state, so the new one begins at 0.
    if (state != shown) seconds = 0;
    seconds *= stateSpeed;
    shownTime += seconds;
    blended += static_cast<float>(seconds);
    // Blending runs at the state's speed too: after 0.1 of 0.4 seconds at speed 1 the share is
    // 0.25.
    const float share = InTransition() ? blended / blendTime : 1;
    // Noted after ChangeState has run, so a change that waits for the end comes a step later.
    if (!hasEnded && !bound.Advance(seconds, *this, share)) hasEnded = true;
}

void Animator::OnEnable() {
    ClipHost::OnEnable();
    // Enabling again starts over in the first state, without blending.
    if (states && states->states.Count() > 0) Enter(states->states.At(0).first, 0);
}

void Animator::OnDisable() {
    bound.Interrupt();
    ClipHost::OnDisable();
}

void Animator::Describe(TypeBuilder<Animator>& t) {
    t.Base<ClipHost>();
    t.Field<&Animator::states>();
    t.Operations<&Animator::Play, &Animator::SetTrigger>();
}
REGISTER_COMPONENT(Animator);

}  // namespace engine
