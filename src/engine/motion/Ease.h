// How a motion is spread over its time: evenly, gently, or with a bounce. The numbers are those of stored files.
#pragma once
#include "engine/base/Type.h"

namespace engine {

enum class Ease {
    Unset = 0,  // OutQuad, as wherever nobody names one
    Linear = 1,
    InSine = 2,
    OutSine = 3,
    InOutSine = 4,
    InQuad = 5,
    OutQuad = 6,
    InOutQuad = 7,
    InCubic = 8,
    OutCubic = 9,
    InOutCubic = 10,
    InQuart = 11,
    OutQuart = 12,
    InOutQuart = 13,
    InQuint = 14,
    OutQuint = 15,
    InOutQuint = 16,
    InExpo = 17,
    OutExpo = 18,
    InOutExpo = 19,
    InCirc = 20,
    OutCirc = 21,
    InOutCirc = 22,
    InElastic = 23,
    OutElastic = 24,
    InOutElastic = 25,
    InBack = 26,
    OutBack = 27,
    InOutBack = 28,
    InBounce = 29,
    OutBounce = 30,
    InOutBounce = 31,
    Flash = 32,  // this and the next three are even
    InFlash = 33,
    OutFlash = 34,
    InOutFlash = 35,
};
void Describe(EnumBuilder<Ease>& e);

// The share of the way at a share of the time; 0 and 1 stay what they are. `shape` is how far Back swings beyond its
// ends (1.70158) and the length of Elastic's waves (0.3, in and out 0.45); 0 stands for these.
float Eased(Ease ease, float time, float shape = 0);

}  // namespace engine
