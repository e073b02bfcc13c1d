// One cell of the cosmetic shop: a tile set or a background. A tap turns its toggle on, and the shop hears of it.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "themes/shop/ShopProgress.h"

namespace engine {
class Label;
class RectTransform;
class Toggle;
class ToggleGroup;
}  // namespace engine
namespace navigation {
class LoadWebImage;
}

namespace themes {

class ShopItem : public Component {
public:
    [[clang::no_destroy]] static inline Event<const Cosmetic&> onShopItemSelected;

    void Init(const Cosmetic& record);
    int getItemId() const { return model->id; }
    void SetStatus() const;
    void SetIconSelectedUI(bool isSelected) const;  // the chosen one is a little larger, with a tick
    void SetToggle(bool isOn) const;
    void SetToggleWithoutNoti(bool isOn) const;
    void SetToggleGroup(const Ref<ToggleGroup>& group) const;
    void OnItemToggled(bool isOn) const;

    static void Describe(TypeBuilder<ShopItem>& t);

private:
    Ref<RectTransform> rect;
    Ref<navigation::LoadWebImage> icon;
    Ref<SceneObject> checkmarkIcon;
    Ref<Label> status;
    Ref<SceneObject> progress, tag;  // may be none
    Ref<Toggle> toggle;
    Vector2 offetMin{-10, 0}, offsetMax{10, 20};
    Cosmetic model;
};

}  // namespace themes
