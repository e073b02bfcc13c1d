// Components that colour, show or examine the text of a label.
#pragma once
#include "engine/ui/Element.h"
#include "ui/navigation/Room.h"

namespace engine {
class Animator;
class Label;
}  // namespace engine

namespace navigation {

// Changes the letters of the label on its object, four corners each.
class BaseTextEffect : public Component, public ShapeChanger {
public:
    void ChangeShape(std::vector<Corner>& corners, const Rect&) override {
        if (!corners.empty()) Process(corners);
    }

protected:
    virtual void Process(std::vector<Corner>& listVerts) = 0;
};

enum class GradientType { Vertical = 0, Horizontal = 1 };
void Describe(EnumBuilder<GradientType>& e);

// Colours from the bottom of the text to its top, or from left to right. It fades with its label.
class GradientTextEffect : public BaseTextEffect {
public:
    GradientType gradientType = GradientType::Vertical;
    std::vector<Color> colors = {Color::White, Color::White};

    static Color MultiLerp(const std::vector<Color>& colors, float t);
    static void Describe(TypeBuilder<GradientTextEffect>& t);

protected:
    void Process(std::vector<Corner>& listVerts) override;
};

// A message that is hidden until it is shown; its clip may end it by OnShowCompelete.
class TextArea : public Component {
public:
    Ref<Label> lable;
    Ref<Animator> animator;

    void Show(const std::string& text);
    void Hide();
    void OnShowCompelete() { Hide(); }

    void OnStart() override { Hide(); }
    static void Describe(TypeBuilder<TextArea>& t);
};

// For developers: logs how many characters a label has, whenever it is enabled.
class UITextHelper : public Component {
public:
    Ref<Label> uiText;  // else its own

    void OnEnable() override;
    static void Describe(TypeBuilder<UITextHelper>& t);
};

}  // namespace navigation
