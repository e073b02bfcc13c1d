// A second service, beside Attribution, that finds out where players come from. It is made at the start, and hears only
// that a song has begun.
#pragma once
#include "analytics/Room.h"
#include "engine/device/PlatformService.h"

namespace analytics {

class SecondTracker : public PlatformService<SecondTracker> {
public:
    virtual void Create(const std::string& accountName, const std::string& secret) = 0;
    virtual void FireEvent(const std::string& name) = 0;

    static std::shared_ptr<SecondTracker> MakeStandIn();
};

class SecondTrackerStandIn : public SecondTracker, public StandIn {
public:
    void Create(const std::string& accountName, const std::string&) override { Note("Create " + accountName); }
    void FireEvent(const std::string& name) override { Note("FireEvent " + name); }
};

inline std::shared_ptr<SecondTracker> SecondTracker::MakeStandIn() { return std::make_shared<SecondTrackerStandIn>(); }

}  // namespace analytics
