// A picture that drifts sideways through its rectangle, as high as that, and begins anew when it has gone: clouds,
// banners.
#pragma once
#include "engine/ui/Image.h"
#include "ui/navigation/Room.h"

namespace navigation {

class ScrollImage : public Image {
public:
    // In widths of the rectangle: where the picture's left side is, how far that goes in a second, and between which
    // places.
    float offsetPercent = 0;
    float speed = 0;
    float min = -1;
    float max = 1;
    float delayTime = 0;  // seconds before it begins anew

    void OnEnable() override;
    void Draw(Painter& painter, const Affine& place, const Rect& rect, Color faded) override;
    static void Describe(TypeBuilder<ScrollImage>& t);

private:
    Routine Drift();
};

}  // namespace navigation
