/*
 * Shortens a text before the base label gets it, and chooses the label's font at creation, on each
 * enabling and on a change of language. It listens for language messages only while enabled, so
 * OnEnable first catches up with a change it may have missed.
 */
#include "ui/navigation/widgets/texts/TextCor.h"

#include "app/MessageBus.h"
#include "config/GameSettingInitial.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"

namespace navigation {

REGISTER_COMPONENT(TextCor);

void TextCor::Describe(TypeBuilder<TextCor>& t) {
    t.Base<Label>();
    t.Field<&TextCor::limitChar>();
    t.Operations<&TextCor::OnChangeFont, &TextCor::LimitCharTest>();
}

namespace {

std::string DefaultBoldFont() {
    const auto settings = config::GameSettingInitial::GetInstance(false);
    return settings ? settings->defaultBoldFont : "";
}

bool LanguageKeepsItsFont() {
    return std::ranges::count(TextCor::LocalizeSetToNormal, Lower(Localization::Language()));
}

}  // namespace

void TextCor::SetText(const std::string& text) {
    // A limit of 3 or less cuts nothing, as the dots alone take 3. With 10, a text of 12
    // characters becomes its first 7 and "...".
    const bool isTooLong = limitChar > 3 && CharacterCount(text) > limitChar;
    Label::SetText(isTooLong ? FirstCharacters(text, limitChar - 3) + "..." : text);
}

bool TextCor::isSetToFontBold() const {
    return fontStyle == FontStyle::Bold && !DefaultBoldFont().empty() && !LanguageKeepsItsFont();
}

void TextCor::OnCreate() {
    // Must come before OnChangeFont, which may replace the font.
    savedStyle = {font, fontStyle};
    OnChangeFont(isSetToFontBold() ? DefaultBoldFont() : *currentFont);
}

void TextCor::OnEnable() {
    FollowLanguage();
    app::MessageBus::Subscribe(app::MessageBusType::LanguageChanged, {this, &TextCor::OnLanguageChanged});
}

void TextCor::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::LanguageChanged, {this, &TextCor::OnLanguageChanged});
}

void TextCor::FollowLanguage() {
    if (isSetToFontBold()) {
        font = DefaultBoldFont();
    } else if (!LanguageKeepsItsFont()) {
        fontStyle = savedStyle.fontStyle;
    }
}

void TextCor::OnChangeFont(const std::string& newFont) {
    if (!newFont.empty()) font = newFont;
}

}  // namespace navigation
