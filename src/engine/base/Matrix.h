// Places points of one space in another: an object's in its parent's, the world's on the screen.
// (a * b) applies b first. Four columns of four numbers, as shaders take them.
#pragma once
#include "engine/base/Vector.h"

namespace engine {

struct Matrix {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    // Scales, then turns about z, x and y in this order, then moves.
    static Matrix Placement(Vector3 position, Vector3 degrees, Vector3 scale);
    // Maps a box before the viewer to -1..1; near and far are distances along z.
    static Matrix Orthographic(float left, float right, float bottom, float top, float near, float far);

    Vector3 Point(Vector3 point) const;
    Vector2 Point(Vector2 point) const;  // of the plane z = 0
    // Turns and scales only.
    Vector3 Direction(Vector3 direction) const;

    // All zero where there is none.
    Matrix Inverse() const;
    // Undoes x and y alone and leaves z as it is, so it exists for objects that are flat (z scale 0) too.
    Matrix InverseFlat() const;
    bool operator==(const Matrix&) const = default;
};

Matrix operator*(const Matrix& a, const Matrix& b);

}  // namespace engine
