// The gift of the cosmetic shop. The dot on the shop's door lights when enough songs have been played; a tap on the
// door then opens the popup with the reward's record, and its button has the shop behind it hand the reward over.
#pragma once
#include "themes/shop/ShopProgress.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
}
namespace app {
struct Message;
}
namespace navigation {
class LoadWebImage;
}

namespace themes {

class RewardCosmeticShop : public navigation::SVView {
public:
    void OnSet(const Value& given) override;
    void OnEquipClicked();
    static void Describe(TypeBuilder<RewardCosmeticShop>& t);

private:
    Ref<Label> titleTxt, congratText;
    Ref<navigation::LoadWebImage> iconReward;
    Cosmetic _cosmetic;
};

// On the door.
class CosmeticRewardBadge : public Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<CosmeticRewardBadge>& t);

private:
    void OnChanged(const app::Message&) { OnEnable(); }
};

}  // namespace themes
