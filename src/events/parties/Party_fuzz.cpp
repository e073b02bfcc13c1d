// Whatever a party's file holds, it is a party or none. The text is also tried as a party's condition, which can only
// read the local database.
#include "engine/Precompiled.h"  // fuzzers have none of their own

#include "events/parties/Party.h"

#include "engine/base/Log.h"
#include "engine/testing/TestApp.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace events;
    static const TestApp game;
    const LogLines quiet;
    const std::string text(reinterpret_cast<const char*>(data), size);
    const DateTime now(2026, 12, 24);
    if (const auto party = Party::ParseFromJSON(text)) party->CheckCondition(now);
    Party probe("fuzzed", now.AddDays(-1), now.AddDays(1), {}, text);
    probe.CheckCondition(now);
    if (probe.GetConditionStatus() == PartyConditionChecker::Status::Pending) __builtin_trap();
    return 0;
}
