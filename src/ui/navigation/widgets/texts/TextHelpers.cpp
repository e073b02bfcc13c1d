/*
 * Three separate components: a gradient over the corners of letters, a message that is shown and
 * hidden, and a character count for the log. The gradient takes its range from the corners it is
 * given, turns the place of each corner into a share from 0 to 1 and has MultiLerp find the colour
 * for it.
 */
#include "ui/navigation/widgets/texts/TextHelpers.h"

#include "app/LogV2.h"
#include "engine/draw/Painter.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"

namespace navigation {

void Describe(EnumBuilder<GradientType>& e) { e.Values<GradientType::Vertical, GradientType::Horizontal>(); }

Color GradientTextEffect::MultiLerp(const std::vector<Color>& colors, float t) {
    const int last = static_cast<int>(colors.size()) - 1;
    const float place = static_cast<float>(last) * Clamp01(t);
    // With three colours, t = 0.6 gives place 1.2: a fifth of the way from the second to the
    // third. At t = 1 the min keeps i + 1 inside the list.
    const int i = ToInt(place);
    return Lerp(colors[i], colors[std::min(i + 1, last)], place - static_cast<float>(i));
}

void GradientTextEffect::Process(std::vector<Corner>& listVerts) {
    if (colors.size() < 2) return;
    const auto along = [this](const Corner& corner) {
        return gradientType == GradientType::Vertical ? corner.position.y : corner.position.x;
    };
    // An empty list has no minimum; ChangeShape keeps those away.
    const auto [first, last] = std::ranges::minmax(listVerts, {}, along);
    for (auto& corner : listVerts) {
        const auto color = MultiLerp(colors, InverseLerp(along(first), along(last), along(corner)));
        // The label's own alpha scales that of the gradient: a top byte of 51 is 0.2, so a colour
        // with alpha 0.5 ends at 0.1.
        corner.tint = color.WithAlpha(color.a * static_cast<float>(corner.tint.bytes >> 24) / 255);
    }
}

void GradientTextEffect::Describe(TypeBuilder<GradientTextEffect>& t) {
    t.Base<BaseTextEffect>();
    t.Fields<&GradientTextEffect::gradientType, &GradientTextEffect::colors>();
}
REGISTER_COMPONENT(GradientTextEffect);

void TextArea::Show(const std::string& text) {
    lable->SetText(text);
    lable->Object()->SetActive(true);
}

void TextArea::Hide() { lable->Object()->SetActive(false); }

void TextArea::Describe(TypeBuilder<TextArea>& t) {
    t.Base<Component>();
    t.Fields<&TextArea::lable, &TextArea::animator>();
    t.Operations<&TextArea::Show, &TextArea::Hide, &TextArea::OnShowCompelete>();
}
REGISTER_COMPONENT(TextArea);

void UITextHelper::OnEnable() {
    if (!uiText) uiText = GetComponent<Label>();
    app::LogV2::LogError(ToText(CharacterCount(uiText->Text())));
}

void UITextHelper::Describe(TypeBuilder<UITextHelper>& t) {
    t.Base<Component>();
    t.Field<&UITextHelper::uiText>();
}
REGISTER_COMPONENT(UITextHelper);

}  // namespace navigation
