/*
 * Lets developers override, for each mechanic, whether it is on and from how many unique songs.
 * One table pairs the settings key of a mechanic with its getter, and its order is also that of
 * the toggles and the fields. Enabling the panel fills them from the record in use. Saving writes
 * them back as text and then resets the record, while resetting only empties the stored texts.
 * Both buttons do nothing without a GMTool.
 */
#include "devtools/screens/NewGameplayPanel.h"

#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/NewGameplayConfig.h"
#include "devtools/GMTool.h"
#include "engine/data/Settings.h"

namespace devtools {

REGISTER_COMPONENT(NewGameplayPanel);

namespace {

using config::NewGameplayConfig;

// The position in this table is the index into toggles and uniqueSongs, so a new row needs a
// toggle and a field at the same place in the page's data. Where one is lacking, at() throws in
// OnEnable.
constexpr struct {
    const char* key;
    const config::NewGameplayCriteria& (NewGameplayConfig::*criteria)() const;
} Mechanics[] = {
    {"GM_CompanionTile", &NewGameplayConfig::CompanionTile},
    {"GM_SliderTile", &NewGameplayConfig::SliderTile},
    {"GM_Pitch", &NewGameplayConfig::Pitch},
    {"GM_Intensity", &NewGameplayConfig::Intensity},
    {"GM_BigTile", &NewGameplayConfig::BigTile},
    {"GM_LongDotTile", &NewGameplayConfig::LongDotTile},
    {"GM_TempoFollow", &NewGameplayConfig::TempoFollow},
    {"GM_MoodChange", &NewGameplayConfig::MoodChange},
};

// The game only reads this record; developers write into it.
NewGameplayConfig& MechanicsInUse() {
    return const_cast<NewGameplayConfig&>(config::ConfigManager::Instance()->configsFrb->MusicalizationConfig());
}

}  // namespace

void NewGameplayPanel::Describe(TypeBuilder<NewGameplayPanel>& t) {
    using N = NewGameplayPanel;
    t.Base<Component>();
    t.Fields<&N::generalTogge, &N::toggles, &N::uniqueSongs>();
    t.Operations<&N::GM_NewGameplayButtonSave, &N::GM_NewGameplayButtonReset>();
}

void NewGameplayPanel::OnEnable() {
    auto& settings = MechanicsInUse();
    generalTogge->SetQuiet(settings.generalEnabled);
    for (std::size_t i = 0; i < std::size(Mechanics); ++i) {
        const auto& criteria = (settings.*Mechanics[i].criteria)();
        toggles.at(i)->SetQuiet(criteria.enabled);
        // With its event, else saving an untouched field would lose that.
        const bool hasEvent = !criteria.checkEvent.empty() && !ParseInt(criteria.checkEvent);
        // With the event "song_end" and 5 songs the field reads "song_end:5". If the event is
        // empty or itself a number, it reads just "5".
        uniqueSongs.at(i)->SetText((hasEvent ? criteria.checkEvent + ":" : "") + ToText(criteria.userUniqueSong));
    }
    settings.Reset();
}

void NewGameplayPanel::GM_NewGameplayButtonSave() {
    if (!GMTool::Instance()) return;
    MechanicsInUse().generalEnabled = generalTogge->IsOn();
    // A toggle that is on beside a field with "5" is stored as "enable,5", and one that is off as
    // "disable,5".
    for (std::size_t i = 0; i < std::size(Mechanics); ++i)
        Settings::SetText(Mechanics[i].key, (toggles[i]->IsOn() ? "enable," : "disable,") + uniqueSongs[i]->Text());
    // Settings go first and the reset second, so that criteria read after the reset come from the
    // new texts.
    Settings::Flush();
    MechanicsInUse().Reset();
    Object()->SetActive(false);
}

void NewGameplayPanel::GM_NewGameplayButtonReset() {
    if (!GMTool::Instance()) return;
    // The keys stay and hold empty texts.
    for (const auto& mechanic : Mechanics) Settings::SetText(mechanic.key, "");
    Settings::Flush();
    Object()->SetActive(false);
}

}  // namespace devtools
