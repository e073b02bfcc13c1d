// The developers' switches for parties, kept in the settings: a clock that runs ahead, another list, and files of
// their own in place of those that were downloaded. Clock and files count only while cheats are on.
#pragma once
#include "engine/base/DateTime.h"
#include "events/Room.h"

namespace events {

class PartyDebug {
public:
    bool CheatEnabled() const;
    void SetCheatEnabled(bool isOn);  // also ends the fake time

    void SetFakeTime(std::string_view span);  // "1.02:00:00"
    Span FakeTime();

    int TestPartyEnabled() const;  // 0 the live list, 1 staging, 2 test
    void SetTestPartyEnabled(int list);
    const char* RemoteKey() const;

    void SaveEditedParty(const std::string& id, std::string_view json);
    std::string EditedParty(const std::string& id) const;  // "" for none

private:
    Span offset;
};

}  // namespace events
