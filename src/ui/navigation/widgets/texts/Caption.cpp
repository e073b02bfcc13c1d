/*
 * Passes the values set on a part's root to its inner labels and picture when it is created, and
 * again through the setters.
 */
#include "ui/navigation/widgets/texts/Caption.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace navigation {

REGISTER_COMPONENT(Caption);

void Caption::Describe(TypeBuilder<Caption>& t) {
    using C = Caption;
    t.Base<Component>();
    t.Fields<&C::labels, &C::detail, &C::picture, &C::text, &C::textKey, &C::detailKey, &C::sprite, &C::fontSize,
             &C::color>();
    t.Operations<&C::SetText, &C::SetTextKey>();
}

void Caption::OnCreate() {
    // A key wins over a plain text if both are set.
    if (!textKey.empty()) {
        SetTextKey(textKey);
    } else if (!text.empty()) {
        SetText(text);
    }
    // The detail label is touched only if there is a key for it, so a part without a second line
    // must not be given one.
    if (!detailKey.empty()) detail->SetTextKey(detailKey);
    if (sprite) SetSprite(sprite);
    // 0 stands for "not set" and keeps the size each label has.
    if (fontSize > 0)
        for (const auto& label : labels) label->fontSize = fontSize;
    if (color)
        for (const auto& label : labels) label->color = *color;
}

void Caption::SetText(const std::string& newText) {
    text = newText;
    // The text now shown no longer comes from a key, so the stored key must not remain.
    textKey.clear();
    for (const auto& label : labels) label->SetText(text);
}

void Caption::SetTextKey(const std::string& key) {
    textKey = key;
    for (const auto& label : labels) label->SetTextKey(textKey);
}

void Caption::SetSprite(const Asset<Sprite>& newSprite) {
    picture->sprite = sprite = newSprite;
    picture->Object()->SetActive(static_cast<bool>(sprite));
}

}  // namespace navigation
