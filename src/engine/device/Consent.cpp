/*
 * Plays the consent service: each request is noted and ends, after a delay, through the shared
 * Answer, with `error` while failing.
 */
#include "engine/device/Consent.h"

namespace engine {

std::shared_ptr<Consent> Consent::MakeStandIn() { return std::make_shared<ConsentStandIn>(); }

Task<ConsentError> ConsentStandIn::Answer() {
    co_await Delay();
    co_return failing ? error : ConsentError();
}

Task<ConsentError> ConsentStandIn::UpdateInformation(std::vector<std::string>) {
    Note("UpdateInformation");
    return Answer();
}

Task<ConsentError> ConsentStandIn::LoadForm() {
    Note("LoadForm");
    return Answer();
}

Task<ConsentError> ConsentStandIn::ShowForm() {
    Note("ShowForm");
    const auto answer = co_await Answer();
    // A ConsentError is true when it holds an error, so the status changes only after success.
    if (!answer) status = ConsentStatus::Obtained;
    co_return answer;
}

}  // namespace engine
