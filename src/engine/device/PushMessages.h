// Messages that a server sends to this device, or to all that listen to a topic.
#pragma once
#include <map>

#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/device/PlatformService.h"

namespace engine {

struct PushMessage {
    struct Notification {
        std::string body, bodyKey, clickAction, title, titleArguments, titleKey;
    };

    std::string id;
    bool isOpened = false;  // the player has come into the game through it
    std::string from, to, type, priority, collapseKey;
    Span timeToLive;
    std::string rawData;
    std::map<std::string, std::string> data;
    std::optional<Notification> notification;
};

class PushMessages : public PlatformService<PushMessages> {
public:
    virtual void Subscribe(const std::string& topic) = 0;
    virtual void Unsubscribe(const std::string& topic) = 0;
    // By which a server reaches this device. The task fails when there is none to be had.
    virtual Task<std::string> Token() = 0;

    // Raises the events for what has arrived while nobody listened, or while the game was away.
    virtual void Deliver() = 0;
    Event<std::string> OnToken;
    Event<PushMessage> OnMessage;

    static std::shared_ptr<PushMessages> MakeStandIn();
};

// Its token is "local-" and the device's id; opened messages come by LaunchFile.
class PushMessagesStandIn : public PushMessages, public StandIn {
public:
    void Subscribe(const std::string& topic) override { Note("Subscribe " + topic); }
    void Unsubscribe(const std::string& topic) override { Note("Unsubscribe " + topic); }
    Task<std::string> Token() override;
    void Deliver() override;

private:
    bool hasToldToken = false;
};

}  // namespace engine
