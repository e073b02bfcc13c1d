/*
 * Gives the arrows' object a height and a scale, either from a fixed pair for phone or tablet or
 * from the main sprite's transform. Reset returns to the position stored in OnCreate and to a
 * scale of 1.
 */
#include "gameplay/tiles/wide/FlickArrowsScaling.h"

#include "app/kit/CorHelpers.h"
#include "player/session/GlobalService.h"

namespace gameplay {

void FlickArrowsScaling::Setup() {
    const bool isTablet = player::GlobalService::Instance()->bIsIpadRatio();
    float y = isTablet ? _tabletFlickArrowsY : _phoneFlickArrowsY;
    float scale = isTablet ? _tabletFlickArrowsScaleFactor : _phoneFlickArrowsScaleFactor;
    if (_enableAdaptiveScaling && _mainSpriteRenderer) {
        const auto& picture = _mainSpriteRenderer->Object();
        scale = picture->LocalScale().y;
        // The centre is scaled before it is added: a picture at 1 with scale 2 and centre 0.5
        // gives 1 + 2 * 0.5 = 2.
        y = picture->LocalPosition().y + scale * _mainSpriteRenderer->LocalBounds().Center().y;
    }
    app::CorHelpers::SetLocalY(Object(), y);
    Object()->SetLocalScale(scale);
}

void FlickArrowsScaling::Reset() {
    Object()->SetLocalPosition(_originalPosition);
    Object()->SetLocalScale(1);
}

void FlickArrowsScaling::Describe(TypeBuilder<FlickArrowsScaling>& t) {
    using F = FlickArrowsScaling;
    t.Base<Component>();
    t.Fields<&F::_phoneFlickArrowsY, &F::_phoneFlickArrowsScaleFactor, &F::_tabletFlickArrowsY,
             &F::_tabletFlickArrowsScaleFactor, &F::_enableAdaptiveScaling, &F::_mainSpriteRenderer>();
}
REGISTER_COMPONENT(FlickArrowsScaling);

}  // namespace gameplay
