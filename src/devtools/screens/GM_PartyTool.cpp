/*
 * Drives the parties' clock and edits their definitions, both through PartyManager. Applying a
 * time turns the six fields into a shift against the real clock, after which the fields are filled
 * again from the clock in force. Viewing a list copies it into data, from which the list view asks
 * for rows by index; each row is a DebugPartyUI that checks the edited text and hands the parsed
 * party back to SavePartyData. Active parties are found anew on enabling, on refresh and after a
 * save, not when the clock is moved.
 */
#include "devtools/screens/GM_PartyTool.h"

#include "app/LogV2.h"
#include "devtools/GMTool.h"
#include "engine/base/Text.h"
#include "events/parties/Party.h"
#include "events/parties/PartyManager.h"

namespace devtools {

using events::Party;
using events::PartyManager;

REGISTER_COMPONENT(DebugPartyUI);
REGISTER_COMPONENT(GM_PartyTool);

// ---- one party

void DebugPartyUI::Describe(TypeBuilder<DebugPartyUI>& t) {
    t.Base<Component>();
    t.Fields<&DebugPartyUI::eventName, &DebugPartyUI::jsonField>();
    t.Operations<&DebugPartyUI::OnSaveClicked>();
}

void DebugPartyUI::SetData(const Party& party, Callback<Shared<Party>> save, Callback<std::string> error) {
    onSave = std::move(save);
    onError = std::move(error);
    eventName->SetText(party.Id);
    jsonField->SetText(party.Json);
}

void DebugPartyUI::OnSaveClicked() {
    // Each failed check reports and leaves, so onSave only gets a party that was parsed and has
    // its old id.
    if (jsonField->Text().empty()) return onError("json data cannot be null");
    const auto party = Party::ParseFromJSON(jsonField->Text());
    if (!party) return onError("Save error: this is no party's definition");
    // The id is what SavePartyData finds the listed party by, so a new one would match nothing.
    // The label still holds the id from SetData.
    if (party->Id != eventName->Text()) return onError("Save error: you should've not change id");
    onSave(party);
}

// ---- the tool

void GM_PartyTool::Describe(TypeBuilder<GM_PartyTool>& t) {
    using G = GM_PartyTool;
    t.Base<Component>();
    t.Fields<&G::fakeTimeToggle, &G::timeInputs, &G::timeTxt, &G::timeTxt2, &G::allTxt, &G::activeTxt, &G::showDataObj,
             &G::dataView>();
    t.Operations<&G::FakeTime_OnToggle, &G::OnApplyClicked, &G::OnRefreshClicked, &G::OnViewActiveClicked,
                 &G::OnViewAllClicked, &G::OnCloseClicked>();
}

void GM_PartyTool::OnCreate() {
    for (int i = 0; i < FieldCount; ++i)
        timeInputs.at(i)->OnEndEdit.Add(
            this, [this, i](std::string text) { timeInputs[i]->SetText(Normalised(TimeField(i), text)); });
}

void GM_PartyTool::OnEnable() {
    const auto manager = PartyManager::Instance();
    fakeTimeToggle->SetQuiet(manager->CheatEnabled());
    // The fields can be edited only while the fake clock is on.
    for (const auto& field : timeInputs) field->interactable = manager->CheatEnabled();
    ShowTime();
    allTxt->SetText(Format("{0} PARTY available", manager->Parties().size()));
    UpdateActiveParty();
}

void GM_PartyTool::ThrowError(std::string text) { app::LogV2::Log("Error: " + text); }

// With the list open, the first press closes the list and the next one the tool.
void GM_PartyTool::OnCloseClicked() { (showDataObj->IsActive() ? showDataObj : Object())->SetActive(false); }

// ---- the clock

std::string GM_PartyTool::Normalised(TimeField field, const std::string& text) {
    // The ranges stand in the order of TimeField. Numbers outside are clamped, unreadable text
    // becomes the least value, and the result has at least two digits: month "13" gives "12", day
    // "0" gives "01".
    constexpr std::pair<int, int> ranges[] = {{2023, 9999}, {1, 12}, {1, 31}, {0, 23}, {0, 59}, {0, 12}};
    const auto [least, most] = ranges[field];
    // The first character of a zone is taken as its sign and cut off, so the range applies to the
    // hours alone: "-15" gives "-12", while "7" loses its only digit and gives "+00".
    const auto digits = field == Zone ? text.substr(FirstCharacters(text, 1).size()) : text;
    const auto sign = field != Zone ? "" : text.starts_with('-') ? "-" : "+";
    return Format("{0}{1:D2}", sign, Clamp(ParseInt(digits).value_or(least), least, most));
}

void GM_PartyTool::FakeTime_OnToggle(bool on) {
    if (!GMTool::Instance()) return;
    PartyManager::Instance()->SetCheatEnabled(on);
    for (const auto& field : timeInputs) field->interactable = on;
}

void GM_PartyTool::ShowTime() {
    const auto manager = PartyManager::Instance();
    const auto now = manager->CurrentTime();
    // The patterns must keep the order of TimeField, by which timeInputs is indexed.
    for (int i = 0; const auto* pattern : {"yyyy", "MM", "dd", "HH", "mm", "zz"})
        timeInputs[i++]->SetText(ToText(now, pattern));
    timeTxt->SetText(
        Format(manager->CheatEnabled() ? "FAKE Time: {0}" : "Server Time: {0}", ToText(now, "dd/MM/yyyy HH:mm zz")));
    timeTxt2->SetText(timeTxt->Text());
}

void GM_PartyTool::OnApplyClicked() {
    if (PartyManager::Instance()->CheatEnabled()) SetFakeClock();
    // Runs in any case: with the fake clock off, or after a refused time, the typed fields are
    // replaced by the clock that still counts.
    ShowTime();
}

void GM_PartyTool::SetFakeClock() {
    std::array<std::string, FieldCount> texts;
    std::array<int, FieldCount> n;
    // The fallback of -99 lies outside all the ranges below, so unreadable text is refused like a
    // wrong number. The texts are kept for the message.
    for (int i = 0; i < FieldCount; ++i) n[i] = ParseInt(texts[i] = timeInputs[i]->Text()).value_or(-99);
    const auto within = [&](TimeField field, int least, int most) { return n[field] >= least && n[field] <= most; };
    // Normalised looks at one field at a time, so 31 February passes there and is caught here.
    // Year and month are checked first, so DaysInMonth gets only valid ones.
    if (!within(Year, 1, 9999) || !within(Month, 1, 12) || !within(Day, 1, DaysInMonth(n[Year], n[Month])) ||
        !within(Hour, 0, 23) || !within(Minute, 0, 59) || !within(Zone, -14, 14))
        return ThrowError(Format("cant convert date: {0}/{1}/{2} {3}:{4}:00 {5}:00, exception: There is no such time.",
                                 texts[Month], texts[Year], texts[Day], texts[Hour], texts[Minute], texts[Zone]));

    const auto wanted = DateTime::WithOffset({n[Year], n[Month], n[Day], n[Hour], n[Minute]}, Span::Hours(n[Zone]));
    const auto manager = PartyManager::Instance();
    // The old shift is set to zero first, because CurrentTime includes it. If it is 12:00, the old
    // shift is 2 hours and 15:00 is wanted, the new shift must be 3 hours; measured against the
    // shifted 14:00 it would be 1.
    manager->SetFakeTime(ToText(Span()));
    manager->SetFakeTime(ToText(wanted.ToUtc() - manager->CurrentTime().ToUtc()));
}

// ---- the parties

// A party has its answer when the check returns.
void GM_PartyTool::UpdateActiveParty() {
    const auto manager = PartyManager::Instance();
    tempActive.clear();
    for (const auto& party : manager->Parties()) {
        party->CheckCondition(manager->CurrentTime());
        if (party->GetConditionStatus() == events::PartyConditionChecker::Status::Success) tempActive.push_back(party);
    }
    activeTxt->SetText(Format("{0} PARTY active", tempActive.size()));
}

void GM_PartyTool::OnViewAllClicked() { ShowEventData(PartyManager::Instance()->Parties()); }

void GM_PartyTool::ShowEventData(const Parties& parties) {
    // A copy, so the rows' indexes stay valid when tempActive is cleared or counted again.
    data = parties;
    showDataObj->SetActive(true);
    // The view is set up once; later lists only change its count.
    if (dataView->IsSetUp()) return dataView->SetCount(int(data.size()), true);
    dataView->SetUp(int(data.size()), {this, &GM_PartyTool::OnGetItemByIndex});
}

Ref<ListRow> GM_PartyTool::OnGetItemByIndex(int index) {
    if (index < 0 || index >= std::ssize(data) || !data[index]) return nullptr;
    const auto row = dataView->NewRow("dataObj");
    row->GetComponent<DebugPartyUI>()->SetData(*data[index], {this, &GM_PartyTool::SavePartyData},
                                               {this, &GM_PartyTool::ThrowError});
    return row;
}

void GM_PartyTool::SavePartyData(Shared<Party> party) {
    const auto manager = PartyManager::Instance();
    manager->ReplaceParty(party);
    // The open list is a copy and needs the new party too, or its row would show the old text
    // again.
    std::ranges::replace_if(data, [&](const auto& listed) { return listed->Id == party->Id; }, party);
    UpdateActiveParty();
    manager->SaveEditedParty(party->Id, party->Json);
}

}  // namespace devtools
