/*
 * Builds and applies matrices whose sixteen numbers lie column by column, so row r of column c is
 * m[c * 4 + r] and the translation is m[12] to m[14]. Products, full inverses and projections pass
 * through glm by way of Read and Write; the rest is written out by hand.
 */
#include "engine/base/Matrix.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/type_ptr.hpp>

namespace engine {
namespace {

glm::mat4 Read(const Matrix& matrix) { return glm::make_mat4(matrix.m); }

Matrix Write(const glm::mat4& from) {
    Matrix to;
    std::copy_n(glm::value_ptr(from), 16, to.m);
    return to;
}

}  // namespace

Matrix Matrix::Placement(Vector3 position, Vector3 degrees, Vector3 scale) {
    // Sine and cosine of quarter turns are exact here, so upright things stay upright.
    const float sx = Sin(degrees.x), cx = Cos(degrees.x), sy = Sin(degrees.y), cy = Cos(degrees.y);
    const float sz = Sin(degrees.z), cz = Cos(degrees.z);
    // Each column is where one axis ends up, times its scale. With 90 degrees about z and a scale
    // of 2 in x, the first column is (0, 2, 0), so the point (1, 0, 0) lands 2 above the position.
    return {{(cy * cz + sy * sx * sz) * scale.x, cx * sz * scale.x, (cy * sx * sz - sy * cz) * scale.x, 0,
             (sy * sx * cz - cy * sz) * scale.y, cx * cz * scale.y, (sy * sz + cy * sx * cz) * scale.y, 0,
             sy * cx * scale.z, -sx * scale.z, cy * cx * scale.z, 0, position.x, position.y, position.z, 1}};
}

Matrix Matrix::Orthographic(float left, float right, float bottom, float top, float near, float far) {
    return Write(glm::orthoLH_NO(left, right, bottom, top, near, far));
}

// The bottom row is left out and nothing is divided by w, so this holds for matrices whose bottom
// row is 0, 0, 0, 1.
Vector3 Matrix::Point(Vector3 p) const {
    return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
            m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]};
}

Vector2 Matrix::Point(Vector2 p) const { return {m[0] * p.x + m[4] * p.y + m[12], m[1] * p.x + m[5] * p.y + m[13]}; }

Vector3 Matrix::Direction(Vector3 d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Matrix Matrix::Inverse() const {
    const glm::mat4 matrix = Read(*this);
    // A scale of 0 on one axis makes the determinant 0, and dividing by it would fill the result
    // with infinities.
    return glm::determinant(matrix) == 0 ? Write(glm::mat4(0)) : Write(glm::inverse(matrix));
}

Matrix Matrix::InverseFlat() const {
    const float det = m[0] * m[5] - m[1] * m[4];
    if (det == 0) return Write(glm::mat4(0));
    // Inverts the upper left 2 by 2 part. Scales 2 and 4 at position (6, 8) give det 8, a = 0.5, d
    // = 0.25 and a translation of (-3, -2), which takes (6, 8) back to the origin.
    const float a = m[5] / det, b = -m[1] / det, c = -m[4] / det, d = m[0] / det;
    return {{a, b, 0, 0, c, d, 0, 0, 0, 0, 1, 0, -(a * m[12] + c * m[13]), -(b * m[12] + d * m[13]), 0, 1}};
}

Matrix operator*(const Matrix& a, const Matrix& b) { return Write(Read(a) * Read(b)); }

}  // namespace engine
