/*
 * Finds the fields that a clip's tracks mean below a root object and moves them along with time.
 * Bind looks the fields up and notes their numbers as the start of a blend; Advance then moves the
 * time, shows the tracks and runs the events passed on the way, while SetTime jumps without
 * events. Bind, SetTime and Interrupt raise `changes`, by which a running Advance learns that an
 * event has interfered.
 */
#include "engine/motion/BoundClip.h"

#include "engine/base/Guard.h"
#include "engine/base/Log.h"
#include "engine/scene/Binding.h"

namespace engine {

namespace {

constexpr double Tolerance = 1e-6;  // of sums of frame times

}  // namespace

// The same clip on the same root keeps the tracks found before and is just set back to its
// beginning. The numbers to blend from are read anew either way, since the fields may have moved
// since.
void BoundClip::Bind(const Asset<AnimationClip>& newClip, const Ref<SceneObject>& newRoot) {
    const bool isSame = clip && clip == newClip && root == newRoot;
    ++changes;
    time = 0;
    hasBegun = false;
    if (!isSame) {
        clip = newClip;
        root = newRoot;
        tracks.clear();
        if (clip)
            for (const auto& track : clip->tracks)
                if (!track.keys.empty() && !BindTrack(track))
                    Log::Warning("clip " + clip->Name() + ": " + root->Path() + " has no " + track.path +
                                 (track.path.empty() ? "" : ": ") + track.component + " " + track.field);
    }
    for (auto& track : tracks)
        if (track.steps.empty() && track.field) track.before = track.field.Numbers();
}

// One key whose value does not fit the field's type drops the whole track, and Bind then logs it
// like a missing field.
bool BoundClip::BindTrack(const ClipTrack& track) {
    const auto object = track.path.empty() ? root : root->FindChild(track.path);
    if (!object) return false;
    Track bound{.track = &track};
    if (track.component.empty()) {
        bound.field = BoundField::Find(object, track.field);
    } else if (const auto* wanted = Type::Find(track.component)) {
        for (const auto& component : object->Components())
            if (!bound.field && component->ComponentType().Is(*wanted))
                bound.field = BoundField::Find(component, track.field);
    }
    if (!bound.field) return false;
    // Gives one step per key in the same order, so that ShowTrack can use a key's index for its
    // step.
    if (bound.field.Parts() == 0 || !track.IsNumeric()) {
        for (const auto& key : track.keys) {
            auto value = ReadConstant(key.value, bound.field.Type());
            if (!value) return false;
            bound.steps.push_back(std::move(*value));
        }
    }
    tracks.push_back(std::move(bound));
    return true;
}

// Needs keys in order of time, and at least one, which Bind sees to. Before the first key and
// after the last, `from` and `to` are the same key. Otherwise `from` is at or before the time and
// `to` after it, so the division below never meets zero, even with two keys at one moment.
void BoundClip::ShowTrack(const Track& bound, float share) const {
    const auto& keys = bound.track->keys;
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](double at, const ClipTrack::Key& key) { return at < key.time; });
    const auto& to = next == keys.end() ? keys.back() : *next;
    const auto& from = next == keys.begin() ? to : *std::prev(next);

    if (!bound.steps.empty()) return bound.field.Set(bound.steps[static_cast<std::size_t>(&from - keys.data())]);

    float way = 1;
    if (&from != &to) way = Eased(to.ease, static_cast<float>((time - from.time) / (to.time - from.time)));
    auto now = bound.field.Numbers();
    const int part = bound.field.Part();
    const int first = std::max(part, 0);
    const int last = part >= 0 ? part + 1 : bound.field.Parts();
    for (int i = first; i < last; ++i) {
        // A single number goes to every part: 2 for a scale means 2, 2, 2. A key with fewer
        // numbers than the field leaves the remaining parts as they are now.
        const auto of = [&](const ClipTrack::Key& key) {
            if (part >= 0 || key.count == 1) return key.numbers.at[0];
            return i < key.count ? key.numbers.at[i] : now.at[i];
        };
        const double value = way == 1 ? of(to) : of(from) + (of(to) - of(from)) * way;
        // From 4 towards 5 at a share of 0.5 this gives 4.5.
        now.at[i] = share == 1 ? value : bound.before.at[i] + (value - bound.before.at[i]) * share;
    }
    bound.field.SetNumbers(now);
}

void BoundClip::Show(float share) {
    for (const auto& track : tracks)
        if (track.field.Hears()) Guarded([&] { ShowTrack(track, share); });
}

void BoundClip::SetTime(double newTime) {
    ++changes;
    time = std::clamp(newTime, 0.0, Length());
    // Counts the events at this very moment as done, so an Advance from here does not run them.
    hasBegun = true;
    Show();
}

void BoundClip::RunEvent(const ClipEvent& event) const {
    const auto object = event.path.empty() ? root : root->FindChild(event.path);
    Guarded([&] { Binding{.target = object, .call = event.call, .argument = event.argument, .object = {}}.Run(); });
}

bool BoundClip::Advance(double seconds, const Tracked& owner, float share) {
    const auto shown = clip;  // an event may put another one here
    if (!shown) return false;
    const int before = changes;
    const double length = shown->length;
    do {
        const double from = time;
        // Lands exactly on the length when the sum of frame times falls just short of it. What is
        // left of `seconds` goes into the next pass.
        time = from + seconds >= length - Tolerance ? length : from + seconds;
        seconds -= time - from;
        Show(share);
        for (const auto& event : shown->events) {
            // An event at `from` ran in the step before, except at the start of a pass, where
            // `hasBegun` is still false and those at 0 are due.
            if (event.time > time + Tolerance || (hasBegun && event.time <= from + Tolerance)) continue;
            RunEvent(event);
            // True although the step is cut short: the clip has not ended, and the caller must not
            // take a newly begun one for finished.
            if (changes != before || !owner.TrackedLife().Hears()) return true;
        }
        hasBegun = true;
        if (time < length) return true;
        // Without the lower limit, a looping clip of length 0 would use up no time and go round
        // forever.
        if (!shown->loop || length < 0.001) return false;
        // The last picture stays when no time is left; the beginning shows with the next step.
        time = 0;
        hasBegun = false;
    } while (seconds > Tolerance);
    return true;
}

}  // namespace engine
