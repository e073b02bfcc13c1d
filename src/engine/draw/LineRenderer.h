// A line through points, as a strip of a sprite whose edges are soft (without one they have stairs). A closed line
// makes a ring that can grow without changing its stroke.
#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

namespace engine {

class LineRenderer : public Renderer {
public:
    std::vector<Vector3> points;  // units of the object, or of the world
    bool worldSpace = false;
    bool loop = false;  // back to the first point
    float width = 0.1f;
    Curve widthCurve;  // multiplies the width from the first point (0) to the last (1); empty: even
    Gradient colors;   // likewise
    Color color = Color::White;
    Asset<Sprite> sprite;  // lies with its height across the line, stretched along it

    void SetPoint(int index, Vector3 point);  // adds points as needed
    // Points on a circle about the object, the first above it.
    void SetCircle(float radius, int count = 48);

    Rect LocalBounds() const override;
    Rect Bounds() const override;
    void Draw(Painter& painter, const Affine& view) override;
    static void Describe(TypeBuilder<LineRenderer>& t);

private:
    std::vector<Corner> corners;  // kept, for the memory
    std::vector<uint32_t> indices;
};

}  // namespace engine
