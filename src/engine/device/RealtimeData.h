// A database of small texts by path, which tells when somebody else has changed one.
//
// Its stand-in is the folder "platform/realtime/" of the save folder, with a file for each path. Only nodes that
// somebody has asked for are looked at, once a second. A file of more than 16 bytes reads as "?".
#pragma once
#include "engine/base/Event.h"
#include "engine/device/PlatformService.h"

namespace engine {

class RealtimeData : public PlatformService<RealtimeData> {
public:
    using ChildEvent = Event<const std::string& /* key */, const std::string& /* value */>;

    virtual Task<bool> SignInAnonymously() = 0;
    // Raised when a child that the node had already gets another value; a new child raises nothing.
    virtual ChildEvent& ChildChanged(const std::string& node) = 0;
    // Nobody learns whether it has worked.
    virtual void Set(const std::string& node, const std::string& key, const std::string& value) = 0;

    static std::shared_ptr<RealtimeData> MakeStandIn();
};

class RealtimeDataStandIn : public RealtimeData, public StandIn {
public:
    Task<bool> SignInAnonymously() override;
    ChildEvent& ChildChanged(const std::string& node) override;
    void Set(const std::string& node, const std::string& key, const std::string& value) override;

    void Look();  // for changes, now

private:
    struct Node {
        std::map<std::string, std::string> children;
        ChildEvent changed;
    };
    std::map<std::string, Node> watched;
};

}  // namespace engine
