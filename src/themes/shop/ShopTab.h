// One of the two tabs of the cosmetic shop, beside its toggle. It shows its list while it is the open one.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class Label;
}

namespace themes {

enum class ShopTabName : int { TilesTab = 0, BackgroundTab = 1 };  // as the tabs' objects are named
void Describe(EnumBuilder<ShopTabName>& e);

class ShopTab : public Component {
public:
    [[clang::no_destroy]] static inline Event<const std::string&> onShopTabToggled;  // with the name of its object

    void OnTabToggled(bool isOn) const;
    void SetTabUI(bool isSelected) const;
    static void Describe(TypeBuilder<ShopTab>& t);

private:
    Ref<SceneObject> scrollView;
    Ref<SceneObject> iconSelected, iconUnselected;  // may be none
    Ref<Label> label;
    Color colorSelected = Color::White, colorUnselected{0.62352943f, 0.3019608f, 0.9607843f, 1};
    int sizeSelected = 27, sizeUnselected = 23;
};

}  // namespace themes
