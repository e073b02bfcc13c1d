// Shows a sprite, or a plain area without one.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/ui/Element.h"

namespace engine {

enum class ImageType {
    Simple = 0,  // stretched over the rectangle
    Sliced = 1,  // the border keeps its width
    Tiled = 2,   // the middle is repeated
    Filled = 3,  // only the part that fillAmount tells
};
void Describe(EnumBuilder<ImageType>& e);

enum class FillMethod { Horizontal = 0, Vertical = 1, Radial90 = 2, Radial180 = 3, Radial360 = 4 };
void Describe(EnumBuilder<FillMethod>& e);

class Image : public Element {
public:
    Asset<Sprite> sprite;
    ImageType type = ImageType::Simple;
    bool preserveAspect = false;
    bool fillCenter = true;  // off: a sliced or tiled image is only its border
    // Radius in units of the canvas by which corners are rounded, for covers and other pictures that come square.
    float rounding = 0;

    float fillAmount = 1;
    FillMethod fillMethod = FillMethod::Horizontal;
    // Where filling begins. Horizontal: left, right. Vertical: bottom, top. Full circle: bottom, right, top, left.
    // Half: the same sides. Quarter: lower left, upper left, upper right, lower right.
    int fillOrigin = 0;
    bool fillClockwise = true;

    // The rectangle takes the sprite's own size, a pixel of the source for a unit.
    void SetNativeSize();

    void Draw(Painter& painter, const Affine& place, const Rect& rect, Color faded) override;
    float PreferredWidth() override;
    float PreferredHeight(float width) override;
    static void Describe(TypeBuilder<Image>& t);

private:
    Rect Fitted(const Rect& rect) const;
    void DrawFilled(Painter& painter, const Affine& place, const Rect& rect, Tint tint) const;
};

}  // namespace engine
