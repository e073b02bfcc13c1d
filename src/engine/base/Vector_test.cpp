/*
 * Checks matrices, rectangles and colours against numbers that can be worked out by hand. Placed
 * points must land where scale, turn and move put them and come back through the inverse, also
 * where a scale of 0 leaves only the flat inverse. Points are compared by distance, because
 * turning them rounds, while rectangles and parsed colours are compared with ==.
 */
#include "engine/base/Vector.h"

#include "engine/base/Color.h"
#include "engine/base/Matrix.h"
#include "engine/base/Rect.h"

namespace engine {
namespace {

void ExpectNear(Vector3 a, Vector3 b) { EXPECT_LT(Distance(a, b), 1e-5f) << a.x << " " << a.y << " " << a.z; }

TEST(Matrix, PlacesAndUndoes) {
    const Matrix parent = Matrix::Placement({10, 20, 5}, {0, 0, 90}, {2, 3, 1});
    // Scale, turn, move: (1, 0, 0) becomes (2, 0, 0), then (0, 2, 0), then (10, 22, 5).
    ExpectNear(parent.Point(Vector3{1, 0, 0}), {10, 22, 5});  // above 0 turns counter-clockwise
    ExpectNear(parent.Point(Vector3{0, 1, 0}), {7, 20, 5});

    // z first, then x, then y.
    ExpectNear(Matrix::Placement({}, {90, 90, 90}, Vector3::One).Point(Vector3{1, 0, 0}), {1, 0, 0});
    // About x, y goes to z; about y, z goes to x. With z taking x to y first, these steps bring
    // (1, 0, 0) back to itself above.
    ExpectNear(Matrix::Placement({}, {90, 0, 0}, Vector3::One).Point(Vector3{0, 1, 0}), {0, 0, 1});
    ExpectNear(Matrix::Placement({}, {0, 90, 0}, Vector3::One).Point(Vector3{0, 0, 1}), {1, 0, 0});

    const Matrix child = parent * Matrix::Placement({1, 2, 3}, {10, 20, 30}, {1, 2, 1});
    ExpectNear(child.Inverse().Point(child.Point(Vector3{3, 4, 5})), {3, 4, 5});

    const Matrix flat = Matrix::Placement({1, 2, 3}, {0, 0, 30}, {2, 2, 0});
    const Vector2 back = flat.InverseFlat().Point(flat.Point(Vector2{3, 4}));
    EXPECT_LT(Distance(back, {3, 4}), 1e-5f);
    // A z scale of 0 has no full inverse, and the answer expected then is zero, not an infinite
    // number.
    EXPECT_EQ(flat.Inverse().Point(Vector3::One), Vector3::Zero);

    const Matrix view = Matrix::Orthographic(-2, 2, -4, 4, 0, 10);
    // Each range is mapped to -1 to 1, so depth 0 gives -1 and depth 10 gives 1.
    ExpectNear(view.Point(Vector3{2, -4, 0}), {1, -1, -1});
    ExpectNear(view.Point(Vector3{0, 0, 10}), {0, 0, 1});
}

TEST(Rect, CommonPartAndShares) {
    const Rect a{0, 0, 10, 4}, b = Rect::Around({10, 4}, {4, 4});
    // b reaches from 8 to 12 and from 2 to 6, so it shares 8 to 10 and 2 to 4 with a.
    EXPECT_EQ(a.Intersection(b), (Rect{8, 2, 2, 2}));
    EXPECT_EQ(a.Union(b), (Rect{0, 0, 12, 6}));
    EXPECT_TRUE(a.Intersection({20, 20, 1, 1}).Empty());
    EXPECT_EQ(a.ShareOf(a.At({0.25f, 0.5f})), (Vector2{0.25f, 0.5f}));
}

TEST(Color, TextAndHsv) {
    EXPECT_EQ(Color::FromHtml("#ff8000"), Color::FromBytes(255, 128, 0));
    // A short digit counts twice: 8 becomes 0x88, which is 136.
    EXPECT_EQ(Color::FromHtml("#F80"), Color::FromBytes(255, 136, 0));
    EXPECT_EQ(Color::FromHtml("#0f08"), Color::FromBytes(0, 255, 0, 136));
    EXPECT_EQ(Color::FromHtml("Red"), Color::Red);
    for (const char* bad : {"", "#", "#12345", "#12345g", "ff8000", "none"}) EXPECT_FALSE(Color::FromHtml(bad)) << bad;
    // 1.5 and -1 are cut to FF and 00; 0.2 * 255 is 51, hex 33.
    EXPECT_EQ((Color{1.5f, 0.5f, -1, 0.2f}).ToHtml(), "FF800033");

    // The hues fall into all six sixths of the circle, and the value 1.7 shows that brightness
    // above 1 survives.
    for (float hue : {0.0f, 0.1f, 0.3f, 0.45f, 0.6f, 0.8f, 0.95f}) {
        const auto hsv = Color::FromHsv(hue, 0.4f, 1.7f).ToHsv();
        EXPECT_NEAR(hsv.hue, hue, 1e-5f);
        EXPECT_NEAR(hsv.saturation, 0.4f, 1e-5f);
        EXPECT_NEAR(hsv.value, 1.7f, 1e-5f);
    }
}

}  // namespace
}  // namespace engine
