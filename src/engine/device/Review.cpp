/*
 * Both steps of the flow share one coroutine, which notes the call, waits, and answers "" or
 * "ToldToFail".
 */
#include "engine/device/Review.h"

namespace engine {

std::shared_ptr<Review> Review::MakeStandIn() { return std::make_shared<ReviewStandIn>(); }

Task<std::string> ReviewStandIn::Answer(std::string call) {
    const auto self = shared_from_this();
    Note(std::move(call));
    co_await Delay();
    co_return failing ? "ToldToFail" : "";
}

}  // namespace engine
