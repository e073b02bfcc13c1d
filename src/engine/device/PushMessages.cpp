/*
 * Makes up a token from the device's id and turns a "push" entry of the launch file into an opened
 * message.
 */
#include "engine/device/PushMessages.h"

#include "engine/device/Device.h"
#include "engine/device/LaunchFile.h"

namespace engine {

std::shared_ptr<PushMessages> PushMessages::MakeStandIn() { return std::make_shared<PushMessagesStandIn>(); }

Task<std::string> PushMessagesStandIn::Token() {
    // Read before the wait, so a change of the flag during the delay does not alter this answer.
    const bool fails = failing;
    co_await Delay();
    if (fails) throw std::runtime_error("the push service has no token");
    co_return "local-" + Device().id;
}

void PushMessagesStandIn::Deliver() {
    // While failing, the flag stays untouched, so the token is still told by a later Deliver, and
    // then once.
    if (!failing && !std::exchange(hasToldToken, true)) OnToken.Raise("local-" + Device().id);
    const auto data = LaunchFile::Take("push");
    if (!data.IsObject()) return;
    PushMessage message{.id = "local", .isOpened = true};
    for (const auto& [name, value] : data.Members()) message.data[name] = value.ToText();
    OnMessage.Raise(message);
}

}  // namespace engine
