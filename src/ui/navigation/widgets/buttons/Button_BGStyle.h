// Looks of buttons, picked by a short id: four colours, or one. "so/Button_BGStyle"
#pragma once
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "ui/navigation/widgets/pictures/PackagedSheet.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace navigation {

class CornerGradient;

struct ConnerStyle {
    std::string id;
    std::vector<Color> connerColor;  // upper left, upper right, lower right, lower left
    Asset<Material> material;
    Asset<Sprite> sprite;
    Color textColor = Color::White;
    static void Describe(TypeBuilder<ConnerStyle>& t);
};

struct ColorStyle {
    std::string id;
    Color onlycolor = Color::White;
    Asset<Material> material;
    Asset<Sprite> sprite;
    Color textColor = Color::White;
    static void Describe(TypeBuilder<ColorStyle>& t);
};

// What a button consists of; any part may be none.
struct BtnReference {
    Ref<Image> img;
    Ref<Label> txt;
    Ref<CornerGradient> uIGradient;
    static void Describe(TypeBuilder<BtnReference>& t);
};

class Button_BGStyle : public PackagedSheet<Button_BGStyle> {
public:
    std::vector<ConnerStyle> listConnerStyle;
    std::vector<ColorStyle> listColorStyle;

    void ApplyStyle(const BtnReference& reference, const std::string& id) const;
    static void ResetStyle(const BtnReference& reference);
    static void Describe(TypeBuilder<Button_BGStyle>& t);
};

class BtnStyleLoader : public Component {
public:
    BtnReference btnReference;

    const std::string& Id() const { return _id; }
    void SetId(const std::string& id);
    void Refresh();
    void OnRefresh() { Refresh(); }
    void FindText(const Ref<SceneObject>& transform);  // its first label, where the button has none yet

    void OnStart() override { Refresh(); }
    static void Describe(TypeBuilder<BtnStyleLoader>& t);

private:
    std::string _id;
};

}  // namespace navigation
