// A tab with two looks. Pressing it chooses it; whoever owns several lets go of the others.
#pragma once
#include "engine/base/Color.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace navigation {

class Tab : public Component {
public:
    Ref<Image> imgBackground;
    Asset<Sprite> normalColor, selectedColor;
    Ref<Label> txtName;
    Color normalTextColor = Color::White, selectedTextColor = Color::White;
    Callback<> selectAction;
    std::string tabContext;  // what it stands for; not what it says
    bool isSelected = false;

    void SetUp(std::string text, Callback<> callback);
    void PressButton();
    void SetSelected(bool selected);

    void OnStart() override { SetSelected(isSelected); }
    static void Describe(TypeBuilder<Tab>& t);
};

}  // namespace navigation
