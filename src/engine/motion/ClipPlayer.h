// Plays clips on its object, one at a time:
//
//     { "is": "ClipPlayer", "clip": "revive/intro", "playOnEnable": true }
//
// It stops when its object is hidden, and stays where it is at the end.
#pragma once
#include "engine/motion/BoundClip.h"
#include "engine/motion/ClipHost.h"

namespace engine {

class ClipPlayer : public ClipHost {
public:
    Asset<AnimationClip> clip;  // what Play plays
    bool playOnEnable = false;

    // From the beginning, which shows at once; time runs from the next frame on.
    void Play() { PlayClip(clip); }
    void PlayClip(const Asset<AnimationClip>& other);
    void PlayNamed(const std::string& path);  // by the path of its file
    void Stop();
    void Rewind();  // stops, too
    bool IsPlaying() const { return isPlaying; }

    // Of the clip that plays or played last, before that of `clip`.
    float Length() const;
    float Time() const { return static_cast<float>(bound.Time()); }
    // Shows that moment at once, playing or not, and runs no events.
    void SetTime(float seconds);

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ClipPlayer>& t);

protected:
    void StepClip(double seconds) override;

private:
    BoundClip bound;
    bool isPlaying = false;
};

}  // namespace engine
