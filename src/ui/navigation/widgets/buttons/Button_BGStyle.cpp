/*
 * Dresses a button's image, label and gradient in the look that an id picks from the two lists of
 * a shared sheet. BtnStyleLoader holds the id and the button's parts, and passes both to
 * ApplyStyle when it starts, when SetId is called and on OnRefresh. ApplyStyle wipes the previous
 * look before it copies the next one, so looks can follow each other in any order.
 */
#include "ui/navigation/widgets/buttons/Button_BGStyle.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/navigation/widgets/pictures/ImageShapes.h"

namespace navigation {

using app::LogV2;

REGISTER_TYPE(Button_BGStyle);
REGISTER_COMPONENT(BtnStyleLoader);

void ConnerStyle::Describe(TypeBuilder<ConnerStyle>& t) {
    using C = ConnerStyle;
    t.Fields<&C::id, &C::connerColor, &C::material, &C::sprite, &C::textColor>();
}

void ColorStyle::Describe(TypeBuilder<ColorStyle>& t) {
    using C = ColorStyle;
    t.Fields<&C::id, &C::onlycolor, &C::material, &C::sprite, &C::textColor>();
}

void BtnReference::Describe(TypeBuilder<BtnReference>& t) {
    using B = BtnReference;
    t.Fields<&B::img, &B::txt, &B::uIGradient>();
}

void Button_BGStyle::Describe(TypeBuilder<Button_BGStyle>& t) {
    t.Base<SettingsAsset>();
    t.Fields<&Button_BGStyle::listConnerStyle, &Button_BGStyle::listColorStyle>();
}

// The label is not touched here, so after an unknown id the image is plain white while the text
// keeps the colour of the last look.
void Button_BGStyle::ResetStyle(const BtnReference& reference) {
    if (reference.img) {
        reference.img->sprite = nullptr;
        reference.img->material = nullptr;
        reference.img->color = Color::White;
    }
    if (reference.uIGradient) reference.uIGradient->SetEnabled(false);
}

void Button_BGStyle::ApplyStyle(const BtnReference& reference, const std::string& id) const {
    if (!reference.img) return LogV2::LogWarning("reference should not be null");
    ResetStyle(reference);
    if (id.empty()) return LogV2::LogWarning("style id should not be null");
    // One generic lambda serves both style types because they share these three field names;
    // renaming a field in one of them breaks it.
    const auto take = [&](const auto& style) {
        reference.img->sprite = style.sprite;
        reference.img->material = style.material;
        if (reference.txt) reference.txt->color = style.textColor;
    };
    const auto corners = std::ranges::find(listConnerStyle, id, &ConnerStyle::id);
    const auto plain = std::ranges::find(listColorStyle, id, &ColorStyle::id);
    // The four-colour list wins when an id stands in both. Such a look leaves the image at the
    // white that ResetStyle gave it.
    if (corners != listConnerStyle.end()) {
        take(*corners);
        if (!reference.uIGradient) return;
        reference.uIGradient->SetCorners(corners->connerColor);
        reference.uIGradient->SetEnabled(true);
    } else if (plain != listColorStyle.end()) {
        take(*plain);
        reference.img->color = plain->onlycolor;
    } else {
        LogV2::LogWarning("id not found " + id);
    }
}

void BtnStyleLoader::Describe(TypeBuilder<BtnStyleLoader>& t) {
    t.Base<Component>();
    t.Fields<&BtnStyleLoader::btnReference, &BtnStyleLoader::_id>();
    t.Operation<&BtnStyleLoader::OnRefresh>();
}

void BtnStyleLoader::SetId(const std::string& id) {
    _id = id;
    Refresh();
}

void BtnStyleLoader::Refresh() {
    // Without an id the button stays as it was made; ApplyStyle would strip it first and only then
    // warn.
    if (_id.empty()) return;
    if (const auto styles = Button_BGStyle::Api()) styles->ApplyStyle(btnReference, _id);
}

void BtnStyleLoader::FindText(const Ref<SceneObject>& transform) {
    // Searches below each direct child, so a label on `transform` itself is not taken.
    for (const auto& child : transform->Children())
        if (!btnReference.txt) btnReference.txt = child->GetInChildren<Label>(true);
}

}  // namespace navigation
