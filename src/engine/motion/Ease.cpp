/*
 * Answers how far a motion has come at a share of its time. Eased reads both the curve and its
 * direction from the number of the Ease, so the order of the enumeration and that of the table of
 * curves belong together.
 */
#include "engine/motion/Ease.h"

#include <cmath>
#include <numbers>

namespace engine {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

float Power(float x, int exponent) {
    float result = x;
    while (--exponent > 0) result *= x;
    return result;
}

// Each kind is told by the way in which it begins; its end is the same turned around, and both halves make the third.
using Curved = float (*)(float x, float shape);

float Quad(float x, float) { return x * x; }
float Cubic(float x, float) { return Power(x, 3); }
float Quart(float x, float) { return Power(x, 4); }
float Quint(float x, float) { return Power(x, 5); }
float Sine(float x, float) { return 1 - std::cos(x * Pi / 2); }
// The formula alone would begin at 2^-10, about 0.001, and not at 0.
float Expo(float x, float) { return x <= 0 ? 0 : std::exp2(10 * x - 10); }
// Keeps the root from a negative number when x lies slightly above 1.
float Circ(float x, float) { return 1 - std::sqrt(std::max(0.0f, 1 - x * x)); }
// Below 0 at first: with 1.70158 until x is about 0.63.
float Back(float x, float overshoot) { return x * x * ((overshoot + 1) * x - overshoot); }
float Elastic(float x, float wave) {
    if (x <= 0 || x >= 1) return x;
    return -std::exp2(10 * x - 10) * std::sin((x - 1 - wave / 4) * 2 * Pi / wave);
}
// Four parabolas that meet at 1, with low points of 0.75, 0.9375 and 0.984375 between. This is the
// form of an ending, so Bounce turns it around to fit the table.
float OutBounce(float x) {
    const float steep = 7.5625f;
    if (x < 1 / 2.75f) return steep * x * x;
    if (x < 2 / 2.75f) return x -= 1.5f / 2.75f, steep * x * x + 0.75f;
    if (x < 2.5f / 2.75f) return x -= 2.25f / 2.75f, steep * x * x + 0.9375f;
    return x -= 2.625f / 2.75f, steep * x * x + 0.984375f;
}
float Bounce(float x, float) { return 1 - OutBounce(1 - x); }

// In the order of the enumeration from InSine on, where each curve has three values in a row: In,
// Out, InOut. A new curve needs its place in both.
constexpr Curved curves[] = {Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce};

}  // namespace

float Eased(Ease ease, float time, float shape) {
    if (ease == Ease::Unset) ease = Ease::OutQuad;
    // OutQuad is 6, so its place is 4: 4 / 3 = 1 picks Quad and 4 % 3 = 1 the Out form. At half
    // the time that gives 1 - 0.5 * 0.5 = 0.75.
    const int place = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    // Linear falls below the table and the Flash kinds beyond it.
    if (place < 0 || place >= 3 * static_cast<int>(std::size(curves))) return time;
    const Curved curve = curves[place / 3];
    const bool isBothWays = place % 3 == 2;
    if (curve == Back) shape = (shape == 0 ? 1.70158f : shape) * (isBothWays ? 1.525f : 1);
    if (shape == 0 && curve == Elastic) shape = isBothWays ? 0.45f : 0.3f;
    if (place % 3 == 0) return curve(time, shape);
    if (place % 3 == 1) return 1 - curve(1 - time, shape);
    // InOutQuad gives 0.125 at a quarter of the time and 0.875 at three quarters.
    return time < 0.5f ? curve(2 * time, shape) / 2 : 1 - curve(2 - 2 * time, shape) / 2;
}

void Describe(EnumBuilder<Ease>& e) {
    e.Values<Ease::Unset, Ease::Linear, Ease::InSine, Ease::OutSine, Ease::InOutSine, Ease::InQuad, Ease::OutQuad,
             Ease::InOutQuad, Ease::InCubic, Ease::OutCubic, Ease::InOutCubic, Ease::InQuart, Ease::OutQuart,
             Ease::InOutQuart, Ease::InQuint, Ease::OutQuint, Ease::InOutQuint, Ease::InExpo, Ease::OutExpo,
             Ease::InOutExpo, Ease::InCirc, Ease::OutCirc, Ease::InOutCirc, Ease::InElastic, Ease::OutElastic,
             Ease::InOutElastic, Ease::InBack, Ease::OutBack, Ease::InOutBack, Ease::InBounce, Ease::OutBounce,
             Ease::InOutBounce, Ease::Flash, Ease::InFlash, Ease::OutFlash, Ease::InOutFlash>();
}

}  // namespace engine
