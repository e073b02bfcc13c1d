// Motion that somebody has written down: how fields of an object and of what lies below it change, and what is called
// on the way. A file in data/clips:
//
//     { "length": 2, "loop": false,
//       "tracks": [
//         { "path": "Number", "field": "scale", "keys": [ [0, 0], [0.3, 1.2, "OutBack"], [0.5, 1] ] },
//         { "path": "Number/Glow", "field": "color.a", "keys": [ [0, 1, "Linear"], [0.5, 0] ] },
//         { "component": "Image", "field": "sprite", "keys": [ [0, "ui/one"], [1, "ui/two"] ] } ],
//       "events": [ { "time": 1, "call": "PlaySound", "argument": "tick" }, { "call": "OnCountedDown" } ] }
//
// Keys tell a time, a value and how the value is reached (OutQuad where nothing is said); a single number is meant for
// all parts of a scale. What is no number changes at its key. A field without a component is the object's own, or that
// of its first component that has one by this name. Events call described operations on the object at their path; one
// without a time comes at the very end, and none is ever left out, however long a frame takes.
#pragma once
#include <limits>

#include "engine/data/Json.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Asset.h"

namespace engine {

struct ClipTrack {
    struct Key {
        double time = 0;
        TweenNumbers numbers;
        int count = 0;  // of numbers given: 1 is meant for all, 0 is a value of another kind
        Json value;
        Ease ease = Ease::Unset;
    };

    std::string path;
    std::string component;
    std::string field;
    Json keysInFile;
    std::vector<Key> keys;  // by time

    bool IsNumeric() const;
    static void Describe(TypeBuilder<ClipTrack>& t);
};

struct ClipEvent {
    static constexpr double AtEnd = -1;

    double time = AtEnd;
    std::string path;
    std::string call;
    Json argument;

    static void Describe(TypeBuilder<ClipEvent>& t);
};

class AnimationClip : public AssetObject {
public:
    float length = 0;  // at least up to the last key and event
    bool loop = false;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;  // by time

    // After the fields have been set: puts all in order. Answers what is wrong, line by line.
    std::vector<std::string> Prepare();

    static void Describe(TypeBuilder<AnimationClip>& t);
};

}  // namespace engine
