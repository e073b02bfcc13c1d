// A clip on an object: it knows which fields the tracks mean there, and where it stands. ClipPlayer and Animator show
// clips through it.
#pragma once
#include "engine/motion/AnimationClip.h"
#include "engine/motion/BoundField.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class BoundClip {
public:
    // At its beginning; nothing changes yet. What the object lacks is logged, and the rest will be shown.
    void Bind(const Asset<AnimationClip>& newClip, const Ref<SceneObject>& newRoot);
    const Asset<AnimationClip>& Clip() const { return clip; }
    double Length() const { return clip ? clip->length : 0; }

    double Time() const { return time; }
    // Shows that moment; events are left out.
    void SetTime(double newTime);
    // All fields as they are now, or that share of the way from where Bind found them.
    void Show(float share = 1);

    // Shows what comes next and runs the events up to there. False when the clip has ended. An event may end or
    // replace everything: then the rest of this step is dropped.
    bool Advance(double seconds, const Tracked& owner, float share = 1);
    void Interrupt() { ++changes; }

private:
    struct Track {
        const ClipTrack* track = nullptr;
        BoundField field;
        TweenNumbers before;
        std::vector<Value> steps;  // of what is no number
    };

    bool BindTrack(const ClipTrack& track);
    void ShowTrack(const Track& track, float share) const;
    void RunEvent(const ClipEvent& event) const;

    Asset<AnimationClip> clip;
    Ref<SceneObject> root;
    std::vector<Track> tracks;
    double time = 0;
    bool hasBegun = false;  // events at 0 have run
    int changes = 0;
};

}  // namespace engine
