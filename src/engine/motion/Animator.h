// Shows one of several states of its object, each with a clip, and changes between them as the game tells it:
//
//     animator->SetTrigger("cheer");
//     animator->SetBool("isSessionDone", true);
//     animator->Play("Dancing");
//
// The states stand in a file in data/clips:
//
//     { "states": { "Idle": { "clip": "mascot/idle" }, "Cheer": { "clip": "mascot/cheer", "speed": 1.5 } },
//       "changes": [ { "from": "Idle", "to": "Cheer", "when": "cheer", "seconds": 0.2 },
//                    { "from": "Cheer", "to": "Idle" } ] }
//
// The first state is shown whenever the object appears. A change without "from" holds in every state; "when" names a
// trigger or a bool ("!name": while it is off), or compares a number ("mood > 0.5"); without it the change comes when
// the clip has ended. Its seconds are spent on the way from the old picture to the new.
#pragma once
#include "engine/motion/BoundClip.h"
#include "engine/motion/ClipHost.h"

namespace engine {

class AnimatorStates : public AssetObject {
public:
    struct State {
        std::string clip;
        float speed = 1;
        static void Describe(TypeBuilder<State>& t);
    };
    struct Change {
        std::string from;
        std::string to;
        std::string when;
        float seconds = 0;
        static void Describe(TypeBuilder<Change>& t);
    };

    Dictionary<std::string, State> states;
    std::vector<Change> changes;

    static void Describe(TypeBuilder<AnimatorStates>& t);
};

class Animator : public ClipHost {
public:
    Asset<AnimatorStates> states;

    // At once, from its beginning.
    void Play(const std::string& state);
    // Holds until a change has answered it.
    void SetTrigger(const std::string& name) { triggers.insert(name); }
    void ResetTrigger(const std::string& name) { triggers.erase(name); }
    void SetBool(const std::string& name, bool on) { numbers[name] = on; }
    bool GetBool(const std::string& name) const { return GetFloat(name) != 0; }
    void SetFloat(const std::string& name, float number) { numbers[name] = number; }
    float GetFloat(const std::string& name) const;

    const std::string& State() const { return state; }
    bool IsIn(const std::string& name) const { return state == name; }
    // Of the state's clip, in seconds at its own speed; right as soon as Play returns.
    float Length() const;
    float Time() const { return static_cast<float>(bound.Time()); }
    // Grows beyond 1 with each pass of a clip that begins anew.
    float NormalizedTime() const;
    bool InTransition() const { return blended < blendTime; }

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<Animator>& t);

protected:
    void StepClip(double seconds) override;

private:
    void Enter(const std::string& name, float seconds);
    bool Holds(const AnimatorStates::Change& change) const;
    void ChangeState();

    BoundClip bound;
    std::string state;
    float stateSpeed = 1;
    double shownTime = 0;
    bool hasEnded = false;
    float blended = 0, blendTime = 0;
    std::unordered_set<std::string> triggers;
    std::unordered_map<std::string, float> numbers;
};

}  // namespace engine
