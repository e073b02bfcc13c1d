// What can be laid over the image beside it: a colour for each corner, or the picture in its own proportions.
#pragma once
#include "engine/base/Color.h"
#include "engine/ui/Element.h"
#include "ui/navigation/Room.h"

namespace navigation {

// Colours the image from corner to corner; a white picture takes them as they are.
class CornerGradient : public Component, public ShapeChanger {
public:
    Color upperLeft = Color::White;
    Color upperRight = Color::White;
    Color lowerRight = Color::White;
    Color lowerLeft = Color::White;

    // In the order above.
    void SetCorners(const std::vector<Color>& colors);

    void ChangeShape(std::vector<Corner>& corners, const Rect& rect) override;
    static void Describe(TypeBuilder<CornerGradient>& t);
};

enum class FillType { Strecth = 0, Fill = 1, Fit = 2 };
void Describe(EnumBuilder<FillType>& e);

// Fills the rectangle of a plain image without bending the picture (Fill cuts off what is too much), or fits the whole
// of it inside.
class VImage : public Component, public ShapeChanger {
public:
    FillType fillType = FillType::Strecth;
    float alignX = 0.5f;  // 0: the left side stays, 1: the right one
    float alignY = 0.5f;  // 0: the lower one, 1: the upper one

    void ChangeShape(std::vector<Corner>& corners, const Rect& rect) override;
    static void Describe(TypeBuilder<VImage>& t);
};

}  // namespace navigation
