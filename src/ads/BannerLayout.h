// The room that a screen would keep for a banner, as a resting offset for what lies beside it. Banners are off and no
// screen asks yet, so all answers but the height are fixed.
#pragma once
#include "ads/Room.h"
#include "engine/scene/Component.h"

namespace ads {

class BannerLayout : public Component {
public:
    static float BannerHeight();  // of the current screen's layout, in canvas units
    static bool CheckTopBannerShown() { return false; }
    static void ResetLayout() {}  // no screen ever leaves the layout without a banner

    static void Describe(TypeBuilder<BannerLayout>& t);

private:
    static constexpr float DefaultHeight = 150;
    static inline Static<Ref<BannerLayout>> current;
    float height = DefaultHeight;
};

class BannerController {
public:
    static void ResetLayout() { BannerLayout::ResetLayout(); }
};

}  // namespace ads
