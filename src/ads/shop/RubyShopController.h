// The shop's free diamonds: for a video, or, where the remote config has switched videos off, once in 24 hours.
#pragma once
#include "ads/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}
namespace navigation {
class VisualState;
}

namespace ads {

class RubyShopController : public Component {
public:
    void ShowVideoAds();
    void RefreshFreeDiamondBtn();

    void OnStart() override;
    void OnEnable() override { RefreshFreeDiamondBtn(); }
    static void Describe(TypeBuilder<RubyShopController>& t);

private:
    Ref<Label> txtFreeRubyGet;
    Ref<navigation::VisualState> freeRubyVS;  // 0 watch a video, 1 collect now, 2 collected
};

}  // namespace ads
