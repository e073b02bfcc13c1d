// The service that receives the game's events and what it knows about a player. It takes only events that are on its
// list; features add their own names there.
// Stub: nothing is sent.
#pragma once
#include "analytics/Room.h"
#include "engine/base/Static.h"
#include "engine/base/Value.h"

namespace analytics {

class MyFireBaseAnalytic {
public:
    static inline Static<std::set<std::string>> Whitelist;

    static bool IsInit() { return true; }
    static void LogNormalDic(const std::string&, const Dictionary<std::string, Value>&) {}
    static void SegmentProperties(const std::string&, const std::string&) {}
    static void SegmentTimeOpen() {}
    static void SegmentTimePlayStart() {}
    static void SegmentTimePlayEnd() {}
    static void SegmentUserType() {}
    static void InitialSegmentInGame() {}
};

class SegmentationForIRS {
public:
    static void SetUserCreationDate() {}
    static void SetSegmentationIRS() {}
};

}  // namespace analytics
