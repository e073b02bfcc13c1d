// What travels over the message bus: a number that says what has happened, and what comes with it.
//
//     MessageBus::Announce({MessageBusType::MoodChange, index});
//     const auto index = message.data.Get<int>(0);
#pragma once
#include "app/MessageBusType.h"
#include "engine/base/Value.h"

namespace app {

struct Message {
    Message() = default;
    Message(MessageBusType messageType, Value data = {}) : messageType(messageType), data(std::move(data)) {}

    MessageBusType messageType = MessageBusType::NONE;
    Value data;
};

}  // namespace app
