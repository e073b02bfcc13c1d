/*
 * Gives Vector2 and Vector3 the same normalising and stepping through two shared templates, and
 * turns a Vector2 about the origin.
 */
#include "engine/base/Vector.h"

namespace engine {
namespace {

template <class V>
V Normalize(V v) {
    const float length = v.Length();
    // Dividing zero by its length would give NaN.
    return length > 0 ? v / length : V();
}

template <class V>
V Move(V from, V to, float step) {
    const V way = to - from;
    const float length = way.Length();
    // Lands exactly on the target when one step reaches it: 0 to 10 by 4 gives 4, 8, 10. The test
    // for zero guards the division when step is negative.
    return length <= step || length == 0 ? to : from + way * (step / length);
}

}  // namespace

Vector2 Vector2::Normalized() const { return Normalize(*this); }
Vector3 Vector3::Normalized() const { return Normalize(*this); }
Vector2 MoveTowards(Vector2 from, Vector2 to, float step) { return Move(from, to, step); }
Vector3 MoveTowards(Vector3 from, Vector3 to, float step) { return Move(from, to, step); }

Vector2 Rotate(Vector2 v, float degrees) {
    // {1, 0} turned by 90 degrees becomes about {0, 1}.
    const float sin = Sin(degrees), cos = Cos(degrees);
    return {v.x * cos - v.y * sin, v.x * sin + v.y * cos};
}

}  // namespace engine
