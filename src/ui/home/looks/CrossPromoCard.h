// The card of the album that a party promotes. Whoever shows it calls Refresh.
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "ui/home/Room.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

namespace home {

class CrossPromoCard : public Component {
public:
    void Refresh();
    void ChangeBg(std::string url);
    void Button_OnClick();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<CrossPromoCard>& t);

private:
    Ref<navigation::LoadWebImage> logo, buttonImage, bg;
    Ref<Label> textLogo, textDescription, textButton;
    std::string jsonAction;
};

}  // namespace home
