/*
 * Lets a developer choose the game's language and edit a stored link to a test table. The link
 * field has two modes, which SetUpdateMode switches together with the button's label and the
 * cancel and reset buttons. OnUpdateLinkClick serves both: the first click opens the field, the
 * second saves it. OnEnable goes through OnCancelClick, so the screen starts with the stored link
 * and a locked field.
 */
#include "devtools/tools/GMLocalization.h"

#include "app/MessageBus.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"

namespace devtools {

DEVELOPER_ENTRY("Tools/Language", From::Anywhere, [] { ShowPage("developer/localization"); });

namespace {

std::string OrDefaultLink(const std::string& url) { return IsBlank(url) ? GMLocalization::DEFAULT_URL : url; }

void SaveLink(const std::string& url) {
    Settings::SetText(GMLocalization::PREF_DEBUG_LOCALIZATION_URL, url);
    Settings::Flush();
}

}  // namespace

REGISTER_COMPONENT(GMLocalization);

void GMLocalization::Describe(TypeBuilder<GMLocalization>& t) {
    using G = GMLocalization;
    t.Base<Component>();
    t.Fields<&G::dropdown, &G::urlLink, &G::toggle, &G::updateButtonLabel, &G::hideButtonLabel, &G::cancelButton,
             &G::resetButton, &G::content>();
    t.Operations<&G::OnToggle, &G::OnSelectLanguage, &G::OnUpdateLinkClick, &G::OnResetLinkClick, &G::OnCancelClick,
                 &G::OnHideButtonClick>();
}

void GMLocalization::OnEnable() {
    FillLanguages();
    toggle->SetQuiet(Settings::GetInt(PREF_DEBUG_LOCALIZATION) == 1);
    OnCancelClick();
}

void GMLocalization::OnStart() { FillLanguages(); }

void GMLocalization::FillLanguages() {
    const auto& languages = Localization::Languages();
    // isInit is set only once there are languages, so OnStart can still fill the list when
    // OnEnable came too early.
    if (isInit || languages.empty()) return;
    isInit = true;
    dropdown->SetOptions(languages);
    dropdown->SetQuiet(int(std::ranges::find(languages, Localization::Language()) - languages.begin()));
}

void GMLocalization::SetUpdateMode(bool isOn) {
    isUpdateMode = urlLink->interactable = isOn;
    updateButtonLabel->SetText(isOn ? "OK" : "Change Link");
    Show(cancelButton, isOn);
    Show(resetButton, isOn);
}

void GMLocalization::OnToggle(bool isOn) {
    Settings::SetInt(PREF_DEBUG_LOCALIZATION, isOn);
    // Switching on also stores the link in the field, or DEFAULT_URL when it is blank; switching
    // off leaves the stored link alone.
    if (isOn) SaveLink(OrDefaultLink(urlLink ? urlLink->Text() : ""));
    Settings::Flush();
}

void GMLocalization::OnSelectLanguage(int index) {
    // The dropdown is filled once, so its index is checked against the languages as they are now.
    if (index < 0 || index >= std::ssize(Localization::Languages())) return;
    const auto language = Localization::Languages()[index];
    Localization::Select(language);
    app::MessageBus::Announce({app::MessageBusType::LanguageChanged, language});
}

void GMLocalization::OnUpdateLinkClick() {
    if (!isUpdateMode) return SetUpdateMode(true);
    // A blank link is not saved, and the field stays open for another try.
    if (IsBlank(urlLink->Text())) return;
    SaveLink(urlLink->Text());
    SetUpdateMode(false);
}

void GMLocalization::OnResetLinkClick() {
    SaveLink(DEFAULT_URL);
    OnCancelClick();
}

void GMLocalization::OnCancelClick() {
    // What was typed but not saved is lost here. OnResetLinkClick relies on this to show the
    // default it has just stored.
    urlLink->SetText(OrDefaultLink(Settings::GetText(PREF_DEBUG_LOCALIZATION_URL)));
    SetUpdateMode(false);
}

void GMLocalization::OnHideButtonClick() {
    content->SetActive(!content->IsActive());
    hideButtonLabel->SetText(content->IsActive() ? "Hide" : "Show");
}

}  // namespace devtools
