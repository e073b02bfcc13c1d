/*
 * Lists the languages as copies of one hidden row and switches to the one that is tapped. OnSet
 * builds the rows anew at each opening, so the tick fits the language then in use.
 */
#include "ui/home/settings/ChooseLanguagePopUp.h"

#include "app/MessageBus.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(ChooseLanguagePopUp);

void ChooseLanguagePopUp::Describe(TypeBuilder<ChooseLanguagePopUp>& t) {
    t.Base<SVView>();
    t.Field<&ChooseLanguagePopUp::row>();
}

void ChooseLanguagePopUp::OnSet(const Value&) {
    for (const auto& old : std::exchange(rows, {})) Destroy(old);
    for (const auto& language : Localization::Languages()) {
        const auto made = rows.emplace_back(Instantiate(row, row->Parent()));
        made->SetActive(true);
        made->FindChild("Name")->GetComponent<Label>()->SetText(language);
        made->FindChild("Tick")->SetActive(language == Localization::Language());
        made->GetComponent<Button>()->OnClick.Add(this, [this, language] { Choose(language); });
    }
}

void ChooseLanguagePopUp::Choose(const std::string& language) {
    Localization::Select(language);
    Settings::Flush();
    // Announced only after Select, so that listeners who fetch their texts again get them in the
    // new language. The choice has been flushed by then, too.
    MessageBus::Announce({MessageBusType::LanguageChanged});
    OnClose();
}

}  // namespace home
