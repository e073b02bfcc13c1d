/*
 * Each switch is a value in the settings, read afresh at each call, so it outlasts a run. The fake
 * time is the exception: once its text has been read as a span other than zero, it is kept in a
 * field until SetFakeTime empties it. Clock and edited files ask CheatEnabled first, while the
 * choice of list does not.
 */
#include "events/parties/PartyDebug.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "events/parties/PartyConstants.h"

namespace events {

bool PartyDebug::CheatEnabled() const { return Settings::GetInt(PartyConstants::PrefPartyCheat) == 1; }

void PartyDebug::SetCheatEnabled(bool isOn) {
    // Before the flush, so that the emptied fake time and the new switch are written together.
    SetFakeTime("");
    Settings::SetInt(PartyConstants::PrefPartyCheat, isOn);
    Settings::Flush();
}

void PartyDebug::SetFakeTime(std::string_view span) {
    offset = {};
    Settings::SetText(PartyConstants::PrefPartyCheatTime, span);
}

Span PartyDebug::FakeTime() {
    if (!CheatEnabled()) return {};
    if (offset != Span()) return offset;
    const auto text = Settings::GetText(PartyConstants::PrefPartyCheatTime);
    if (IsBlank(text)) return {};
    const auto read = Span::Parse(text);
    if (!read) Log::Error("parse time error: " + text);
    // A text that can't be read gives zero, which doesn't count as kept, so the next call parses
    // it again.
    return offset = read.value_or(Span());
}

int PartyDebug::TestPartyEnabled() const { return Settings::GetInt(PartyConstants::PrefPartyTestConfig); }

void PartyDebug::SetTestPartyEnabled(int list) {
    Settings::SetInt(PartyConstants::PrefPartyTestConfig, list);
    Settings::Flush();
}

const char* PartyDebug::RemoteKey() const {
    switch (TestPartyEnabled()) {
        case 1:
            return PartyConstants::RemotePartyIDs_test;
        case 2:
            return PartyConstants::RemotePartyIDs_dev;
        default:
            return PartyConstants::RemotePartyIDs;
    }
}

void PartyDebug::SaveEditedParty(const std::string& id, std::string_view json) {
    Settings::SetText(PartyConstants::LocalPartyPrefix + id, json);
    Settings::Flush();
}

std::string PartyDebug::EditedParty(const std::string& id) const {
    return CheatEnabled() ? Settings::GetText(PartyConstants::LocalPartyPrefix + id) : "";
}

}  // namespace events
