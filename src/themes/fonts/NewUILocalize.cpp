/*
 * Looks up a text by its key, shapes it and writes it to the label or world text on the same
 * object. Start, later enablings, language changes and visual states all go through OnLocalize.
 */
#include "themes/fonts/NewUILocalize.h"

#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/draw/WorldText.h"
#include "engine/ui/Label.h"

namespace themes {

void NewUILocalize::OnStart() {
    mStarted = true;
    Localization::OnChanged.Add(this, &NewUILocalize::OnLocalize);
    OnLocalize();
}

void NewUILocalize::OnEnable() {
    // Before OnStart this does nothing, so the first filling is left to OnStart.
    if (mStarted) OnLocalize();
}

void NewUILocalize::OnLocalize() {
    // The key is kept once taken, since the label shows a translation afterwards.
    if (const auto label = GetComponent<Label>(); label && key.empty()) key = label->Text();
    if (key.empty()) return;
    auto text = Localization::Get(key, defaultText.empty() ? key : defaultText);
    // Upper case comes before the tags, which therefore stay as written.
    if (toUpper) text = Upper(text);
    SetValue(isBold && !text.empty() ? "<b>" + text + "</b>" : text);
}

void NewUILocalize::SetValue(const std::string& value) const {
    if (value.empty()) return;
    // Trimming removes the space when no additional text follows.
    const std::string text(Trim(value + " " + additionalText));
    if (const auto label = GetComponent<Label>()) return label->SetText(text);
    if (const auto inWorld = GetComponent<WorldText>()) inWorld->SetText(text);
}

void NewUILocalize::Describe(TypeBuilder<NewUILocalize>& t) {
    using N = NewUILocalize;
    t.Base<Component>();
    t.Fields<&N::key, &N::defaultText, &N::isBold, &N::toUpper, &N::additionalText>();
    t.Operation<&N::OnLocalize>();
}
REGISTER_COMPONENT(NewUILocalize);

}  // namespace themes
